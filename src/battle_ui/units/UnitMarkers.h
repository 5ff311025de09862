#pragma once
#include "engine/assets/Template.h"
#include "engine/scene/Component.h"
#include "framework/Namespace.h"

namespace game {

/// The companions of the model that it sits on: the marker of a buff or a debuff, and the shield of the special boss.
class UnitMarkers final : public Component {
public:
    /// Shows or hides a marker. Only one is shown at a time, and the latest call decides which.
    void ShowMarker(bool isBuff, bool shown);
    void ShieldStart();
    void ShieldEnd();
    /// Hides all markers. Is called at a death.
    void HideAll();

private:
    void RaiseShield(const Template& pattern);

    Ref<Node> marker_, shield_;
    /// Is true from ShieldStart to ShieldEnd, also while the effect is still loading.
    bool shieldWanted_ = false;
};

} // namespace game
