/*
 * Scrolls a list or grid while holding views only for the cells near the window, and uses parked
 * views again. Create builds the node and Init lays out the cells as rows_ and columns_. Changes
 * of number, size or data mostly just raise posDirty_ or dataDirty_; FreshNow then makes one pass,
 * in which Bind finds the indexes in the window, parks the other views and places and fills these.
 * The content's place runs from 0 to minus the hidden width in x, and from 0 up to the hidden
 * height in y.
 */
#include "ui/lists/ListView.h"

#include "engine/assets/Template.h"
#include "engine/base/Numbers.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(ListView);
ENGINE_COMPONENT(ListViewItemBase);

namespace {

constexpr Vec3 kFarAway{9999, 9999, 9999};
constexpr std::string_view kOutOfRange = "index超出范围index:";
/// The square of the way that the content may go without a pass.
constexpr float kStill = 2;
/// Less room to scroll than this counts as none.
constexpr float kNoRoom = 4;

// The item is reset and moved out of sight but not destroyed, so that another index can take it
// over.
void Park(ListViewItemBase& item) {
    item.ResetItem();
    item.Owner().SetLocalPosition(kFarAway);
}

} // namespace

// --- Making one ------------------------------------------------------------------------------------------------------

Ref<ListView> ListView::Create(CreateData data, ItemOn itemOn) {
    if (!data.mCopyIns && !data.mMakeFunc) {
        log::Error("传入的copyIns不存在！");
        return {};
    }
    const auto pattern = AssetLoadManager::LoadAsset<Template>("commonui/listview/listview.bundle", "ListView");
    const auto node = pattern ? pattern->Instantiate(data.mParent) : nullptr;
    if (!node || !node->Get<ScrollView>() || !node->Find("mask/Content")) {
        log::Error("加载Listview的预制件出错！");
        Destroy(node);
        return {};
    }
    // The sample hangs below the list's node and not below the content, so it doesn't scroll
    // along. MakeItem clones it for each new view.
    if (data.mCopyIns) {
        itemOn(*data.mCopyIns);
        data.mCopyIns->SetParent(node, Node::Keep::Local);
        data.mCopyIns->SetLocalPosition(kFarAway);
    }
    const auto list = node->Add<ListView>();
    // The data has to be in place before Init, which reads the direction, the sizes and the number
    // from it.
    list->data_ = std::move(data);
    list->itemOn_ = itemOn;
    list->Init();
    return list;
}

void ListView::Init() {
    scroll_ = Owner().Get<ScrollView>();
    content_ = Owner().Find("mask/Content");
    scroll_->SetHorizontal(data_.mDirection != Direction::Vertical);
    scroll_->SetVertical(data_.mDirection != Direction::Horizontal);
    Owner().SetSize(data_.mListViewSize);
    ResetCells();
    AddScrollBar();
}

void ListView::AddScrollBar() {
    Ref<ScrollBar> bar;
    if (data_.mScrollbar) {
        const auto node = Clone(data_.mScrollbar->Owner(), Owner());
        node->SetLocalScale(1);
        node->SetActive(data_.mDirection != Direction::Both);
        bar = node->Get<ScrollBar>();
    }
    // A list that scrolls both ways gets no bar on either axis, which is why its clone is set
    // inactive above.
    scroll_->SetHorizontalBar(data_.mDirection == Direction::Horizontal ? bar : nullptr);
    scroll_->SetVerticalBar(data_.mDirection == Direction::Vertical ? bar : nullptr);
}

void ListView::ResetCells() {
    data_.mTotalnum = std::max(data_.mTotalnum, 0);
    // Seven items with three per line give 7 / 3 = 2 full lines and one more for the rest, so 3.
    // An empty list still keeps one line, and a repeat number below 1 counts as 1.
    const int perLine = std::max(data_.mRepeatnum, 1), lines = std::max(LinesFor(TotalNumber(), perLine), 1);
    rows_ = Lines(IsHorizontal() ? perLine : lines, data_.mItemSize.y);
    columns_ = Lines(IsHorizontal() ? lines : perLine, data_.mItemSize.x);
    // Sizes set for single items are lost with each change of the number. The create strategy can
    // set them again here, before the content is fitted to them.
    sizes_.clear();
    largest_ = data_.mItemSize;
    if (createStrategy_) createStrategy_->ChangeInnerData(*this);
    FitContent();
}

// --- Items -----------------------------------------------------------------------------------------------------------

