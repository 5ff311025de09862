#pragma once
#include "common/widgets/SkillBuffTip.h"
#include "ui/kit/Strip.h"

namespace game {

class Card;
struct SkillCSVDataInfo;

/// What one level of a skill brings, in grey until it is reached.
class Com_SkillLvInfo final : public UIBase {
public:
    void Fresh(const SkillCSVDataInfo& conf, bool isActive);

private:
    View<Text> Txt_Head{this, "Txt_Head"}, Txt_Content{this, "Txt_Content"};
};

/// Explains a skill and the buffs that it lays. The skill of a card also has a boosted form and levels.
class Page_SkillTip final : public UIBase {
public:
    /// The card only gives the values in the descriptions, and may be null.
    void Fresh(const Card* card, const SkillCSVDataInfo& conf, bool isCard);

private:
    void OnCreate() override;
    void ShowLevels(const SkillCSVDataInfo& conf);
    void FreshBuff(const SkillCSVDataInfo& conf, bool isCard);

    View<Node> Shade{this, "Shade"}, Tran_Tip{this, "Tran_Tip"}, Tran_Right{this, "Tran_Right"};
    View<Image> Img_Skill{this, "Img_Skill"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_AP{this, "Txt_AP"}, Txt_Info{this, "Txt_Info"};
    View<Text> Txt_Desc{this, "Txt_Desc"}, Txt_BoostDesc{this, "Txt_BoostDesc"};
    View<Node> Tran_Boost{this, "Tran_Boost"}, Tran_Levels{this, "Tran_Levels"};
    Strip<Com_SkillLvInfo> levels_{this, "Tran_LevelList"};
    Strip<SkillBuffTip> buffs_{this, "Tran_Buffs"};
};

} // namespace game
