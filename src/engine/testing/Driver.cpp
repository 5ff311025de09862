#include "engine/testing/Driver.h"

#include <filesystem>

#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/input/HitArea.h"
#include "engine/input/Pointer.h"
#include "engine/input/Touches.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ShowsText.h"

namespace engine {
namespace {

bool IsNamed(const Node& node, std::string_view names) {
    const size_t slash = names.rfind('/');
    if (node.Name() != names.substr(slash + 1)) return false;
    if (slash == std::string_view::npos) return true;
    for (auto above = node.Parent(); above; above = above->Parent())
        if (IsNamed(*above, names.substr(0, slash))) return true;
    return false;
}

/// How the player sees a thing; none when nothing draws it.
std::optional<Projection> ProjectionOf(const Node& node) {
    if (const auto canvas = Canvas::Of(node)) {
        for (auto above = canvas; above;
             above = above->Owner().Parent() ? Canvas::Of(*above->Owner().Parent()) : Ref<Canvas>())
            if (!above->ActiveAndEnabled()) return {};
        return canvas->GetProjection();
    }
    const auto cameras = DrawList::Get().Cameras();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera)
        if (!(*camera)->Target() && (*camera)->LayerMask() >> node.Layer() & 1) return (*camera)->GetProjection();
    return {};
}

/// What a thing takes up in its own units.
Rect ShapeOf(const Node& node) {
    const auto area = node.Get<HitArea>();
    if (!area || area->Polygon().empty()) return node.LocalRect();
    Rect shape{area->Polygon().front(), area->Polygon().front()};
    for (const Vec2 corner : area->Polygon()) {
        shape.min = {std::min(shape.min.x, corner.x), std::min(shape.min.y, corner.y)};
        shape.max = {std::max(shape.max.x, corner.x), std::max(shape.max.y, corner.y)};
    }
    return shape;
}

/// Points of the screen at which to try a thing: its middle first, then outwards.
std::vector<Vec2> PointsOn(const Node& node) {
    std::vector<Vec2> points;
    const auto projection = ProjectionOf(node);
    if (!projection) return points;
    constexpr int kSteps = 4;
    std::vector<Vec2> shares;
    for (int x = -kSteps; x <= kSteps; ++x)
        for (int y = -kSteps; y <= kSteps; ++y) shares.push_back(Vec2{float(x), float(y)} * (0.49f / kSteps));
    std::ranges::stable_sort(shares, {}, &Vec2::Length);
    const Rect shape = ShapeOf(node), screen{{0, 0}, Screen::Get().Size()};
    if (shape.Width() <= 0 || shape.Height() <= 0) return points;
    for (const Vec2 share : shares) {
        const Vec3 point = projection->ToScreen(node.PointToWorld(shape.Center() + share * shape.Size()));
        if (screen.Contains(point.XY())) points.push_back(point.XY());
    }
    return points;
}

bool BelongsTo(const Ref<Node>& hit, const Node& thing) { return hit.Get() == &thing || hit->IsBelow(thing); }

/// Where a finger reaches the thing; else `why` says what hinders it.
std::optional<Vec2> Reach(const Node& node, std::string& why) {
    why = "is not on the screen";
    for (const Vec2 point : PointsOn(node)) {
        const auto hits = RayCast(point);
        const auto own = std::ranges::find_if(hits, [&](const Hit& hit) { return BelongsTo(hit.node, node); });
        if (own == hits.begin() && own != hits.end()) return point;
        if (own != hits.end())
            why = fmt::format("is covered by {}", hits.front().node->Path());
        else if (why == "is not on the screen")
            why = "takes no touches";
    }
    return {};
}

bool IsSeen(const Node& node) {
    const auto projection = ProjectionOf(node);
    if (!projection) return false;
    Rect covered{{1e9f, 1e9f}, {-1e9f, -1e9f}};
    for (const Vec3& corner : node.WorldCorners()) {
        const Vec2 point = projection->ToScreen(corner).XY();
        covered = {{std::min(covered.min.x, point.x), std::min(covered.min.y, point.y)},
                   {std::max(covered.max.x, point.x), std::max(covered.max.y, point.y)}};
    }
    return covered.Overlaps({{0, 0}, Screen::Get().Size()});
}

} // namespace

