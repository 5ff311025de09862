/*
 * Works out where a node appears in screen pixels, what masks and screen edges leave of it, and
 * where a finger can hit it. The node's shape goes through the projection of its canvas or camera,
 * VisiblePart clips the result, and Sees, IsBackdrop and PointsOn build on that part. PointOf
 * casts rays through those points and sorts the hits by owner, while Outline turns the same checks
 * into text. No state is kept between calls, so an answer holds only for the scene at that time.
 */
#include "engine/testing/Sight.h"

#include "engine/base/Text.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/input/HitArea.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputField.h"

namespace engine::sight {
namespace {

/// How the player sees a thing; none when nothing draws it.
std::optional<Projection> ProjectionOf(const Node& node) {
    // A disabled canvas at any height hides the node, even below an enabled one, so this comes
    // before a projection is chosen.
    for (const Node* above = &node; above; above = above->Parent().Get())
        if (const auto canvas = above->Get<Canvas>(); canvas && !canvas->ActiveAndEnabled()) return {};
    if (const auto canvas = Canvas::Of(node)) return canvas->GetProjection();
    const auto cameras = DrawList::Get().Cameras();
    // The last camera that has no target and draws the node's layer wins; for layer 5 the mask is
    // shifted by 5 and its lowest bit tested.
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera)
        if (!(*camera)->Target() && (*camera)->LayerMask() >> node.Layer() & 1) return (*camera)->GetProjection();
    return {};
}

// The points must not be empty, since the first one starts the rectangle.
Rect RectAround(std::span<const Vec2> points) {
    Rect around{points.front(), points.front()};
    for (const Vec2 point : points) {
        around.min = {std::min(around.min.x, point.x), std::min(around.min.y, point.y)};
        around.max = {std::max(around.max.x, point.x), std::max(around.max.y, point.y)};
    }
    return around;
}

/// What a thing takes up in its own units.
Rect ShapeOf(const Node& node) {
    const auto area = node.Get<HitArea>();
    return area && !area->Polygon().empty() ? RectAround(area->Polygon()) : node.LocalRect();
}

Rect OnScreen(const Node& node, const Rect& piece, const Projection& projection) {
    auto corners = piece.Corners();
    // Any corner of a turned node can be the outermost, so all are projected; the result is the
    // upright box around them.
    for (Vec2& corner : corners) corner = projection.ToScreen(node.PointToWorld(corner)).XY();
    return RectAround(corners);
}
Rect OnScreen(const Node& node, const Projection& projection) { return OnScreen(node, ShapeOf(node), projection); }

/// Whether a group has faded it away.
bool IsFaded(const Node& node) {
    for (const Node* above = &node; above; above = above->Parent().Get()) {
        const auto group = above->Get<FadeGroup>();
        if (group && group->Enabled() && group->Alpha() <= 0) return true;
    }
    return false;
}

bool IsDrawn(const Graphic& graphic) {
    if (!graphic.Enabled() || graphic.GetColor().a <= 0 || IsFaded(graphic.Owner())) return false;
    const auto part = VisiblePart(graphic.Owner());
    return part && part->Width() > 0 && part->Height() > 0;
}

enum class Whose { Other, Own, OfSomethingOnIt };

/// To whom a tap goes that hits this node.
Whose WhoseTap(Ref<Node> hit, const Node& thing) {
    // The climb below ends only at the thing, so a hit neither on nor below it has to leave here.
    if (hit.Get() != &thing && !hit->IsBelow(thing)) return Whose::Other;
    // The thing's own handlers aren't asked: a label in a button in a list gives OfSomethingOnIt
    // for the list, but Own for the button.
    for (; hit.Get() != &thing; hit = hit->Parent())
        if (TakesTaps(*hit)) return Whose::OfSomethingOnIt;
    return Whose::Own;
}

/// Whether the other thing is a backdrop and reaches beyond the node on all sides.
bool ShadesAllOf(const Node& node, const Node& other) {
    const auto part = VisiblePart(node), shade = VisiblePart(other);
    return part && shade && IsBackdrop(other) && shade->Contains(part->min) && shade->Contains(part->max);
}

/// The node itself, unless it is a label or an icon that leaves the hits to the button or row around it.
const Node& TargetFor(const Node& node) {
    const auto graphics = node.GetBelow<Graphic>(Node::Which::Active);
    const bool takesHits = std::ranges::any_of(graphics, [](const auto& graphic) { return graphic->TakesHits(); });
    if (graphics.empty() || takesHits) return node;
    for (const Node* above = &node; above && !above->Get<Canvas>(); above = above->Parent().Get())
        if (TakesTaps(*above)) return *above;
    return node;
}

} // namespace