void ListView::ChangeTotalNum(int totalNum, bool backTo00) {
    if (!scroll_) return;
    data_.mTotalnum = totalNum;
    views_.KeepOnly([this](int index) { return Has(index); }, Park);
    // Goes over a copy, because ResetItem is code of the item and might change the views
    // meanwhile.
    for (const auto& [index, item] : std::map(views_.Shown()))
        if (item) item->ResetItem();
    ResetCells();
    if (backTo00) scroll_->Stop();
    // Without a return to the start the old place is set once more, since MoveContent pulls it
    // back into range when the list has become shorter.
    MoveContent(backTo00 ? Vec2{} : Place());
    dataDirty_ = posDirty_ = true;
}

void ListView::FreshItemData(int index) {
    if (!Knows(index, "刷新指定item的数据index有错:")) return;
    // An index without a view needs nothing now: it is filled when it comes into the window.
    if (const auto item = views_.At(index)) Fill(*item);
}

void ListView::FreshNow() {
    if (!content_) return;
    FollowSize();
    // The way is squared: a shift of (1, 1) gives 2 and is let pass, while (1.5, 0) gives 2.25 and
    // starts a pass. It is measured from passedAt_ and not from the last frame, so slow creeping
    // adds up.
    if (const Vec2 way = Place() - passedAt_; way.x * way.x + way.y * way.y > kStill)
        passedAt_ = Place();
    else if (!dataDirty_ && !posDirty_)
        return;
    // Runs before the flags are taken, so that sizes it changes are laid out in this same pass.
    if (updateStrategy_) updateStrategy_->ChangeInnerData(*this);
    // Taken first: what the callbacks change is left for the next pass.
    const bool moved = std::exchange(posDirty_, false), stale = std::exchange(dataDirty_, false);
    if (moved) FitContent();
    Bind(moved, stale);
    if (updateStrategy_) updateStrategy_->OnceFreshDown(*this);
    TellPosition();
}

Ref<ListViewItemBase> ListView::FindItem(int index, bool show) {
    if (!Knows(index, kOutOfRange)) return {};
    // Moves there and makes a full pass first, so that an item which was out of the window has its
    // view by the next line.
    if (show) ShowItem(index, true);
    return views_.At(index);
}

std::optional<ListView::InnerItemData> ListView::GetInnerDataByIndex(int index) const {
    if (!Knows(index, kOutOfRange)) return {};
    return DataOf(index);
}

std::vector<ListView::InnerItemData> ListView::GetInnerDatas() const {
    std::vector<InnerItemData> all;
    for (int index = 0; index < TotalNumber(); ++index) all.push_back(DataOf(index));
    return all;
}

std::vector<ListView::InnerItemData> ListView::GetShownDatas() const {
    std::vector<InnerItemData> shown;
    for (const auto& [index, item] : views_.Shown())
        if (item) shown.push_back(DataOf(index));
    return shown;
}

void ListView::ReleaseSceneOb(const ReleaseSceneObEvent& func) {
    // Walks a copy, since both calls below run foreign code. The item is tested a second time
    // because its Release may have ended it.
    for (const auto& item : std::vector(views_.All())) {
        if (item) item->Release();
        if (item && func) func(*item);
    }
}

ListView::InnerItemData ListView::DataOf(int index) const {
    const auto item = views_.At(index);
    return {.mItemState = item ? InnerItemState::Show : InnerItemState::Hide,
            .mRow = RowOf(index),
            .mColunm = ColumnOf(index),
            .mIndex = index,
            .mItemSizeV2 = SizeOf(index),
            .mItemHalfSizeV2 = SizeOf(index) / 2,
            .mItemPos = CentreOf(index),
            .mItem = item};
}

bool ListView::Knows(int index, std::string_view complaint) const {
    if (!Has(index)) log::Error("{}{}", complaint, index);
    return Has(index);
}

// --- Sizes and places ------------------------------------------------------------------------------------------------

void ListView::SetInnerItemSize(int index, Vec2 size, bool forceSet) {
    if (!Knows(index, "设置item大小index有错:")) return;
    // Only a real change asks for a pass, since it is in the passes that pages set sizes.
    posDirty_ |= SizeOf(index) != size;
    // Stored before the lines are measured, since WidestIn and HighestIn read it. When the widest
    // item of a column shrinks from 150 to 80, the column is measured again and takes the widest
    // that is left; with forceSet it takes 80 even if a neighbour is wider.
    sizes_[index] = size;
    // Only grows until the next ResetCells. A value that is too large merely makes IndexesInWindow
    // look at more cells.
    largest_ = {std::max(largest_.x, size.x), std::max(largest_.y, size.y)};
    const int row = RowOf(index), column = ColumnOf(index);
    posDirty_ |= columns_.SetSize(column, forceSet || size.x >= columns_.Size(column) ? size.x : WidestIn(column));
    posDirty_ |= rows_.SetSize(row, forceSet || size.y >= rows_.Size(row) ? size.y : HighestIn(row));
}

