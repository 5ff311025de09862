#pragma once
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {

inline constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

/// Colours equal as far as a byte can tell.
inline void ExpectColor(Color seen, Color wanted, const std::string& where) {
    constexpr float kNear = 1.6f / 255;
    EXPECT_TRUE(std::abs(seen.r - wanted.r) < kNear && std::abs(seen.g - wanted.g) < kNear &&
                std::abs(seen.b - wanted.b) < kNear && std::abs(seen.a - wanted.a) < kNear)
        << where << " is (" << seen.r << ", " << seen.g << ", " << seen.b << ", " << seen.a << "), not (" << wanted.r
        << ", " << wanted.g << ", " << wanted.b << ", " << wanted.a << ")";
}

/// Looks at what the engine draws: a black screen of 1171 x 540 pixels, and on it a page with two units to a pixel.
class PictureTest : public testing::Test {
protected:
    PictureTest() { page->Add<Canvas>(); }

    static Ref<Node> AddNode(const Ref<Node>& parent, Vec2 middle, Vec2 size) {
        const auto node = Node::Create("node", parent);
        node->SetSizeDelta(size);
        node->SetAnchoredPosition(middle);
        return node;
    }
    /// Places are canvas units from the middle of the parent.
    static Ref<Image> AddImage(const Ref<Node>& parent, Vec2 middle, Vec2 size, Color color = kWhite) {
        const auto image = AddNode(parent, middle, size)->Add<Image>();
        image->SetSprite(Sprite::White());
        image->SetColor(color);
        return image;
    }

    /// Lets a frame pass and looks at places of the page.
    struct Seen {
        Vec2 place;
        Color color;
    };
    void ExpectSeen(const std::vector<Seen>& places) {
        engine.Step(1 / 60.0);
        const Pixels picture = Screen::Get().Picture();
        for (const auto& [place, color] : places)
            ExpectColor(At(picture, place), color, fmt::format("({}, {})", place.x, place.y));
    }
    static Color At(const Pixels& picture, Vec2 place) {
        const Vec2 pixel = Screen::Get().Size() * 0.5f + Vec2{place.x, -place.y} * Screen::Get().Factor();
        return picture.At(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
    }

    Engine engine;
    Ref<Node> page = Node::Create("page");
};

} // namespace engine