bool Sees(const Node& node) {
    if (!node.Active()) return false;
    const auto graphics = node.GetBelow<Graphic>(Node::Which::Active);
    if (graphics.empty()) return VisiblePart(node) && !IsFaded(node);
    return std::ranges::any_of(graphics, [](const auto& graphic) { return IsDrawn(*graphic); });
}

std::optional<Rect> ScreenRect(const Node& node) {
    const auto projection = ProjectionOf(node);
    return projection ? std::optional(OnScreen(node, *projection)) : std::nullopt;
}

std::optional<Rect> VisiblePart(const Node& node) { return VisiblePart(node, ShapeOf(node)); }

std::optional<Rect> VisiblePart(const Node& node, const Rect& piece) {
    const auto projection = ProjectionOf(node);
    if (!projection) return {};
    Rect part = OnScreen(node, piece, *projection).Intersection({{0, 0}, Screen::Get().Size()});
    // Begins at the parent, as a mask doesn't cut its own node here.
    for (auto above = node.Parent(); above; above = above->Parent()) {
        const auto mask = above->Get<RectMask>();
        if (mask && mask->Enabled()) part = part.Intersection(OnScreen(*above, *projection));
    }
    // A side of zero passes, so callers that need an area must check for it themselves.
    if (part.Width() < 0 || part.Height() < 0) return {};
    return part;
}

bool IsBackdrop(const Node& node) {
    const auto part = VisiblePart(node);
    const Vec2 screen = Screen::Get().Size();
    // On a screen of 1000 by 2000 pixels the limit is 800,000, so a part of 1000 by 900 counts.
    return part && part->Width() * part->Height() >= 0.4f * screen.x * screen.y;
}

std::vector<Vec2> PointsOn(const Node& node) {
    const auto part = VisiblePart(node);
    if (!part || part->Width() <= 0 || part->Height() <= 0) return {};
    // Gives 25 points, at -0.49, -0.245, 0, 0.245 and 0.49 of the size from the centre; staying
    // short of 0.5 keeps the outer ones inside the edge.
    constexpr int kSteps = 2;
    std::vector<Vec2> points;
    for (int x = -kSteps; x <= kSteps; ++x)
        for (int y = -kSteps; y <= kSteps; ++y)
            points.push_back(part->Center() + Vec2{float(x), float(y)} * (0.49f / kSteps) * part->Size());
    std::ranges::stable_sort(points, {}, [&](Vec2 point) { return (point - part->Center()).Length(); });
    return points;
}

bool TakesTaps(const Node& node) {
    return std::ranges::any_of(node.GetAll<PointerHandler>(), [](const auto& handler) {
        return dynamic_cast<const Component&>(*handler).Enabled() && handler->Handles(PointerKind::Click);
    });
}

std::vector<std::string> Texts(const Node& node) {
    std::vector<std::string> texts;
    node.Visit([&](const Node& part) {
        if (!part.Active()) return false;
        const auto text = part.Get<ShowsText>();
        if (text && Sees(part)) texts.push_back(text->ShownText());
        return !part.Get<InputField>(); // its label says the same again
    });
    return texts;
}

