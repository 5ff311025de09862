/*
 * Runs the pages that open during an exploration: the small map, the pause, the revival of a team
 * and the chest. The first three read ExploredMaze() or the manager's map at each Fill and close
 * themselves when it is gone. Ending an exploration and reviving a team are first confirmed by the
 * player and then sent as requests, and events redraw or close the pages afterwards.
 */
#include "maze/map/MapPopups.h"

#include "common/model/Guards.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "maze/model/MazeRules.h"
#include "player/Open.h"

namespace game {

namespace {

void OfferJumpTo(int boxId) {
    const auto& mazes = MarzeManager::Instance();
    const MarzeBoxInfo* box = mazes.GetBox(boxId);
    const auto* func = box ? box->GetBoxFunc() : nullptr;
    // Icons of all kinds lead here, so anything but a portal is dropped, and so is the box the
    // player is on. Map() is read without a check: it has to exist whenever GetBox finds a box.
    if (func && func->Type == pb::MARZE_FUNC_PORTAL && boxId != mazes.Map()->CurBoxId) AskForPortalJump(boxId);
}

void WipeToMazeEntrance() { WipeToPage("Page_MarzeInfo", CloseExplorationPages); }

void AskToEndExploration() {
    using LocalizationManager::GetLocalString;
    const auto* maze = ExploredMaze();
    if (!maze) return;
    // The row is captured by pointer and read only when the player agrees, so it has to stay valid
    // until then.
    MazeQuestion{.text = GetLocalString("ui_marze_is_sure_end"),
                 .secondText = GetLocalString("ui_marze_end_explore_second"),
                 .yesKey = "ui_marze_end_explore"}
        .Ask([maze] { MarzeRequestDispatcher::SendBalanceMarze(*maze); });
}

int NextReviveCost() {
    const MarzeMap* map = MarzeManager::Instance().Map();
    // The price depends on how many revivals this map has already seen. Without a map it is that
    // of the first one.
    return ReviveCost(*DiscreteCSVData::Instance().MARZE_REVIVE_DIAMOND_CONSUME, map ? map->ReviveCount : 0);
}

} // namespace

ENGINE_COMPONENT(Page_MarzeMiniMap);
ENGINE_COMPONENT(Page_MarzeMapPause);
ENGINE_COMPONENT(Page_MarzeTeamRevive);
ENGINE_COMPONENT(Page_MarzeBoxReward);

// --- The overview ----------------------------------------------------------------------------------------------------

void Page_MarzeMiniMap::OnCreate() {
    Tap(Tran_Close, [this] { Close(); });
}

void Page_MarzeMiniMap::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::TRANSFER_TO_BOX, SharedEventMsg::MARZE_MOVE_END});
}

void Page_MarzeMiniMap::Fill() {
    const auto* maze = ExploredMaze();
    const MarzeMap* map = MarzeManager::Instance().Map();
    if (!maze || !map) return Close();
    Txt_MarzeName->SetText(maze->Name);
    Txt_MarzeType->SetText(maze->DifficultyName);
    Txt_Desc->SetText(maze->Desc);
    ShowShare(Sli_Progress, Txt_Progress, CurrentShare(*maze));
    rewards_.Show(map->Reward.ToEquipSplitItem());
    // Each icon gets its own copy of the box's id, and OfferJumpTo decides at the tap whether a
    // jump is possible.
    map_.Show(*maze, Tran_Map,
              [this](int boxId, Com_MarzeBoxMiniFunc& icon) { Tap(icon, [boxId] { OfferJumpTo(boxId); }); });
}

void Page_MarzeMiniMap::OnFrame() {
    // The marker takes over the local position as it is, so it sits right only if its parent has
    // the same coordinates as the parent of `followed_`. Either of the two may be absent.
    if (followed_ && map_.Marker()) map_.Marker()->SetLocalPosition(followed_->LocalPosition());
}

// --- The pause -------------------------------------------------------------------------------------------------------

void Page_MarzeMapPause::OnCreate() {
    Tap(Tran_continious, [this] { Close(); });
    // Leaving asks nothing and sends nothing: the exploration goes on, and the entrance offers the
    // way back to it.
    Tap(Tran_leave, WipeToMazeEntrance);
    Tap(Tran_End, AskToEndExploration);
    Tap(Tran_giveup, AskToGiveUpExploration);
    // After giving up, the way to the entrance waits for this event instead of following the tap.
    WhileAlive(SharedEventMsg::GIVE_UP_MARZE_RETURN, [] { WipeToMazeEntrance(); });
}

