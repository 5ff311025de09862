/*
 * Looks through a page for flaws that a player would notice, and tells each in a line of text.
 * Inspection visits the nodes from the top, skips branches that show nothing, and checks texts,
 * pictures and controls on the way. It gathers the drawn graphics as it goes, because overlaps can
 * only be judged once all are known. Flaws with a kind pass through Meant, which lets a page
 * declare them as intended.
 */
#include "engine/testing/Flaws.h"

#include "engine/base/Text.h"
#include "engine/draw/Screen.h"
#include "engine/input/Pointer.h"
#include "engine/testing/Meant.h"
#include "engine/testing/Overlap.h"
#include "engine/testing/Sight.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Track.h"

namespace engine::sight {
namespace {

// Sides are cut off at 0, since two negative ones would multiply to a positive area.
float AreaOf(const Rect& rect) { return std::max(rect.Width(), 0.f) * std::max(rect.Height(), 0.f); }
Rect WholeScreen() { return {{0, 0}, Screen::Get().Size()}; }

bool IsPartOf(const Node& node, const Node& whole) { return &node == &whole || node.IsBelow(whole); }

// Begins at the parent, so a component on the node itself doesn't count.
template <class T>
Ref<T> ComponentAbove(const Node& node) {
    return node.Parent() ? node.Parent()->GetInParents<T>() : Ref<T>();
}

/// Whether a group above the node, or on it, keeps fingers from hitting it.
bool IsUnhittable(const Node& node) {
    for (const Node* above = &node; above; above = above->Parent().Get())
        if (const auto group = above->Get<FadeGroup>(); group && !group->BlocksHits()) return true;
    return false;
}

/// The first "#KEY#" in the text, which stands for a text that the table lacks. Empty when there is none.
std::string_view MissingKeyIn(std::string_view text) {
    // Takes unsigned char because `isalnum` is undefined for negative values, which bytes beyond
    // ASCII can have as plain char.
    const auto fits = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
    for (size_t from = text.find('#'); from != text.npos;) {
        const size_t to = text.find('#', from + 1);
        if (to == text.npos) break;
        const auto key = text.substr(from + 1, to - from - 1);
        if (!key.empty() && std::ranges::all_of(key, fits)) return text.substr(from, to - from + 1);
        // The closing "#" may open the next key. In "#1 of #GOLD#" the first pair holds spaces and
        // is refused, and the second gives "#GOLD#".
        from = to;
    }
    return {};
}

class Inspection {
public:
    explicit Inspection(const Node& page) : page_(page) {
        page.Visit([this](Node& node) { return Inspect(node); });
        // The cover is asked about here and the text in Note, so a mark on either one is enough to
        // excuse the overlap.
        for (const auto& [text, cover] : OverlapsOf(drawn_))
            if (!Meant::Is(Flaw::Overlap, *cover))
                Note(Flaw::Overlap, *text, fmt::format("lies under {}", NameOf(*cover)));
    }
    std::vector<std::string> flaws;

private:
    /// False when nothing below the node is shown.
    bool Inspect(Node& node) {
        if (!node.Active() || node.LocalScale().x == 0 || node.LocalScale().y == 0) return false;
        if (const auto group = node.Get<FadeGroup>(); group && group->Enabled() && group->Alpha() <= 0) return false;
        // A graphic that is off or fully transparent isn't drawn, but its node may still take taps
        // and is checked as a control below.
        if (const auto graphic = node.Get<Graphic>(); graphic && graphic->Enabled() && graphic->GetColor().a > 0) {
            drawn_.push_back(graphic.Get());
            if (auto* text = dynamic_cast<Text*>(graphic.Get()))
                InspectText(*text);
            else
                InspectPicture(*graphic);
        }
        if (TakesTaps(node)) InspectControl(node);
        return true;
    }

    void InspectText(Text& text) {
        const Node& node = text.Owner();
        if (text.GetText().empty() || node.GetInParents<InputField>()) return;
        // IsOffscreen has noted its flaw already, so such a text gets no second one for its size.
        if (IsOffscreen(node) || !VisiblePart(node)) return;
        // Noted without a kind, so it can't be marked as meant.
        if (const auto key = MissingKeyIn(text.GetText()); !key.empty())
            return Note(node, fmt::format("shows {}: the texts lack that key", key));

        // A label without a width or height grows freely that way. The space around a line may stick out.
        const Vec2 room = node.Size();
        // Wrapped text is never too wide, only too high. A room 100 wide bears a text of 102, and
        // one 30 high bears 38 at a text size of 20.
        const bool wide = room.x > 0 && !text.Style().wrap && text.PreferredWidth() > room.x + 2;
        const bool high = room.y > 0 && text.PreferredHeight() > room.y + 0.4f * text.Size();
        if ((!wide && !high) || node.Get("Ellipsis")) return;
        Note(Flaw::Overflow, node,
             fmt::format("is too {} for \"{}\": it has {:.0f} and needs {:.0f}", wide ? "narrow" : "low",
                         utf8::First(text.GetText(), 40), wide ? room.x : room.y,
                         wide ? text.PreferredWidth() : text.PreferredHeight()));
    }

