/*
 * Tests the object it is given, then passes the call on to the engine or loads a picture through
 * AssetLoadManager first. The step-by-step Find repeats the single one, feeding each result in as
 * the next parent. Both width functions rest on SumOfAdvances, which lays the text out afresh and
 * leaves the widget untouched.
 */
#include "framework/objects/Util.h"

#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/SceneText.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/util/StringUtil.h"

namespace game::Util {
namespace {

float SumOfAdvances(TextStyle style, std::string_view text) {
    // The style came by value, so switching the tags off here doesn't reach the widget. The
    // endless width keeps the layout from breaking lines.
    style.tags = false;
    TextLayout layout;
    layout.Set(style, TextLayout::kEndless, text);
    float width = 0;
    for (const auto& character : layout.Characters()) width += character.advance;
    return width;
}

} // namespace

void SetActive(AnyNode node, bool active) {
    if (node) node->SetActive(active);
}

void SetEnabled(Ref<Component> component, bool enabled) {
    if (component) component->SetEnabled(enabled);
}

void SetLayer(AnyNode node, int layer) {
    if (node) node->SetLayerBelow(layer);
}

void SetParent(AnyNode node, AnyNode parent) {
    if (node) node->SetParent(parent, Node::Keep::Local);
    if (!node) return; // also when it woke below its new parent and destroyed itself
    if (parent) node->SetLayerBelow(parent->Layer());
    // Comes after the hanging, so the local place that Keep::Local carried over doesn't last.
    node->ResetPlace();
}

bool CheckParent(AnyNode node, AnyNode parent) { return node && parent && node->IsBelow(*parent); }

std::string GetTransformPath(AnyNode node) { return node ? node->Path() : std::string(); }

Ref<Node> Find(AnyNode parent, std::string_view path, int index) {
    const auto found = parent ? parent->Find(path) : FindActive(path);
    return found && index >= 0 ? found->Child(index) : found;
}

// The steps {"a", "2", "b"} find "a", go to its child 2, and then find "b" below that, with -1 for
// the missing last index. An empty list returns the parent itself.
Ref<Node> Find(AnyNode parent, const std::vector<std::string>& steps) {
    Ref<Node> found = parent;
    for (size_t i = 0; i < steps.size(); i += 2) {
        const int index = i + 1 < steps.size() ? ParseNumber<int>(steps[i + 1]).value_or(-1) : -1;
        found = Find(found, steps[i], index);
        // Going on would hand an absent parent to the next Find, which would then search the
        // active nodes of all scenes and could return an unrelated one.
        if (!found) break;
    }
    return found;
}

void SetSprite(Ref<Image> image, std::string_view bundle, std::string_view asset, bool isNativeSize) {
    if (!image || StringUtil::IsEmpty(asset)) return;
    image->SetSprite(AssetLoadManager::LoadAsset<Sprite>(bundle, asset));
    if (isNativeSize) image->SetNativeSize();
}

void SetSprite(Ref<SpriteRenderer> sprite, std::string_view bundle, std::string_view asset) {
    if (sprite && !StringUtil::IsEmpty(asset)) sprite->SetSprite(AssetLoadManager::LoadAsset<Sprite>(bundle, asset));
}

void SetTexture(Ref<RawImage> image, std::string_view bundle, std::string_view asset, bool isNativeSize) {
    if (!image) return;
    image->SetTexture(AssetLoadManager::LoadAsset<Texture>(bundle, asset));
    if (isNativeSize) image->SetNativeSize();
}

float GetTextWidth(Ref<Text> widget, std::string_view text) {
    return widget ? SumOfAdvances(widget->Style(), text) : 0;
}

// Advances that add up to 250 give 25.
float GetTextMeshWidth(Ref<SceneText> text) { return text ? SumOfAdvances(text->Style(), text->GetText()) / 10 : 0; }

} // namespace game::Util
