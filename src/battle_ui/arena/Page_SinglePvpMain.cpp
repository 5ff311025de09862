/*
 * Shows the player's arena standing above lists of rivals, rankings and past fights, all read from
 * SinglePvpManager. A change of tab goes to ShowTab, where AskServer requests what is missing or
 * old and ShowList draws what the model already holds. When an answer arrives, its event draws the
 * selected list again. Fill refreshes the standing as well, after each SINGLE_PVP_INFO_UPDATE.
 */
#include "battle_ui/arena/Page_SinglePvpMain.h"

#include "battle_ui/Open.h"
#include "battle_ui/arena/ArenaPopups.h"
#include "battle_ui/arena/ArenaRules.h"
#include "battle_ui/model/SinglePvpDispatcher.h"
#include "battle_ui/model/SinglePvpManager.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/RankRow.h"
#include "common/widgets/TopBar.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/TimeTexts.h"
#include "tables/contests/Arena.h"
#include "tables/system/Discrete.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_SinglePvpMain);

namespace {

void ChallengeRival(const pb::MsgBCPlayer& rival) {
    const auto& arena = SinglePvpManager::Instance();
    // A challenge needs at least one card in the line-up and a leader, for which RoleId 0 stands
    // for none.
    if (Guards::Need(arena.CardCount() > 0 && arena.RoleId != 0, "PVP_NO_CARD"))
        SinglePvpDispatcher::ReqBCEnterFight(rival.uid());
}

} // namespace

void Page_SinglePvpMain::OnCreate() {
    // The rankings tab doesn't call ShowTab itself. It selects the first ranking, and the callback
    // of rankTabs_ then shows the list for that choice.
    tabs_.Load([this](int tab) { tab == kRanks ? rankTabs_.Select(0) : ShowTab(); });
    rankTabs_.Load([this](int) { ShowTab(); });
    rivals_.Bind(&Com_PvpRivalItem::ShowPlayer);
    rivals_.OnTap(&Com_PvpRivalItem::GO_Challenge, ChallengeRival);
    ranks_.Bind(&Com_PvpRankItem::Refresh);
    records_.Bind(&Com_PvpRecordItem::Refresh);
    Tap(GO_Team, OpenArenaTeam);
    Tap(GO_Buy, [] { UIManagerEx::Instance().OpenUI<Page_BCChanllengeCount>(); });
    Tap(GO_Help, [] { UIManagerEx::Instance().OpenUI<Page_SingleBattleHelper>(); });
}

void Page_SinglePvpMain::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_chanllenge", .showHelp = false});
    FillAfter({SharedEventMsg::SINGLE_PVP_INFO_UPDATE});
    // The records may go when a season ends.
    WhileOpen(SharedEventMsg::SINGLE_PVP_INFO_UPDATE, [this] {
        // AskServer requests the records only when the model has none, so an ordinary update sends
        // nothing here.
        if (tabs_.Selected() == kRecords) AskServer();
    });
    // A new answer starts the list at its top, while Fill keeps the scroll position so that a mere
    // update doesn't move the player's view.
    for (const auto event : {SharedEventMsg::SINGLE_PVP_JIAOZHAN_PLAYER_RES, SharedEventMsg::SINGLE_PVP_RECORD_RES,
                             SharedEventMsg::SINGLE_PVP_RANK_RES})
        WhileOpen(event, [this] { ShowList(Scroll::ToStart); });
}

void Page_SinglePvpMain::AskServer() {
    auto& arena = SinglePvpManager::Instance();
    const int tab = tabs_.Selected();
    if (tab == kRivals) arena.AskForRivals();
    // Each ranking ages on its own: the selected sub-tab is added to BCR_LOCAL to give the type
    // that is checked and requested.
    if (tab == kRanks && arena.IsRankingOld(RankType())) arena.ReqBCRankList(RankType());
    if (tab == kRecords && !arena.Record) SinglePvpDispatcher::ReqBCFightRecords();
}

void Page_SinglePvpMain::Fill() {
    SinglePvpManager::Instance().RefreshPower();
    ShowStanding();
    ShowList(Scroll::Stay);
}

void Page_SinglePvpMain::ShowTab() {
    AskServer();
    ShowList(Scroll::ToStart);
}

void Page_SinglePvpMain::ShowStanding() {
    using namespace LocalizationManager;
    const auto& arena = SinglePvpManager::Instance();
    const auto& info = arena.BCInfo;
    Txt_Challenge->SetText(
        fmt::format("{0}/{1}", info.chanlenge_count(), *DiscreteCSVData::Instance().RECOVER_CHANLLENGE_MAX_COUNT));
    // When no level fits the score, the name and the picture stay as they were.
    if (const auto* dan = DanLevelOf(info.score())) {
        Txt_Dan->SetText(dan->Name);
        ShowSprite(Img_Dan, dan->BundleImg, dan->Img);
    }
    Txt_Score->SetText(std::to_string(info.score()));
    // A negative rank means that the player has no place, and a text is shown instead of a number.
    Txt_Rank->SetText(info.rank() < 0 ? GetLocalString("PVP_TIP_10") : std::to_string(PlaceOf(info.rank())));
    Txt_Season->SetText(GetFormatLocalString("PVP_TIP_9", info.season()));
    Txt_TeamPower->SetText(MiscUtil::NumFormat(std::to_string(arena.CalculateTotalPower())));
}

void Page_SinglePvpMain::ShowList(Scroll scroll) {
    using Players = SinglePvpManager::Players;
    const auto& arena = SinglePvpManager::Instance();
    const int tab = tabs_.Selected();
    if (tab == kRivals) rivals_.Show(arena.JiaoZhanPlayers, scroll);
    // A ranking that hasn't arrived is shown as an empty list, so the rows of the ranking selected
    // before don't remain under the new sub-tab.
    if (tab == kRanks) ranks_.Show(arena.GetPlayersByRankType(RankType()).value_or(Players()), scroll);
    if (tab == kRecords) records_.Show(arena.Record.value_or(Players()), scroll);
}

} // namespace game
