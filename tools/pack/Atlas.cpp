#include "pack/Atlas.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numeric>

namespace pack {

using engine::Pixels;

namespace {

constexpr int kSide = 2048;
/// Neighbours may not shine in, even when they are drawn at a quarter of their size.
constexpr int kPadding = 4;
/// The edge of a picture goes on into half of the gap, or it would fade where it is stretched.
constexpr int kEdge = kPadding / 2;

/// Wide enough for a page that is about square.
int PageWidth(const std::vector<Pixels>& pictures) {
    double area = 0;
    int widest = 0;
    for (const auto& picture : pictures) {
        area += double(picture.width + kPadding) * (picture.height + kPadding);
        widest = std::max(widest, picture.width + 2 * kPadding);
    }
    const auto side = std::bit_ceil(static_cast<unsigned>(std::sqrt(area)));
    return std::clamp(static_cast<int>(side), widest, kSide);
}

void Copy(const Pixels& picture, Pixels& page, int x, int y) {
    const auto pixel = [](auto& pixels, int column, int row) {
        return pixels.rgba.begin() + (std::ptrdiff_t{row} * pixels.width + column) * 4;
    };
    for (int row = -kEdge; row < picture.height + kEdge; ++row) {
        const int from = std::clamp(row, 0, picture.height - 1);
        std::copy_n(pixel(picture, 0, from), picture.width * 4, pixel(page, x, y + row));
        for (int i = 1; i <= kEdge; ++i) {
            std::copy_n(pixel(picture, 0, from), 4, pixel(page, x - i, y + row));
            std::copy_n(pixel(picture, picture.width - 1, from), 4, pixel(page, x + picture.width - 1 + i, y + row));
        }
    }
}

} // namespace

Atlas Atlas::Of(const std::vector<Pixels>& pictures) {
    // In rows, the highest first, so that a row wastes little.
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), size_t{0});
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return pictures[i].height; });

    Atlas atlas{.places = std::vector<Place>(pictures.size()), .pages = {}};
    const int width = PageWidth(pictures);
    std::vector<int> heights;
    int x = kPadding, y = kPadding, rowHeight = 0;
    for (const size_t i : order) {
        const auto& picture = pictures[i];
        if (x + picture.width + kPadding > width) x = kPadding, y += std::exchange(rowHeight, 0) + kPadding;
        if (heights.empty() || y + picture.height + kPadding > kSide) {
            heights.push_back(0);
            x = y = kPadding;
            rowHeight = 0;
        }
        atlas.places[i] = {heights.size() - 1, x, y};
        heights.back() = std::max(heights.back(), y + picture.height + kPadding);
        rowHeight = std::max(rowHeight, picture.height);
        x += picture.width + kPadding;
    }
    for (const int height : heights) atlas.pages.emplace_back(width, height);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const auto& [page, left, top] = atlas.places[i];
        Copy(pictures[i], atlas.pages[page], left, top);
    }
    return atlas;
}

} // namespace pack