std::optional<Vec2> PointOf(const Node& node, Aim aim, std::string& why) {
    constexpr const char* kNowhere = "is not on the screen";
    // This is set even if a point is found later, so it means something only when none is
    // returned.
    why = kNowhere;
    const Node& target = TargetFor(node);
    std::optional<Vec2> second;
    // The points lie on the node, but the hits are judged against the target, which may be the
    // button around a label.
    for (const Vec2 point : PointsOn(node)) {
        const auto hits = RayCast(point);
        const auto own =
            std::ranges::find_if(hits, [&](const Hit& hit) { return WhoseTap(hit.node, target) != Whose::Other; });
        if (own == hits.end()) {
            // Replaces only the initial reason, so a cover found at an earlier point stays
            // reported.
            if (why == kNowhere) why = "takes no touches";
        } else if (own != hits.begin()) {
            why = fmt::format("is covered by {}", hits.front().node->Path());
            // A shade leaves no other point free.
            if (std::any_of(hits.begin(), own, [&](const Hit& hit) { return ShadesAllOf(node, *hit.node); })) break;
        } else if (aim == Aim::Anywhere || WhoseTap(own->node, target) == Whose::Own) {
            return point;
        } else if (!second) {
            // The points go outwards, so the first one kept is the nearest to the middle; it
            // serves if no later one reaches the node itself.
            second = point;
        }
    }
    return second;
}

// --- The outline ----------------------------------------------------------------------------------------------------

namespace {

/// What the outline says of a node after its name; none when it has nothing to read or to tap.
std::optional<std::string> About(const Node& node) {
    constexpr int kLongest = 60;
    const auto shown = node.Get<ShowsText>();
    std::string text = shown ? shown->ShownText() : "";
    if ((text.empty() && !TakesTaps(node)) || !Sees(node)) return {};
    // An empty text differs from none: the node can be tapped, and LinesOf lists it by its name
    // alone.
    if (text.empty()) return text;
    std::ranges::replace(text, '\n', ' ');
    // A text of 60 characters stays whole, while one of 61 is cut to 60 and gets the dots.
    const bool whole = utf8::Count(text) <= kLongest;
    return fmt::format(" \"{}{}\"", utf8::First(text, kLongest), whole ? "" : "...");
}

std::vector<std::string> LinesOf(const Node& node) {
    if (!node.Active()) return {};
    std::vector<std::string> lines;
    int branches = 0;
    for (const auto& child : node.Children()) {
        const auto below = LinesOf(*child);
        branches += !below.empty();
        lines.insert(lines.end(), below.begin(), below.end());
    }
    const auto about = About(node);
    if (!about && branches == 0) return {};
    // A node with nothing to say and a single branch is folded into that branch's first line: Page
    // above Box above a button Ok becomes "Page/Box/Ok" without deeper indentation.
    if (!about && branches == 1) {
        lines.front().insert(0, node.Name() + "/");
        return lines;
    }
    for (auto& line : lines) line.insert(0, "  ");
    lines.insert(lines.begin(), node.Name() + about.value_or(""));
    return lines;
}

/// A line about what every finger would hit without any effect; empty when there is no such thing.
std::string AboutBlocker() {
    constexpr float kPlaces[] = {0.02f, 0.26f, 0.5f, 0.74f, 0.98f};
    Ref<Canvas> blocker;
    for (const float x : kPlaces)
        for (const float y : kPlaces) {
            const auto hits = RayCast(Vec2{x, y} * Screen::Get().Size());
            // A single free place, or a second canvas among the first hits, means that nothing
            // blocks the whole screen.
            if (hits.empty()) return {};
            const auto canvas = Canvas::Of(*hits.front().node);
            if (!canvas || (blocker && blocker != canvas)) return {};
            blocker = canvas;
        }
    bool answers = false;
    // All 25 places hit the same canvas, so it is set here; one active node on it that takes taps
    // is enough to clear it.
    blocker->Owner().Visit([&](const Node& node) {
        answers |= node.Active() && TakesTaps(node);
        return node.Active();
    });
    return answers ? "" : fmt::format("All touches are blocked by {}\n", blocker->Owner().Name());
}

} // namespace

std::string Outline() {
    constexpr size_t kMost = 150;
    std::vector<std::string> lines;
    for (const auto& root : RootNodes()) std::ranges::copy(LinesOf(*root), std::back_inserter(lines));
    if (lines.empty()) return "nothing to read or to tap\n" + AboutBlocker();
    // With 200 lines this is 50, so 150 stay and "and 50 more" follows; the minimum keeps the
    // unsigned difference from wrapping when there are fewer.
    const size_t more = lines.size() - std::min(lines.size(), kMost);
    lines.resize(lines.size() - more);
    if (more > 0) lines.push_back(fmt::format("and {} more", more));
    return fmt::format("{}\n{}", fmt::join(lines, "\n"), AboutBlocker());
}

} // namespace engine::sight
