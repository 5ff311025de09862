#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "framework/objects/AnyNode.h"

namespace engine {
class Image;
class RawImage;
class SceneText;
class SpriteRenderer;
class Text;
} // namespace engine

/// What pages and fights do to objects all the time. All functions accept an object that is absent, and do nothing
/// then. Drags are handed on by input/DragRouting.h; pictures that a table names are set by helpers that stand with the
/// tables.
namespace game::Util {

/// The folder of this platform in the paths of resources.
constexpr std::string_view Platform() { return "Android"; }
constexpr bool IsBuild() { return true; }

// --- Showing and hierarchy -------------------------------------------------------------------------------------------

void SetActive(AnyNode node, bool active);
void SetEnabled(Ref<Component> component, bool enabled);
/// Sets the layer of the node and of all below it.
void SetLayer(AnyNode node, int layer);
/// Hangs the node right on the origin of the parent, unturned and unscaled, and gives it and all below it the layer of
/// the parent. Without a parent it becomes a root.
void SetParent(AnyNode node, AnyNode parent);
/// Whether the parent is anywhere above the node.
bool CheckParent(AnyNode node, AnyNode parent);
/// The names from the root down to the node, with "/" between.
std::string GetTransformPath(AnyNode node);

/// Finds a node by a path below the parent, or without a parent among the active nodes of all scenes. An index of 0 or
/// more leads on to that child of what was found.
Ref<Node> Find(AnyNode parent, std::string_view path, int index = -1);
/// Does the same step by step, as tables write it: a path, an index, a path, and so on. An index that is missing or no
/// number counts as -1.
Ref<Node> Find(AnyNode parent, const std::vector<std::string>& steps);

/// The T of the node, which is added when there is none.
template <std::derived_from<Component> T>
Ref<T> GetComponent(AnyNode node) {
    return node ? node->GetOrAdd<T>() : Ref<T>();
}

// --- Pictures from bundles -------------------------------------------------------------------------------------------

/// An empty name, or "0", leaves the picture as it is; a sprite that doesn't load takes it away.
void SetSprite(Ref<Image> image, std::string_view bundle, std::string_view asset, bool isNativeSize = false);
void SetSprite(Ref<SpriteRenderer> sprite, std::string_view bundle, std::string_view asset);
/// Sets the picture of a raw image. Here an empty name takes the picture away, too.
void SetTexture(Ref<RawImage> image, std::string_view bundle, std::string_view asset, bool isNativeSize = false);

// --- Widths of texts -------------------------------------------------------------------------------------------------

/// Returns the width of all characters side by side, in the size and weight of the widget. Tags count like any other
/// characters.
float GetTextWidth(Ref<Text> widget, std::string_view text);
/// Returns the same for what a text of the scene shows, in tens of units.
float GetTextMeshWidth(Ref<SceneText> text);

} // namespace game::Util
