/*
 * Offers the rows of the execution table as the purchases of a day and takes the number already
 * used from DormitoryManager. Buy only sends the request. The answer arrives as
 * BUY_EXECUTION_RETURN, which sets an open page back to one purchase.
 */
#include "common/popups/Page_Execution.h"

#include "common/model/Guards.h"
#include "dormitory/model/DormitoryManager.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "tables/shop/Recharge.h"
#include "tables/system/Discrete.h"

namespace game {

ENGINE_COMPONENT(Page_Execution);

void Page_Execution::OnCreate() {
    BatchPurchase::OnCreate();
    // The answer may arrive after the popup was closed.
    WhileAlive(SharedEventMsg::BUY_EXECUTION_RETURN, [this] {
        Toast("BUY_SUCCESS");
        if (!IsOpen()) return;
        StartOver();
        UIManagerEx::Instance().OpenUI("Page_RewardShade"); // the next one has another price
    });
}

std::vector<BatchPurchase::Deal> Page_Execution::Deals() const {
    std::vector<Deal> deals;
    const auto& table = DiamondBuyExecutionCSVData::Instance();
    for (int count = 1; count <= table.RowCount(); ++count)
        if (const auto* row = table.getInfoByID(count)) deals.push_back({row->Consume, row->Execution});
    return deals;
}

int Page_Execution::Left() const {
    const int rows = DiamondBuyExecutionCSVData::Instance().RowCount();
    // The clamp keeps the result between 0 and the number of rows: with 5 rows, 7 used purchases
    // leave 0.
    return rows - std::clamp(DormitoryManager::Instance().UseExecutionCount(), 0, rows);
}

void Page_Execution::ShowSoldOut(bool soldOut) {
    Img_SureMask->SetActive(soldOut);
    // The last row stays on show as the price once everything is bought.
    if (const auto deals = Deals(); soldOut && !deals.empty()) ShowDeal(deals.back());
}

void Page_Execution::OnEndEdit(int typed) {
    if (Left() < 1) return Toast("UI_EXECUTION_CHANGE_COUNT_NOT_ENOUGH");
    SetCount(std::clamp(typed, 1, Left()));
}

void Page_Execution::Buy() {
    using Guards::Need;
    const Deal deal = Total(Count());
    const int held = PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_EXECUTION);
    const int most = *Constant<int>(DiscreteCSVData::Instance(), "DEFAULT_ACTION_POINT_MAX_LIMIT");
    // The checks stop at the first one that fails. A purchase must fit below the limit as a whole:
    // with 90 held, a limit of 100 and 20 to gain, held < most passes, but the sum of 110 is
    // refused.
    if (Need(Count() <= Left(), "UI_EXECUTION_CHANGE_COUNT_NOT_ENOUGH") && Need(CanPay(deal), "DIAMOND_NOT_ENOUGH") &&
        Need(held < most, "EXECUTION_MAX") && Need(held + deal.amount <= most, "UNABLE_TO_BUY"))
        PlayerDataDispatcher::Instance().SendBuyExecution(Count());
}

} // namespace game