    void InspectPicture(const Graphic& graphic) {
        const Node& node = graphic.Owner();
        const auto* image = dynamic_cast<const Image*>(&graphic);
        const auto* raw = dynamic_cast<const RawImage*>(&graphic);
        // Goes on only for an Image without a sprite or a RawImage without a texture. Other
        // graphics need no picture.
        if (!(image && !image->GetSprite()) && !(raw && !raw->GetTexture())) return;
        // An image without a picture is also how an area is made to take touches.
        const bool area = node.Get<PointerHandler>() || node.Get<RectMask>();
        // The prefix "Img_" marks a node that should show something, even if it takes touches or
        // masks.
        if (area && !node.Name().starts_with("Img_")) return;
        if (const auto part = VisiblePart(node); part && AreaOf(*part) > 0) Note(Flaw::Blank, node, "has no picture");
    }

    void InspectControl(const Node& node) {
        if (IsBackdrop(node) || IsUnhittable(node)) return;
        // A finger may hit the control itself, or what lies on it and sticks out.
        std::vector<Ref<Graphic>> targets = node.GetBelow<Graphic>(Node::Which::Active);
        std::erase_if(targets, [](const auto& graphic) { return !graphic->Enabled(); });
        if (targets.empty()) return; // it shows nothing, like an empty slot
        if (IsOffscreen(node) || !Sees(node)) return;
        // Done only after the checks above, so that a control which shows nothing is told apart
        // from one that is seen but can't be hit.
        std::erase_if(targets, [](const auto& graphic) { return !graphic->TakesHits(); });
        if (targets.empty()) return Note(Flaw::Covered, node, "is bound to a tap, but nothing on it takes hits");

        Vec2 size;
        for (const auto& target : targets) {
            // Width and height are the largest of any target, each taken by itself: 20 by 60 and
            // 60 by 20 count as 60 by 60. A target without a rectangle counts as 0.
            const Vec2 own = ScreenRect(target->Owner()).value_or(Rect()).Size() / Screen::Get().Factor();
            size = {std::max(size.x, own.x), std::max(size.y, own.y)};
        }
        if (std::min(size.x, size.y) < kSmallestControl - 0.5f && !node.GetInParents<Track>())
            Note(Flaw::Small, node, fmt::format("is too small to tap: {:.0f} by {:.0f}", size.x, size.y));
        if (const auto cover = CoverOf(node))
            Note(Flaw::Covered, node, fmt::format("is covered by {}", NameOf(*cover)));
    }

    /// What keeps the finger from every point of the control. Absent when the player can get at it.
    Ref<Node> CoverOf(const Node& control) const {
        const auto scroll = ComponentAbove<ScrollView>(control);
        Ref<Node> cover;
        // One free point is enough to clear the control. Points where the page or the control
        // isn't hit at all say nothing and are passed over.
        for (const Vec2 point : PointsOn(control)) {
            const auto hits = RayCast(point);
            // Hits outside the inspected page are ignored, so only what belongs to the page can be
            // a cover.
            const auto top = std::ranges::find_if(hits, [&](const Hit& hit) { return IsPartOf(*hit.node, page_); });
            if (top == hits.end()) continue;
            if (IsPartOf(*top->node, control)) return {};
            if (std::none_of(top, hits.end(), [&](const Hit& hit) { return IsPartOf(*hit.node, control); })) continue;
            // A cover outside the scrolled content stays in place while the control moves, so the
            // player can scroll it free.
            const bool scrollsAway = scroll && scroll->Content() && !IsPartOf(*top->node, *scroll->Content());
            if (scrollsAway || IsBackdrop(*top->node)) return {};
            cover = top->node;
        }
        return cover;
    }

    /// Notes it too. What lies in a mask or a scroll view is expected to leave the screen.
    bool IsOffscreen(const Node& node) {
        const auto rect = ScreenRect(node);
        if (!rect || AreaOf(*rect) == 0 || ComponentAbove<RectMask>(node) || ComponentAbove<ScrollView>(node))
            return false;
        // At least 70 percent must be on the screen. A square of 100 with 25 beyond the edge
        // passes, one with 35 is noted.
        if (AreaOf(rect->Intersection(WholeScreen())) >= 0.7f * AreaOf(*rect) || IsBackdrop(node)) return false;
        Note(Flaw::Offscreen, node, "lies beyond the edge of the screen");
        return true;
    }

    // Cuts off what lies above the page: with a page path of 14 characters and a name of 9, the
    // first 5 go. The node must be the page or lie below it.
    std::string NameOf(const Node& node) const { return node.Path().substr(page_.Path().size() - page_.Name().size()); }
    void Note(const Node& node, std::string_view what) { flaws.push_back(fmt::format("{} {}", NameOf(node), what)); }
    // Drops what is meant on this node, so callers needn't ask first. Otherwise the name of the
    // kind follows in brackets.
    void Note(Flaw flaw, const Node& node, std::string_view what) {
        if (Meant::Is(flaw, node)) return;
        for (const auto& [name, meaning] : EnumNames(flaw))
            if (meaning == flaw) Note(node, fmt::format("{} ({})", what, name));
    }

    const Node& page_;
    /// The lowest first.
    std::vector<Graphic*> drawn_;
};

} // namespace

std::vector<std::string> FlawsOf(const Node& page) { return Inspection(page).flaws; }

} // namespace engine::sight
