/*
 * Shows the boss of a wave: health in several lines, shield, weakness, buffs and skills. Init
 * binds the panel to a boss and slides it in; only when it has arrived do the health bar fill and
 * the skill icons follow. Later refreshes read the numbers from the bound boss, and without one
 * they do nothing. The health bar walks from line to line by itself, each finished movement
 * deciding whether another is needed.
 */
#include "battle_ui/hud/BossInfo.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle_ui/hud/HudAssets.h"
#include "tables/fights/Enemy.h"
#include "ui/text/LocalizationText.h"

namespace game {
namespace {

constexpr int kMaxSkillIcons = 5;
constexpr float kSkillIconRunUp = 600;
/// Less health than this is not worth a change of lines.
constexpr float kLineTolerance = 1;

} // namespace

ENGINE_COMPONENT(Com_BossHp);
ENGINE_COMPONENT(BossSkillMoveOn);
ENGINE_COMPONENT(BossInfo);
ENGINE_COMPONENT(Page_BossSkillTips);

// --- Com_BossHp ------------------------------------------------------------------------------------------------------

void Com_BossHp::Init(int lines, int maxHp) {
    // At least one line, which also keeps the division below from dividing by zero.
    maxLine_ = std::max(lines, 1);
    maxHp_ = maxHp;
    perLineHp_ = static_cast<float>(maxHp) / static_cast<float>(maxLine_);
    curHp_ = curLineCount_ = 0;
    bar->Init(0, perLineHp_);
    UpdateHpBar();
}

void Com_BossHp::UpdateValue(int hp, int maxHp) {
    if (maxHp != maxHp_) log::Error("UpdateValue MaxHp Change !!!");
    curHp_ = std::max(hp, 0);
    Fresh();
}

void Com_BossHp::OnCreate() {
    WhileAlive().Listen(bar->OnValueChage,
                        [this](bool finished, float fraction) { OnValueChange(finished, fraction); });
}

void Com_BossHp::Fresh() { bar->UpdateValue(HpInLine(), perLineHp_); }

void Com_BossHp::OnValueChange(bool finished, float fraction) {
    const bool rises = fraction == 1 && curLineCount_ + 1 < maxLine_ && HpInLine() > perLineHp_ + kLineTolerance;
    const bool falls = fraction == 0 && curLineCount_ > 0 && HpInLine() < -kLineTolerance;
    if (!finished || !(rises || falls)) return;
    curLineCount_ += rises ? 1 : -1;
    // A higher line starts empty and a lower one full, so the movement goes on in the same
    // direction. Fresh then sets it going, and its end leads back into this method.
    bar->Init(rises ? 0 : perLineHp_, perLineHp_);
    UpdateHpBar();
    Fresh();
}

void Com_BossHp::UpdateHpBar() {
    const char* picture = curLineCount_ == 0       ? "09_boss_line1"
                          : curLineCount_ % 2 == 1 ? "09_boss_line2"
                                                   : "09_boss_line3";
    ShowSprite(bar->FillImage(), kBattleAtlas, picture);
}

// --- BossSkillMoveOn -------------------------------------------------------------------------------------------------

void BossSkillMoveOn::Fresh(int skillId, int index) {
    skillConfig_ = SkillCSVData::Instance().getInfoByID(CompositeKey(skillId, 1));
    if (skillConfig_) ShowSprite(skillIcon, skillConfig_->BundleFightImg, skillConfig_->FightImg);

    motion_.End();
    group->SetAlpha(0);
    group->Owner().SetLocalPosition({kSkillIconRunUp, 0});
    // Each icon starts 0.1 s after the one before it; the fifth, at index 4, waits 0.4 s and
    // arrives at 0.6 s.
    motion_.Own(Sequence()
                    .Interval(0.1f * static_cast<float>(index))
                    .Append(MoveXTo(group->Owner(), 0, 0.2f))
                    .Join(FadeTo(Ref<FadeGroup>(group), 1, 0.2f)));
}

void BossSkillMoveOn::OnCreate() {
    setOnClick(
        [this](const PointerEventPtr& event, Ref<Node>) {
            // Without a table row there is nothing to explain, so the tap is ignored.
            if (!skillConfig_) return;
            UIManagerEx::Instance().OpenUI<Page_BossSkillTips>(
                [skill = skillConfig_, point = event->position](auto& tip) { tip.FreshUI(*skill, point); });
        },
        Owner());
}

// --- BossInfo --------------------------------------------------------------------------------------------------------

void BossInfo::Init(const EnemyDataEx* boss) {
    data_ = boss;
    // A slide still under way must end here: its completion calls OnSkillShow, which reads data_
    // without a check and would fail after Init(nullptr).
    entrance_.End();
    skills_.Clear();
    Tran_Panel->SetActive(boss != nullptr);
    if (!boss) return;

    const auto& row = boss->EnemyInfo;
    bossShield->Init();
    FreshHudun();
    // The bar starts empty while the text shows the real health at once; FreshHp fills the bar
    // after the slide.
    bossHP->Init(row.HPBars, boss->MaxHp);
    ShowHpText();
    Txt_EnemyLv->SetText(Format("Lv.{0}", row.Lv));
    Txt_EnemyName->SetText(row.Name);
    GO_WeakElemix->SetActive(false);
    ShowSprite(Img_Portrait, row.BundlePortraitRes, row.PortraitRes);
    ShowElementBadge(Img_AtkElemix, boss->ATKElemix);
    BuffIcon->ShowBuffsOf(*boss);

    Tran_Panel->SetAnchoredPosition({0, Tran_Panel->Height()});
    entrance_.Own(MoveAnchoredYTo(Tran_Panel, 0, 0.35f).Ease(Ease::OutQuad).OnComplete([this] {
        FreshHp();
        OnSkillShow();
    }));
}

void BossInfo::FreshHp() {
    if (!data_) return;
    ShowHpText();
    bossHP->UpdateValue(data_->curShowHp, data_->MaxHp);
    FreshHudun();
}

void BossInfo::FreshHudun() {
    if (data_) bossShield->Fresh(data_->UIShieldShow, data_->hudun);
}

void BossInfo::OnCreate() {
    // Binds an event to a way of finding the element to show: the table's weakness when it is
    // exposed, the unit's current one when it changes, and pb::NONE to hide the mark. Units that
    // are not enemies are skipped.
    const auto follow = [this](std::string_view name, pb::AtkElement (*elementOf)(const EnemyDataEx&)) {
        WhileAlive(name, [this, elementOf](const Event& event) {
            if (const auto* enemy = event.Data<EntityTemplateEx*>()->AsEnemy())
                ShowWeakElemix(*enemy, elementOf(*enemy));
        });
    };
    follow(msg::MgrToUI_ExposeWeakElemix, [](const EnemyDataEx& enemy) { return enemy.EnemyInfo.WeakElement(); });
    follow(msg::MgrToUI_ChangeWeakElemix, [](const EnemyDataEx& enemy) { return enemy.WeakElemix; });
    follow(msg::MgrToUI_HideWeakElemix, [](const EnemyDataEx&) { return pb::NONE; });
    WhileAlive(msg::MgrToData_AddShieldEff, [this] { FreshHudun(); });
    WhileAlive(msg::MgrToData_RemoveShieldEff, [this] { FreshHudun(); });
    // The panel stays hidden until a boss is given.
    Init(nullptr);
}

// Needs a bound boss; its callers check data_ or have just set it.
void BossInfo::ShowHpText() { Txt_BossHP->SetText(Format("{0}/{1}", data_->curShowHp, data_->MaxHp)); }

void BossInfo::OnSkillShow() {
    const Ints& ids = data_->EnemyInfo.SkillInts();
    skills_.Show(std::min(static_cast<int>(ids.size()), kMaxSkillIcons),
                 [&](BossSkillMoveOn& icon, int index) { icon.Fresh(ids[index], index); });
}

void BossInfo::ShowWeakElemix(const EntityTemplateEx& unit, pb::AtkElement element) {
    // Events about units outside the current wave are dropped, or they would change the mark of
    // this one.
    if (std::ranges::count(Battle().GetCurWellenEnemy(), unit.EntityId, &EnemyDataEx::EntityId) == 0) return;
    GO_WeakElemix->SetActive(element != pb::NONE);
    ShowElement(Img_ElemixIcon, element);
}

// --- Page_BossSkillTips ----------------------------------------------------------------------------------------------

void Page_BossSkillTips::FreshUI(const SkillCSVDataInfo& skill, Vec2 screenPoint) {
    ShowSprite(Img_SkillIcon, skill.BundleFightImg, skill.FightImg);
    Txt_NormalConsume->SetText(skill.Name);
    LocalizationManager::SetFormatTextDesc(Txt_NormalDesc, "enemy_skill_cd", skill.CD);
    Txt_BoostDesc->SetText(skill.DetailDesc);
    PlaceTipAt(*Tran_item, screenPoint);
}

} // namespace game