void ListView::FreshAllRowSize() {
    for (int row = 0; row < rows_.Count(); ++row) posDirty_ |= rows_.SetSize(row, HighestIn(row));
}

void ListView::FreshAllColumnSize() {
    for (int column = 0; column < columns_.Count(); ++column) posDirty_ |= columns_.SetSize(column, WidestIn(column));
}

void ListView::ShowItem(int index, bool immediately) {
    if (!Knows(index, "显示特定位置有错index:")) return;
    FitContent();
    // The line goes to the start of the window as far as there is room. With rows of 100, row 5
    // asks for 500; if only 400 are hidden, the place stops at 400 and the row stands lower.
    MoveContent({-columns_.Start(ColumnOf(index)), rows_.Start(RowOf(index))});
    if (immediately) FreshNow();
}

int ListView::IndexAt(int row, int column) const {
    // A horizontal list fills column by column: with 3 rows, row 1 in column 2 is 2 * 3 + 1 = 7.
    // Otherwise it goes row by row: with 3 columns the same cell is 1 * 3 + 2 = 5.
    return IsHorizontal() ? column * rows_.Count() + row : row * columns_.Count() + column;
}

Vec2 ListView::SizeOf(int index) const {
    const auto found = sizes_.find(index);
    return found == sizes_.end() ? data_.mItemSize : found->second;
}

Vec2 ListView::CentreOf(int index) const {
    const Vec4& margins = data_.mCornerOffset;
    // Lines count downwards from the top, while y grows upwards, hence the minus.
    return {margins.x + columns_.Centre(ColumnOf(index)), -(margins.y + rows_.Centre(RowOf(index)))};
}

float ListView::HighestIn(int row) const {
    float highest = 0;
    // Indexes grow along the row, so the first one that doesn't exist ends the search.
    for (int column = 0; column < columns_.Count() && Has(IndexAt(row, column)); ++column)
        highest = std::max(highest, SizeOf(IndexAt(row, column)).y);
    return highest;
}

float ListView::WidestIn(int column) const {
    float widest = 0;
    for (int row = 0; row < rows_.Count() && Has(IndexAt(row, column)); ++row)
        widest = std::max(widest, SizeOf(IndexAt(row, column)).x);
    return widest;
}

Vec2 ListView::Hidden() const {
    const auto [left, top, right, bottom] = data_.mCornerOffset;
    // Rows of 900 in all with margins of 10 above and below make 920, so a window of 400 leaves
    // 520 hidden. Fitting, moving and telling the position all use this, which keeps them in
    // agreement.
    const Vec2 more = Vec2{left + columns_.Length() + right, top + rows_.Length() + bottom} - data_.mListViewSize;
    return {std::max(more.x, 0.f), std::max(more.y, 0.f)};
}

void ListView::FollowSize() {
    if (data_.mListViewSize == Owner().Size()) return;
    data_.mListViewSize = Owner().Size();
    posDirty_ = true;
    FitContent();
    // A larger window hides less, so the place may have to be pulled back into range.
    MoveContent(Place());
}

void ListView::FitContent() {
    if (content_) content_->SetSizeDelta(data_.mListViewSize + Hidden());
}

void ListView::MoveContent(Vec2 place) {
    const Vec2 hidden = Hidden();
    if (content_)
        content_->SetAnchoredPosition({std::clamp(place.x, -hidden.x, 0.f), std::clamp(place.y, 0.f, hidden.y)});
}

void ListView::TellPosition() {
    if (!posCallBack_) return;
    // With 500 hidden, a place of 125 gives 0.25. An axis with too little room gives -1, which no
    // real position does. Pulling past the start counts as 0, but past the end the value may
    // exceed 1.
    const auto part = [](float way, float whole) { return whole < kNoRoom ? -1 : std::max(way / whole, 0.f); };
    posCallBack_->ListPosChanged({part(-passedAt_.x, Hidden().x), part(passedAt_.y, Hidden().y)});
}

// --- Views -----------------------------------------------------------------------------------------------------------

