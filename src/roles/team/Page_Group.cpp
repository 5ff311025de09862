/*
 * Shows one team with its leader, cards and power, sends edits to the server and starts fights.
 * InitData has to run before the page opens, since OnOpenUI and Fill read the entry. Drawing goes
 * through SelectGroup, which settles teamId_, follows the team's name and redraws the shelf and
 * the positions. An edit changes a copy from Team() and goes out through SaveTeam; the event for
 * the saved team leads back to SelectGroup. The borrowed card is kept apart in assist_, with its
 * position inside the card, and Fight passes it on beside the team.
 */
#include "roles/team/Page_Group.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "card_detail/Open.h"
#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "framework/util/MiscUtil.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/AssistFightDispatcher.h"
#include "roles/model/AssistFightManager.h"
#include "roles/model/GroupManager.h"
#include "roles/model/GroupPreLoad.h"
#include "roles/model/GroupRequestDispatcher.h"
#include "roles/model/Placing.h"
#include "roles/model/RoleManager.h"
#include "roles/widgets/CardDrag.h"
#include "tables/fights/Stage.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

constexpr const char* kTeamSortKey = "Page_Group";
/// How far the cards end before the right edge, with and without the buttons of a fight.
constexpr float kShelfMarginForFight = 355, kShelfMargin = 90;

// Takes the team by value, so the zeros go into a copy. try_emplace keeps what is already set:
// with cards at 2 and 5, only 1, 3, 4 and 6 become 0.
void SaveTeam(IGroup team) {
    // The server expects all six positions.
    for (int position = 1; position <= IGroup::kPositions; ++position) team.cardIds.try_emplace(position, 0);
    GroupRequestDispatcher::Instance().SendSetGroup(team.Id, team.cardIds, team.RoleId);
}

bool AllowsAssist(const FightEntry& entry) {
    return entry.dungeon && DiscreteCSVData::Instance().GetAssistMissionType(*entry.dungeon);
}

/// Whether a borrowed card can stay where it is when the player turns to this team.
bool HasRoomFor(const IGroup& team, const AssistCard& borrowed) {
    const auto isSameKind = [&](const auto& place) {
        const auto card = CardManager::Instance().GetCard(place.second);
        return card && card->DefId == borrowed.DefId;
    };
    // The card's position has to be empty in the new team, and no card with the same DefId may
    // stand there at any position.
    return team.CardAt(borrowed.Position) == 0 && std::ranges::none_of(team.cardIds, isSameKind);
}

} // namespace

ENGINE_COMPONENT(Page_Group);

void Page_Group::InitData(FightEntry entry) {
    entry_ = std::move(entry);
    const auto* stage = entry_.stageId != 0 ? StageCSVData::Instance().getInfoByID(entry_.stageId) : nullptr;
    // Cleared in every case, so that no weakness of an earlier stage remains when this entry has
    // no stage.
    weak_.clear();
    if (stage) weak_.insert(stage->BossWeakAtkElem().begin(), stage->BossWeakAtkElem().end());

    // "Try again" on the result page opens this page anew from what is kept here.
    auto& lastFight = BattleGlobalCacheManager::Instance();
    lastFight.MissionId = entry_.mission ? entry_.mission->MissionId : 0;
    lastFight.FightAction = entry_.fight;
    lastFight.StageConf = stage;
    if (!entry_.dungeon) return;
    lastFight.DungeonType = *entry_.dungeon;
    lastFight.SmallType = entry_.subType;
    if (entry_.dungeon == pb::DUNGEON_GUILD) return; // it begins with the team that was shown last
    // Without a stored team for this dungeon, teamId_ stays as it was and the page begins with the
    // team shown last.
    if (const int used = GroupManager::Instance().GetLocalGroup(*entry_.dungeon, entry_.subType); used > 0)
        teamId_ = used;
}

