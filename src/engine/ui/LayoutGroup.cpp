/*
 * Places the children of a node in rows, columns or grids. Setters only store a value and tell the
 * node. In a pass the preferred sizes are worked out from the members, gaps and padding, and Place
 * later puts each member with Start and Put. Both go by the same helpers for members and lengths,
 * so the room asked for matches the room used.
 */
#include "engine/ui/LayoutGroup.h"

namespace engine {
namespace {

ENGINE_COMPONENT(HorizontalGroup);
ENGINE_COMPONENT(VerticalGroup);
ENGINE_COMPONENT(GridGroup);

// Anchors that lie apart tie the length along this axis to the parent, so the group must not count
// or move the child there.
bool Stretched(const Node& node, Axis axis) { return node.AnchorMin().*axis != node.AnchorMax().*axis; }

} // namespace

void ReadValue(const Json& json, const ValueContext& context, Padding& value) {
    Vec4 sides{value.left, value.top, value.right, value.bottom};
    ReadValue(json, context, sides);
    value = {sides.x, sides.y, sides.z, sides.w};
}

// --- What all groups share ------------------------------------------------------------------------------------------

void LayoutGroup::SetPadding(const Padding& padding) {
    padding_ = padding;
    Changed();
}

void LayoutGroup::SetAlignment(Align alignment) {
    alignment_ = alignment;
    Changed();
}

std::vector<Ref<Node>> LayoutGroup::Members(Axis axis) const {
    auto members = Owner().Children();
    // Goes by the child's own switch, not by that of the nodes above, so a hidden panel can be
    // laid out too.
    std::erase_if(members, [axis](const auto& child) { return !child->ActiveSelf() || Stretched(*child, axis); });
    return members;
}

Vec2 LayoutGroup::Start(Vec2 together) const {
    // With a width of 200, paddings of 10 and children that take 120, 60 are to spare; half of it
    // before them makes them begin at 40. Too little room makes the spare negative, and they hang
    // over by the same share.
    return Vec2{padding_.left, padding_.top} + (Owner().Size() - PaddingSize() - together) * SpareBefore(alignment_);
}

void LayoutGroup::Put(Node& child, Vec2 fromTopLeft) const {
    const Rect own = Owner().LocalRect();
    const Vec2 size = child.Size(), pivot = child.Pivot();
    Vec3 place = child.LocalPosition();
    // The position is that of the pivot, and y points up here while fromTopLeft counts down. With
    // the top at 50, a distance of 10, a height of 20 and the pivot in the middle, y becomes 50 -
    // 10 - 10 = 30.
    if (!Stretched(child, &Vec2::x)) place.x = own.min.x + fromTopLeft.x + pivot.x * size.x;
    if (!Stretched(child, &Vec2::y)) place.y = own.max.y - fromTopLeft.y - (1 - pivot.y) * size.y;
    child.SetLocalPosition(place);
}

void LayoutGroup::Describe(Fields& fields) {
    LayoutPart::Describe(fields);
    fields.Add<LayoutGroup>("padding", &LayoutGroup::GetPadding, &LayoutGroup::SetPadding)
        .Add<LayoutGroup>("alignment", &LayoutGroup::Alignment, &LayoutGroup::SetAlignment);
}

// --- Rows and columns -----------------------------------------------------------------------------------------------

void RowGroup::SetSpacing(float spacing) {
    spacing_ = Finite(spacing);
    Changed();
}

// Along the row the lengths and gaps add up: three children of 50 with a spacing of 10 need 170
// plus padding. Across it the longest child decides.
float RowGroup::Length(Axis axis) const {
    float longest = 0, sum = 0;
    const auto members = Members(along_);
    for (const auto& child : members) {
        const float length = child->Size().*axis;
        sum += length;
        // What is stretched across takes over the own length, so it can't ask for one.
        if (!Stretched(*child, axis)) longest = std::max(longest, length);
    }
    // The size is unsigned, so without the lower limit of 1 an empty row would wrap around to a
    // huge number of gaps.
    const float gaps = spacing_ * static_cast<float>(std::max<size_t>(members.size(), 1) - 1);
    return PaddingSize().*axis + (axis == along_ ? sum + gaps : longest);
}

void RowGroup::Place() {
    const float length = Length(along_) - PaddingSize().*along_;
    float next = 0;
    for (const auto& child : Members(along_)) {
        Vec2 together = child->Size();
        // Start gets the length of the whole row but the child's own size across. So the row is
        // aligned as one block along its direction, and each child by itself across it.
        const float own = std::exchange(together.*along_, length);
        Vec2 at = Start(together);
        at.*along_ += next;
        Put(*child, at);
        next += own + spacing_;
    }
}

void RowGroup::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields.Add<RowGroup>("spacing", &RowGroup::Spacing, &RowGroup::SetSpacing);
}