std::vector<Ref<Node>> Thing::Find() const {
    if (node_) return node_->Active() ? std::vector{node_} : std::vector<Ref<Node>>();
    std::vector<Ref<Node>> found;
    for (const auto& root : RootNodes())
        root->Visit([&](Node& node) {
            if (node.Active() && IsNamed(node, names_)) found.emplace_back(node);
            return node.Active();
        });
    return found;
}

std::string Thing::Name() const {
    if (node_) return node_->Path();
    return names_.empty() ? "a thing that was destroyed" : names_;
}

void Thing::Fail(std::string_view what) const {
    throw MoveFailed(fmt::format("{}:{}: {} {}", std::filesystem::path(line_.file_name()).filename().string(),
                                 line_.line(), Name(), what));
}

void Driver::Frames(int count) {
    for (int i = 0; i < count; ++i) Engine::Get().Step(kFrame);
}

void Driver::Wait(double seconds) { Frames(static_cast<int>(std::ceil(seconds / kFrame - 1e-6))); }

bool Driver::Happens(const std::function<bool()>& condition, double limit) {
    for (const double end = Engine::Get().RealTime() + limit - kFrame / 2; !condition(); Frames())
        if (Engine::Get().RealTime() >= end) return false;
    return true;
}

void Driver::WaitUntil(const Thing& what, const std::function<bool()>& condition, double limit) {
    if (!Happens(condition, limit)) what.Fail(fmt::format("did not come within {} s", limit));
}

Ref<Node> Driver::WaitFor(const Thing& thing, double limit) {
    WaitUntil(
        thing, [&] { return Sees(thing); }, limit);
    const auto found = thing.Find();
    return *std::ranges::find_if(found, [](const auto& node) { return IsSeen(*node); });
}

void Driver::WaitUntilGone(const Thing& thing, double limit) {
    if (!Happens([&] { return !Sees(thing); }, limit)) thing.Fail(fmt::format("did not go within {} s", limit));
}

void Driver::Tap(const Thing& thing) { Hold(thing, kFrame); }

void Driver::Hold(const Thing& thing, double seconds) {
    Down(thing);
    Wait(seconds);
    Up();
    Frames();
}

void Driver::Drag(const Thing& thing, Vec2 way, double seconds) {
    Down(thing);
    Frames();
    const Vec2 from = fingers_[0];
    const int steps = std::max(1, static_cast<int>(seconds / kFrame));
    for (int i = 1; i <= steps; ++i) {
        Move(from + way * (static_cast<float>(i) / static_cast<float>(steps)));
        Frames();
    }
    Up();
    Frames();
}

void Driver::DragOnto(const Thing& thing, const Thing& target, double seconds) {
    Drag(thing, PointOf(target) - PointOf(thing), seconds);
}

void Driver::Type(std::string_view text) {
    Keyboard::Get().Type(text);
    Frames();
}

void Driver::Press(Key key) {
    Keyboard::Get().Press(key);
    Frames();
}

void Driver::Down(Vec2 screen, int finger) { Touches::Get().Down(finger, fingers_[finger] = screen); }
void Driver::Move(Vec2 screen, int finger) { Touches::Get().Move(finger, fingers_[finger] = screen); }
void Driver::Up(int finger) { Touches::Get().Up(finger, fingers_[finger]); }

Vec2 Driver::PointOf(const Thing& thing) const {
    std::string why = "is not there";
    for (const auto& node : thing.Find())
        if (const auto point = Reach(*node, why)) return *point;
    thing.Fail(why);
}

bool Driver::Sees(const Thing& thing) const {
    return std::ranges::any_of(thing.Find(), [](const auto& node) { return IsSeen(*node); });
}

std::string Driver::Text(const Thing& thing) const {
    auto found = thing.Find();
    if (found.empty()) thing.Fail("is not there");
    std::ranges::stable_partition(found, [](const auto& node) { return IsSeen(*node); });
    const auto texts = found.front()->GetBelow<ShowsText>(Node::Which::Active);
    if (texts.empty()) thing.Fail("shows no text");
    return texts.front()->ShownText();
}

Pixels Driver::Picture() const { return Screen::Get().Picture(); }

} // namespace engine
