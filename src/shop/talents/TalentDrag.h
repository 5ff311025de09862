#pragma once
#include "engine/input/Pointer.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Lets a finger move its node up and down a fixed track. For a chain of talents that is drawn as one tall picture.
class TalentDrag final : public Component {
public:
    /// Puts the node back to the middle of its track.
    void ResetBef() { PlaceAt(0); }

private:
    void OnWake() override;
    Vec3 PointerInWorld(const PointerEvent& event) const;
    void PlaceAt(float y);

    /// The way from the finger to the node when the drag began.
    Vec3 offset_;
};

} // namespace game
