/*
 * Makes sprites from a JSON description, from a whole texture or from a piece of one. The reader
 * registers itself while static variables are set up, and its result goes through the constructor
 * that takes an area.
 */
#include "engine/draw/Sprite.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Json.h"
#include "engine/scene/Fields.h"

namespace engine {

/// {"texture": name, "area": [left, top, width, height], "pivot": [x, y], "border": [left, bottom, right, top],
/// "pixelsPerUnit": 1}. Only the texture is needed; without an area it is all of it.
static const bool kSpriteReader = RegisterAssetReader(AssetKind::Sprite, [](const AssetSource& source) {
    const Json json = ParseJson(source.bytes);
    const auto texture =
        std::dynamic_pointer_cast<Texture>(source.find(AssetKind::Texture, MemberOf<std::string>(json, "texture")));
    // An asset that is missing or is no Texture gives a null sprite.
    if (!texture) return std::shared_ptr<Sprite>();
    const Vec4 whole{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    const Vec4 area = MemberOf(json, "area", whole);
    // The area comes as a corner and a size, but Rect wants two corners: [10, 20, 30, 40] becomes
    // (10, 20) to (40, 60).
    return std::make_shared<Sprite>(texture, Rect{{area.x, area.y}, {area.x + area.z, area.y + area.w}},
                                    MemberOf(json, "pivot", Vec2{0.5f, 0.5f}), MemberOf<Vec4>(json, "border"),
                                    MemberOf(json, "pixelsPerUnit", 1.f));
});

// The texture must not be null. It is moved into texture_ first, so the size has to be read from
// the member and not from the parameter.
Sprite::Sprite(std::shared_ptr<const Texture> texture)
    : texture_(std::move(texture)),
      size_{static_cast<float>(texture_->Width()), static_cast<float>(texture_->Height())},
      pivot_{0.5f, 0.5f},
      uv_{{0, 0}, {1, 1}} {}

Sprite::Sprite(std::shared_ptr<const Texture> texture, Rect area, Vec2 pivot, Vec4 border, float pixelsPerUnit)
    : texture_(std::move(texture)),
      size_(area.Size() / std::max(pixelsPerUnit, 0.01f)),
      pivot_(pivot),
      border_(border),
      uv_(texture_->Coordinates(area)) {}

const std::shared_ptr<const Sprite>& Sprite::White() {
    static const std::shared_ptr<const Sprite> white = [] {
        auto sprite = std::make_shared<Sprite>(std::make_shared<Texture>(Pixels(4, 4, kWhite)));
        sprite->SetName("white");
        return sprite;
    }();
    return white;
}

} // namespace engine
