#include "engine/draw/Sprite.h"

namespace engine {

Sprite::Sprite(std::shared_ptr<const Texture> texture)
    : texture_(std::move(texture)),
      size_{static_cast<float>(texture_->Width()), static_cast<float>(texture_->Height())},
      pivot_{0.5f, 0.5f},
      uv_{{0, 0}, {1, 1}} {}

Sprite::Sprite(std::shared_ptr<const Texture> texture, Rect area, Vec2 pivot, Vec4 border)
    : texture_(std::move(texture)),
      size_(area.Size()),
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
