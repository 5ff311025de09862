/*
 * Fills the panel of a surviving boss and plays the entry and the speech of a beaten team's
 * member. The boss panel needs a single call, which draws the figures of the fight first and then
 * whatever the tables know of the mission. The member needs two calls that share unit_: Enter
 * chooses and shows somebody, and Speak finds a phrase for that same unit, so Enter has to come
 * first. The movements are handed to the caller's Scope, which owns them.
 */
#include "battle_ui/result/ResultPanels.h"

#include "activities/model/ActivityBossManger.h"
#include "battle/BattleManager.h"
#include "battle/record/BattleCaches.h"
#include "battle/units/Units.h"
#include "cards/model/CardManager.h"
#include "framework/util/Chance.h"
#include "roles/model/Group.h"
#include "roles/model/RoleManager.h"
#include "tables/dormitory/Dialogue.h"
#include "ui/kit/LoadInto.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

/// The cards of the last fight's team that the player still owns, and its leader. The opening fight has lent cards in
/// place of a team.
std::vector<IAssetInfo> MembersOfLastTeam() {
    std::vector<IAssetInfo> members;
    const auto team = BattleGlobalCacheManager::Instance().group;
    if (!team) {
        for (const auto* card : Battle().CardData) members.push_back(card->CardInfo);
        return members;
    }
    // Cards that are no longer found, or that have no table row, are left out, so the result can
    // be empty.
    for (const auto& [position, uid] : team->cardIds)
        if (const auto card = CardManager::Instance().GetCard(uid); card && card->Config())
            members.push_back(*card->Config());
    // The leader is one more entry in the same list: beside four cards it is one of five to choose
    // from.
    if (const auto leader = RoleManager::Instance().GetRole(team->RoleId))
        if (const auto* row = RoleCSVData::Instance().getInfoByID(leader->RoleId)) members.push_back(*row);
    return members;
}

} // namespace

void Com_BalanceBoss::Refresh(const pb::MsgBossActivityBalance& attempts, const EnemyDataEx& boss) {
    const float hp = boss.GetData(BattleProperty::HP), maxHp = boss.GetData(BattleProperty::MaxHP);
    // A boss with 2500 of 10000 health fills a quarter of the bar. The test avoids a division by
    // zero and leaves the bar empty.
    Sli_Hp->SetValue(maxHp > 0 ? hp / maxHp : 0);
    LocalizationManager::SetFormatTextDesc(Txt_Hp, "ui_current_Max", Cut<std::int64_t>(hp), Cut<std::int64_t>(maxHp));
    LocalizationManager::SetFormatTextDesc(Txt_Count, "ui_challenge_count_time", attempts.count());
    Txt_TotalHurt->SetText(std::to_string(attempts.total_hurt()));

    // Each lookup depends on the one before. Without a mission or an enemy both pictures are
    // hidden and the method stops early, with the figures above already set. Without an element
    // only its own picture is hidden.
    const auto* mission = ActivityBossManger::Instance().mSelectMissionDataInfo;
    const auto* enemy = mission ? EnemyCSVData::Instance().getInfoByID(mission->BossId) : nullptr;
    const auto* element = enemy ? AtkElementCSVData::Instance().getInfoByID(*enemy->AtkElemix) : nullptr;
    Util::SetActive(Img_Mission, enemy != nullptr);
    Util::SetActive(Img_Element, element != nullptr);
    if (!enemy) return;
    // The skin and the animation belong to the loaded skeleton, so they are set in the callback.
    LoadInto(SkeG_Boss, mission->BossBundle, mission->BossAsset, [this, enemy] {
        SkeG_Boss->SetSkin(enemy->PortraitRes);
        SkeG_Boss->Play("idle", true);
    });
    LoadInto(Img_Mission, mission->missionBundle, mission->missionIcon);
    if (element) LoadInto(Img_Element, element->BattleStreBundle, element->Img);
    LocalizationManager::SetFormatTextDesc(Txt_Lv, "ui_lv_format", enemy->Lv);
    Txt_Name->SetText(enemy->Name);
}
ENGINE_COMPONENT(Com_BalanceBoss);

void Com_BalanceMourner::Enter(Scope& scope, Action arrived) {
    const auto members = MembersOfLastTeam();
    // The former choice is dropped first, so that an empty team hides the portrait and keeps Speak
    // silent.
    unit_.reset();
    if (!members.empty()) unit_ = members[MiscUtil::RandInt(static_cast<int>(members.size()))];

    Tran_Bubble->SetActive(false);
    Tran_Portrait->SetActive(unit_.has_value());
    if (unit_) AnimationUtil::ToLithography(SkeG_Role, Img_Role, *unit_, {.flip = true});
    Tran_Portrait->SetAnchoredPosition({-1000, 0});
    // The slide runs even when the portrait is hidden, because its completion is what calls
    // `arrived`.
    scope.Own(MoveAnchoredXTo(Tran_Portrait, 0, 0.2f).OnComplete(std::move(arrived)));
}

void Com_BalanceMourner::Speak(Scope& scope) {
    // Without a unit or a phrase the bubble stays hidden, as Enter left it.
    if (!unit_) return;
    const auto* phrase = DialogueCSVData::Instance().randPhrase(DialogType::BATTLE_FAIL, unit_->UnitType, unit_->ID);
    if (!phrase) return;
    Tran_Bubble->SetActive(true);
    // The old text is cleared so that it does not show before the typing begins.
    Txt_Dialogue->SetText("");
    scope.Own(TypeText(Txt_Dialogue, phrase->Dialogue, 0.3f));
}
ENGINE_COMPONENT(Com_BalanceMourner);

} // namespace game
