#include "common/widgets/RewardStrip.h"

#include "common/Open.h"
#include "framework/input/DragRouting.h"
#include "framework/objects/Util.h"

namespace game {

namespace {

Ref<ScrollView> ScrollViewAbove(Ref<Node> node) {
    return node && node->Parent() ? node->Parent()->GetInParents<ScrollView>() : nullptr;
}

/// With one scroll view around it there is nothing to do: drags find that by themselves.
void ShareDrags(Ref<Node> icon) {
    const auto inner = ScrollViewAbove(icon), outer = ScrollViewAbove(AnyNode(inner));
    if (outer)
        Util::SetDragListViewListener(icon, inner, outer,
                                      outer->Vertical() ? DragType::VERTICAL : DragType::HORIZONTAL);
}

} // namespace

RewardStrip::RewardStrip(UIBase* page, const char* name, ItemLook look) : Strip(page, name), look_(look) {}

void RewardStrip::Show(ResourceItems items, bool received) {
    look_.received = received;
    Strip::Show(
        items,
        [this](Com_Item& icon, const ResourceItem& item) {
            icon.Refresh(item, look_);
            ShareDrags(icon.Owner());
        },
        OpenItemTip);
    // The row that it lies in may have been scrolled for another reward.
    if (const auto scroll = ScrollViewAbove(Parent()); scroll && scroll->Content() == Parent()) {
        scroll->Stop();
        Parent()->SetAnchoredPosition({});
    }
}

void RewardStrip::Show(const std::optional<Resource>& reward, bool received) { Show(ItemsOf(reward), received); }

} // namespace game
