/*
 * Lays out any number of items in lines and gives views only to those that overlap the window.
 * Rebuild asks the source for the base size, Layout measures the lines, stretches the content and
 * moves the views already shown, and the LocateItem of the derived list then scrolls. Bind does
 * the recycling: it works out which rectangles the window cuts, keeps the views that already
 * match, and hands the others on to new indexes. Sizes, lines and dataCount_ must agree before a
 * rectangle is computed, which is why Layout comes before any placing.
 */
#include "ui/lists/RecyclingList.h"

#include "engine/base/Numbers.h"

namespace game {
namespace {

void LogDestroyedItem() { log::Error("LoopListItem Had Destroy"); }

} // namespace

// --- Rectangles ------------------------------------------------------------------------------------------------------

void LoopListItemRect::SetInfo(int index, float x, float y, float width, float height) {
    index_ = index;
    position_ = {x, y};
    size_ = {width, height};
}

bool LoopListItemRect::Overlaps(const Rect& other) const {
    const Vec2 end = position_ + size_;
    // Both axes have to overlap, and the comparison is strict: an item from 0 to 10 and a window
    // that begins at 10 fail on 10 < 10.
    return position_.x < other.max.x && other.min.x < end.x && position_.y < other.max.y && other.min.y < end.y;
}

bool LoopListItemRect::Overlaps(const LoopListItemRect& other) const {
    return Overlaps(Rect{other.position_, other.position_ + other.size_});
}

std::string LoopListItemRect::ToString() const {
    return fmt::format("Index:{} => Rect:[{}, {}, {}, {}]", index_, position_.x, position_.y, size_.x, size_.y);
}

// --- Rows ------------------------------------------------------------------------------------------------------------

void RecycledItem::SetItemRect(std::optional<LoopListItemRect> rect) {
    // Read before rect_ is replaced, since Index() comes from it.
    const int before = Index();
    rect_ = rect;
    if (!Alive()) return LogDestroyedItem();
    Owner().SetName(std::to_string(Index()));
    Owner().SetActive(rect.has_value());
    if (!rect) return;
    SetPosition(rect->Position());
    Owner().SetSizeDelta(rect->Size());
    // A row that only moves keeps what it shows. A new index is filled last, when name, place and
    // size are already set.
    if (Index() != before) Reload();
}

void RecycledItem::Reload() {
    if (rect_) Fenced("LoadItemData", [this] { LoadData(); });
}

void RecycledItem::HangOnSide(float side) {
    Owner().SetAnchors({side, 1}, {side, 1});
    // The pivot lies on the bottom edge because the position of a LoopListItemRect is its bottom
    // corner.
    Owner().SetPivot({side, 0});
}

// --- The list --------------------------------------------------------------------------------------------------------

void RecyclingList::RefreshItem() { Layout(); }

void RecyclingList::Reload() {
    // Goes through a copy, so that the loop holds even if views_ changes while a row is filled.
    for (const auto& item : std::vector(views_.All()))
        if (item) item->Reload();
}

// Where they came or went makes no difference, since all views are filled anew.
void RecyclingList::Insert(int /*index*/, int num, int locate) { Recount(dataCount_ + std::max(num, 1), locate); }
// Removing more than there are gives a negative count, which Rebuild raises to 0: 3 - 5 = -2
// becomes an empty list.
void RecyclingList::Remove(int /*index*/, int num, int locate) { Recount(dataCount_ - std::max(num, 1), locate); }

void RecyclingList::Recount(int dataCount, int locate) {
    // Hidden views lose their index, so each one that is shown again counts as changed and gets
    // filled. minIndex_ isn't touched here and still holds the first index of the last Bind.
    KeepOnly([](int) { return false; });
    Rebuild(dataCount, locate < 0 ? minIndex_ : locate);
}

void RecyclingList::Release() {
    dataCount_ = 0;
    minIndex_ = maxIndex_ = -1;
    sizes_.clear();
    lines_ = {};
    // Taken out of the member first, so that whatever the calls below set off finds the list
    // already empty.
    const auto views = std::exchange(views_, {});
    for (const auto& item : views.All()) {
        if (item) item->Release();
        // Checked again, since Release is virtual and may leave no row to give back.
        if (item) GiveBack(*item);
    }
}

void RecyclingList::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<RecyclingList>("space", &RecyclingList::Space).Add<RecyclingList>("count", &RecyclingList::Count);
}

