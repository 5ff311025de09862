/*
 * Listens to the toggles found on its children at waking, shows or hides their check marks, and
 * reports through DoOnChange when one goes on. A toggle added later is not listened to.
 */
#include "ui/widgets/UIToggleGroup.h"

#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(UIToggleGroup);

Ref<Toggle> UIToggleGroup::Active() {
    SetAllOffAllowed(false);
    return FirstOn();
}

void UIToggleGroup::Select(int sibling) {
    const auto child = Owner().Child(sibling);
    if (const auto toggle = child ? child->Get<Toggle>() : nullptr) toggle->SetOn(true);
}

void UIToggleGroup::DoOnChange(int sibling, Ref<Toggle> toggle) {
    // A disabled group tells nothing, though its check marks still follow as long as its node is
    // active.
    if (ActiveAndEnabled()) OnChange(sibling, toggle);
}

void UIToggleGroup::OnWake() {
    for (const auto& child : Owner().Children())
        if (const auto toggle = child->Get<Toggle>())
            toggle->changed.Add(Ref(this), [this, toggle](bool on) { OnToggleChanged(toggle, on); });
}

void UIToggleGroup::OnToggleChanged(Ref<Toggle> toggle, bool on) {
    if (!Owner().Active()) return;
    Util::SetActive(toggle->Check(), on);
    if (!on) return;
    // Active also forbids from here on that all toggles are off.
    if (const auto active = Active()) DoOnChange(active->Owner().SiblingIndex(), active);
}

} // namespace game
