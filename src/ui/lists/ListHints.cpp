/*
 * Checks on each late frame whether a list has rows or a scroll bar has room to move, and shows or
 * hides a note or the bar accordingly.
 */
#include "ui/lists/ListHints.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollBar.h"
#include "ui/kit/RowList.h"

namespace game {

ENGINE_COMPONENT(EmptyNote);
ENGINE_COMPONENT(IdleBarHider);

void EmptyNote::OnLateFrame() {
    if (list_ && note_) note_->SetActive(ListIsEmpty());
}

void EmptyNote::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<EmptyNote>("list", &EmptyNote::list_).Add<EmptyNote>("note", &EmptyNote::note_);
}

bool EmptyNote::ListIsEmpty() const {
    if (const auto list = list_->Get<RecyclingList>()) return list->DataCount() == 0;
    const bool isArea = static_cast<bool>(list_->Get<ListArea>());
    return std::ranges::none_of(list_->Children(), [isArea](const Ref<Node>& child) {
        // A child with a ListView counts by its entries, even in an area. Other children count as
        // rows only outside a ListArea, and only while they are active.
        if (const auto view = child->Get<ListView>()) return view->TotalNumber() > 0;
        return !isArea && child->ActiveSelf();
    });
}

void IdleBarHider::OnLateFrame() {
    const auto bar = Owner().Get<ScrollBar>();
    if (const auto fade = Owner().Get<FadeGroup>(); bar && fade) fade->SetAlpha(bar->Size() < 1 ? 1 : 0);
}

} // namespace game