void Page_MarzeMapPause::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MARZE_BALACE_REWARD, [this] { Close(); });
}

void Page_MarzeMapPause::Fill() {
    const auto* maze = ExploredMaze();
    if (!maze) return Close();
    Txt_Name->SetText(maze->Name);
    Txt_MarzeType->SetText(maze->DifficultyName);
    ShowShare(Sli_Progress, Txt_Progress, CurrentShare(*maze));
}

// --- The revival -----------------------------------------------------------------------------------------------------

void Page_MarzeTeamRevive::OnCreate() {
    Tap(Tran_CloseBtn, [this] { Close(); });
    Tap(Tran_Ensure, [this] { onEnsure(); });
}

void Page_MarzeTeamRevive::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::MARZE_GROUP_REVIVE_RETURN, SharedEventMsg::MARZE_GROUP_ATTRIBUTE_CHANGE});
    // A team chosen on an earlier visit must not be revived by a tap on the button now.
    chosenTeam_.reset();
}

void Page_MarzeTeamRevive::Fill() {
    if (!MarzeManager::Instance().Map()) return Close();
    // An empty chosenTeam_ equals no id, so no row is marked until the player has chosen one.
    teams_.Show(
        MarzeManager::Instance().Groups,
        [this](Com_TeamHp& row, const MarzeGroup& team) { row.Refresh(team, team.Id == chosenTeam_); },
        [this](const MarzeGroup& team) { onSelect(team); });
    Txt_Diamond->SetText(std::to_string(NextReviveCost()));
    Tran_Free->SetActive(NextReviveCost() == 0);
}

void Page_MarzeTeamRevive::onSelect(const MarzeGroup& team) {
    // Health alone doesn't decide: a team without cards or without a leader is refused even if its
    // health is 0.
    const bool hasFallen = HealthOfTeam(team.Id) <= 0 && team.CardNum() > 0 && team.RoleId != 0;
    if (!Guards::Need(hasFallen, "ui_marze_item_team_cannot_revive")) return;
    chosenTeam_ = team.Id;
    // Draws the rows again so that the mark moves to the chosen team.
    Fill();
}

void Page_MarzeTeamRevive::onEnsure() {
    using namespace Guards;
    using namespace LocalizationManager;
    const int cost = NextReviveCost();
    // The checks stop at the first that fails, so chosenTeam_ is read only once it is known to
    // hold a team. Health is checked again because it may have changed since the choice.
    if (!Need(chosenTeam_.has_value(), "ui_marze_item_select_team_please") ||
        !Need(HealthOfTeam(*chosenTeam_) <= 0, "ui_marze_item_team_cannot_revive") ||
        !Afford({pb::RESOURCE_SPECIAL, pb::SPECIAL_DIAMOND, cost}, "DIAMOND_NOT_ENOUGH"))
        return;
    // A free revival gets a text without a price. The team's id is copied into the answer, so a
    // later change of chosenTeam_ doesn't alter which team is revived.
    Page_Dialog::Show(GetLocalString("UI_BASIC_HINT"),
                      cost > 0 ? GetFormatLocalString("ui_consime_diamond_revive", cost)
                               : GetLocalString("ui_ensure_revive_one_team"),
                      OkAndCancel([team = *chosenTeam_] { MarzeRequestDispatcher::SendReviveMarzeGroup(team); }));
}

// --- The chest -------------------------------------------------------------------------------------------------------

void Page_MarzeBoxReward::OnCreate() {
    // The mask, the panel and both buttons do the same, since there is nothing to decide here;
    // closing sends no request.
    Tap(Tran_Mask, kPlain, [this] { Close(); });
    Tap(Tran_Panel, kPlain, [this] { Close(); });
    Tap(Tran_CloseBtn, [this] { Close(); });
    Tap(Tran_Ensure, [this] { Close(); });
}

void Page_MarzeBoxReward::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MARZE_BALACE_REWARD, [this] { Close(); });
}

} // namespace game
