#include "battle_ui/arena/Page_SinglePvpMain.h"

#include "battle_ui/Open.h"
#include "battle_ui/arena/ArenaPopups.h"
#include "battle_ui/arena/ArenaRules.h"
#include "battle_ui/model/SinglePvpDispatcher.h"
#include "battle_ui/model/SinglePvpManager.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/TimeTexts.h"
#include "net/login/LoginDataDispatcher.h"
#include "tables/contests/Arena.h"
#include "tables/system/Discrete.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_SinglePvpMain);

namespace {

constexpr int kRivalsKeepMinutes = 5, kRanksKeepMinutes = 2;

bool MinutesHavePassed(std::int64_t since, int minutes) {
    return MiscUtil::CurrentTimestap() - since >= minutes * MiscUtil::MILLIS_PER_MINUTE;
}

void ChallengeRival(const pb::MsgBCPlayer& rival) {
    const auto& arena = SinglePvpManager::Instance();
    if (Guards::Need(arena.CardCount() > 0 && arena.RoleId != 0, "PVP_NO_CARD"))
        SinglePvpDispatcher::ReqBCEnterFight(rival.uid());
}

} // namespace

void Page_SinglePvpMain::OnCreate() {
    tabs_.Load([this](int tab) { OnTab(tab); });
    rankTabs_.Load([this](int) { OnRankTab(); });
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
    SinglePvpManager::Instance().RefreshPower();
    ShowTopBar(*this, {.title = "UI_chanllenge", .showHelp = false});
    for (const auto event : {SharedEventMsg::SINGLE_PVP_INFO_UPDATE, kReconnected})
        WhileOpen(event, [this] { ShowStanding(); });
    WhileOpen(SharedEventMsg::SINGLE_PVP_JIAOZHAN_PLAYER_RES, [this] { ShowRivals(); });
    WhileOpen(SharedEventMsg::SINGLE_PVP_RECORD_RES, [this] { ShowRecords(); });
    WhileOpen(SharedEventMsg::SINGLE_PVP_RANK_RES, [this](const Event& event) {
        const auto type = event.Data<pb::BCRankType>();
        rankTimes_[type] = MiscUtil::CurrentTimestap();
        if (type == RankType()) ShowRanks();
    });
    tabs_.Select(kRivals);
    ShowStanding();
}

void Page_SinglePvpMain::ShowStanding() {
    using namespace LocalizationManager;
    const auto& arena = SinglePvpManager::Instance();
    const auto& info = arena.BCInfo;
    Txt_Challenge->SetText(
        fmt::format("{0}/{1}", info.chanlenge_count(), *DiscreteCSVData::Instance().RECOVER_CHANLLENGE_MAX_COUNT));
    if (const auto* dan = DanLevelOf(info.score())) {
        Txt_Dan->SetText(dan->Name);
        ShowSprite(Img_Dan, dan->BundleImg, dan->Img);
    }
    Txt_Score->SetText(std::to_string(info.score()));
    Txt_Rank->SetText(info.rank() < 0 ? GetLocalString("PVP_TIP_10") : std::to_string(std::int64_t{info.rank()} + 1));
    Txt_Season->SetText(GetFormatLocalString("PVP_TIP_9", info.season()));
    Txt_TeamPower->SetText(MiscUtil::NumFormat(std::to_string(arena.CalculateTotalPower())));
}

void Page_SinglePvpMain::OnTab(int tab) {
    const auto& arena = SinglePvpManager::Instance();
    if (tab == kRanks) return rankTabs_.Select(0);
    if (tab == kRecords) return arena.Record ? ShowRecords() : SinglePvpDispatcher::ReqBCFightRecords();
    if (arena.JiaoZhanPlayers.empty() || MinutesHavePassed(rivalsTime_, kRivalsKeepMinutes))
        return SinglePvpDispatcher::ReqBCBuyFightPlayers();
    ShowRivals();
}

void Page_SinglePvpMain::OnRankTab() {
    auto& arena = SinglePvpManager::Instance();
    ShowRanks();
    if (!arena.GetPlayersByRankType(RankType()) || MinutesHavePassed(rankTimes_[RankType()], kRanksKeepMinutes))
        arena.ReqBCRankList(RankType());
}

void Page_SinglePvpMain::ShowRivals() {
    rivalsTime_ = MiscUtil::CurrentTimestap();
    rivals_.Show(SinglePvpManager::Instance().JiaoZhanPlayers, Scroll::ToStart);
}

void Page_SinglePvpMain::ShowRanks() {
    const auto players = SinglePvpManager::Instance().GetPlayersByRankType(RankType());
    ranks_.Show(players.value_or(SinglePvpManager::Players()), Scroll::ToStart);
}

void Page_SinglePvpMain::ShowRecords() {
    records_.Show(SinglePvpManager::Instance().Record.value_or(SinglePvpManager::Players()), Scroll::ToStart);
}

} // namespace game