void RecyclingList::Rebuild(int dataCount, int locate) {
    const auto baseSize = AskBaseSize();
    if (!baseSize) return log::Error("the list {} is refreshed before Init", Owner().Name());
    baseSize_ = *baseSize;
    dataCount_ = std::max(dataCount, 0);
    Layout();

    // As many as scrolling will need, so that none has to be made under a moving finger.
    if (const float block = (baseSize_ + Space).*Along(); block > 0 && Moved() && Window()) {
        // A window of 450 over blocks of 100 needs 5 lines, and one more because a scrolled window
        // can cut a line at both ends: 6. With 3 items per line that makes 18 views, or dataCount_
        // if that is less.
        const int lines = std::min(RoundUp(WindowLength() / block), lines_.Count()) + 1;
        views_.Reserve(std::min(lines * PerLine(), dataCount_), [this] { return MakeHiddenItem(); });
    }
    // Has to be set before LocateItem, because the next Bind uses it up to refill the views that
    // it keeps.
    stale_ = true;
    LocateItem(locate);
}

void RecyclingList::Layout() {
    sizes_ = AskSizes(dataCount_);
    MeasureLines();
    const float length = lines_.Length() + 2 * Margin();
    HangContent(length);
    OnLaidOut(length);
    // Views past the new count go before RectOf is asked, which would otherwise read beyond the
    // end of sizes_.
    KeepOnly([this](int index) { return index < dataCount_; });
    for (const auto& [index, item] : std::map(Shown()))
        if (item) item->SetItemRect(RectOf(index));
}

void RecyclingList::MeasureLines() {
    const Axis along = Along();
    lines_ = Lines(LinesFor(dataCount_, PerLine()), baseSize_.*along, Space.*along);
    overhang_ = 0;
    if (sizes_.empty()) return;
    for (int line = 0; line < lines_.Count(); ++line) {
        // The extent is that of one item: the last that is wider or higher than the one chosen before it.
        Vec2 extent;
        float longest = 0;
        for (const Vec2 size : sizes_ | std::views::drop(line * PerLine()) | std::views::take(PerLine())) {
            if (size.x > extent.x || size.y > extent.y) extent = size;
            longest = std::max(longest, size.*along);
        }
        lines_.SetSize(line, extent.*along);
        // In a vertical list with the sizes {10, 50} and {20, 30}, the second is wider and becomes
        // the extent. The line is 30 long, but the first item reaches 50, so overhang_ is 20.
        overhang_ = std::max(overhang_, longest - extent.*along);
    }
}

LoopListItemRect RecyclingList::RectOf(int index) const {
    const Axis along = Along(), across = along == &Vec2::x ? &Vec2::y : &Vec2::x;
    const int line = index / PerLine();
    Vec2 corner; // top left, y downwards
    corner.*along = Margin() + lines_.Start(line);
    for (int before = line * PerLine(); before < index; ++before) corner.*across += (SizeOf(before) + Space).*across;
    const Vec2 size = SizeOf(index);
    // Turns the top left corner into the bottom left one with y upwards: a corner at y 120 and a
    // height of 80 give -200.
    return {index, corner.x, -(corner.y + size.y), size.x, size.y};
}

std::vector<LoopListItemRect> RecyclingList::RectsInWindow() const {
    if (!Moved() || !Window()) return {};
    const float offset = Offset(), from = offset - Margin();
    // The window in the coordinates of the content is the content's shift reversed. Scrolled by
    // 300, a vertical window 400 high spans y from -700 to -300.
    const Vec2 size = WindowSize(), topLeft = -PlaceFor(offset);
    const Rect window{{topLeft.x, topLeft.y - size.y}, {topLeft.x + size.x, topLeft.y}};
    std::vector<LoopListItemRect> rects;
    rects.reserve(views_.All().size());
    // Begins earlier by overhang_, since an item of a line before the window may still reach into
    // it. The overlap test then drops those that don't.
    for (const int line : lines_.Within(from - overhang_, from + size.*Along()))
        for (int index = line * PerLine(); index < std::min((line + 1) * PerLine(), dataCount_); ++index)
            if (const auto rect = RectOf(index); rect.Overlaps(window)) rects.push_back(rect);
    return rects;
}

