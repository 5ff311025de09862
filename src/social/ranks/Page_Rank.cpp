/*
 * Shows one board at a time, chosen by type_, in one of two views, chosen by page_. Choosing
 * another kind or opening the full list goes through Select, which asks the server if the stored
 * list is old and draws at once from what RankManager holds. FLUSH_RANK_LIST brings the page back
 * to Fill, which reads both fields anew, so an answer for another type merely redraws the current
 * one.
 */
#include "social/ranks/Page_Rank.h"

#include "common/widgets/TopBar.h"
#include "player/model/PlayerDataManager.h"
#include "social/model/RankManager.h"
#include "social/model/RankReqDispatcher.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Page_Rank);

namespace {

constexpr int kPodiumStageId = 11060006;
/// In the order of pb::RankType.
constexpr std::array kRankTitles{"UI_RANK_LEVEL", "UI_RANK_POWER", "UI_RANK_LINE_LAYER", "UI_RANK_RECHARGE"};

// std::stoi throws when a name does not start with a number.
pb::RankType KindOfTab(const Node& tab) { return static_cast<pb::RankType>(std::stoi(tab.Name())); }

/// The player's entry of a list, or one that shows him as not ranked.
pb::MsgRankInfo OwnRankIn(const std::vector<pb::MsgRankInfo>& ranks) {
    const auto& player = PlayerDataManager::Instance();
    const auto found = std::ranges::find(ranks, player.PlayerId, &pb::MsgRankInfo::player_id);
    if (found != ranks.end()) return *found;
    pb::MsgRankInfo own;
    own.set_rank(-1);
    own.set_player_id(player.PlayerId);
    own.set_name(player.PlayerName);
    own.set_level(player.Level);
    own.set_head_frame_id(player.HeadFrame);
    own.set_head_portrait_id(player.PortraitId);
    return own;
}

} // namespace

void Page_Rank::OnCreate() {
    // The podium starts without entries, because Fill leaves it untouched while the first board is
    // being fetched.
    podium_->Show(0, {});
    // type_ is read when a row is filled, so this one binding serves all kinds.
    list_.Bind([this](Com_WorldBossRank& row, const pb::MsgRankInfo& rank) { row.Refresh(type_, rank); });
    for (const auto& tab : Tran_RankList->Children())
        Tap(tab, kPlain,
            [this, kind = KindOfTab(*tab)] { kind == type_ ? Tran_Select->SetActive(false) : Select(kind); });
    Tap(Tran_Rank, [this] { Tran_Select->SetActive(true); });
    Tap(Tran_Select, kPlain, [this] { Tran_Select->SetActive(false); });
    // page_ is set first, because Select ends in Fill, which picks the view by it. Passing type_
    // keeps the board that the podium shows.
    Tap(GO_Rank, [this] {
        page_ = RankPage::RANKS;
        Select(type_);
    });
}

void Page_Rank::BeginVisit() {
    Tran_Select->SetActive(false);
    page_ = RankPage::LITH;
    type_ = pb::POWER;
}

void Page_Rank::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::FLUSH_RANK_LIST});
    ShowTopBar(*this, {.title = "WORLD_BOSS_RANK_LIST_LOCAL", .back = [this] { Back(); }});
    backdrop_.ShowStage(kPodiumStageId);
}

void Page_Rank::AskServer() {
    if (RankManager::Instance().IsOld(type_)) RankReqDispatcher::Instance().SendRank(type_);
}

void Page_Rank::Select(pb::RankType type) {
    type_ = type;
    Tran_Select->SetActive(false);
    AskServer();
    // Does not wait for the answer: an old list stays in sight until the new one arrives.
    Fill();
}

void Page_Rank::Fill() {
    // LEVEL gives index 0, the first title; at() throws for a type beyond the last one.
    Txt_RankType->SetText(LocalizationManager::GetLocalString(kRankTitles.at(type_ - pb::LEVEL)));
    for (const auto& tab : Tran_RankList->Children()) {
        tab->Find("select")->SetActive(KindOfTab(*tab) == type_);
        tab->Find("unselect")->SetActive(KindOfTab(*tab) != type_);
    }
    Tran_Lith->SetActive(page_ == RankPage::LITH);
    Tran_Left->SetActive(page_ == RankPage::RANKS);
    // An empty list counts as a result only while it is not old: then it is drawn and replaces the
    // board before it.
    const auto& ranks = RankManager::Instance().GetRanks(type_);
    // While a board is fetched for the first time, the one before it stays.
    if (ranks.empty() && RankManager::Instance().IsOld(type_)) return;
    page_ == RankPage::LITH ? ShowPodium(ranks) : ShowList(ranks);
}

void Page_Rank::ShowPodium(const std::vector<pb::MsgRankInfo>& ranks) {
    podium_->Show(ranks.size(), [&](Com_WorldBossRankPlayer& view, size_t index) {
        const auto& rank = ranks[index];
        pb::MsgWorldBossPlayerLith player;
        player.set_assistor_id(rank.assistor_id());
        player.set_name(rank.name());
        player.set_power(rank.power());
        player.set_rank(rank.rank());
        player.set_player_id(rank.player_id());
        // A RECHARGE value of 1200 reaches the view as 12; the other kinds pass unchanged.
        view.Refresh(player, type_, type_ == pb::RECHARGE ? rank.value() / 100 : rank.value());
    });
}

void Page_Rank::ShowList(const std::vector<pb::MsgRankInfo>& ranks) {
    list_.Show(ranks);
    mine_->Refresh(type_, OwnRankIn(ranks));
}

// From the full list the way leads to the podium first, and only from there out of the page. type_
// stays, so the podium shows the same board.
void Page_Rank::Back() {
    if (page_ == RankPage::LITH) return Close();
    page_ = RankPage::LITH;
    Tran_Select->SetActive(false);
    Fill();
}

} // namespace game
