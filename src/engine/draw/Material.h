#pragma once
#include <memory>

#include "engine/assets/Asset.h"
#include "engine/base/Math.h"

namespace engine {

/// How a picture is coloured beyond its tint. The modes belong to one shader and go together. Shared as an asset; who
/// wants other values than the rest asks a graphic or renderer for its OwnMaterial().
class Material final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Material;

    Material() = default;
    Material(const Material& other) : Asset(), values_(other.values_) { SetName(other.Name()); }
    /// A copy that one renderer keeps for itself; see MaterialSlot.
    static std::shared_ptr<Material> ForOne(const Material* original);
    bool IsForOne() const { return forOne_; }

    /// Files write those that differ from the default look, by their names: {"grey": true}.
    struct Values {
        /// Luminance in place of colour.
        bool grey = false;
        /// Multiplied with the picture: "_Color" and "_TintColor".
        Color color = kWhite, tint = kWhite;
        /// Added on top, weighted by the alpha of the picture: "_OverColor".
        Color over = kClear;
        /// Shift and size of the texture coordinates; the texture repeats.
        Vec2 offset{0, 0}, tiling{1, 1};
        bool additive = false;
        bool operator==(const Values&) const = default;

        void Members(auto&& member) {
            member("grey", grey), member("color", color), member("tint", tint), member("over", over);
            member("offset", offset), member("tiling", tiling), member("additive", additive);
        }
    };
    const Values& Get() const { return values_; }
    void Set(const Values& values) { values_ = values; }

    /// Reads and writes the colours by the names above. An unknown name reads as clear and is ignored when written.
    Color GetColor(std::string_view property) const;
    void SetColor(std::string_view property, Color color);

private:
    Values values_;
    bool forOne_ = false;
};

/// The place for a material on a graphic or renderer. None is the default look.
class MaterialSlot {
public:
    const std::shared_ptr<const Material>& Get() const { return material_; }
    void Set(std::shared_ptr<const Material> material) { material_ = std::move(material), own_ = nullptr; }
    /// Clones take a copy, so that what was set for one renderer never shows on another.
    void SetCopy(const std::shared_ptr<const Material>& material) {
        Set(material && material->IsForOne() ? Material::ForOne(material.get()) : material);
    }
    /// A copy of the material in this slot that nobody else has, made at the first call.
    Material& Own();

private:
    std::shared_ptr<const Material> material_;
    std::shared_ptr<Material> own_;
};

} // namespace engine
