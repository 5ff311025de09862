#pragma once
#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Shows a sprite in the rectangle of its node. Without a sprite it draws nothing and can still be hit.
class Image : public Graphic, public WantsRoom {
public:
    enum class Kind {
        Simple, ///< stretched to the rectangle
        Sliced, ///< the border of the sprite keeps its size, the middle is stretched
        Filled, ///< only a part of it, by the fill amount
    };
    enum class Way {
        Horizontal, ///< from the left
        Vertical,   ///< from the bottom
        Radial,     ///< clockwise from the top
    };

    const std::shared_ptr<const Sprite>& GetSprite() const { return sprite_; }
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    Kind GetKind() const { return kind_; }
    void SetKind(Kind kind);

    /// How much of the image is filled, from 0 to 1. What lies outside is clamped.
    float Fill() const { return fill_; }
    void SetFill(float amount);
    Way FillWay() const { return way_; }
    void SetFillWay(Way way);
    /// Whether the image fills from the right, from the top, or counter-clockwise.
    bool FillsBackwards() const { return backwards_; }
    void SetFillsBackwards(bool backwards);

    /// Makes the rectangle as large as the sprite.
    void SetNativeSize();
    float PreferredWidth() override { return sprite_ ? sprite_->Size().x : -1; }
    float PreferredHeight() override { return sprite_ ? sprite_->Size().y : -1; }

    std::shared_ptr<const Texture> GetTexture() const override { return sprite_ ? sprite_->GetTexture() : nullptr; }
    static void Describe(Fields& fields);

protected:
    void BuildMesh(Mesh& mesh) override;

private:
    template <class T>
    void Change(T& value, T wanted);

    std::shared_ptr<const Sprite> sprite_;
    Kind kind_ = Kind::Simple;
    Way way_ = Way::Horizontal;
    float fill_ = 1;
    bool backwards_ = false;
};

std::span<const std::pair<std::string_view, Image::Kind>> EnumNames(Image::Kind);
std::span<const std::pair<std::string_view, Image::Way>> EnumNames(Image::Way);

} // namespace engine
