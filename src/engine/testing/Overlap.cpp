#include "engine/testing/Overlap.h"

#include "engine/testing/Sight.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace engine::sight {
namespace {

/// In pixels. Letters that touch by less can still be read.
constexpr float kHair = 1;
/// The rectangle of a letter has an empty edge of one pixel on each side.
constexpr Vec2 kEdge{1, 1};

bool Touch(const Rect& one, const Rect& other) {
    const Vec2 shared = one.Intersection(other).Size();
    return shared.x > kHair && shared.y > kHair;
}

/// Whether nothing can be seen through it. The pictures themselves are not looked at, since most tests don't read them:
/// a panel has a sliced one, while an icon or a frame may be clear in the middle.
bool IsOpaque(const Graphic& graphic) {
    const auto* image = dynamic_cast<const Image*>(&graphic);
    if (!image || !image->GetSprite()) return false;
    if (image->GetKind() != Image::Kind::Sliced && image->GetSprite() != Sprite::White()) return false;
    float alpha = image->GetColor().a;
    for (const Node* above = &image->Owner(); above; above = above->Parent().Get())
        if (const auto group = above->Get<FadeGroup>(); group && group->Enabled()) alpha *= group->Alpha();
    return alpha > 0.9f;
}

/// What can still be seen of a text: the rectangles of its letters on the screen.
class Print {
public:
    explicit Print(Text& text) : text_(&text) {
        text.GetMesh(); // brings the places of the letters up to date
        const auto& corners = text.Generated().vertices;
        for (size_t letter = 0; letter + 3 < corners.size(); letter += 4) {
            const Rect place{corners[letter + 3], corners[letter + 1]};
            if (place.Width() <= 0 || place.Height() <= 0) continue;
            auto part = VisiblePart(text.Owner(), place);
            if (!part) continue;
            part->min += kEdge;
            part->max -= kEdge;
            if (part->Width() > 0 && part->Height() > 0) letters_.push_back(*part);
        }
    }

    const Node& Owner() const { return text_->Owner(); }
    bool Empty() const { return letters_.empty(); }

    bool LiesOn(const Print& other) const {
        if (text_->GetText() == other.text_->GetText()) return false;
        return std::ranges::any_of(letters_, [&](const Rect& letter) {
            return std::ranges::any_of(other.letters_, [&](const Rect& below) { return Touch(letter, below); });
        });
    }

    void CoverWith(const Rect& picture) {
        std::erase_if(letters_, [&](const Rect& letter) { return picture.Contains(letter.Center()); });
    }

private:
    const Text* text_;
    std::vector<Rect> letters_;
};

} // namespace

std::vector<Overlap> OverlapsOf(const std::vector<Graphic*>& drawn) {
    std::vector<Overlap> found;
    std::vector<Print> prints;
    for (Graphic* graphic : drawn) {
        const Node& node = graphic->Owner();
        if (auto* text = dynamic_cast<Text*>(graphic)) {
            Print print(*text);
            for (const Print& below : prints)
                if (print.LiesOn(below)) found.push_back({&below.Owner(), &node});
            if (!print.Empty()) prints.push_back(std::move(print));
        } else if (graphic->GetTexture() && IsBackdrop(node)) {
            prints.clear();
        } else if (IsOpaque(*graphic)) {
            const auto part = VisiblePart(node);
            if (!part) continue;
            for (Print& below : prints) below.CoverWith(*part);
            std::erase_if(prints, [](const Print& print) { return print.Empty(); });
        }
    }
    return found;
}

} // namespace engine::sight
