/*
 * Sizes go up and areas come down. Combining boxes sums up what they need at least and which
 * shares they take; only later does `put` hand out areas from the outermost box inwards, until
 * Leaf and Around hang their objects into a Sheet. Line and Column are the same Row with the axes
 * swapped, and Flow is built from both.
 */
#include "pack/Boxes.h"

#include <nlohmann/json.hpp>

namespace pack {

using engine::Axis;
using engine::Json;
using engine::Vec2;

namespace {

Vec2 Larger(Vec2 a, Vec2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

/// One that does not grow across the row lies in its middle.
Box Row(Boxes boxes, Axis along, Axis across, float align, float gap) {
    // An empty box would still cost a gap. A row left with nothing is empty itself, so a row
    // around it drops it too.
    std::erase_if(boxes, [](const Box& box) { return box.least == Vec2(); });
    Box row;
    float length = 0, shares = 0;
    for (const Box& box : boxes) {
        row.least = Larger(row.least, box.least);
        row.grows = Larger(row.grows, box.grows);
        length += box.least.*along + (&box == boxes.data() ? 0 : gap);
        shares += box.grows.*along;
    }
    row.least.*along = length;
    // Boxes of 100 and 200 with a gap of 24 need 324. Given 424 and one share each they become 150
    // and 250; without shares they keep their size and `align` moves the start. Given less than
    // 324 nothing shrinks, and they run over the end.
    row.put = [=, boxes = std::move(boxes)](const Sheet& sheet, const Area& area) {
        const float spare = std::max(0.f, area.size.*along - length);
        float at = area.corner.*along + (shares > 0 ? 0 : spare * align);
        for (const Box& box : boxes) {
            Area own;
            own.size.*along = box.least.*along + (shares > 0 ? spare * box.grows.*along / shares : 0);
            own.size.*across = box.grows.*across > 0 ? area.size.*across : box.least.*across;
            own.corner.*along = at;
            own.corner.*across = area.corner.*across + (area.size.*across - own.size.*across) / 2;
            box.put(sheet, own);
            at += own.size.*along + gap;
        }
    };
    return row;
}

} // namespace

void Sheet::Hang(Json child, const Area& area) const {
    // Counts from middle to middle with y up: 100 by 50 in the top left corner of a 400 by 200
    // sheet is at (-150, 75).
    const Vec2 middle = area.corner + (area.size - size) * 0.5f;
    child["rect"] = {{"delta", {area.size.x, area.size.y}}, {"at", {middle.x, -middle.y}}};
    object["children"].push_back(std::move(child));
}

Box Leaf(Json object, Vec2 least, Vec2 grows) {
    return {least, grows, [object = std::make_shared<Json>(std::move(object))](const Sheet& sheet, const Area& area) {
                sheet.Hang(*object, area);
            }};
}

Box Around(Json object, Box content, Vec2 padding) {
    return {content.least + padding * 2, content.grows,
            [=, object = std::make_shared<Json>(std::move(object))](const Sheet& sheet, const Area& area) {
                // A copy, so that the box can be put again. It has to be filled before Hang takes
                // it away.
                Json filled = *object;
                content.put({filled, area.size}, {padding, area.size - padding * 2});
                sheet.Hang(std::move(filled), area);
            }};
}

Box Line(Boxes boxes, float align, float gap) { return Row(std::move(boxes), &Vec2::x, &Vec2::y, align, gap); }

Box Column(Boxes boxes, float align, float gap) { return Row(std::move(boxes), &Vec2::y, &Vec2::x, align, gap); }

Box Flow(const Boxes& boxes, float width, Vec2 align, float gap) {
    std::vector<Boxes> broken;
    float used = 0;
    for (const Box& box : boxes) {
        // `used` includes the gap after the last box: in a width of 300, two boxes of 100 make it
        // 248, and a third starts a new line.
        if (broken.empty() || used + box.least.x > width) {
            broken.emplace_back();
            used = 0;
        }
        broken.back().push_back(box);
        used += box.least.x + kGap;
    }
    Boxes lines;
    // Growing gives the line the full width of the column, without which `align.x` would have no
    // room to work in.
    for (auto& line : broken) lines.emplace_back(Line(std::move(line), align.x)).grows.x = 1;
    return Column(std::move(lines), align.y, gap);
}

Box Pile(Boxes boxes) {
    Box pile;
    for (const Box& box : boxes) {
        pile.least = Larger(pile.least, box.least);
        pile.grows = Larger(pile.grows, box.grows);
    }
    pile.put = [boxes = std::move(boxes)](const Sheet& sheet, const Area& area) {
        for (const Box& box : boxes) box.put(sheet, area);
    };
    return pile;
}

} // namespace pack
