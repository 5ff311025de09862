#pragma once
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

/// What the theme adds to a list, so that no page has to.
namespace game {

/// Shows a note while a list has no rows.
class EmptyNote final : public Component {
public:
    void OnLateFrame() override;
    static void Describe(Fields& fields);

private:
    bool ListIsEmpty() const;

    /// The node of a LoopList or a ListArea, or any node whose children are the rows.
    Ref<Node> list_;
    Ref<Node> note_;
};

/// Makes the ScrollBar on its node invisible while all is in view. The node needs a FadeGroup.
class IdleBarHider final : public Component {
public:
    void OnLateFrame() override;
};

} // namespace game
