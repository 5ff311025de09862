/*
 * Keeps a new player's book of daily tasks and puzzles in one message, which FillBook builds for
 * newcomers and veterans alike. A task goes from doing to complete to rewarded: CountBookTasks
 * moves its progress, RenewBook opens tabs by the clock, and both leave it to CompleteIfDone to
 * decide on completion. ClaimBookTask then pays the award. Puzzles run on chips: TakeChip earns
 * one, UncoverChunk spends one, and the last chunk of a puzzle brings in the puzzles that follow
 * it.
 */
#include "tables/activities/NewPlayerBook.h"

#include "proto/new_player_book.pb.h"
#include "server/Handler.h"

namespace server {
namespace {

// Both values stand in a field that otherwise holds a time. As -1 is below any current time, the
// comparisons with Now() in RenewBook stay true on later passes and write the same value again.
constexpr std::int64_t kTabIsOpen = -1, kBookIsClosed = -1;

pb::S2CNotifyNewPlayerBookInit& Book(Player& player) { return player.Get<pb::S2CNotifyNewPlayerBookInit>(); }

pb::MsgNewPlayerPuzzle* FindPuzzle(Player& player, int id) {
    return Find(Book(player).mutable_puzzle(), &pb::MsgNewPlayerPuzzle::puzzle_id, id);
}

/// The tasks stand as far as all that the player has done takes them. RenewBook completes those of open days.
void FillBook(Player& player) {
    auto& book = Book(player);
    // Chips, puzzles and tabs all go, so filling a book again starts from nothing and does not
    // append second copies of the tabs.
    book.Clear();
    for (const auto& row : Rows<NewPlayerBookTapCSVData>()) {
        auto& tab = *book.add_taps();
        tab.set_tap_id(row.ID);
        // Counted from the creation of the profile and not from now. AdvanceProfile sets that time
        // three days back, so a veteran can have tabs that are due at the first RenewBook.
        tab.set_open_time(MidnightAfter(row.UnlockTime, Profile(player).create_time()));
    }
    for (const auto& row : Rows<NewPlayerBookTaskCSVData>()) {
        auto* tab = Find(book.mutable_taps(), &pb::MsgNewPlayerBookTap::tap_id, row.TapId);
        // A task whose tab is not in the tab table is left out of the book.
        if (!tab) continue;
        const Condition goal(row.ConditionType, *row.Params);
        auto& task = *tab->add_tasks();
        task.set_task_id(row.ID);
        task.set_progress(goal.Total(player));
        task.set_status(pb::NEW_PLAYER_BOOK_DOING);
    }
    // Puzzles with a predecessor are added later, by OpenPuzzlesAfter.
    for (const auto& row : Rows<NewPlayerPuzzleCSVData>())
        if (row.PreId == 0) book.add_puzzle()->set_puzzle_id(row.PuzzleId);
    // No player is passed here, so a creation time that was set back does not shorten the book.
    book.set_close_time(MidnightAfter(8));
}

/// Tasks of locked days count too, but are complete only when their day has opened.
void CompleteIfDone(const pb::MsgNewPlayerBookTap& tab, pb::MsgNewPlayerBookTask& task) {
    const auto* row = FindRow<NewPlayerBookTaskCSVData>(task.task_id());
    // A task at 5 of 5 in a tab that still holds a time stays as it is, and is completed by the
    // RenewBook that opens the tab. The test of the status keeps a rewarded task from becoming
    // complete again.
    if (!row || tab.open_time() != kTabIsOpen || task.status() != pb::NEW_PLAYER_BOOK_DOING) return;
    if (task.progress() >= Condition(row->ConditionType, *row->Params).Target())
        task.set_status(pb::NEW_PLAYER_BOOK_COMPLETE);
}

/// Opens the tabs whose day has come, and closes the whole book when its time is over.
void RenewBook(Player& player) {
    auto& book = Book(player);
    for (auto& tab : *book.mutable_taps()) {
        // The tab has to open before its tasks are looked at, because CompleteIfDone reads the
        // open time. Tasks that were done early are then completed in the same pass.
        if (tab.open_time() <= Now()) tab.set_open_time(kTabIsOpen);
        for (auto& task : *tab.mutable_tasks()) CompleteIfDone(tab, task);
    }
    if (book.close_time() <= Now()) book.set_close_time(kBookIsClosed);
}

void CheckBook(Player& player, const pb::ReqNewPlayerBookCheck&, pb::ResNewPlayerBookCheck& response) {
    // Renewed first, so that a book whose time ran out since the login is reported as closed.
    RenewBook(player);
    response.set_close_time(Book(player).close_time());
}

void CheckBookTabs(Player& player, const pb::ReqNewPlayerBookTapCheck& request,
                   pb::ResNewPlayerBookTapCheck& response) {
    RenewBook(player);
    auto* tabs = Book(player).mutable_taps();
    // The tabs are copied after the renewal and in the order of the request, so the answer has the
    // present open times and statuses.
    for (const int id : request.tap_id())
        *response.add_taps() = Need(Find(tabs, &pb::MsgNewPlayerBookTap::tap_id, id), response.TAP_NOT_EXSIT);
}

void CountBookTasks(Player& player, const Deed& deed) {
    for (auto& tab : *Book(player).mutable_taps()) {
        for (auto& task : *tab.mutable_tasks()) {
            const auto* row = FindRow<NewPlayerBookTaskCSVData>(task.task_id());
            if (!row || task.status() != pb::NEW_PLAYER_BOOK_DOING) continue;
            // Tasks that the deed does not advance are passed over and cause no push.
            if (!Condition(row->ConditionType, *row->Params).AdvanceTask(player, deed, task)) continue;
            // Done before the task is copied, so that one push carries both the new progress and
            // the new status.
            CompleteIfDone(tab, task);
            *player.Push<pb::S2CNotifyNewPlayerBookChange>().mutable_task() = task;
        }
    }
}

void ClaimBookTask(Player& player, const pb::ReqReceiveNewPlayerBookTaskReward& request,
                   pb::ResReceiveNewPlayerBookTaskReward& response) {
    const int missing = response.NEW_PLAYER_BOOK_TASK_NOT_EXSIT;
    // The request names a task but no tab, so the row is needed first to tell which tab to search.
    const auto& row = Row<NewPlayerBookTaskCSVData>(request.task_id(), response.NEW_PLAYER_BOOK_TASK_CONF_NOT_EXSIT);
    auto& tab = Need(Find(Book(player).mutable_taps(), &pb::MsgNewPlayerBookTap::tap_id, row.TapId), missing);
    auto& task = Need(Find(tab.mutable_tasks(), &pb::MsgNewPlayerBookTask::task_id, row.ID), missing);
    // A rewarded task fails this test too, which limits each task to one award.
    Require(tab.open_time() == kTabIsOpen && task.status() == pb::NEW_PLAYER_BOOK_COMPLETE,
            response.NEW_PLAYER_BOOK_TASK_NOT_COMPLETE);
    task.set_status(pb::NEW_PLAYER_BOOK_REWARDED);
    *response.mutable_task() = task;
    GrantAndShow(player, row.Award());
}

void AddChips(Player& player, int count) {
    // The count may be negative and is not checked here. UncoverChunk makes sure that there is a
    // chip before it passes -1.
    Book(player).set_chips(Book(player).chips() + count);
    player.Push<pb::S2CNotifyNewPlayerChipChange>().set_chips(Book(player).chips());
}

void TakeChip(Player& player, const pb::ReqExchangeNewPlayerChip& request, pb::ResExchangeNewPlayerChip& response) {
    const int missing = response.NEW_PLAYER_BOOK_CHIP_EXECHANGE_NOT_EXSIT;
    const auto& tier = Row<NewPlayerChipExchangeCSVData>(request.chip_id(), missing);
    auto& puzzle = Need(FindPuzzle(player, tier.PuzzeId), response.NEW_PLAYER_BOOK_PUZZLE_NOT_EXSIT);
    // The value is compared and not spent. With 250 points a player can take the tiers at 100 and
    // at 200, and still has 250.
    Require(Amount(player, pb::SPECIAL_PUZZLE_VALUE) >= tier.PuzzleValue,
            response.NEW_PLAYER_BOOK_PUZZLE_VALUE_NOT_ENOUGH);
    // The tier is noted on the puzzle, so it yields its chip once.
    Require(AddOnce(puzzle.mutable_exchange_ids(), tier.ID), missing);
    AddChips(player, 1);
    response.set_chip_id(tier.ID);
}

void OpenPuzzlesAfter(Player& player, int finishedId) {
    for (const auto& row : Rows<NewPlayerPuzzleCSVData>()) {
        // Several puzzles may name the same predecessor, and all of them open together. When none
        // does, nothing is added.
        if (row.PreId != finishedId) continue;
        auto& puzzle = *Book(player).add_puzzle();
        puzzle.set_puzzle_id(row.PuzzleId);
        *player.PushAfter<pb::S2CNotifyNewPlayerOpenPuzzle>().mutable_puzzle() = puzzle;
    }
}

void UncoverChunk(Player& player, const pb::ReqOpenNewPuzzleChunck& request, pb::ResOpenNewPuzzleChunck& response) {
    const auto& chunk =
        Row<NewPlayerPuzzleChunkCSVData>(request.chunk_id(), response.NEW_PLAYER_BOOK_CHUNK_CONF_NOT_EXSIT);
    auto& puzzle = Need(FindPuzzle(player, chunk.PuzzleId), response.NEW_PLAYER_BOOK_PUZZLE_NOT_EXSIT);
    Require(AddOnce(puzzle.mutable_chunk_id(), chunk.ChunckID), response.NEW_PLAYER_BOOK_CHUNK_OPEN_BEFORE);
    Require(Book(player).chips() > 0, response.NEW_PLAYER_BOOK_CHIP_NOT_ENOUGH);
    AddChips(player, -1);
    response.set_chunk_id(chunk.ChunckID);

    auto reward = Resource().Merge(MiscUtil::ParseResource(chunk.RandRewards));
    const auto chunks = NewPlayerPuzzleChunkCSVData::Instance().GetPuzzleCSVDataInfo(chunk.PuzzleId);
    // The chunk of this request is already counted. In a puzzle of nine chunks the ninth makes the
    // sizes equal, which adds the reward of the puzzle to that of the chunk. This happens once per
    // puzzle, as a chunk cannot be added twice.
    if (puzzle.chunk_id_size() == std::ssize(chunks)) {
        reward.Merge(Row<NewPlayerPuzzleCSVData>(chunk.PuzzleId).RewardRes());
        OpenPuzzlesAfter(player, chunk.PuzzleId);
    }
    GrantAndShow(player, reward);
}

const Feature kNewPlayerBook([](Rules& rules) {
    rules.Newcomer(FillBook);
    rules.Veteran(FillBook);
    // Needed besides the renewal in the two checks: CountBookTasks completes tasks in tabs that
    // are already marked open, and does not open tabs itself.
    rules.LogIn(RenewBook);
    rules.Answer(CheckBook);
    rules.Answer(CheckBookTabs);
    rules.Answer(ClaimBookTask);
    rules.Answer(TakeChip);
    rules.Answer(UncoverChunk);
    rules.Observe(CountBookTasks);
});

} // namespace
} // namespace server