void Page_Group::OnCreate() {
    shelf_->Init(*this, {.sortKey = kTeamSortKey,
                         .chosen = [this](const CardPtr& card, int position) { PlaceCard(*card, position); },
                         .detailsSwitched = [this] { ShowPositions(); },
                         .openDetails = [this](const Card& card) { OpenCardInfo(card.Uid, Team(), false); }});
    menu_->chosen = [this](int teamId) { SelectGroup(teamId); };
    CreateAssistList();

    const auto chooseLeader = [this] {
        OpenRoleSelect(WhileOpen().Guard([this](const Role& role) { SetLeader(role); }));
    };
    Tap(leader_, {.scalsize = 0.95f}, chooseLeader);
    Tap(GO_Groups, [this] { menu_->Show(teamId_); });
    Tap(GO_InfoBg, [this] { OpenGroupInfo(Team()); });
    Tap(GO_Assist, [this] { ToggleAssistPanel(); });
    Tap(GO_Continue, [this] { RepeatFights(); });
    Tap(GO_Fight, [this] { Fight(); });
}

void Page_Group::BeginVisit() {
    assist_ = nullptr;
    assistPanel_.JumpTo(false);
}

void Page_Group::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Group_Page", .currencies = entry_.currencies});
    // The event carries the id of the saved team. Selecting it draws the confirmed state, which is
    // how an edit becomes visible.
    WhileOpen(SharedEventMsg::ReceiveSetGroup, [this](const Event& saved) { SelectGroup(saved.Data<int>()); });
    FillAfter({SharedEventMsg::GROUP_CHANGE_MSG, SharedEventMsg::CARD_ADD_CHANGE_UI});
    WhileOpen(SharedEventMsg::MgrToUI_FreshAssistFightList, [this] { ReceiveOffer(); });

    menu_->Hide();
    ShowAssistButton();
    // Draws the offer kept from the last answer, which is empty at first. ReceiveOffer replaces it
    // when a new list arrives.
    ShowOffer();

    // During a run of repeated fights the page needs no tap: opening it hands Fight to the run as
    // a callback.
    if (auto& run = BattleContinuousfighting::Instance(); run.IsFighting())
        run.EnterBattleGame(WhileAlive().Guard([this] { Fight(); }));
}

void Page_Group::AskServer() { AssistFightDispatcher::Instance().SendAssistFightList(); }

void Page_Group::Fill() {
    ShowFightButtons();
    SelectGroup(teamId_);
}

void Page_Group::OnCloseUI() {
    UIBase::OnCloseUI();
    watchingName_.End();
}

// --- The team --------------------------------------------------------------------------------------------------------

void Page_Group::SelectGroup(int teamId) {
    const auto& teams = GroupManager::Instance();
    auto team = teams.GetGroup(teamId);
    if (!team) team = teams.GetGroup(teamId_);
    // With no team at all, teamId_ and the name label stay as they are, and Team() supplies an
    // empty team for drawing.
    if (!team && !teams.Groups().Empty()) team = teams.Groups().begin()->second;

    watchingName_.End();
    if (team) {
        // Checked while teamId_ is still the old id, so a redraw of the same team after a save
        // skips it. On a real change the borrowed card goes back to the offer if it doesn't fit.
        // SetAssist then still draws the old team, which the ShowPositions below draws over.
        if (team->Id != teamId_ && assist_ && !HasRoomFor(*team, *assist_)) SetAssist(nullptr);
        teamId_ = team->Id;
        Txt_GroupName->SetText(TeamName(*team));
        watchingName_.Listen(team->GroupName.OnChange,
                             [this, &named = *team](auto&, auto&) { Txt_GroupName->SetText(TeamName(named)); });
    }
    ShowCards();
    ShowPositions();
}

IGroup Page_Group::Team() const {
    const auto team = GroupManager::Instance().GetGroup(teamId_);
    // A copy, which callers may edit and pass to SaveTeam without touching the manager's team.
    return team ? IGroup(*team) : IGroup{.Id = teamId_};
}

void Page_Group::ShowCards() {
    boxCounter_->Refresh();
    const IGroup team = Team();
    shelf_->Show(CardManager::Instance().GroupCards(kTeamSortKey, team, entry_.element), weak_);
}

