/*
 * Draws random ids, and greys images and texts by giving them one shared material. An OutText
 * first stores the material it wears, which RecoverySceneObject later puts back; other graphics
 * return to none, which means the default look.
 */
#include "framework/legacy/UtilityTools.h"

#include <random>

#include "engine/ui/Image.h"
#include "framework/objects/OutText.h"

namespace game::Tarnex::UtilityTools {

ENGINE_COMPONENT(UID);

std::int64_t UID::Id() {
    std::random_device source;
    // Only the lower bound is given. The upper one defaults to the largest value, so the whole
    // range can come up, 0 included.
    return std::uniform_int_distribution(std::numeric_limits<std::int64_t>::min())(source);
}

namespace UIGray {
namespace {

struct Gray {
    Gray() {
        material->SetName("Custom/UI-Gray");
        material->Set({.grey = true});
    }
    const std::shared_ptr<Material> material = std::make_shared<Material>();
};

std::vector<Ref<Graphic>> ImagesAndTexts(Ref<Node> node) {
    if (!node) return {};
    auto graphics = node->GetBelow<Graphic>();
    std::erase_if(graphics, [](const auto& graphic) {
        return !dynamic_cast<Image*>(graphic.Get()) && !dynamic_cast<Text*>(graphic.Get());
    });
    return graphics;
}

// Compares pointers, which works because there is a single grey material.
bool IsGray(const Graphic& graphic) { return graphic.GetMaterial() == GetGrayMat(); }

} // namespace

std::shared_ptr<const Material> GetGrayMat() { return Singleton<Gray>::Instance().material; }

void SetUIGray(Ref<Graphic> graphic) {
    // Greying twice must stop here, or an OutText would store the grey material as its own and
    // recovery would bring back grey.
    if (!graphic || IsGray(*graphic)) return;
    if (auto* text = dynamic_cast<OutText*>(graphic.Get())) text->SetMat(text->GetMaterial());
    graphic->SetMaterial(GetGrayMat());
}

void Recovery(Ref<Graphic> graphic, std::shared_ptr<const Material> material) {
    if (graphic) graphic->SetMaterial(std::move(material));
}

void SetSceneObjectGraphicGray(Ref<Node> node) {
    for (const auto& graphic : ImagesAndTexts(node)) SetUIGray(graphic);
}

void RecoverySceneObject(Ref<Node> node) {
    for (const auto& graphic : ImagesAndTexts(node)) {
        const auto* text = dynamic_cast<OutText*>(graphic.Get());
        if (!text)
            Recovery(graphic, nullptr);
        else if (text->Mat() || IsGray(*text))
            Recovery(graphic, text->Mat());
    }
}

} // namespace UIGray
} // namespace game::Tarnex::UtilityTools
