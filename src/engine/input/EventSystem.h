#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// Touches become pointer events while an active EventSystem exists. Of several the newest counts.
class EventSystem final : public Component {
public:
    /// The one that counts; absent when there are no pointer events.
    static Ref<EventSystem> Current();

    /// How many pixels a finger may stray before it drags. It is a twentieth of the screen's height until it is set.
    int DragThreshold() const;
    void SetDragThreshold(int pixels) { dragThreshold_ = pixels; }

    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    int dragThreshold_ = -1;
};

} // namespace engine
