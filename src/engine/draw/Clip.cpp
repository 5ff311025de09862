#include "engine/draw/Clip.h"

namespace engine {
namespace {

Clip::Corner Between(const Clip::Corner& a, const Clip::Corner& b, float t) {
    return {Lerp(a.position, b.position, t), Lerp(a.uv, b.uv, t), Lerp(a.color, b.color, t)};
}

} // namespace

void Clip::Add(const std::array<Vec3, 4>& corners) {
    const auto cross = [](Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; };
    // The inside lies to the right of the outline, or to the left when the rectangle is mirrored.
    const float turn = cross((corners[1] - corners[0]).XY(), (corners[2] - corners[0]).XY()) < 0 ? -1 : 1;
    for (size_t i = 0; i < 4; ++i) {
        const Vec2 from = corners[i].XY(), along = corners[(i + 1) % 4].XY() - from;
        const float length = along.Length();
        if (length == 0) return sides_.assign(1, {{0, 0}, 1});       // a mask without size leaves nothing
        const Vec2 across = Vec2{-along.y, along.x} / length * turn; // exact when upright
        const float least = across.x * from.x + across.y * from.y;
        // Of sides with the same direction, as upright masks have, only the narrowest counts.
        const auto same = std::ranges::find(sides_, across, &Side::across);
        if (same == sides_.end())
            sides_.push_back({across, least});
        else
            same->least = std::max(same->least, least);
    }
}

Clip::Verdict Clip::Test(const std::array<Vec3, 4>& corners) const {
    Verdict verdict = Verdict::Inside;
    for (const Side& side : sides_) {
        int inside = 0;
        for (const Vec3& corner : corners) inside += side.Depth(corner) >= 0;
        if (inside == 0) return Verdict::Outside;
        if (inside < 4) verdict = Verdict::Crossing;
    }
    return verdict;
}

void Clip::Cut(std::vector<Corner>& shape) const {
    std::vector<Corner> left;
    for (const Side& side : sides_) {
        left.clear();
        for (size_t i = 0; i < shape.size(); ++i) {
            const Corner &here = shape[i], &next = shape[(i + 1) % shape.size()];
            const float a = side.Depth(here.position), b = side.Depth(next.position);
            if (a >= 0) left.push_back(here);
            if ((a >= 0) != (b >= 0)) left.push_back(Between(here, next, a / (a - b)));
        }
        shape.swap(left);
    }
}

} // namespace engine
