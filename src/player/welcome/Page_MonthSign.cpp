/*
 * Draws the sign-in calendar and plays its stamps. OnOpenUI notes which days are signed already,
 * then lets the calendar grow to full size; the end of that tween calls AskServer, which requests
 * today's sign-in if it is still due. MONTH_SIGN_SUCCESS refills the cells, and FillDay compares
 * each signed day with stamped_ to choose between a falling and a still stamp.
 */
#include "player/welcome/Page_MonthSign.h"

#include "common/Open.h"
#include "framework/objects/Util.h"
#include "player/model/MonthSignDispatcher.h"
#include "player/model/MonthSignManager.h"
#include "player/model/PlayerDataManager.h"
#include "tables/system/Unit.h"

namespace game {

ENGINE_COMPONENT(Com_MonthDay);
ENGINE_COMPONENT(Page_MonthSign);

namespace {

// With Day at 12, day 11 counts as signed whatever happened on it, 12 only once Reward is set, and
// 13 does not.
bool IsSigned(int day) {
    const auto& sheet = MonthSignManager::Instance();
    return day < sheet.Day || (day == sheet.Day && sheet.Reward);
}

} // namespace

void Com_MonthDay::Refresh(const MonthSignCSVDataInfo& day, Stamp stamp) {
    // A stamped day looks up no item, which leaves its number blank and its icon hidden below.
    const auto item = stamp == Stamp::None ? FirstItem(day.Award()) : std::nullopt;
    const auto info = item ? PlayerDataManager::Instance().GetResourceInfo(item->Type, item->Id) : std::nullopt;
    Txt_Day->SetText(std::to_string(day.Day));
    Img_Today->SetActive(day.Day == MonthSignManager::Instance().Day);
    Txt_Num->SetText(item ? std::to_string(item->Num) : "");
    Img_Item->Owner().SetActive(info.has_value());
    if (info) Util::SetSprite(Img_Item, info->Bundle, info->Asset);

    constexpr float kFallFrom = 2.5f, kFallSeconds = 0.3f;
    // A cell may be refreshed in mid-fall, so the old tween ends before the scale is set anew.
    stamping_.End();
    Img_Stamp->SetActive(stamp != Stamp::None);
    const float scale = stamp == Stamp::Falling ? kFallFrom : 1;
    Img_Stamp->SetLocalScale({scale, scale, 1});
    if (stamp == Stamp::Falling) stamping_.Own(ScaleTo(Img_Stamp, 1, kFallSeconds).Ease(Ease::InQuad));
}

void Page_MonthSign::OnCreate() {
    SetCloseInfo(Img_Bg);
    Tap(Btn_Close, [this] { Close(); });
    Tap(Tran_Keeper, kPlain, [this] { Say(SayInteractType::CLICK); });
    days_.Bind([this](Com_MonthDay& cell, Day day) { FillDay(cell, day); });
    days_.OnTap([](Day day) {
        if (const auto item = FirstItem(day->Award())) OpenItemTipWithSources(*item);
    });
}

void Page_MonthSign::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MONTH_SIGN_SUCCESS, [this] {
        days_.Refill();
        Say(SayInteractType::SIGN);
    });
    // Stamps earned before this opening count as seen and don't fall again.
    stamped_.clear();
    for (const auto& row : MonthSignCSVData::Instance().mDataInfoList())
        if (IsSigned(row.Day)) stamped_.insert(row.Day);
    Say(SayInteractType::ENTER);
    constexpr float kOpenFrom = 0.8f, kOpenSeconds = 0.4f;
    // This flag doubles as the sign that the calendar has opened: AskServer does nothing until the
    // tween has set it back to true.
    Tran_Days->SetBlocksHits(false);
    Tran_Calendar->SetLocalScale({kOpenFrom, kOpenFrom, 1});
    WhileOpen().Own(ScaleTo(Tran_Calendar, 1, kOpenSeconds).Ease(Ease::OutBack).OnComplete([this] {
        Tran_Days->SetBlocksHits(true);
        AskServer();
    }));
}

void Page_MonthSign::AskServer() {
    if (Tran_Days->BlocksHits() && !MonthSignManager::Instance().Reward) MonthSignDispatcher::Instance().SendSign();
}

void Page_MonthSign::Fill() {
    std::vector<Day> days;
    for (const auto& row : MonthSignCSVData::Instance().mDataInfoList()) days.push_back(&row);
    const auto today = std::ranges::find(days, MonthSignManager::Instance().Day, &MonthSignCSVDataInfo::Day);
    days_.Show(days);
    // If no row has today's number, the search ends one past the last row, and the minimum brings
    // it back to the last.
    days_.ScrollTo(std::min(static_cast<int>(today - days.begin()), days_.Count() - 1));
}

void Page_MonthSign::FillDay(Com_MonthDay& cell, Day day) {
    using Stamp = Com_MonthDay::Stamp;
    if (!IsSigned(day->Day)) return cell.Refresh(*day, Stamp::None);
    // The insertion succeeds only the first time, so later refills draw the same stamp still.
    cell.Refresh(*day, stamped_.insert(day->Day).second ? Stamp::Falling : Stamp::Still);
}

void Page_MonthSign::Say(SayInteractType occasion) {
    constexpr int kKeeperOfTheCalendar = 5;
    constexpr float kPopSeconds = 0.5f;
    const auto* phrase = UnitInteractCSVData::Instance().GetInfo(kKeeperOfTheCalendar, static_cast<int>(occasion));
    Tran_Phrase->SetActive(phrase != nullptr);
    if (!phrase) return;
    Txt_Phrase->SetText(phrase->Content);
    // The previous pop must stop before the scale returns to 0, or two tweens would drive the same
    // node.
    popping_.Kill();
    Tran_Phrase->SetLocalScale({0, 0, 1});
    popping_ = WhileOpen().Own(ScaleTo(Tran_Phrase, 1, kPopSeconds).Ease(Ease::OutBack));
}

} // namespace game
