/*
 * Keeps pictures of characters in one texture, each drawn when it is first asked for and found by
 * its key afterwards. Areas are handed out along shelves and not taken back one by one: when none
 * is left, or the screen is resized, glyphs and shelves are dropped together and a new texture
 * begins. That sets a flag, and the next Layout phase tells the components that show glyphs.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"
#include "engine/text/Font.h"

namespace engine {
namespace {

constexpr int kFirstSide = 1024, kLargestSide = 4096;
/// When the atlas is full again after so few frames, the texts on the screen need a larger one.
constexpr int kSoon = 300;
/// The corner that stays empty.
constexpr int kBlankSide = 4;
/// Pens stand at quarters of a pixel.
constexpr float kSteps = 4;

} // namespace

GlyphAtlas::GlyphAtlas() {
    Renew(kFirstSide);
    moved_ = false;
    Screen::Get().resized.Add([this] { Renew(texture_->Width()); });
    Engine::Get().During(Phase::Layout, [this] {
        // The flag is cleared before the telling, so that a renewal during it is told in a later
        // Layout.
        if (std::exchange(moved_, false)) TellOfMove();
    });
}

void GlyphAtlas::Renew(int side) {
    texture_ = std::make_shared<Texture>(Pixels(side, side));
    texture_->SetName("glyphs");
    glyphs_.clear();
    shelves_.assign(1, {0, kBlankSide, kBlankSide});
    renewedAt_ = Engine::Get().FrameCount();
    moved_ = true;
}

void GlyphAtlas::TellOfMove() {
    for (const auto& root : RootNodes())
        for (const auto& user : root->GetBelow<ShowsGlyphs>()) user->OnGlyphsMoved();
}

Rect GlyphAtlas::Blank() const {
    // Both corners are the point (2, 2), so that filtering doesn't reach the glyphs beside the
    // corner.
    const Vec2 middle{kBlankSide / 2, kBlankSide / 2};
    return texture_->Coordinates({middle, middle});
}

GlyphAtlas::Glyph GlyphAtlas::Find(char32_t character, bool bold, float pixels, float shift) {
    const auto step = std::isfinite(shift) ? static_cast<std::uint64_t>(shift * kSteps) : 0;
    const auto large = static_cast<std::uint64_t>(std::lround(pixels * 64));
    // The character takes bits 0 to 20, bold bit 21, the step 22 and 23, and the size in 64ths the
    // rest. The shift has to be at least 0 and below 1: 0.6 gives step 2, drawn at 0.5.
    const std::uint64_t key = character | std::uint64_t{bold} << 21 | step << 22 | large << 24;
    if (const auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;

    const auto picture = Font::Get(bold).Draw(character, pixels, static_cast<float>(step) / kSteps);
    if (picture.coverage.empty()) return glyphs_[key] = {{}, Blank()};

    // An empty edge all around, so that a glyph between two pixels fades out inside its own area.
    Pixels area(picture.width + 2, picture.height + 2, kWhite.WithAlpha(0));
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            area.rgba[((y + 1) * area.width + x + 1) * 4 + 3] = picture.coverage[y * picture.width + x];
    auto corner = Place(area.width, area.height);
    if (!corner) {
        const bool soon = Engine::Get().FrameCount() - renewedAt_ < kSoon;
        if (soon && texture_->Width() == kLargestSide) {
            log::Warning("More glyphs on the screen than fit into a texture");
            return glyphs_[key] = {{}, Blank()};
        }
        // Full again within 300 frames, the side doubles, as from 1024 to 2048. Otherwise it
        // stays, and dropping glyphs out of use makes room.
        Renew(soon ? texture_->Width() * 2 : texture_->Width());
        corner = Place(area.width, area.height);
    }
    const auto [x, y] = *corner;
    texture_->Update(x, y, area);
    // The 1 is the empty edge. With top 10 and height 12, the area reaches from -3 to 11 around
    // the baseline.
    const Vec2 min{static_cast<float>(picture.left - 1), static_cast<float>(picture.top - picture.height - 1)};
    const Vec2 size{static_cast<float>(area.width), static_cast<float>(area.height)};
    const Vec2 at{static_cast<float>(x), static_cast<float>(y)};
    return glyphs_[key] = {{min, min + size}, texture_->Coordinates({at, at + size})};
}

std::optional<std::pair<int, int>> GlyphAtlas::Place(int width, int height) {
    const int side = texture_->Width();
    // For a height of 20, shelves from 20 to 27 will do.
    for (Shelf& shelf : shelves_) {
        // A much higher shelf is left to higher glyphs.
        if (shelf.height < height || shelf.height > height + height / 4 + 2 || shelf.used + width > side) continue;
        shelf.used += width;
        return {{shelf.used - width, shelf.top}};
    }
    const int top = shelves_.back().top + shelves_.back().height;
    if (top + height > side || width > side) return {};
    shelves_.push_back({top, height, width});
    return {{0, top}};
}

} // namespace engine
