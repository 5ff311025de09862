#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

/// What is wrong with the content, each line with the file it is about. Anything here fails the build.
class Problems {
public:
    void Add(std::string_view place, std::string_view what) {
        // Errors of the JSON library begin with their number in brackets.
        if (what.starts_with("[json")) what.remove_prefix(std::min(what.find(']') + 2, what.size()));
        lines_.push_back(std::string(place) + ": " + std::string(what));
    }
    const std::vector<std::string>& Lines() const { return lines_; }

private:
    std::vector<std::string> lines_;
};

} // namespace pack
