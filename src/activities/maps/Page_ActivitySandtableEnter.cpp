/*
 * Shows one mission of an event map before its fight and leads from there to the team page. Open
 * hands the mission row and an element to the page, and Fill draws pictures, texts and the mission
 * panel from that row. The fight button and a repeated run both go through
 * OpenTeamForEventMission, which checks that the mission can be played and passes
 * EnterEventMission on as the step that follows the choice of a team. That step makes the last
 * checks and sends the request.
 */
#include "activities/maps/Page_ActivitySandtableEnter.h"

#include "activities/maps/EventPages.h"
#include "activities/maps/MapRules.h"
#include "activities/model/ActivityModle_SandTable.h"
#include "activities/model/MapDispatchers.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "cards/model/CardManager.h"
#include "framework/objects/Util.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "tables/fights/Stage.h"
#include "ui/kit/LoadInto.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_ActivitySandtableEnter);

namespace {

/// Whether all cards of the team have the element. If not, a toast says which one is needed.
bool CheckTeamElement(int teamId, pb::AtkElement element) {
    const auto team = GroupManager::Instance().GetGroup(teamId);
    // With no required element there is nothing to check. An unknown team passes as well, so this
    // function refuses only for a wrong card.
    if (element == pb::NONE || !team) return true;
    for (const auto& [position, uid] : team->cardIds) {
        const auto card = uid != 0 ? CardManager::Instance().GetCard(uid) : nullptr;
        // Empty places (uid 0), cards that aren't found and cards without a config are skipped.
        // The first card known to have another element decides the result.
        if (!card || !card->Config() || card->Config()->AtkElement() == element) continue;
        const auto* row = AtkElementCSVData::Instance().getInfoByID(element);
        Toast("UI_GROUP_CARD_PROP_ERROR", row ? std::string(row->Desc) : std::string());
        return false;
    }
    return true;
}

void EnterEventMission(const ActivitySandTableMissionCSVDataInfo& row, int team) {
    // The element comes from the mission row here, not from the one that was given to the team
    // page.
    if (!CheckTeamElement(team, row.GetAtkEle())) return;
    if (auto* progress = ActivitySandTableManager::Instance().GetActivitySandTableOfMission(row.ID))
        progress->CurSelectMissionId = 0;
    if (!GroupManager::Instance().CheckEnterBattle(team, row.Conumes())) return;
    ForgetSelectedSpot(); // the way back leads to this mission, also after a look at a trial or a boss
    const auto [index, position] = ChosenAssist();
    ActivitySandTableDispatcher::Instance().SendEnterFight(team, row.ID, index, position);
}

void OpenTeamForEventMission(const ActivitySandTableMissionCSVDataInfo* row, pb::AtkElement element) {
    // The page closes before the checks, so it is gone whether the fight goes ahead or the run is
    // abandoned. Row and element arrive by value and don't depend on the page.
    UIManagerEx::Instance().closeUIInRoot<Page_ActivitySandtableEnter>();
    const auto* map = EventMapOfMission(*row);
    const auto* held = ActivitySandTableManager::Instance().GetActivitySandMission(row->ID);
    if (!map || !held || !ActivityModle_SandTable::CheckActivityOpen(map->feature)) return AbandonRun();
    FightEntry{.feature = map->feature,
               .dungeon = pb::DUNGEON_ACTIVITY_SAND,
               .mission = Imission(*held),
               .stageId = row->StageId,
               .element = element,
               .currencies = map->extraFights == pb::ACTIVITY_BOSS ? BossTicketCurrencies() : std::vector<int>(),
               .fight = [row](int team) { EnterEventMission(*row, team); }}
        .Open();
}

} // namespace

void Page_ActivitySandtableEnter::Open(const ActivitySandTableMissionCSVDataInfo& mission, pb::AtkElement element) {
    // Param and the page both keep the address of the row, so the caller must pass one that stays
    // in place, not a temporary.
    BattleContinuousfighting::Instance().Param = &mission;
    UIManagerEx::Instance().OpenUI<Page_ActivitySandtableEnter>([row = &mission, element](auto& page) {
        page.conf_ = row;
        page.eleAtk_ = element;
    });
}

void Page_ActivitySandtableEnter::OnCreate() {
    // The members are read at the tap, so one handler serves whichever mission the page was last
    // opened with.
    panel_->onFight = [this] { OpenTeamForEventMission(conf_, eleAtk_); };
    Tap(Img_Close, [this] { Close(); });
}

void Page_ActivitySandtableEnter::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::Fresh_Activity_Data});
    // This captures copies of the two members and not the page, because the function that it calls
    // closes the page.
    BattleContinuousfighting::Instance().ContinueFromEntryPage(
        [row = conf_, element = eleAtk_] { OpenTeamForEventMission(row, element); });
}

void Page_ActivitySandtableEnter::Fill() {
    const auto* area = ActivitySandTableAreaCSVData::Instance().getInfoByID(conf_->AreaId);
    // An area without a row gives activity 0. When the page closes here, nothing below is drawn.
    if (CloseWithActivity(*this, area ? area->ActivityId : 0)) return;
    LoadOver(Raw_Bg, fmt::format("texture/big/08_sandtable/{}.bundle", conf_->EnterBg), conf_->EnterBg);
    Util::SetSprite(Img_Place, conf_->BundleMissionBgPicture, conf_->MissionBgPicture, true);
    Txt_Title->SetText(conf_->Name);
    Txt_Desc->SetText(conf_->Desc);
    auto facts = FactsOfEventMission(*conf_, ActivitySandTableManager::Instance().GetActivitySandMission(conf_->ID));
    facts.sweep = *conf_;
    panel_->Show(facts);
}

} // namespace game
