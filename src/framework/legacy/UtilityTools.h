#pragma once
#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/scene/Node.h"
#include "engine/ui/Graphic.h"
#include "framework/base/Singleton.h"

namespace game::Tarnex::UtilityTools {

using game::Singleton;

class UID final : public Component {
public:
    /// A new id by chance, of either sign.
    static std::int64_t Id();
};

/// Greys by exchanging materials. Pages have a tool of their own. What is absent is left alone.
namespace UIGray {

std::shared_ptr<const Material> GetGrayMat();
/// An OutText remembers the material that it had.
void SetUIGray(Ref<Graphic> graphic);
void Recovery(Ref<Graphic> graphic, std::shared_ptr<const Material> material);

/// Turns all images and texts on the node and below it grey.
void SetSceneObjectGraphicGray(Ref<Node> node);
/// Gives them the default look, and each OutText its own material.
void RecoverySceneObject(Ref<Node> node);

} // namespace UIGray

/// A node and where it is to go.
struct SceneObjectTween {
    Ref<Node> Obj;
    float EndX = 0, EndY = 0;
};

namespace SceneNodeTools {

/// See Node::FindBelow.
inline Ref<Node> FindChild(Ref<Node> node, std::string_view name) { return node ? node->FindBelow(name) : nullptr; }
template <class T>
Ref<T> FindChild(Ref<Node> node, std::string_view name) {
    const auto child = FindChild(node, name);
    return child ? child->Get<T>() : nullptr;
}

} // namespace SceneNodeTools
} // namespace game::Tarnex::UtilityTools
