#pragma once
#include <memory>

#include "engine/assets/Asset.h"
#include "engine/base/Math.h"

namespace engine {

/// How a picture is coloured beyond its tint. The modes belong to one shader and go together. Shared as an asset; who
/// wants other values than the rest makes a copy (`std::make_shared<Material>(*material)`) and sets them there.
class Material final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Material;

    Material() = default;
    Material(const Material& other) : Asset(), values_(other.values_) { SetName(other.Name()); }

    struct Values {
        /// Luminance in place of colour.
        bool grey = false;
        /// Draws the outline that the vertices of a text carry.
        bool outline = false;
        /// Multiplied with the picture: "_Color" and "_TintColor".
        Color color, tint;
        /// Added on top, weighted by the alpha of the picture: "_OverColor".
        Color over = kClear;
        /// Shift and size of the texture coordinates; the texture repeats.
        Vec2 offset, tiling{1, 1};
        bool additive = false;
        bool operator==(const Values&) const = default;
    };
    const Values& Get() const { return values_; }
    void Set(const Values& values) { values_ = values, ++version_; }
    /// Rises with each Set, so that what is drawn with it notices.
    int Version() const { return version_; }

    /// By the names above. An unknown one reads as clear and is ignored when written.
    Color GetColor(std::string_view property) const;
    void SetColor(std::string_view property, Color color);

private:
    Values values_;
    int version_ = 0;
};

} // namespace engine
