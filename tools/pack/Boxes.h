#pragma once
#include <functional>
#include <vector>

#include "engine/base/Json.h"
#include "engine/base/Math.h"

/// How stand-ins share out their room. Boxes say what they need and are then given an area; those that only arrange
/// others make no node of their own.
namespace pack {

inline constexpr float kGap = 24;

/// From the top left corner, y down.
struct Area {
    engine::Vec2 corner, size;
};

/// An object that others are hung into, around its middle, so that they stay together when it is larger than planned.
struct Sheet {
    engine::Json& object;
    engine::Vec2 size;

    void Hang(engine::Json child, const Area& area) const;
};

struct Box {
    engine::Vec2 least;
    /// Its share of the spare room along each axis. With 0 it stays as small as it can be.
    engine::Vec2 grows;
    std::function<void(const Sheet& sheet, const Area& area)> put;

    bool FitsInto(engine::Vec2 room) const { return least.x <= room.x && least.y <= room.y; }
};
using Boxes = std::vector<Box>;

Box Leaf(engine::Json object, engine::Vec2 least, engine::Vec2 grows = {});
/// An object with the content as its children.
Box Around(engine::Json object, Box content, engine::Vec2 padding = {});

/// `align` is where they lie together when none of them grows: 0 at the start, 1 at the end.
Box Line(Boxes boxes, float align = 0, float gap = kGap);
Box Column(Boxes boxes, float align = 0, float gap = kGap);
/// Lines of as many as fit into the width.
Box Flow(const Boxes& boxes, float width, engine::Vec2 align = {}, float gap = kGap);
/// All in the same area, the last on top.
Box Pile(Boxes boxes);

} // namespace pack
