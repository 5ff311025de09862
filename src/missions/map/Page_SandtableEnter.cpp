/*
 * Shows a mission of the chapter map with its cost, stars and drops, and leads on to the fight.
 * Open hands the table row to the page and to the model of repeated fights, and the page draws
 * everything from that row. The fight button and a continued fight both go through
 * OpenTeamForMapMission, which closes this page before it opens the fight entry.
 */
#include "missions/map/Page_SandtableEnter.h"

#include "battle/server/BattleNetManager.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "framework/objects/Util.h"
#include "missions/model/DungeonManager.h"
#include "missions/model/MissionDispatchers.h"
#include "missions/model/SandTableManager.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Page_SandtableEnter);

namespace {

void OpenTeamForMapMission(const SandTableMissionCSVDataInfo* row) {
    // Runs later with the chosen team, when this page is already closed, so it holds only the
    // table row.
    const auto fight = [row](int team) {
        // The selection is cleared even if the check below turns the team away. In that case no
        // request is sent.
        SandTableManager::Instance().CurSelectMissionId = 0;
        if (!GroupManager::Instance().CheckEnterBattle(team, row->Conumes())) return;
        const auto [index, position] = ChosenAssist();
        SandTableDataDispatcher::Instance().SendEnterFightSandTable(team, row->ID, index, position);
    };
    UIManagerEx::Instance().closeUIInRoot<Page_SandtableEnter>();
    FightEntry{.feature = pb::SAND_TABLE_MODEL,
               .dungeon = pb::DUNGEON_SANDTABLE,
               .mission = DungeonManager::GetMission(pb::DUNGEON_SANDTABLE, row->ID),
               .stageId = row->StageId,
               .fight = fight}
        .Open();
}

} // namespace

// An unknown id changes nothing and opens no page. OnOpenUI and Fill rely on the row that is set
// here.
void Page_SandtableEnter::Open(int missionId) {
    const auto* row = SandTableMissionCSVData::Instance().getInfoByID(missionId);
    if (!row) return;
    BattleContinuousfighting::Instance().Param = row;
    UIManagerEx::Instance().OpenUI<Page_SandtableEnter>([row](auto& page) { page.conf_ = row; });
}

void Page_SandtableEnter::OnCreate() {
    // The row is read at the tap, so the button follows whichever mission the page shows by then.
    panel_->onFight = [this] { OpenTeamForMapMission(conf_); };
    Tap(Img_Close, [this] {
        // The player has given up the hunt for an item, so no result page is to count it.
        BattleNetManager::Instance().GetExtraItem.reset();
        Close();
    });
}

void Page_SandtableEnter::OnOpenUI() {
    UIBase::OnOpenUI();
    // Unlike the button, this callback holds the row itself and doesn't need the page.
    BattleContinuousfighting::Instance().ContinueFromEntryPage([row = conf_] { OpenTeamForMapMission(row); });
}

void Page_SandtableEnter::Fill() {
    // This is null for a mission that the player doesn't have yet. It then shows no fulfilled
    // conditions and counts as not won.
    const auto* held = SandTableManager::Instance().GetMission(conf_->ID);
    auto drops = DropsOfMission(*conf_);
    // Only experience for the first win is dropped from the list. Other rewards for the first win
    // stay, and so does experience that isn't tied to it.
    std::erase_if(drops, [](const auto& drop) { return drop.FirstPass && drop.Type == pb::RESOURCE_EXPERIENCE; });
    ShowPicture();
    Txt_Title->SetText(conf_->Name);
    Txt_Desc->SetText(conf_->Desc);
    panel_->Show({.stageId = conf_->StageId,
                  .recommendedPower = conf_->RecommendPower,
                  .cost = StaminaIn(conf_->Conumes()),
                  .stars = StarsOfMission(*conf_, held ? held->CompleteCondition : std::set<int>()),
                  .drops = std::move(drops),
                  .won = held && held->Status == pb::MISSION_STATUS_FINISH,
                  .sweep = *conf_});
}

void Page_SandtableEnter::ShowPicture() {
    LoadOver(Raw_Bg, fmt::format("texture/big/08_sandtable/{}.bundle", conf_->EnterBg), conf_->EnterBg);
    Util::SetSprite(Img_Place, conf_->BundleMissionBgPicture, conf_->MissionBgPicture, true);
}

} // namespace game
