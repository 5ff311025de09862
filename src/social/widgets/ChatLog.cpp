/*
 * Keeps the running sum of the row heights in edges_ and holds rows only for the records that the
 * window touches. With heights of 50 and 30, edges_ is {0, 50, 80}: row 1 starts at 50, and the
 * log is 80 long. Reload and Append measure and then go through MoveTo, while scrolling leads
 * straight to PlaceRows. Bind must come first, since Connect sets the scroll view that the others
 * read.
 */
#include "social/widgets/ChatLog.h"

namespace game {
namespace {

/// A reader who is this close to the end of a log is at its end.
constexpr float kEndTolerance = 24;

void HideChatRow(UIBase& row) { row.Active(false); }

} // namespace

void ChatLog::Reload(int count) {
    // Asked before the edges change: new rows raise MaxOffset(), and a reader at the end would no
    // longer seem to be there.
    const bool follows = IsAtEnd();
    // Takes back all rows, because PlaceRows fills only those it has newly taken.
    rows_.KeepOnly([](int) { return false; }, HideChatRow);
    edges_ = {0};
    while (Count() < count) MeasureNext();
    MoveTo(follows ? MaxOffset() : std::clamp(Offset(), 0.f, MaxOffset()));
}

void ChatLog::Append(int count) {
    const bool follows = IsAtEnd();
    while (Count() < count) MeasureNext();
    MoveTo(follows ? MaxOffset() : Offset());
}

void ChatLog::Refill() {
    for (const auto& [index, row] : rows_.Shown()) fill_(*row, index);
}

void ChatLog::ScrollTo(int index) {
    scroll_->Stop();
    // ScrollToEnd passes Count(), whose top is the length of the log; the minimum turns that into
    // MaxOffset().
    MoveTo(std::min(TopOf(std::clamp(index, 0, Count())), MaxOffset()));
}

bool ChatLog::IsAtEnd() const { return MaxOffset() == 0 || Offset() >= MaxOffset() - kEndTolerance; }

int ChatLog::FirstVisible() const { return Count() > 0 ? IndexAt(Offset()) : -1; }

void ChatLog::Connect() {
    scroll_ = content_->Parent()->Get<ScrollView>();
    page_.WhileAlive().Listen(scroll_->changed, [this](Vec2) { PlaceRows(); });
    ruler_ = MakeRow();
}

Ref<UIBase> ChatLog::MakeRow() {
    const auto row = make_(content_);
    if (!row) return {};
    row->Owner().SetAnchors({0, 1}, {1, 1});
    row->Owner().SetPivot({0.5f, 1});
    HideChatRow(*row);
    return row;
}

// Without a ruler a row counts as 0 high, so that the loops over Count() still end.
void ChatLog::MeasureNext() { edges_.push_back(edges_.back() + (ruler_ ? measure_(*ruler_, Count()) : 0)); }

int ChatLog::IndexAt(float offset) const {
    // Finds the first edge beyond the offset. With {0, 50, 80}, an offset of 50 gives position 2,
    // and so row 1.
    const auto below = std::ranges::upper_bound(edges_, offset);
    return std::clamp(static_cast<int>(below - edges_.begin()) - 1, 0, std::max(Count() - 1, 0));
}

float ChatLog::MaxOffset() const { return std::max(TopOf(Count()) - scroll_->Owner().Size().y, 0.f); }

void ChatLog::MoveTo(float offset) {
    content_->SetSizeDelta({0, TopOf(Count())});
    content_->SetAnchoredPosition({0, offset});
    PlaceRows();
}

void ChatLog::PlaceRows() {
    const int first = IndexAt(Offset());
    // The end is exclusive. In an empty log IndexAt gives 0, and the limit of Count() keeps the
    // loop from running.
    const int end = std::min(IndexAt(Offset() + scroll_->Owner().Size().y) + 1, Count());
    rows_.KeepOnly([&](int index) { return index >= first && index < end; }, HideChatRow);
    for (int index = first; index < end; ++index) {
        auto row = rows_.At(index);
        const bool isNew = !row;
        if (isNew) row = rows_.Take(index, [this] { return MakeRow(); });
        if (!row) break;
        row->Owner().SetSizeDelta({0, TopOf(index + 1) - TopOf(index)});
        row->Owner().SetAnchoredPosition({0, -TopOf(index)});
        if (!isNew) continue;
        row->Active(true);
        fill_(*row, index);
    }
    if (moved) moved();
}

} // namespace game
