#pragma once
#include <ranges>
#include <vector>

namespace game {

/// The rows or the columns of a list: one after the other from 0 on, with a gap between them. As long as all have the
/// same size, nothing here depends on how many they are.
class Lines {
public:
    Lines() = default;
    Lines(int count, float size, float gap = 0) : count_(count), size_(size), gap_(gap) {}

    int Count() const { return count_; }
    float Size(int line) const { return sizes_.empty() ? size_ : sizes_[static_cast<size_t>(line)]; }
    /// Returns whether the size has changed.
    bool SetSize(int line, float size);

    /// Returns where a line begins. Count gives where a further line would begin.
    float Start(int line) const;
    float Centre(int line) const { return Start(line) + Size(line) / 2; }
    /// Returns the length of all lines, without a gap after the last one.
    float Length() const { return count_ > 0 ? Start(count_) - gap_ : 0; }

    /// Returns the lines that reach into this stretch, or touch it.
    std::ranges::iota_view<int, int> Within(float from, float to) const;

private:
    int count_ = 0;
    float size_ = 0, gap_ = 0;
    /// Is empty while all are alike.
    std::vector<float> sizes_;
    /// Where the lines begin, as far as that was asked for since the last change of a size.
    mutable std::vector<double> starts_{0};
};

/// How many lines so many items fill.
constexpr int LinesFor(int items, int perLine) { return items / perLine + (items % perLine > 0 ? 1 : 0); }

} // namespace game
