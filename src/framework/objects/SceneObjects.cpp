/*
 * Wraps common work on nodes and graphics so that callers may pass absent ones. The alpha
 * functions build on each other: AlphaWithChild visits the nodes, Alpha picks the image and text
 * of one node, and SetAlpha writes the value. Copying ends in Reset when the copy is to sit on the
 * origin of its parent.
 */
#include "framework/objects/SceneObjects.h"

#include <array>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game::MiscUtil {

Ref<Node> FindObjectByName(std::string_view name, AnyNode root) {
    return root ? root->FindBelow(name) : FindActive(name);
}

Ref<Node> CloneAsChild(AnyNode original, AnyNode parent, bool normalise) {
    if (!original) return {};
    const auto copy = Clone(original, parent, Node::Keep::World);
    if (normalise) Reset(copy);
    return copy;
}

void Reset(AnyNode node) {
    if (node) node->ResetPlace();
}

std::shared_ptr<const Sprite> TextureToSprite(std::shared_ptr<const Texture> texture) {
    return texture ? std::make_shared<Sprite>(std::move(texture)) : nullptr;
}

Vec2 WorldPointToLocalPointInRectangle(Vec3 worldPoint, AnyNode targetRect, Ref<Camera> camera) {
    if (const auto ui = uiCamera(); ui && targetRect) {
        const Vec3 screen = ui->WorldToScreen(worldPoint);
        if (const auto local = ScreenToLocal(*targetRect, {screen.x, screen.y}, camera ? camera : ui)) return *local;
    }
    // Reached without a UI camera, without a rectangle, and when the screen point has no
    // counterpart in it.
    LogUtil::Log("Change is failed");
    return {};
}

void SetAlpha(Ref<Graphic> graphic, float alpha) {
    if (graphic) graphic->SetAlpha(alpha);
}

void Alpha(AnyNode node, float alpha) {
    if (!node) return;
    SetAlpha(node->Get<Image>(), alpha);
    SetAlpha(node->Get<Text>(), alpha);
}

void AlphaWithChild(AnyNode parent, float alpha) {
    if (!parent) return;
    parent->Visit([alpha](Node& node) {
        Alpha(node, alpha);
        return true;
    });
}

Vec3 GrainPirntRatation(int position) {
    constexpr std::array<float, 7> kDegrees{0, 0, 45, 90, -90, -135, -180};
    // Slot 3 gives 90 degrees about z. A negative slot turns into a huge index by the cast, so
    // at() throws for it as for 7.
    return {0, 0, kDegrees.at(static_cast<size_t>(position))};
}

} // namespace game::MiscUtil
