/*
 * Works out where lines begin and which of them a stretch reaches. While all sizes are alike a
 * product is enough; after the first SetSize that changes one, Start sums the sizes on demand and
 * keeps the sums.
 */
#include "ui/lists/Lines.h"

#include <algorithm>

namespace game {

bool Lines::SetSize(int line, float size) {
    if (Size(line) == size) return false;
    const auto at = static_cast<size_t>(line);
    sizes_.resize(static_cast<size_t>(count_), size_);
    sizes_[at] = size;
    // A line's own start doesn't depend on its size, so the sums up to it stay and only later ones
    // are dropped.
    starts_.resize(std::min(starts_.size(), at + 1));
    return true;
}

float Lines::Start(int line) const {
    if (sizes_.empty()) return static_cast<float>(line * (static_cast<double>(size_) + gap_));
    const auto at = static_cast<size_t>(line);
    while (starts_.size() <= at) starts_.push_back(starts_.back() + sizes_[starts_.size() - 1] + gap_);
    return static_cast<float>(starts_[at]);
}

std::ranges::iota_view<int, int> Lines::Within(float from, float to) const {
    const auto firstNot = [this](int begin, auto holds) {
        const auto lines = std::views::iota(begin, count_);
        return begin + static_cast<int>(std::ranges::partition_point(lines, holds) - lines.begin());
    };
    const int first = firstNot(0, [&](int line) { return Start(line) + Size(line) < from; });
    return {first, firstNot(first, [&](int line) { return Start(line) <= to; })};
}

} // namespace game
