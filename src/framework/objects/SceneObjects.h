#pragma once
#include <memory>
#include <string_view>

#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"
#include "framework/base/LogUtil.h"
#include "framework/base/Port.h"
#include "framework/objects/AnyNode.h"

namespace game {

/// The camera that draws the pages. Set by the page manager.
inline Port<Ref<Camera>()> uiCamera;

/// Small helpers for nodes and graphics. One that is gone is left alone.
namespace MiscUtil {

/// Anywhere below the root, its children first; without a root, among the active nodes of all scenes.
Ref<Node> FindObjectByName(std::string_view name, AnyNode root = {});
template <class T>
Ref<T> FindComponentWithName(std::string_view name, AnyNode root = {}) {
    const auto found = FindObjectByName(name, root);
    return found ? found->Get<T>() : Ref<T>();
}

/// The T that the target has, or a new one. A missing target is logged.
template <std::derived_from<Component> T>
Ref<T> AddComponent(AnyNode bindTarget, bool ignoreExsited = false) {
    if (bindTarget) return ignoreExsited ? bindTarget->Add<T>() : bindTarget->GetOrAdd<T>();
    LogUtil::Log("Can not Add component because bindTarget is nil");
    return {};
}

/// A copy below the parent. It stands where the original does, or with `normalise` on the origin of the parent.
Ref<Node> CloneAsChild(AnyNode original, AnyNode parent, bool normalise);
/// Position 0, rotation 0, scale 1.
void Reset(AnyNode node);
inline void NormalizeSceneObject(AnyNode target) { Reset(target); }

/// The whole texture, pivot in its centre.
std::shared_ptr<const Sprite> TextureToSprite(std::shared_ptr<const Texture> texture);

/// Returns where a point of the world, as the camera sees it, lies in the rectangle, which the UI camera shows. Without
/// a camera the UI camera sees both. When there is no such place, that is logged and the answer is 0.
Vec2 WorldPointToLocalPointInRectangle(Vec3 worldPoint, AnyNode targetRect, Ref<Camera> camera = {});

void SetAlpha(Ref<Graphic> graphic, float alpha);
/// Sets the alpha of the image and the text on the node.
void Alpha(AnyNode node, float alpha);
/// Sets the alpha of the node and of all below it, hidden or not.
void AlphaWithChild(AnyNode parent, float alpha);

/// Returns how the icon of a grain print is turned for its slot, in degrees. Throws std::out_of_range outside of 0 to
/// 6.
Vec3 GrainPirntRatation(int position);

} // namespace MiscUtil
} // namespace game
