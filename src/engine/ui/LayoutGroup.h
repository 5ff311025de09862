#pragma once
#include <vector>

#include "engine/ui/Align.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

struct Padding {
    float left = 0, top = 0, right = 0, bottom = 0;
    constexpr bool operator==(const Padding&) const = default;
};
/// A list of the four numbers in their order.
void ReadValue(const Json& json, const ValueContext& context, Padding& value);

/// Places the children of its node. It never resizes them: each takes the room of its rectangle, so a text that should
/// take what its words need has a ContentFitter of its own. Scale and rotation don't count.
///
/// Inactive children take no place. A child that is stretched along the row, like a background, takes none either and
/// stays as it hangs; stretched across the row it is placed along it only.
class LayoutGroup : public LayoutPart, public WantsRoom {
public:
    const Padding& GetPadding() const { return padding_; }
    void SetPadding(const Padding& padding);
    /// Where the children lie together when there is room to spare, or too little.
    Align Alignment() const { return alignment_; }
    void SetAlignment(Align alignment);

    /// A panel with a picture fits around its children.
    int RoomPriority() const override { return 1; }
    static void Describe(Fields& fields);

protected:
    /// The children that take a place: active, and not stretched along this axis.
    std::vector<Ref<Node>> Members(Axis axis) const;
    Vec2 PaddingSize() const { return {padding_.left + padding_.right, padding_.top + padding_.bottom}; }
    /// Returns where children of this size together begin, from the top left of the rectangle, y down.
    Vec2 Start(Vec2 together) const;
    void Put(Node& child, Vec2 fromTopLeft) const;

private:
    Padding padding_;
    Align alignment_ = Align::TopLeft;
};

/// Places one child after the other, with equal gaps.
class RowGroup : public LayoutGroup {
public:
    float Spacing() const { return spacing_; }
    void SetSpacing(float spacing);

    float PreferredWidth() override { return Length(&Vec2::x); }
    float PreferredHeight() override { return Length(&Vec2::y); }
    void Place() override;
    static void Describe(Fields& fields);

protected:
    explicit RowGroup(Axis along) : along_(along) {}

private:
    float Length(Axis axis) const;
    Axis along_;
    float spacing_ = 0;
};

/// Places the children from left to right.
class HorizontalGroup final : public RowGroup {
public:
    HorizontalGroup() : RowGroup(&Vec2::x) {}
};

/// Places the children from top to bottom.
class VerticalGroup final : public RowGroup {
public:
    VerticalGroup() : RowGroup(&Vec2::y) {}
};

/// Lines of equal cells, filled from left to right, each child in the middle of its cell.
class GridGroup final : public LayoutGroup {
public:
    Vec2 CellSize() const { return cellSize_; }
    void SetCellSize(Vec2 size);
    Vec2 Spacing() const { return spacing_; }
    void SetSpacing(Vec2 spacing);
    /// Cells per line. 0 leaves it to the number of lines; when that is 0 too, as many as fit.
    int Columns() const { return columns_; }
    void SetColumns(int columns);
    int Lines() const { return lines_; }
    void SetLines(int lines);

    /// Returns no wish when the width decides how many cells fit.
    float PreferredWidth() override;
    float PreferredHeight() override;
    void Place() override;
    static void Describe(Fields& fields);

private:
    struct Shape {
        int columns, lines;
    };
    std::vector<Ref<Node>> Members() const;
    Shape ShapeFor(int count) const;
    Vec2 SizeOf(Shape shape) const;

    Vec2 cellSize_{100, 100}, spacing_;
    int columns_ = 0, lines_ = 0;
};

} // namespace engine