void Page_Group::ShowPositions() {
    const IGroup team = Team();
    const auto leader = RoleManager::Instance().GetRole(team.RoleId);
    leader_->Refresh(leader.get());

    // Without a leader both boxes stay empty, so the cards count without a bonus and the total
    // starts at 0.
    ProBox percents;
    const RoleProBox bonus = leader ? Role::FightPro(*leader, percents) : RoleProBox();
    std::int64_t total = leader ? leader->Power : 0;
    positions_.Show(IGroup::kPositions, [&](Com_GroupRole& view, int index) {
        // The strip counts from 0, the positions of a team from 1.
        const int position = index + 1;
        const CardPtr card =
            AssistStandsAt(position) ? assist_ : CardManager::Instance().GetCard(team.CardAt(position));
        const int power = card ? GroupManager::CardPowerUnder(*card, bonus, percents) : 0;
        // A borrowed card counts like an own one: a leader of 500, an own card of 300 and a
        // borrowed one of 250 give a total of 1050.
        total += power;
        view.Refresh(position, team, card.get(), power, weak_);
        view.OnCheckFlagChange(shelf_->ShowsDetails());
        Tap(view, {.scalsize = 0.95f}, [this, position] { OnPositionTapped(position); });
    });
    Txt_TeamPower->SetText(MiscUtil::NumFormat(std::to_string(total)));
}

void Page_Group::OnPositionTapped(int position) {
    // Taking back the borrowed card is local and saves nothing. An own card is removed by saving
    // the team with 0 in its position.
    if (AssistStandsAt(position)) return SetAssist(nullptr);
    if (Guards::Need(Team().CardAt(position) != 0, "ui_current_select_group_isNull"))
        SaveTeam(WithCardAt(Team(), position, 0));
}

void Page_Group::PlaceCard(const Card& card, int position) {
    // The borrowed card gives way first, so that PositionFor gets a null for it and doesn't have
    // to work around it.
    if (AssistStandsAt(position)) SetAssist(nullptr);
    if (const auto place = PositionFor(card.DefId, position, Team(), assist_.get()))
        SaveTeam(WithCardAt(Team(), *place, card.Uid));
}

void Page_Group::SetLeader(const Role& leader) {
    IGroup team = Team();
    // exchange returns the former leader's uid, so choosing the same leader again sends nothing.
    if (std::exchange(team.RoleId, leader.Uid) != leader.Uid) SaveTeam(std::move(team));
}

// --- The borrowed card -----------------------------------------------------------------------------------------------

void Page_Group::CreateAssistList() {
    assistList_.Bind([](Com_CardEntityGroup& tile, const AssistCardPtr& card) { tile.Refresh(card); });
    assistList_.OnTap([this](const AssistCardPtr& card) { PlaceAssist(card, kFirstFree); }, {});
    assistList_.Prepare([this](Com_CardEntityGroup& tile) {
        CardDrag::Attach<Com_GroupRole>(tile, *this, [this](const auto& dragged, Com_GroupRole& target) {
            PlaceAssist(dragged.assistCard, target.Position());
        });
    });
}

void Page_Group::ReceiveOffer() {
    offer_ = AssistFightManager::Instance().OfferedCards();
    // The borrowed card has another index in the new offer, or has left it.
    const auto copyOf = [](const AssistCard& card) { return std::tuple(card.playerid, card.cardUid, card.robotId); };
    // Emptied first, so that assist_ stays null unless the loop finds the same copy again. It has
    // to point to the object in the new offer, because ShowOffer leaves the card out by comparing
    // pointers.
    const auto borrowed = std::exchange(assist_, nullptr);
    for (const auto& card : offer_) {
        if (!borrowed || copyOf(*card) != copyOf(*borrowed)) continue;
        card->Position = borrowed->Position;
        assist_ = card;
    }
    ShowOffer();
    ShowPositions();
}

void Page_Group::ShowOffer() {
    // Removes the borrowed card from a copy. offer_ stays whole, so a card that is given back
    // returns to its old place in the order.
    auto shown = offer_;
    std::erase(shown, assist_);
    assistList_.Show(std::move(shown));
}

