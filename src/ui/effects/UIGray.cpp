/*
 * Greys graphics by swapping their material, and swaps it back later. The materials are loaded on
 * demand and shared by all graphics that use them. Before the swap an OutText is told its own
 * material, from which Recovery restores it; for other graphics nothing is stored, so the caller
 * passes the material. The functions ending in _Color leave materials alone and set only the
 * colour.
 */
#include "ui/effects/UIGray.h"

#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/base/Singleton.h"
#include "framework/objects/OutText.h"
#include "framework/objects/Util.h"
#include "ui/effects/TextEffects.h"

namespace game::UIGray {
namespace {

/// Loaded at its first use, and then kept through all scenes.
struct KeptMaterial {
    std::string_view bundle, asset;
    std::shared_ptr<const Material> loaded{};

    const std::shared_ptr<const Material>& Get() {
        // As long as a load has given nothing, the next call tries again.
        if (!loaded) loaded = AssetLoadManager::LoadAsset<Material>(bundle, asset);
        return loaded;
    }
};

struct Materials : Singleton<Materials> {
    KeptMaterial gray{"material/gray.bundle", "Gray"};
    KeptMaterial skeletonGray{"material/skeletongraphicdefault_gray.bundle", "SkeletonGraphicDefault_Gray"};
    KeptMaterial skeleton{"material/skeletongraphicdefault.bundle", "SkeletonGraphicDefault"};
};

bool IsGray(const Graphic& graphic) { return graphic.GetMaterial() && graphic.GetMaterial()->Get().grey; }

template <class... Kinds>
bool IsOneOf(const Graphic& graphic) {
    return (dynamic_cast<const Kinds*>(&graphic) || ...);
}

std::vector<Ref<Graphic>> GraphicsOf(AnyNode node) {
    if (!node) return {};
    auto all = node->GetBelow<Graphic>();
    // The casts also accept classes derived from these four. Graphics of other kinds keep their
    // look.
    std::erase_if(all, [](const auto& graphic) { return !IsOneOf<Image, RawImage, Text, SkeletonGraphic>(*graphic); });
    return all;
}

} // namespace

std::shared_ptr<const Material> GetGrayMat(bool isSkeg) {
    return (isSkeg ? Materials::Instance().skeletonGray : Materials::Instance().gray).Get();
}

std::shared_ptr<const Material> GetSkegMat() { return Materials::Instance().skeleton.Get(); }

void SetUIGray(Ref<Graphic> graphic) {
    if (!graphic) return;
    if (const auto text = graphic->Owner().Get<OutText>()) {
        // This is skipped when the text is grey already. A second call would otherwise store the
        // grey material as the text's own, and Recovery would bring back grey.
        if (!IsGray(*text)) text->SetMat(text->GetMaterial());
        Util::SetEnabled(graphic->Owner().Get<OutlineEx>(), false);
    }
    graphic->SetMaterial(GetGrayMat(IsOneOf<SkeletonGraphic>(*graphic)));
}

void Recovery(Ref<Graphic> graphic, std::shared_ptr<const Material> material) {
    if (!graphic) return;
    if (const auto text = graphic->Owner().Get<OutText>()) {
        Util::SetEnabled(graphic->Owner().Get<OutlineEx>(), true);
        // A text that isn't grey keeps the material it has now, so a Recovery without an earlier
        // SetUIGray doesn't put a stored one in its place.
        material = IsGray(*text) ? text->Mat() : text->GetMaterial();
    }
    // Skeletons ignore `material`, since the usual one for other graphics is not made for them.
    graphic->SetMaterial(IsOneOf<SkeletonGraphic>(*graphic) ? GetSkegMat() : material);
}

void SetSceneObjectGraphicGray(AnyNode node) {
    for (const auto& graphic : GraphicsOf(node)) SetUIGray(graphic);
}

void RecoverySceneObject(AnyNode node) {
    for (const auto& graphic : GraphicsOf(node)) Recovery(graphic);
}

void SetSceneObjectGraphicGray_Color(AnyNode node) {
    // This replaces the whole colour, alpha included, and keeps no copy, so its counterpart can
    // only set white. The pair suits graphics without a tint of their own.
    for (const auto& graphic : GraphicsOf(node)) graphic->SetColor({0.4549f, 0.4549f, 0.4549f, 1});
}

void RecoverySceneObject_Color(AnyNode node) {
    for (const auto& graphic : GraphicsOf(node)) graphic->SetColor(kWhite);
}

} // namespace game::UIGray