std::vector<int> ListView::IndexesInWindow() const {
    // The centre of the window as seen from the content: for a window of 400 by 600 scrolled down
    // by 300 it is (200, -600). Without margins and with items 100 high, the rows that reach into
    // 250 to 950 are then looked at.
    const Vec2 half = data_.mListViewSize / 2, middle = Vec2{half.x, -half.y} - Place();
    // In terms of the lines. An item may be larger than its cell, so those near the window are looked at too.
    const Vec2 at{middle.x - data_.mCornerOffset.x, -middle.y - data_.mCornerOffset.y}, reach = half + largest_ / 2;
    std::vector<int> indexes;
    const auto columns = columns_.Within(at.x - reach.x, at.x + reach.x);
    for (const int row : rows_.Within(at.y - reach.y, at.y + reach.y)) {
        for (const int column : columns) {
            const int index = IndexAt(row, column);
            if (!Has(index)) continue;
            const Vec2 apart = CentreOf(index) - middle, touching = half + SizeOf(index) / 2;
            if (std::abs(apart.x) <= touching.x && std::abs(apart.y) <= touching.y) indexes.push_back(index);
        }
    }
    // Bind searches this list by halving, and a horizontal list doesn't come out of the loops in
    // order.
    std::ranges::sort(indexes);
    return indexes;
}

void ListView::Bind(bool moved, bool stale) {
    const auto indexes = IndexesInWindow();
    views_.ForgetGone();
    // Views that left the window are parked before the loop asks for new ones, so that they can be
    // used again.
    views_.KeepOnly([&](int index) { return std::ranges::binary_search(indexes, index); }, Park);
    for (const int index : indexes)
        if (Has(index)) Show(index, moved, stale); // a callback may have shortened the list, or ended it
}

void ListView::Show(int index, bool moved, bool stale) {
    auto item = views_.At(index);
    const bool isNew = !item;
    if (isNew) item = views_.Take(index, [this] { return MakeItem(); });
    if (!item) return;
    item->index_ = index;
    if (isNew && data_.mAutoSetPos)
        views_.At(index - 1) ? item->Owner().SetLastSibling() : item->Owner().SetFirstSibling();
    // A shift of the layout only places an item anew. Its data is filled again only when the view
    // is new or the data is stale.
    if (isNew || moved) {
        if (data_.mAutoSetPos) item->Owner().SetLocalPosition(CentreOf(index));
        if (data_.mFreshinnerdataFunc)
            Fenced("ListView", [&] { data_.mFreshinnerdataFunc(DataOf(index), *item, index); });
    }
    // Asked again because the page's callback above may have destroyed the item or shortened the
    // list.
    if (item && Has(index) && (isNew || stale)) Fill(*item);
}

void ListView::Fill(ListViewItemBase& item) {
    if (data_.mFreshdataFunc) Fenced("ListView", [&] { data_.mFreshdataFunc(item, item.Index()); });
}

Ref<ListViewItemBase> ListView::MakeItem() {
    const auto node = data_.mMakeFunc ? data_.mMakeFunc() : Clone(data_.mCopyIns, content_);
    if (!node) return {};
    // Read before the parent and the anchors change, as either can alter the size of a node that
    // stretches. SetSize puts it back.
    const Vec2 size = node->Size();
    Util::SetParent(node, content_);
    // On the corner that stays where it is when the content grows.
    node->SetAnchors({0, 1}, {0, 1});
    node->SetSize(size);
    if (data_.mAutoSetPos) node->SetPivot({0.5f, 0.5f});
    const auto item = itemOn_(*node);
    item->SelfCreate();
    // Keeps the new item out of sight until Show gives it a place, since OnStart makes items in
    // advance.
    Park(*item);
    if (data_.mCreateItemFunc) Fenced("ListView", [&] { data_.mCreateItemFunc(*item); });
    return item;
}

// --- Life ------------------------------------------------------------------------------------------------------------

void ListView::OnPointer(PointerKind, const PointerEventPtr&) {
    if (data_.DragBegion) data_.DragBegion();
}

void ListView::OnStart() {
    if (!content_) return;
    const auto fitting = [this](Axis axis) { return std::ceil(data_.mListViewSize.*axis / data_.mItemSize.*axis); };
    const float columns =
        data_.mDirection == Direction::Vertical ? static_cast<float>(columns_.Count()) : fitting(&Vec2::x);
    const float rows = IsHorizontal() ? static_cast<float>(rows_.Count()) : fitting(&Vec2::y);
    // A vertical list of 3 columns with rows of 100 in a window of 600 prepares 3 * 6 = 18 views,
    // or 10 if it has only 10 items. A window that cuts through rows shows one row more, which
    // Show makes when needed.
    views_.Reserve(std::min(Cut(Finite(columns * rows)), TotalNumber()), [this] { return MakeItem(); });
}

void ListView::OnDestroyed() {
    // Comes first, while the views and the data still exist for the release callback. With the
    // number at 0 afterwards, a pass that is still running finds no index left to show.
    ReleaseSceneOb(data_.mReleaseFunc);
    data_.mTotalnum = 0;
    views_ = {};
}

} // namespace game
