/*
 * Gathers what the pages of the maze share: reading the state of MarzeManager, showing shares,
 * asking questions and moving between pages. AskForPortalJump and AskToGiveUpExploration build a
 * MazeQuestion, whose dialog sends the request only once the player agrees.
 */
#include "maze/MazeKit.h"

#include "common/model/ModelManager.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "maze/model/MazeRules.h"
#include "player/Open.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

const MarzeCSVDataInfo* ExploredMaze() {
    return MarzeCSVData::Instance().Lookup(MarzeManager::Instance().ExploreMarzeId);
}

float CurrentShare(const MarzeCSVDataInfo& maze) {
    const MarzeInfo* info = MarzeManager::Instance().GetMarzeInfo(maze.ID);
    // A maze without progress info counts as having 0 completed boxes.
    return ExploredShare(maze, info ? info->CurrentCompleteBoxCount : 0);
}

void ShowShare(Ref<Slider> bar, Ref<Text> label, float share) {
    bar->SetValue(share);
    label->SetText(MiscUtil::ToPercent(share, 0));
}

float HealthOfTeam(int index) {
    const auto& mazes = MarzeManager::Instance();
    // `index` is a position in Groups, and `at` throws for one outside it. Page_MarzeMissionTeam
    // passes a team's Id here, so ids have to match positions.
    return MiscUtil::Share(mazes.Groups.at(index).Hp(mazes.Map()), GroupAttrubute::kFullHp);
}

void MazeQuestion::Ask(Action agreed) const {
    // Only the yes button carries an action. `agreed` is moved into it, as the dialog may outlive
    // this call.
    Page_Dialog::Show(LocalizationManager::GetLocalString("ui_marze_group_tips"), text,
                      {{noKey}, {yesKey, [agreed = std::move(agreed)](auto) { agreed(); }, true}}, secondText);
}

void AskForPortalJump(int boxId) {
    const int cost = MazeSetting("MARZE_PORTAL_JUMP_CONSUME");
    MazeQuestion{LocalizationManager::GetFormatLocalString("marze_jump_ensure", cost)}.Ask(
        [boxId] { MarzeRequestDispatcher::SendTransfer(boxId); });
}

void AskToGiveUpExploration() {
    using LocalizationManager::GetLocalString;
    MazeQuestion{.text = GetLocalString("ui_marze_is_sure_giveup"),
                 .secondText = GetLocalString("ui_marze_giveup_explore_second"),
                 .yesKey = "ui_marze_giveup_explore"}
        .Ask(MarzeRequestDispatcher::SendGiveUpExploreMarze);
}

void CloseExplorationPages() {
    for (const char* page : {"Page_MarzeEnd", "Page_MarzeMapPause", "Page_MarzeGroup", "Page_MarzeMap"})
        UIManagerEx::Instance().closeUIInRoot(page);
}

void WipeToMazeMap() {
    WipeToPage("Page_MarzeMap", [] { ModelManager::Instance().NeedSandTableLoading = true; });
}

} // namespace game