// --- Grids ----------------------------------------------------------------------------------------------------------

void GridGroup::SetCellSize(Vec2 size) {
    cellSize_ = Finite(size);
    Changed();
}

void GridGroup::SetSpacing(Vec2 spacing) {
    spacing_ = Finite(spacing);
    Changed();
}

void GridGroup::SetColumns(int columns) {
    columns_ = columns;
    Changed();
}

void GridGroup::SetLines(int lines) {
    lines_ = lines;
    Changed();
}

std::vector<Ref<Node>> GridGroup::Members() const {
    auto members = LayoutGroup::Members(&Vec2::x);
    std::erase_if(members, [](const auto& child) { return Stretched(*child, &Vec2::y); });
    return members;
}

GridGroup::Shape GridGroup::ShapeFor(int count) const {
    // Must come first: with no children the columns would end up as 0, and times would divide by
    // it.
    if (count == 0) return {0, 0};
    // Rounds up: 7 children at 3 per line need (7 + 2) / 3 = 3 lines.
    const auto times = [count](int per) { return (count + per - 1) / per; };
    int columns = columns_;
    // The lines are a limit, not a promise: 5 children in 4 lines give 2 columns, which fill only
    // 3 lines.
    if (columns <= 0 && lines_ > 0) columns = times(lines_);
    if (columns <= 0) {
        // The last cell needs no gap after it, so one spacing is added to the room: a width of 320
        // with cells of 100 and gaps of 10 holds 330 / 110 = 3.
        const float step = cellSize_.x + spacing_.x, room = Owner().Width() - PaddingSize().x + spacing_.x;
        // A little more, so that what fits exactly fits in spite of rounding.
        columns =
            step > 0 ? static_cast<int>(std::clamp((room + 0.01f) / step, 1.f, static_cast<float>(count))) : count;
    }
    // Keeps empty columns out of the size: 3 children in a grid of 5 columns ask for the width of
    // 3.
    columns = std::min(columns, count);
    return {columns, times(columns)};
}

Vec2 GridGroup::SizeOf(Shape shape) const {
    const Vec2 cells{static_cast<float>(shape.columns), static_cast<float>(shape.lines)};
    const Vec2 gaps{std::max(cells.x - 1, 0.f), std::max(cells.y - 1, 0.f)};
    return cells * cellSize_ + gaps * spacing_;
}

float GridGroup::PreferredWidth() {
    // Here the columns follow from the width, so a wish for a width would depend on itself. The
    // height has no such circle, since widths are settled first.
    if (columns_ <= 0 && lines_ <= 0) return -1;
    return PaddingSize().x + SizeOf(ShapeFor(static_cast<int>(Members().size()))).x;
}

float GridGroup::PreferredHeight() { return PaddingSize().y + SizeOf(ShapeFor(static_cast<int>(Members().size()))).y; }

void GridGroup::Place() {
    const auto members = Members();
    const Shape shape = ShapeFor(static_cast<int>(members.size()));
    const Vec2 start = Start(SizeOf(shape));
    for (int i = 0; const auto& child : members) {
        const Vec2 cell{static_cast<float>(i % shape.columns), static_cast<float>(i / shape.columns)};
        // Half the difference centers the child: one of 60 in a cell of 100 begins 20 further in,
        // and a larger one hangs over on both sides alike.
        Put(*child, start + cell * (cellSize_ + spacing_) + (cellSize_ - child->Size()) / 2);
        ++i;
    }
}

void GridGroup::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields.Add<GridGroup>("cell", &GridGroup::CellSize, &GridGroup::SetCellSize)
        .Add<GridGroup>("spacing", &GridGroup::Spacing, &GridGroup::SetSpacing)
        .Add<GridGroup>("columns", &GridGroup::Columns, &GridGroup::SetColumns)
        .Add<GridGroup>("lines", &GridGroup::Lines, &GridGroup::SetLines);
}

} // namespace engine
