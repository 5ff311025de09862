/*
 * Offers stamina items for diamonds and lets the player use one from the bag. Fill gathers the
 * number held, the purchases already made and the price of the next one, and leaves that price in
 * price_, where Buy reads it again for its check. Buy and Use only send requests; the numbers on
 * show change when an answer or a change of the bag leads back to Fill.
 */
#include "common/popups/Page_PhsicalBuy.h"

#include "common/model/Guards.h"
#include "net/RequestFailed.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/BackpackDispatcher.h"
#include "roles/model/BackpackManager.h"
#include "tables/items/Item.h"
#include "tables/shop/Recharge.h"
#include "tables/system/Discrete.h"

namespace game {

ENGINE_COMPONENT(Page_PhsicalBuy);

namespace {

// The setting lists the id and then the count. A missing id becomes 0 and a missing count 1, so
// {5} means one piece of item 5.
ResourceItem StaminaItem() {
    const Ints& sold = *DiscreteCSVData::Instance().BUY_PHSCIAL_ITEM;
    return {pb::RESOURCE_ITEM, sold.empty() ? 0 : sold[0], sold.size() < 2 ? 1 : sold[1]};
}

} // namespace

void Page_PhsicalBuy::OnCreate() {
    Tap(Tran_close, kPlain, [this] { Close(); });
    Tap(Tran_CloseBtn, [this] { Close(); });
    Tap(Tran_Buy, [this] { Buy(); });
    Tap(Tran_Use, Use);
    // The answer may arrive after the popup was closed.
    WhileAlive(SharedEventMsg::BUY_PHYSCIAL_RETURN, [this] {
        Toast("BUY_SUCCESS");
        if (!IsOpen()) return;
        Fill();
        UIManagerEx::Instance().OpenUI("Page_RewardShade"); // the next one has another price
    });
}

void Page_PhsicalBuy::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::BackpackItemChangeUI}); // may come long after the answer
    WhileOpen(kAnswerLost, [this] { Close(); });
}

void Page_PhsicalBuy::Fill() {
    const ResourceItem item = StaminaItem();
    const int held = BackpackManager::Instance().GetItemByDefIdNum(item.Id);
    material_->Refresh(item, {.size = 192, .count = false});
    Txt_owen->SetText(std::to_string(held));
    Img_mask->SetActive(held == 0);

    const auto& table = DiamondBuyPhyiscalCSVData::Instance();
    const int limit = table.RowCount();
    // The clamp keeps the remaining number between 0 and the limit: with 5 rows and a stored count
    // of 7, the page shows 0 of 5.
    const int used = std::clamp(PlayerDataManager::Instance().UseBuyPhyscialCount, 0, limit);
    Tran_num->SetActive(limit > 0);
    Txt_nowcount->SetText(std::to_string(limit - used));
    Txt_maxcount->SetText(std::to_string(limit));
    Img_Buymask->SetActive(used >= limit);

    // Rows are numbered by purchase, starting at 1: after 2 of 5 purchases, row 3 holds the price.
    // When all 5 are used, row 5 stays on show instead of a lookup past the end.
    const auto* next = limit > 0 ? table.getInfoByID(std::min(used + 1, limit)) : nullptr;
    const int price = next ? next->Consume : 0;
    price_.Show(pb::SPECIAL_DIAMOND, price);
    Tran_Free->SetActive(price == 0);
}

void Page_PhsicalBuy::Buy() {
    using namespace Guards;
    const int limit = DiamondBuyPhyiscalCSVData::Instance().RowCount();
    // An empty table means that there is no limit, the same case in which Fill hides Tran_num. The
    // checks below stop at the first that fails.
    const bool left = limit == 0 || PlayerDataManager::Instance().UseBuyPhyscialCount < limit;
    if (Need(left, "LEFT_BUY_COUNT_NOT_ENOUGH") && Afford(price_.Price(), "DIAMOND_NOT_ENOUGH") &&
        RoomFor(Resource().AddItem(StaminaItem().Id, 1)))
        PlayerDataDispatcher::Instance().SendBuyPhysical();
}

void Page_PhsicalBuy::Use() {
    const auto stack = PlayerDataManager::Instance().GetPhysicalStone();
    if (!stack) return Toast("UI_Resource_Not_Enough");
    // The first use effect counts as the stamina that one piece restores; without a row or effects
    // the room is checked for 0.
    const auto* row = ItemCSVData::Instance().getInfoByID(StaminaItem().Id);
    const Ints effects = row ? row->UseEffects() : Ints();
    if (Guards::RoomForStamina(effects.empty() ? 0 : effects.front()))
        BackpackDispatcher::Instance().sendItemUse(*stack, 1);
}

} // namespace game
