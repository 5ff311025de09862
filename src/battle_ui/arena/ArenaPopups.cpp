/*
 * Runs two arena popups: one sells challenges, the other shows rules and rank rewards. The shop
 * keeps only the chosen count; stock and price are worked out afresh from BCInfo and the Discrete
 * table whenever they are shown or checked. A purchase is just a request, and the page moves on
 * when the success event arrives.
 */
#include "battle_ui/arena/ArenaPopups.h"

#include "battle_ui/arena/ArenaRules.h"
#include "battle_ui/model/SinglePvpDispatcher.h"
#include "battle_ui/model/SinglePvpManager.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "net/RequestFailed.h"
#include "tables/contests/Arena.h"
#include "tables/system/Discrete.h"

namespace game {

ENGINE_COMPONENT(Page_BCChanllengeCount);
ENGINE_COMPONENT(Page_SingleBattleHelper);

namespace {

int ChallengesBought() { return std::max(SinglePvpManager::Instance().BCInfo.buy_count(), 0); }

// Never negative, even if more were bought than the table now allows: a limit of 5 with 6 bought
// gives 0.
int ChallengesOnSale() { return std::max(*DiscreteCSVData::Instance().DAILY_BUY_COUNT_MAX - ChallengesBought(), 0); }

ResourceItem CostOfChallenges(int count) {
    return {pb::RESOURCE_SPECIAL, pb::SPECIAL_DIAMOND,
            PriceOfChallenges(*DiscreteCSVData::Instance().BUY_CHANLLENGE_COUNT_CONSUME, ChallengesBought(), count)};
}

} // namespace

void Page_BCChanllengeCount::OnCreate() {
    Tap(Tran_add, [this] { OnAdd(); });
    Tap(Tran_sub, [this] { ShowCount(std::max(count_ - 1, 1)); });
    Tap(Tran_Sure, [this] { OnBuy(); });
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Img_Close, [this] { Close(); });
    // The player hears of his purchase even if he has closed the page meanwhile.
    WhileAlive(SharedEventMsg::SINGLE_PVP_BUY_SUCCESS, [this] {
        Toast("BUY_SUCCESS");
        if (!IsOpen()) return;
        ShowCount(1);
        UIManagerEx::Instance().OpenUI("Page_RewardShade"); // the next one has another price
    });
}

void Page_BCChanllengeCount::OnOpenUI() {
    // Reset before anything can fill the page, so a count from an earlier visit doesn't return.
    count_ = 1;
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::SINGLE_PVP_INFO_UPDATE});
    WhileOpen(kAnswerLost, [this] { Close(); });
}

// Fresh data can shrink the stock, so the count follows: 5 chosen with 3 left becomes 3. The inner
// max keeps the upper bound at 1 or more, as std::clamp requires; when sold out the page shows 1
// under the mask.
void Page_BCChanllengeCount::Fill() { ShowCount(std::clamp(count_, 1, std::max(ChallengesOnSale(), 1))); }

void Page_BCChanllengeCount::ShowCount(int count) {
    count_ = count;
    Txt_Count->SetText(std::to_string(count));
    price_.Show(CostOfChallenges(count));
    Img_SureMask->SetActive(ChallengesOnSale() == 0);
    Txt_nowcount->SetText(std::to_string(ChallengesOnSale()));
    Txt_maxcount->SetText(std::to_string(*DiscreteCSVData::Instance().DAILY_BUY_COUNT_MAX));
}

void Page_BCChanllengeCount::OnAdd() {
    // Checks the price of the whole new count, not just of the added challenge. At the limit the
    // first test fails, so the tap does nothing and no price is checked.
    if (count_ < ChallengesOnSale() && Guards::Afford(CostOfChallenges(count_ + 1), "DIAMOND_NOT_ENOUGH"))
        ShowCount(count_ + 1);
}

void Page_BCChanllengeCount::OnBuy() {
    using namespace Guards;
    const bool hasRoom = SinglePvpManager::Instance().BCInfo.chanlenge_count() <
                         *DiscreteCSVData::Instance().RECOVER_CHANLLENGE_MAX_COUNT;
    // The checks run in order and the first to fail ends the attempt, so the request goes out only
    // when both hold.
    if (Need(ChallengesOnSale() > 0 && hasRoom, "UI_BC_CHANLLENGE_COUNT_MAX") &&
        Afford(CostOfChallenges(count_), "DIAMOND_NOT_ENOUGH"))
        SinglePvpDispatcher::ReqBCBuyChanllenge(count_);
}

void Page_SingleBattleHelper::OnCreate() {
    SetCloseInfo(Shade);
    // Bound before the first tab is selected, since a selection can lead to Fill, which shows
    // rows.
    rewards_.Bind([](Com_GuildFightRewardPreview& row, const IRank& rank) { row.Refresh(rank); });
    tabs_.Load([this](int) { Fill(); });
    tabs_.Select(0);
    Txt_Rules->SetText(HelpTextOf("Page_SinglePvpMain"));
    Tap(GO_Close, [this] { Close(); });
}

void Page_SingleBattleHelper::Fill() {
    constexpr int kRewardsTab = 1;
    // The rules are fixed text set once in OnCreate, so only the rewards tab has anything to fill.
    if (tabs_.Selected() != kRewardsTab) return;
    const auto rows = BattleCloudRankRewardCSVData::Instance().mDataInfoList();
    rewards_.Show(std::vector<IRank>(rows.begin(), rows.end()));
}

} // namespace game
