/*
 * Watches its image late in each frame until the page has shown what the box is for, then disables
 * itself. CloseButton instead binds a tap to the nearest page above it.
 */
#include "ui/widgets/Placeholder.h"

#include "framework/input/EventTriggerListener.h"
#include "framework/objects/Util.h"
#include "ui/pages/UIBase.h"

namespace game {

ENGINE_COMPONENT(Placeholder);
ENGINE_COMPONENT(CloseButton);

void Placeholder::OnLateFrame() {
    const auto image = Owner().Get<Image>();
    if (!image) return SetEnabled(false);
    const auto sprite = image->GetSprite();
    // The button sprite set below is no picture of the page, so it must not end the watch.
    if (sprite != empty_ && sprite != button_) {
        // A sprite with a border is the ground for a label, which the caption can be.
        Util::SetActive(caption_, sprite && sprite->Border() != Vec4());
        SetEnabled(false);
    } else if (caption_ && Owner().ChildCount() > 1) {
        caption_->SetActive(false);
        image->SetSprite(nullptr);
        SetEnabled(false);
    } else if (Owner().Get<EventTriggerListener>()) {
        // It stays enabled, since a picture or a part can still come.
        image->SetSprite(button_);
    }
}

void Placeholder::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Placeholder>("empty", &Placeholder::empty_)
        .Add<Placeholder>("button", &Placeholder::button_)
        .Add<Placeholder>("caption", &Placeholder::caption_);
}

void CloseButton::OnStart() {
    if (const auto page = Owner().GetInParents<UIBase>()) page->Tap(this, [page] { page->Close(); });
}

} // namespace game