void Page_Group::ToggleAssistPanel() {
    if (assistPanel_.Slides()) return;
    assistPanel_.SlideTo(!assistPanel_.Shown(), [this] { ShowAssistButton(); });
}

void Page_Group::ShowAssistButton() {
    using LocalizationManager::GetLocalString;
    const bool showsOffer = assistPanel_.Shown();
    Tran_Content->SetActive(!showsOffer);
    Txt_Assist->SetText(showsOffer ? GetLocalString("ui_common_item_back") : GetLocalString("ui_Group_Assist_btn"));
}

void Page_Group::PlaceAssist(const AssistCardPtr& card, int position) {
    // A card dropped on the borrowed one takes its place. Anywhere else the guard below stops the
    // call while one is borrowed, so there is at most one.
    if (AssistStandsAt(position)) SetAssist(nullptr);
    if (!Guards::Need(!assist_, "ui_group_already_select_assist_Card")) return;

    // An own card makes room for one that is dropped on it, even for one of its own kind.
    const bool replaces = Team().CardAt(position) != 0;
    // PositionFor judges the team as it would be without the replaced card. The removal is sent
    // only once a place is found, so a drop that fails costs the player no card of his own.
    const IGroup team = replaces ? WithCardAt(Team(), position, 0) : Team();
    const auto place = PositionFor(card->DefId, position, team);
    if (!place) return;
    if (replaces) SaveTeam(team);
    // Set before SetAssist, whose redraw finds the card's position through AssistStandsAt.
    card->Position = *place;
    SetAssist(card);
}

void Page_Group::SetAssist(AssistCardPtr card) {
    assist_ = std::move(card);
    // The card has either left the offer or returned to it, so the list is drawn again along with
    // the positions.
    ShowOffer();
    ShowPositions();
}

// --- The fight -------------------------------------------------------------------------------------------------------

void Page_Group::ShowFightButtons() {
    const bool beforeFight = entry_.fight != nullptr;
    GO_FightContent->SetActive(beforeFight);
    // The offset is negative because it runs inward from the right edge: -355 beside the fight
    // buttons, -90 without them. The y part is kept.
    Tran_Content->SetOffsetMax({beforeFight ? -kShelfMarginForFight : -kShelfMargin, Tran_Content->OffsetMax().y});
    GO_Assist->SetActive(AllowsAssist(entry_));
    GO_Continue->SetActive(entry_.mission && entry_.mission->Status == pb::MISSION_STATUS_FINISH &&
                           BattleContinuousfighting::CheckSystemCanContinuousFight(entry_.feature));
    Txt_FightCost->SetText(std::to_string(entry_.Cost()));
    ShowSprite(Img_FightIcon, "atlas/icon.bundle", entry_.costsTickets ? "icon_zhq2" : "ui_money_spirit2");
}

void Page_Group::Fight() {
    // Copies, since the callback may close this page or open it anew.
    const auto fight = entry_.fight;
    const auto assist = assist_;
    if (!fight) return;
    GroupPreLoad::FreshGroupCardInfo();
    BattleGlobalCacheManager::Instance().group = GroupManager::Instance().GetGroup(teamId_);
    fight(teamId_);
    // Uses the copy, since a new visit would already have emptied assist_ in BeginVisit. A null is
    // written as well, so that no card of an earlier fight remains.
    PlayerDataManager::Instance().mAssistData = assist;
}

void Page_Group::RepeatFights() {
    const auto& teams = GroupManager::Instance();
    // The mission isn't null here, because ShowFightButtons shows GO_Continue only for a finished
    // mission.
    if (!teams.CheckEnterBattle(teamId_, entry_.mission->consumes)) return;
    // Fight reads teamId_, so the team has to be selected before it is called.
    const auto fight = [this](const IGroup& team) {
        SelectGroup(team.Id); // the player may have turned to another one since
        Fight();
    };
    BattleContinuousfighting::Instance().StartContinuousFight(WhileAlive().Guard(fight), teams.GetGroup(teamId_),
                                                              entry_.Cost());
}

} // namespace game
