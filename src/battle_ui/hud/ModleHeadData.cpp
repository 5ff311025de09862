/*
 * Keeps an anchor over the model of its unit and draws the enemy's small health bar there.
 * InitHeadIcon binds the unit, and OnLateFrame then looks for the model until it is found and
 * projects its position to the screen in every later frame.
 */
#include "battle_ui/hud/ModleHeadData.h"

#include "battle/units/Units.h"
#include "battle_ui/hud/HudAssets.h"
#include "battle_ui/stage/StageManager.h"
#include "battle_ui/units/UnitFigure.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardSkin.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

constexpr float kSmallBarWidth = 180;

float HeadHeightOf(const EntityTemplateEx& unit) {
    if (const auto* enemy = unit.AsEnemy()) return enemy->EnemyInfo.BattleRoleHight;
    const auto* card = unit.AsCard();
    const auto* skin = card ? card->CardInfo.Info() : nullptr;
    return skin ? skin->BattleRoleHight : 0;
}

} // namespace

ENGINE_COMPONENT(EnemyHpData);
ENGINE_COMPONENT(ModleHeadData);

void EnemyHpData::SetHpData(const EntityTemplateEx& enemy) {
    const float fraction = MiscUtil::Share(enemy.curShowHp, enemy.MaxHp);
    // A share of 0.25 gives a width of 45. The clamp holds the bar between 0 and 180 when the
    // shown health lies outside its range.
    bar->SetWidth(kSmallBarWidth * std::clamp(fraction, 0.f, 1.f));
    hp->SetText(ToText(enemy.curShowHp));
    ShowElementBadge(atkElemix, enemy.ATKElemix);
}

void ModleHeadData::InitHeadIcon(const EntityTemplateEx& unit, bool hasPanel) {
    curEntity_ = &unit;
    yoffset_ = HeadHeightOf(unit);
    HpAndBuff->SetActive(!hasPanel && !unit.IsDead);
    if (!hasPanel) BuffIcon->ShowBuffsOf(unit);
    FreshHp();
    // Places the anchor at once, so that it needn't wait a frame at its default position.
    OnLateFrame();
}

void ModleHeadData::FreshHp() {
    // Cards get no bar here; their branch also covers health below 1.
    const bool hasBar = curEntity_->IsEnemy() && curEntity_->curShowHp >= 1;
    HpBar->Owner().SetActive(hasBar);
    if (hasBar) HpBar->SetHpData(*curEntity_);
}

void ModleHeadData::OnLateFrame() {
    const auto camera = StageManager::Current().BattleCamera;
    if (!camera || !curEntity_) return;
    // The model of a card may arrive after its anchor.
    if (!modleWorldTrans_) FindModel();
    if (!modleWorldTrans_) return;
    const Vec3 screen = camera->WorldToScreen(modleWorldTrans_->Position() + Vec3{0, yoffset_});
    if (const auto point = ScreenToLocal(*Owner().Parent(), {screen.x, screen.y}, UIManagerEx::Instance().UICamera()))
        Owner().SetLocalPosition(*point);
}

void ModleHeadData::FindModel() {
    const auto model = ModelOf(*curEntity_);
    if (!model) return;
    // Damage numbers are created under HpParent, and TotalHurtUpdate::Show drops them while it is
    // unset.
    model->HpParent = HurtBg;
    const auto feet = model->Owner().Find("Vertical");
    modleWorldTrans_ = feet ? feet : Ref<Node>(model->Owner());
}

} // namespace game
