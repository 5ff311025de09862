#pragma once
#include "engine/scene/Component.h"
#include "framework/Namespace.h"

namespace game {

/// Controls the figure that stands with the cards while the buff of the crystal lasts.
class CrystalRoleController final : public Component {
public:
    /// Fades its shadow in.
    void OnEnter();
    /// Lights up, because a hit has lengthened the combo.
    void UseSkill();
    /// Plays its clip "death", and is destroyed.
    void OnExit();

    static void Describe(Fields& fields);

private:
    /// The effect of UseSkill, a skeleton that is inactive otherwise.
    Ref<Node> trigger;
};

} // namespace game
