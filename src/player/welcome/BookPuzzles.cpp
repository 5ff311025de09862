/*
 * Draws the puzzle tabs, the covers on the picture and the tiers of the puzzle value, and sends
 * the player's requests for them. What is shown is worked out from the table rows and the book's
 * manager at each refresh. Refresh and Exchange both rely on GetStatus, so a chip is asked for
 * only in the state that is drawn as waiting.
 */
#include "player/welcome/BookPuzzles.h"

#include "common/model/Guards.h"
#include "framework/objects/Util.h"
#include "player/model/NewPlayerBookDispatcher.h"
#include "player/model/NewPlayerBookManager.h"
#include "player/model/PlayerDataManager.h"
#include "ui/effects/UIGray.h"

namespace game {

ENGINE_COMPONENT(Com_NewPlayerBookPuzzleToggle);
ENGINE_COMPONENT(Puzzle);
ENGINE_COMPONENT(Com_NewPlayerBookReward);

namespace {

constexpr std::string_view kBookAtlas = "atlas/24_manual.bundle";

} // namespace

void Com_NewPlayerBookPuzzleToggle::Refresh(const NewPlayerPuzzleCSVDataInfo* puzzle) {
    // Set before FreshEnable, since CheckEnable looks at it.
    puzzle_ = puzzle;
    FreshEnable();
    if (!puzzle) return;
    const auto* before = NewPlayerBookManager::Instance().GetPuzzle(puzzle->PreId);
    Txt_Name->SetText(puzzle->Name);
    // A PreId of 0 means that no puzzle comes before, so there is no lock. Otherwise the lock
    // stays until the earlier puzzle is held by the manager and finished.
    Img_Lock->SetActive(puzzle->PreId != 0 && !(before && before->IsFinished()));
}

void Com_NewPlayerBookPuzzleToggle::OnStateChange(bool selected, ToggleGroupItem&) {
    Txt_Name->SetColor(BookTabColor(selected));
    Util::SetSprite(Img_Select, kBookAtlas, selected ? "24_bg_ma_qy01" : "24_bg_ma_qy02");
}

void Puzzle::OnCreate() {
    Tap(Img_Cover, kPlain, [this] { Uncover(); });
}

void Puzzle::SetData(const NewPlayerPuzzleChunkCSVDataInfo* chunk) {
    chunk_ = chunk;
    const auto* puzzle = chunk ? NewPlayerBookManager::Instance().GetPuzzle(chunk->PuzzleId) : nullptr;
    // A chunk stays covered also when the manager doesn't hold its puzzle.
    const bool covered = chunk && !(puzzle && puzzle->IsActiviy(chunk->ChunckID));
    Img_Cover->Owner().SetActive(covered);
    if (covered) Util::SetSprite(Img_Cover, chunk->BundleChunckImg, chunk->ChunckChunckImg);
}

void Puzzle::Uncover() const {
    if (!chunk_) return;
    const auto& book = NewPlayerBookManager::Instance();
    // The second check runs only if the first one passes, so a locked puzzle is not also reported
    // as a lack of chips.
    if (Guards::Need(book.GetPuzzle(chunk_->PuzzleId) != nullptr, "NEW_PLAYER_BOOK_LOCK") &&
        Guards::Need(book.Chips > 0, "NEW_PLAYER_BOOK_NOT_ENOUGH"))
        NewPlayerBookDispatcher::Instance().SendResOpenNewPuzzleChunck(chunk_->ChunckID);
}

void Com_NewPlayerBookReward::Refresh(Tier tier) {
    using enum NewPlayerBookChipState;
    const auto state = GetStatus(tier);
    // The tier being worked towards and a tier whose chip is waiting are drawn larger and with a
    // background.
    const bool prominent = state == NextRecive || state == WaitingRecive;
    const float scale = prominent ? 0.8f : 0.5f;
    Txt_Value->SetText(std::to_string(tier->PuzzleValue));
    Img_Bg->Owner().SetActive(prominent);
    if (prominent) Util::SetSprite(Img_Bg, kBookAtlas, state == NextRecive ? "24_bg_ptdk1" : "24_bg_ptdk2");
    Img_Reward->Owner().SetLocalScale({scale, scale, scale});
    // The else branch is needed because a view that was grey may be refreshed with a tier that is
    // not.
    if (state == Lock || state == NextRecive)
        UIGray::SetUIGray(Img_Reward);
    else
        UIGray::Recovery(Img_Reward);
}

// With tiers at 100, 200 and 300 and a value of 150, the first is WaitingRecive, or Recived once
// its chip was taken. The second is NextRecive, as 150 has passed the tier before it, and the
// third is Lock. If the manager doesn't hold the puzzle, all its tiers are Lock.
NewPlayerBookChipState Com_NewPlayerBookReward::GetStatus(Tier tier) {
    using enum NewPlayerBookChipState;
    const auto* puzzle = NewPlayerBookManager::Instance().GetPuzzle(tier->PuzzeId);
    const int value = PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_PUZZLE_VALUE);
    if (!puzzle) return Lock;
    if (value >= tier->PuzzleValue) return puzzle->IsRevived(tier->ID) ? Recived : WaitingRecive;
    return value >= ValueBefore(tier) ? NextRecive : Lock;
}

int Com_NewPlayerBookReward::ValueBefore(Tier tier) {
    const auto* before = NewPlayerChipExchangeCSVData::Instance().Lookup(tier->PreId);
    return before ? before->PuzzleValue : 0;
}

void Com_NewPlayerBookReward::Exchange(Tier tier) {
    if (GetStatus(tier) == NewPlayerBookChipState::WaitingRecive)
        NewPlayerBookDispatcher::Instance().SendReqExchangeNewPlayerChip(tier->ID);
}

Color BookTabColor(bool selected) {
    return selected ? Color{1, 1, 1, 1} : Color{158 / 255.f, 162 / 255.f, 208 / 255.f, 1};
}

} // namespace game
