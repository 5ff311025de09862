/*
 * Turns choices on the line-up and the card shelf into requests that set a whole team, and starts
 * an exploration. Placing, removing and choosing a leader each send the team's id, leader and
 * cards without touching MarzeManager; the page draws again when MARZE_GROUP_CHANGE leads to Fill.
 * onExplore checks both teams, asks once or twice and then sends the start, and
 * START_MARZE_MAP_INFO leads on to the map.
 */
#include "maze/entrance/Page_MarzeGroup.h"

#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/widgets/TopBar.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "roles/Open.h"
#include "roles/model/Placing.h"
#include "roles/model/Role.h"

namespace game {

namespace {

// Given both to the shelf and to GroupCards, so that the two refer to the same sorting.
constexpr const char* kMazeTeamSortKey = "Page_MarzeGroup";

/// The cards of both teams as one line-up of twelve positions.
IGroup BothMazeTeams() {
    IGroup all;
    // Team 0 keeps positions 1 to 6 and team 1 gets 7 to 12: position 2 of team 1 becomes 1 * 6 +
    // 2 = 8.
    for (const MarzeGroup& team : MarzeManager::Instance().Groups)
        for (const auto& [position, uid] : team.cardIds) all.cardIds[team.Id * IGroup::kPositions + position] = uid;
    return all;
}

void ConfirmExploration(const MarzeCSVDataInfo& maze) {
    using namespace LocalizationManager;
    MazeQuestion{.text = GetFormatLocalString("ui_marze_is_enter_marze", std::string(maze.DifficultyName)),
                 .secondText = GetLocalString("ui_marze_reset_before_cannot_enter_other_marze"),
                 .yesKey = "ui_marze_group_enter_marze"}
        .Ask([id = maze.ID] { MarzeRequestDispatcher::SendStartExplore(id); });
}

} // namespace

ENGINE_COMPONENT(Page_MarzeGroup);

void Page_MarzeGroup::OnCreate() {
    const auto preparePosition = [this](Com_GroupRole& view) {
        // The flag is read again at each refresh of the line-up. That is why detailsSwitched
        // refreshes it: the positions then follow the shelf's switch.
        view.OnCheckFlagChange(shelf_->ShowsDetails());
        // The position is copied when the tap is bound, which happens anew each time the position
        // is filled.
        Tap(view, {.scalsize = 0.95f}, [this, position = view.Position()] { RemoveCard(position); });
    };
    lineUp_.Init({.selected = [this] { ShowCards(); }, .filled = preparePosition});
    shelf_->Init(*this, {.sortKey = kMazeTeamSortKey,
                         .chosen = [this](const CardPtr& card, int position) { PlaceCard(*card, position); },
                         .detailsSwitched = [this] { lineUp_.Refresh(); },
                         .dragSteepness = 2});
    Tap(lineUp_.Leader(), {.scalsize = 0.95f}, [this] { ChooseLeader(); });
    Tap(GO_Fight, [this] { onExplore(); });
    WhileAlive(SharedEventMsg::START_MARZE_MAP_INFO, [] { WipeToMazeMap(); });
}

void Page_MarzeGroup::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_SELECT_CARD_Page"});
    FillAfter({SharedEventMsg::MARZE_GROUP_CHANGE, SharedEventMsg::CARD_ADD_CHANGE_UI});
}

void Page_MarzeGroup::Fill() {
    // A non-zero id means that an exploration is running, and the teams can't be formed here any
    // more.
    if (MarzeManager::Instance().ExploreMarzeId != 0) return Close();
    lineUp_.Refresh();
    ShowCards();
}

void Page_MarzeGroup::ShowCards() {
    boxCounter_->Refresh();
    // Both teams are passed, not just the selected one, so that cards placed in the other team are
    // known as well.
    shelf_->Show(CardManager::Instance().GroupCards(kMazeTeamSortKey, BothMazeTeams()));
}

void Page_MarzeGroup::PlaceCard(const Card& card, int position) {
    // The card that makes way doesn't count: another one of its kind may take its place.
    const IGroup team = lineUp_.Team();
    // With kFirstFree no card makes way, so the team is judged as it stands. This copy serves only
    // the check: if PositionFor finds no place nothing is sent, and otherwise SendTeamWith starts
    // from the real team again.
    const IGroup staying = position == kFirstFree ? team : WithCardAt(team, position, 0);
    if (const auto place = PositionFor(card.DefId, position, staying)) SendTeamWith(*place, card.Uid);
}

void Page_MarzeGroup::RemoveCard(int position) {
    if (Guards::Need(lineUp_.Team().CardAt(position) != 0, "ui_current_select_group_isNull")) SendTeamWith(position, 0);
}

void Page_MarzeGroup::SendTeamWith(int position, std::int64_t cardUid) {
    MarzeGroup team = lineUp_.Team();
    // A uid of 0 empties the position. The edit is made to a copy, so the line-up keeps showing
    // the old team until the change is confirmed.
    team.cardIds[position] = cardUid;
    MarzeRequestDispatcher::SendSetMarzeGroup(team.Id, team.RoleId, team.CardUids());
}

void Page_MarzeGroup::ChooseLeader() {
    OpenRoleSelect(WhileOpen().Guard([this](const Role& role) {
        // The team is read when a role is picked, not when the list opens, so its latest cards are
        // sent along. Picking the present leader sends nothing.
        const MarzeGroup& team = lineUp_.Team();
        if (role.Uid != team.RoleId) MarzeRequestDispatcher::SendSetMarzeGroup(team.Id, role.Uid, team.CardUids());
    }));
}

void Page_MarzeGroup::onExplore() {
    using LocalizationManager::GetLocalString;
    const auto& mazes = MarzeManager::Instance();
    const auto* maze = curMarzeConf_;
    if (!maze) return;
    if (maze->Type == pb::MARZE_TYPE_REST && mazes.LeftCount < 1) return Toast("ui_marze_group_count_not_enough");

    int cards = 0;
    bool oneIsEmpty = false;
    for (const MarzeGroup& team : mazes.Groups) {
        // Cards without a leader stop the start, but a team with neither is allowed, as long as
        // the other one has cards.
        if (team.RoleId == 0 && team.CardNum() > 0) return Toast("marze_please_set_role", team.Id + 1);
        // After the check above, a team without a leader has no cards either, so this marks a team
        // that is wholly empty.
        oneIsEmpty |= team.RoleId == 0;
        cards += team.CardNum();
    }
    if (cards == 0) return Toast("marze_please_set_one_least", 0);
    // Twelve cards fill both teams, and the loop has made sure of their leaders, so only the last
    // question remains.
    if (cards == kMarzeTeams * IGroup::kPositions) return ConfirmExploration(*maze);
    // Gaps are asked about first. Six cards in team 0 and nothing in team 1 give the text about a
    // missing role; six and four cards, both with leaders, give the one about missing cards.
    MazeQuestion{.text = GetLocalString("ui_marze_sure_enter_marze"),
                 .secondText = GetLocalString(oneIsEmpty ? "ui_mare_group_no_role" : "ui_mare_group_no_card"),
                 .yesKey = "ui_marze_group_enter_marze"}
        .Ask([maze] { ConfirmExploration(*maze); });
}

} // namespace game
