#include "tables/activities/NewPlayerBook.h"

#include "proto/new_player_book.pb.h"
#include "server/Handler.h"

namespace server {
namespace {

/// The tasks stand as far as all that the player has done takes them.
void FillBook(Player& player) {
    auto& book = player.Get<pb::S2CNotifyNewPlayerBookInit>();
    book.Clear();
    for (const auto& row : Rows<NewPlayerBookTapCSVData>()) {
        auto& tab = *book.add_taps();
        tab.set_tap_id(row.ID);
        tab.set_open_time(StartOfDay(Profile(player).create_time()) + row.UnlockTime * kDay);
    }
    for (const auto& row : Rows<NewPlayerBookTaskCSVData>()) {
        auto* tab = Find(book.mutable_taps(), &pb::MsgNewPlayerBookTap::tap_id, row.TapId);
        if (!tab) continue;
        const Condition goal(row.ConditionType, *row.Params);
        auto& task = *tab->add_tasks();
        task.set_task_id(row.ID);
        task.set_progress(goal.Total(player));
        task.set_status(goal.Met(player) ? pb::NEW_PLAYER_BOOK_COMPLETE : pb::NEW_PLAYER_BOOK_DOING);
    }
    for (const auto& row : Rows<NewPlayerPuzzleCSVData>())
        if (row.PreId == 0) book.add_puzzle()->set_puzzle_id(row.PuzzleId);
}

/// Opens the tabs whose day has come, and keeps the book open for another week.
void RenewBook(Player& player) {
    constexpr std::int64_t kOpen = -1;
    auto& book = player.Get<pb::S2CNotifyNewPlayerBookInit>();
    for (auto& tab : *book.mutable_taps())
        if (tab.open_time() <= Now()) tab.set_open_time(kOpen);
    book.set_close_time(NextMidnight() + 7 * kDay);
}

void CheckBook(Player& player, const pb::ReqNewPlayerBookCheck&, pb::ResNewPlayerBookCheck& response) {
    RenewBook(player);
    response.set_close_time(player.Get<pb::S2CNotifyNewPlayerBookInit>().close_time());
}

void CheckBookTabs(Player& player, const pb::ReqNewPlayerBookTapCheck& request,
                   pb::ResNewPlayerBookTapCheck& response) {
    RenewBook(player);
    auto* tabs = player.Get<pb::S2CNotifyNewPlayerBookInit>().mutable_taps();
    for (const int id : request.tap_id())
        *response.add_taps() = Need(Find(tabs, &pb::MsgNewPlayerBookTap::tap_id, id), response.TAP_NOT_EXSIT);
}

const Feature kNewPlayerBook([](Rules& rules) {
    rules.Newcomer(FillBook);
    rules.Veteran(FillBook);
    rules.LogIn(RenewBook);
    rules.Answer(CheckBook);
    rules.Answer(CheckBookTabs);
});

} // namespace
} // namespace server
