#pragma once
#include "battle_ui/hud/BuffIcons.h"
#include "battle_ui/hud/Com_Shield.h"
#include "ui/kit/Strip.h"

namespace game {

struct SkillCSVDataInfo;

/// The health of a boss as several lines, of which the bar shows one at a time. Line 0 drains last.
class Com_BossHp final : public UIBase {
public:
    /// Begins with an empty bar.
    void Init(int lines, int maxHp);
    /// Moves to this health, line by line.
    void UpdateValue(int hp, int maxHp);

private:
    void OnCreate() override;
    void Fresh();
    void OnValueChange(bool finished, float fraction);
    void UpdateHpBar();
    /// The health counted from the bottom of the shown line, so it is negative when it lies in a lower one.
    float HpInLine() const { return static_cast<float>(curHp_) - static_cast<float>(curLineCount_) * perLineHp_; }

    View<Com_EffectProgressBar> bar{this, "bar"};
    int maxHp_ = 0, curHp_ = 0, maxLine_ = 1, curLineCount_ = 0;
    float perLineHp_ = 0;
};

/// The icon of a skill of the boss. A tap on it opens its tip.
class BossSkillMoveOn final : public UIBase {
public:
    /// Slides in to its place in the row, later for each index.
    void Fresh(int skillId, int index);

private:
    void OnCreate() override;

    View<FadeGroup> group{this, "group"};
    View<Image> skillIcon{this, "skillIcon"};
    const SkillCSVDataInfo* skillConfig_ = nullptr;
    Scope motion_;
};

/// The panel of the first boss of a wave. It only draws what the fight has booked.
class BossInfo final : public UIBase {
public:
    /// Brings the panel in for this boss; null hides it.
    void Init(const EnemyDataEx* boss);

    const EnemyDataEx* Boss() const { return data_; }
    BuffIconController& Icons() const { return *BuffIcon; }
    Ref<Node> BuffStrip() const { return Tran_buffbg; }

    void FreshHp();
    void FreshHudun();

private:
    void OnCreate() override;
    void ShowHpText();
    void OnSkillShow();
    /// Any enemy of the wave sets the mark; pb::NONE hides it.
    void ShowWeakElemix(const EntityTemplateEx& unit, pb::AtkElement element);

    View<Node> Tran_Panel{this, "Tran_Panel"}, Tran_buffbg{this, "Tran_buffbg"}, GO_WeakElemix{this, "GO_WeakElemix"};
    View<Image> Img_Portrait{this, "Img_Portrait"}, Img_AtkElemix{this, "Img_AtkElemix"};
    View<Image> Img_ElemixIcon{this, "Img_ElemixIcon"};
    View<Text> Txt_EnemyLv{this, "Txt_EnemyLv"}, Txt_EnemyName{this, "Txt_EnemyName"}, Txt_BossHP{this, "Txt_BossHP"};
    View<Com_BossHp> bossHP{this, "bossHP"};
    View<Com_Shield> bossShield{this, "GO_BossShield"};
    View<BuffIconController> BuffIcon{this, "BuffIcon"};
    Strip<BossSkillMoveOn> skills_{this, "Tran_Skillbg"};
    const EnemyDataEx* data_ = nullptr;
    Scope entrance_;
};

/// Explains a skill of the boss. A tap anywhere closes it.
class Page_BossSkillTips final : public UIBase {
public:
    void FreshUI(const SkillCSVDataInfo& skill, Vec2 screenPoint);

private:
    void OnCreate() override { SetCloseInfo(GO_Mask); }

    View<Node> GO_Mask{this, "GO_Mask"}, Tran_item{this, "Tran_item"};
    View<Image> Img_SkillIcon{this, "Img_SkillIcon"};
    View<Text> Txt_NormalConsume{this, "Txt_NormalConsume"}, Txt_NormalDesc{this, "Txt_NormalDesc"};
    View<Text> Txt_BoostDesc{this, "Txt_BoostDesc"};
};

} // namespace game
