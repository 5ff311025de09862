/*
 * Shows the monster of a fight box and lets the player send a team against it. Both classes find
 * the mission through MissionOfBox. Page_MarzeMissionTeam shows the health and the action points
 * of the team that MazeLineUp has selected. GO_Fight then puts the team, the mission and the stage
 * into BattleGlobalCacheManager and asks the server to enter the fight.
 */
#include "maze/boxes/MazeFight.h"

#include "battle/record/BattleCaches.h"
#include "common/model/Guards.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "maze/model/MazeRules.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/RoleManager.h"
#include "tables/fights/Stage.h"
#include "ui/kit/LoadInto.h"

namespace game {

namespace {

/// Returns null, and logs an error, when the function names no mission.
const MarzeMissionCSVDataInfo* MissionOfBox(const MarzeBoxFuncitionCSVDataInfo& fight) {
    return MarzeMissionCSVData::Instance().getInfoByID(fight.Params->empty() ? 0 : fight.Params->front());
}

// Adds the leader's APUp to the base, so an APUp of 2 gives 12. Without a leader the result is 0,
// not the base.
int MostActionPointsOf(const MarzeGroup& team) {
    constexpr int kBaseActionPoints = 10;
    const auto leader = RoleManager::Instance().GetRole(team.RoleId);
    if (!leader) return 0;
    ProBox percents;
    return static_cast<int>(Role::FightPro(*leader, percents).Get(pb::APUp) + kBaseActionPoints);
}

} // namespace

ENGINE_COMPONENT(Com_MarzeFuncMission);
ENGINE_COMPONENT(Page_MarzeMissionTeam);

void Com_MarzeFuncMission::Refresh(const MarzeBoxFuncitionCSVDataInfo& fight) {
    // A refresh with the same row, told by its address, leaves the loaded figure and its running
    // animation alone.
    if (std::exchange(shown_, &fight) == &fight) return;
    const auto* mission = MissionOfBox(fight);
    const bool elite = mission && mission->Type == pb::MARZE_MISSION_ELITE;
    Tran_img->SetActive(mission && mission->Type != pb::MARZE_MISSION_DEFAULT);
    LocalizationManager::SetTextDesc(Txt_Name, elite ? "UI_MISSION_ENTER_ELITE" : "UI_MISSION_ENTER_BOSS");
    Txt_Name->SetColor(MiscUtil::ParseHexToColor(elite ? "5C92FF" : "DA1B1B"));

    // The first two entries say what to load, and an optional third names the skin. With only two,
    // the skin is "default". The callback owns a copy of the skin, as it may run after this call.
    const auto& figure = *fight.TemplateParam;
    if (figure.size() < 2) return log::Error("The maze function {} names no figure", fight.ID);
    LoadInto(SkeG_Role, figure[0], figure[1], [this, skin = figure.size() > 2 ? figure[2] : "default"] {
        SkeG_Role->SetSkin(skin);
        SkeG_Role->Play("idle", true);
    });
}

void Page_MarzeMissionTeam::InitData(const MarzeBoxFuncitionCSVDataInfo& fight) { mission_ = MissionOfBox(fight); }

void Page_MarzeMissionTeam::OnCreate() {
    lineUp_.Init({.checkFight = true, .selected = [this] { ShowCondition(); }});
    Tap(Tran_Close, [this] { Close(); });
    Tap(GO_Fight, [this] { onEnterFight(); });
}

void Page_MarzeMissionTeam::OnOpenUI() {
    UIBase::OnOpenUI();
    lineUp_.Select(MarzeRequestDispatcher::LastFightingTeam(MarzeManager::Instance().ExploreMarzeId));
}

void Page_MarzeMissionTeam::Fill() {
    // onEnterFight uses mission_ unchecked, so a page without a mission has to close here.
    if (!mission_ || !MarzeManager::Instance().Map()) return Close();
    Txt_Desc->SetText(mission_->Name);
    lineUp_.Refresh();
    ShowCondition();
}

void Page_MarzeMissionTeam::ShowCondition() {
    const MarzeGroup& team = lineUp_.Team();
    const int points = team.Ap(MarzeManager::Instance().Map()), most = MostActionPointsOf(team);
    ShowShare(Sli_Hp, Txt_HpProgress, HealthOfTeam(team.Id));
    Txt_Ap->SetText(std::to_string(points));
    Txt_MaxAp->SetText(std::to_string(most));
    // With 6 of 12 points, half of the image is filled.
    Img_Ap->SetFill(MiscUtil::Share(points, most));
}

void Page_MarzeMissionTeam::onEnterFight() {
    const MarzeGroup& team = lineUp_.Team();
    // A team without health is turned away before the cache is touched.
    if (!Guards::Need(HealthOfTeam(team.Id) > 0, "GROUP_CANNOUT_FIGHT")) return;
    // The team page, which notes all this for other fights, isn't shown.
    auto& fight = BattleGlobalCacheManager::Instance();
    fight.group = std::make_shared<IGroup>(team);
    fight.MissionId = mission_->ID;
    fight.DungeonType = pb::DUNGEON_MARZE;
    fight.StageConf = StageCSVData::Instance().getInfoByID(mission_->StageId);
    PlayerDataManager::Instance().mAssistData.reset(); // nobody lends cards to the maze
    // Sent last, so that the cache is complete whenever the answer comes.
    MarzeRequestDispatcher::SendEnterMarzeMission(MarzeManager::Instance().ExploreMarzeId, team);
}

} // namespace game
