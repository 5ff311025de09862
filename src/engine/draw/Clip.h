#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Node;

/// What masks leave of a flat space: the part that lies inside all their rectangles, however these are turned.
class Clip {
public:
    /// A corner of a quad, with what runs evenly over its surface.
    struct Corner {
        Vec3 position;
        Vec2 uv;
        Color color;
    };

    /// Narrows it by a rectangle, given by its corners in the order of its outline.
    void Add(const std::array<Vec3, 4>& corners);

    enum class Verdict { Inside, Outside, Crossing };
    /// Tells how a quad lies to the clip, without cutting it.
    Verdict Test(const std::array<Vec3, 4>& corners) const;
    /// Cuts a convex shape; nothing may be left of it.
    void Cut(std::vector<Corner>& shape) const;

private:
    /// The points with x * across.x + y * across.y >= least.
    struct Side {
        Vec2 across;
        float least;
        float Depth(Vec3 p) const { return p.x * across.x + p.y * across.y - least; }
    };
    std::vector<Side> sides_;
};

/// Returns what the masks above a node leave of the world, or none when there are no masks.
std::optional<Clip> MasksAbove(const Node& node);

} // namespace engine
