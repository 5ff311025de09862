/*
 * Fills a recycling list from a source that the page supplies, and moves it by whole lines instead
 * of by drags. The source makes, fills and takes back the items, so Init has to set it before
 * Refresh. After a rebuild or a step, FreshBord tells it on which sides more lies.
 */
#include "ui/lists/CustomLoopList.h"

#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(CustomLoopList);

void CustomLoopListItem::Init(FaceRef<ICustomLoopList> iLoopList, Ref<CustomLoopList> loopList) {
    source_ = iLoopList;
    list_ = loopList;
    HangOnSide(0);
}

void CustomLoopListItem::LoadData() {
    if (source_) source_->LoadItemData(*this);
}

void CustomLoopList::Refresh(int dataCount, int locate) {
    Rebuild(dataCount, locate);
    FreshBord(0);
}

void CustomLoopList::LocateItem(int index) {
    PlaceByBlocks(index);
    Bind();
}

void CustomLoopList::Release() {
    RecyclingList::Release();
    source_ = {};
}

void CustomLoopList::MoveTo(bool back, float time) {
    if (step_ || !content_) return;
    // With lines of 100 and an offset of 200, a step forward aims at 300. FreshBord then gets -300
    // at once, before the motion ends: a content of 1000 in a window of 400 has 700 left, so there
    // is more on both sides.
    const float goal = Offset() + (back ? -GetBlock() : GetBlock());
    step_ = MoveAnchoredTo(content_, PlaceFor(goal), time).Ease(Ease::OutQuad).Owner(this).OnStep([this] { Bind(); });
    FreshBord(-goal);
}

void CustomLoopList::FreshBord(float value) {
    // Steps there and back need not add up to exactly nothing.
    constexpr float kRounding = 0.01f;
    if (!source_ || !content_) return;
    source_->OnFreshBord(content_->Size().*Along() + value > WindowLength() + kRounding, value < -kRounding);
}

void CustomLoopList::OnWake() {
    if (DataCount() == 0) HangContent(0); // else it was filled while it was hidden
}

void CustomLoopList::Describe(Fields& fields) {
    RecyclingList::Describe(fields);
    fields.Add<CustomLoopList>("content", &CustomLoopList::content_)
        .Add<CustomLoopList>("horizontal", &CustomLoopList::Horizontal);
}

std::optional<Vec2> CustomLoopList::AskBaseSize() {
    if (!source_) return {};
    return source_->GetItemBaseSize();
}

Ref<RecycledItem> CustomLoopList::MakeItem() {
    // Without a source, or when it has no item to give, the list gets an empty reference.
    const auto item = source_ ? source_->LoadItem() : nullptr;
    if (!item) return {};
    Util::SetParent(item, content_);
    item->Init(source_, this);
    return item;
}

void CustomLoopList::GiveBack(RecycledItem& item) {
    if (source_) source_->ReleaseItem(static_cast<CustomLoopListItem&>(item));
}

} // namespace game