void RecyclingList::Bind() {
    const auto rects = RectsInWindow();
    const auto stays = [&](int index) {
        // The search needs the rectangles in rising order of index, as do front() and back()
        // below.
        return std::ranges::binary_search(rects, index, {}, &LoopListItemRect::Index);
    };
    if (views_.ForgetGone()) LogDestroyedItem();
    // When there are items but none is in the window, the first index becomes dataCount_ and the
    // last 0, so that a loop from first to last does nothing.
    minIndex_ = dataCount_ == 0 ? -1 : rects.empty() ? dataCount_ : rects.front().Index();
    maxIndex_ = dataCount_ == 0 ? -1 : rects.empty() ? 0 : rects.back().Index();

    // Cleared at once, so that Binds caused by mere scrolling don't fill the kept views again.
    const bool stale = std::exchange(stale_, false);
    for (const auto& rect : rects) {
        if (const auto kept = views_.At(rect.Index())) {
            if (stale) kept->Reload();
            continue;
        }
        // Straight from one index to the next: hiding and showing a view costs about as much as filling it.
        auto item = views_.TakeOver(rect.Index(), stays);
        if (!item) item = views_.Take(rect.Index(), [this] { return MakeHiddenItem(); });
        if (item) item->SetItemRect(rect);
    }
    // More views than rectangles means that some indexes left the window and no new index took
    // over their views.
    if (Shown().size() > rects.size()) KeepOnly(stays);
}

Ref<RecycledItem> RecyclingList::MakeHiddenItem() {
    const auto item = MakeItem();
    // Without a rectangle the row is hidden and not filled. It gets its data when Bind gives it an
    // index.
    if (item) item->SetItemRect({});
    return item;
}

void RecyclingList::KeepOnly(const std::function<bool(int)>& stays) {
    if (views_.ForgetGone()) LogDestroyedItem();
    // Views that don't stay are hidden, not given back to the source. That happens in Release.
    views_.KeepOnly(stays, [](RecycledItem& item) { item.SetItemRect({}); });
}

// --- Measures --------------------------------------------------------------------------------------------------------

Vec2 RecyclingList::WindowSize() const {
    const auto window = Window();
    return window ? window->Size() : Vec2{};
}

float RecyclingList::Offset() const {
    const auto content = Moved();
    if (!content) return 0;
    // Scrolling moves the content left or up, so a horizontal offset of 120 is an x of -120, and a
    // vertical one a y of 120.
    return IsHorizontal() ? -content->AnchoredPosition().x : content->AnchoredPosition().y;
}

float RecyclingList::MaxOffset() const {
    const auto content = Moved();
    return content ? std::max(content->Size().*Along() - WindowLength(), 0.f) : 0;
}

int RecyclingList::LineOf(int index) const { return std::max(std::min(index, dataCount_ - 1), 0) / PerLine(); }

void RecyclingList::PlaceByBlocks(int index) {
    const float offset = static_cast<float>(LineOf(index)) * (baseSize_ + Space).*Along();
    if (const auto content = Moved()) content->SetAnchoredPosition(PlaceFor(std::min(offset, MaxOffset())));
}

void RecyclingList::HangContent(float length) {
    const auto content = Moved();
    if (!content) return;
    content->SetAnchors(IsHorizontal() ? Vec2{0, 0} : Vec2{0, 1}, IsHorizontal() ? Vec2{0, 1} : Vec2{1, 1});
    // With the pivot in the top left corner, an anchored position of 0 means not scrolled, as
    // PlaceFor and Offset assume.
    content->SetPivot({0, 1});
    content->SetSizeDelta(IsHorizontal() ? Vec2{length, 0} : Vec2{0, length});
}

} // namespace game
