/*
 * Keeps one number, the chosen count, and redraws price and amount from it. The buttons change it
 * through SetCount, which asks Total for the sum of the next purchases. The derived page supplies
 * the deals, the number left, the handling of typed text and the purchase itself. Opening resets
 * the count to 1.
 */
#include "common/popups/BatchPurchase.h"

#include "net/RequestFailed.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/Toast.h"

namespace game {

void BatchPurchase::OnCreate() {
    Tap(Img_Close, [this] { Close(); });
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Tran_Sure, [this] { Buy(); });
    Tap(Tran_add, [this] { Add(); });
    Tap(Tran_sub, [this] { Subtract(); });
}

void BatchPurchase::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen().Listen(Inp_Count->ended,
                       [this](const std::string& text) { OnEndEdit(ParseNumber<int>(text).value_or(0)); });
    WhileOpen(kAnswerLost, [this] { Close(); });
    count_ = 1;
}

void BatchPurchase::Fill() {
    Txt_nowcount->SetText(std::to_string(Left()));
    Txt_maxcount->SetText(std::to_string(Deals().size()));
    // With nothing left the count still stays at 1, and SetCount then draws no deal. That is left
    // to ShowSoldOut.
    SetCount(std::max(1, std::min(count_, Left())));
    ShowSoldOut(Left() < 1);
}

void BatchPurchase::StartOver() {
    count_ = 1;
    Fill();
}

void BatchPurchase::Add() {
    if (Left() <= count_) return OnLimitReached();
    if (!CanPay(Total(count_ + 1))) return Toast("DIAMOND_NOT_ENOUGH");
    SetCount(count_ + 1);
}

void BatchPurchase::Subtract() {
    if (count_ > 1) SetCount(count_ - 1);
}

void BatchPurchase::SetCount(int count) {
    count_ = count;
    Inp_Count->SetText(std::to_string(count));
    if (Left() > 0) ShowDeal(Total(count));
}

void BatchPurchase::ShowDeal(Deal deal) {
    price_.Show(pb::SPECIAL_DIAMOND, deal.price);
    amount_->SetText(std::to_string(deal.amount));
}

// With 10 rows and 7 purchases left, 3 are used up and the sum starts at index 3. With 12 left the
// index starts at -2, so the first row is charged three times before the second one follows.
BatchPurchase::Deal BatchPurchase::Total(int count) const {
    const auto deals = Deals();
    const int rows = static_cast<int>(deals.size());
    Deal total;
    for (int step = 0; step < count && rows > 0; ++step) {
        // The server may allow more purchases than the table has rows.
        const Deal& deal = deals[std::clamp(rows - Left() + step, 0, rows - 1)];
        total.price += deal.price;
        total.amount += deal.amount;
    }
    return total;
}

bool BatchPurchase::CanPay(Deal deal) {
    return PlayerDataManager::Instance().CheckEnough(pb::SPECIAL_DIAMOND, deal.price);
}

} // namespace game
