#pragma once
#include <unordered_map>

#include "engine/scene/Node.h"

namespace engine {

/// Tells which of two nodes comes first in the hierarchy: roots by age, parents before children, siblings in their
/// order. Remembers what it looked up, so it serves for one sorting only.
class HierarchyOrder {
public:
    bool operator()(const Node& a, const Node& b);

private:
    int IndexOf(const Node& node);
    std::unordered_map<const Node*, int> indexes_;
};

} // namespace engine
