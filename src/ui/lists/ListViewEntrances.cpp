/*
 * Plays an entrance by tweening a node inside each view, so the list's own placing of the view
 * isn't disturbed. BeginAni registers the entrance with the list and sets due_. After the next
 * pass the list calls OnceFreshDown, which uses up that flag and runs Play. Play puts the nodes in
 * their start state and gives each a tween that is delayed by its row.
 */
#include "ui/lists/ListViewEntrances.h"

namespace game {
namespace {

constexpr float kSeconds = 0.3f;

Ref<Node> ActionRootOf(const Ref<ListViewItemBase>& item) {
    const auto acting = item ? item->Owner().Get<IListViewItemActionRoot>() : nullptr;
    return acting ? acting->GetActionRoot() : nullptr;
}

} // namespace

ListViewEntrance::~ListViewEntrance() {
    if (list_ && list_->UpdateInnerStrategy() == this) list_->SetUpdateInnerStrategy(nullptr);
}

void ListViewEntrance::BeginAni() {
    if (!list_) return;
    due_ = true;
    list_->SetUpdateInnerStrategy(this);
}

void ListViewEntrance::KillAniAndPrepareNextAni() { Prepare(); }

void ListViewEntrance::OnceFreshDown(ListView&) {
    if (std::exchange(due_, false)) Play();
}

void ListViewEntrance::Prepare() {
    // Running tweens end first, or they would go on changing the nodes that are placed below.
    for (const auto& tween : std::exchange(tweens_, {})) tween.Kill();
    if (!list_) return;
    // A spare view may have been parked halfway through its tween, and must look finished when
    // scrolling brings it back.
    for (const auto& item : list_->GetCacheItemDatas())
        if (const auto root = ActionRootOf(item)) PutAtEnd(*root);
    for (const auto& shown : list_->GetShownDatas())
        if (const auto root = ActionRootOf(shown.mItem)) PutAtStart(*root);
}

void ListViewEntrance::Play() {
    Prepare();
    if (!list_) return;
    const auto all = list_->GetShownDatas();
    for (const auto& shown : all) {
        // Rows count from that of the first shown item: with 0.06 seconds per row and a first row
        // of 4, an item in row 6 waits 0.12 seconds.
        const float delay = static_cast<float>(std::max(shown.mRow - all.front().mRow, 0)) * secondsPerRow_;
        if (const auto root = ActionRootOf(shown.mItem)) tweens_.push_back(Enter(*root).Delay(delay));
    }
}

void ListViewItemScale::BeginAni() {
    ListViewEntrance::BeginAni();
    // Shrinks the shown items now, so they aren't seen at full size until the pass comes.
    Prepare();
    if (List()) List()->FreshAllItemData();
}

Tween ListViewItemScale::Enter(Node& root) { return ScaleTo(root, 1, kSeconds).Ease(Ease::OutQuad); }

void ListViewItemMove::PutAtStart(Node& root) {
    if (origin_) root.SetPosition(origin_->Position());
}

Tween ListViewItemMove::Enter(Node& root) { return MoveTo(root, {}, kSeconds).Ease(Ease::OutSine); }

} // namespace game
