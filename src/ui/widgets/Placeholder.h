#pragma once
#include "engine/ui/Image.h"
#include "framework/Namespace.h"

/// What the packer puts into stand-ins.
namespace game {

/// An empty box for a widget whose name doesn't tell what it is for. It goes by what the page does: a box whose taps
/// are listened to becomes a button, and one that is given a picture or a part makes way for that.
class Placeholder final : public Component {
public:
    void OnLateFrame() override;
    static void Describe(Fields& fields);

private:
    /// The sprite with which its image begins, and that of a button.
    std::shared_ptr<const Sprite> empty_, button_;
    /// Its only child. None for a box that holds a text of the page.
    Ref<Node> caption_;
};

/// A button that closes the page around it, for a page that binds no way out itself.
class CloseButton final : public Component {
public:
    void OnStart() override;
};

} // namespace game
