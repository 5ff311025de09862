#pragma once
#include "engine/ui/Toggle.h"
#include "framework/Namespace.h"

namespace game {

/// A group of the toggles on its children that tells which of them went on.
class UIToggleGroup : public RadioGroup {
public:
    using ChangedEventHandler = Signal<int, Ref<Toggle>>;
    /// Tells which toggle went on, and its place among its siblings.
    ChangedEventHandler OnChange;

    /// The toggle that is on, or none. From now on one has to stay on, until the group is disabled.
    Ref<Toggle> Active();
    /// Turns on the toggle of that child, if it has one.
    void Select(int sibling);
    virtual void DoOnChange(int sibling, Ref<Toggle> toggle);

    void OnWake() override;
    void OnDisabled() override { SetAllOffAllowed(true); }

private:
    void OnToggleChanged(Ref<Toggle> toggle, bool on);
};

} // namespace game
