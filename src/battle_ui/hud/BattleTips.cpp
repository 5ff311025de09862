/*
 * Fills the two tip panels from the data of a skill. The tip of a card's skill combines its table
 * text with values computed for the card, while the leader's tip shows its table row as it is.
 * Both only write to their widgets; opening and placing them is left to the caller.
 */
#include "battle_ui/hud/BattleTips.h"

#include "battle/units/Units.h"
#include "battle_ui/hud/HudAssets.h"
#include "cards/model/CardManager.h"
#include "framework/util/StringUtil.h"
#include "ui/text/LocalizationText.h"

namespace game {
namespace {

// The table text holds placeholders: the effect text fills the first and the trigger text the
// second, both taken from the CardManager's entry for this card.
std::string DescriptionWithValues(const SkillDataEx& skill) {
    const auto owned = CardManager::Instance().GetCard(skill.CurEntity.EntityId);
    const auto effect = CardManager::GetCardSkillEffect(owned.get(), skill.SkillData.ID);
    return StringUtil::Format(std::string(skill.SkillData.Desc), effect.EffectText(), effect.TriggerText());
}

} // namespace

ENGINE_COMPONENT(Com_BattleSkillTips);
ENGINE_COMPONENT(Com_BattleRoleSkillTips);

void Com_BattleSkillTips::FreshUI(const SkillDataEx& normal) {
    Txt_Name->SetText(normal.SkillData.Name);
    LocalizationManager::SetFormatTextDesc(Txt_Cost, "UI_BATTLE_AP_COST", normal.CurAP);
    Txt_NormalDesc->SetText(DescriptionWithValues(normal));
    // The boosted variant is looked up on the same unit. Without one its whole block is hidden, so
    // its old text may stay.
    const auto* boosted = normal.CurEntity.FindSkill(PartnerSkillId(normal.SkillData.ID));
    Tran_Boost->SetActive(boosted != nullptr);
    if (boosted) Txt_BoostDesc->SetText(DescriptionWithValues(*boosted));
}

void Com_BattleRoleSkillTips::FreshUI(const SkillCSVDataInfo& skill) {
    Txt_SkillName->SetText(skill.Name);
    Txt_SkillDesc->SetText(skill.Desc);
    LocalizationManager::SetFormatTextDesc(Txt_SkillCD, "ROLE_SKILL_INFO", skill.CD);
    ShowSprite(Img_SkillIcon, skill.BundleSkillBackPic, skill.SkillBackPic);
}

} // namespace game
