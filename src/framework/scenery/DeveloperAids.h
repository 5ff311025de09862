#pragma once
#include "engine/scene/Node.h"
#include "engine/ui/Text.h"
#include "framework/Namespace.h"

/// Components to put into a scene while working on it. The game itself uses none of them.
namespace game {

/// Writes the frames per second in red at the left edge of the screen.
class ShowFPS final : public Component {
public:
    /// Over how many real seconds it counts.
    float f_UpdateInterval = 1;

    void OnStart() override;
    void OnFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    void Show(double rate);

    Ref<Text> label_;
    double since_ = 0;
    int frames_ = 0;
};

/// Lets the view of the main camera grow and shrink with the scale of a node.
class fllowplayer final : public Component {
public:
    Ref<Node> player;

    void OnFrame() override;
    static void Describe(Fields& fields);
};

/// Logs where its node is when it starts.
class testt2 final : public Component {
public:
    void OnStart() override;
};

} // namespace game
