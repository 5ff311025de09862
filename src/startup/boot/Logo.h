#pragma once
#include "engine/motion/Routine.h"
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace game {

/// Lets the first scene stand for a second, reads the early texts, and activates the node that leads on.
class Logo final : public Component {
public:
    void OnWake() override { StartRoutine(ShowLogo()); }
    static void Describe(Fields& fields);

private:
    Routine ShowLogo();

    Ref<Node> enterUpdate_;
};

/// Sits on that node, and loads the update scene.
class EnterUpataeScene final : public Component {
public:
    void OnStart() override;
};

} // namespace game
