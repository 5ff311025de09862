#pragma once
#include <vector>

#include "engine/draw/Clip.h"
#include "engine/draw/Projection.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Whether a point of the screen lies on the rectangle of a node.
bool LiesOn(const Node& node, const Projection& projection, Vec2 screen);

/// What a canvas shows, in the order of drawing: its graphics, and for each what the nodes above do to it.
struct CanvasContent {
    struct Item {
        Ref<Graphic> graphic;
        /// Product of all groups above.
        float alpha = 1;
        /// Index of the innermost mask above, -1 when there is none.
        int mask = -1;
        /// A group above makes it unhittable.
        bool unhittable = false;
    };
    struct Mask {
        Ref<Node> node;
        int above = -1;
    };
    std::vector<Item> items;
    std::vector<Mask> masks;
    /// Canvases below that have a place of their own in the draw list, but obey the groups and masks above.
    std::vector<Ref<Canvas>> apart;

    static CanvasContent Of(const Canvas& canvas);

    /// Returns what each mask, with all above it, leaves of the space to which the matrix leads.
    std::vector<Clip> Clips(const Matrix& fromWorld) const;
    /// Whether a point of the screen lies inside a mask and all masks above it.
    bool InMask(int mask, const Projection& projection, Vec2 screen) const;
};

} // namespace engine
