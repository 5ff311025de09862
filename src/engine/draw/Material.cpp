/*
 * Reads materials from JSON, gives access to their colours by shader property names, and makes the
 * private copies that let one renderer differ from the rest.
 */
#include "engine/draw/Material.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Json.h"
#include "engine/scene/Fields.h"

namespace engine {

static const bool kMaterialReader = RegisterAssetReader(AssetKind::Material, [](const AssetSource& source) {
    auto material = std::make_shared<Material>();
    material->Set(ValueOf<Material::Values>(ParseJson(source.bytes)));
    return material;
});

namespace {

// Returns a pointer to member, so that reading and writing share one list of names; null stands
// for an unknown name.
Color Material::Values::* Find(std::string_view property) {
    if (property == "_Color") return &Material::Values::color;
    if (property == "_TintColor") return &Material::Values::tint;
    if (property == "_OverColor") return &Material::Values::over;
    return nullptr;
}

} // namespace

std::shared_ptr<Material> Material::ForOne(const Material* original) {
    auto copy = original ? std::make_shared<Material>(*original) : std::make_shared<Material>();
    // The copy constructor leaves this mark out, so it has to be set here.
    copy->forOne_ = true;
    return copy;
}

Material& MaterialSlot::Own() {
    // Both pointers share the one copy, so changes made through the result show in Get(). Set
    // clears own_, and the next call copies the new material.
    if (!own_) material_ = own_ = Material::ForOne(material_.get());
    return *own_;
}

Color Material::GetColor(std::string_view property) const {
    const auto member = Find(property);
    return member ? values_.*member : kClear;
}

void Material::SetColor(std::string_view property, Color color) {
    const auto member = Find(property);
    if (member) values_.*member = color;
}

} // namespace engine
