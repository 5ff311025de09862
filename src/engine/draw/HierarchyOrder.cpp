/*
 * Compares two nodes by climbing from both to the level where their branches part, and then by the
 * places of those two siblings. The nodes must stay where they are while one object is in use,
 * since found indexes are kept.
 */
#include "engine/draw/HierarchyOrder.h"

namespace engine {
namespace {

int DepthOf(const Node& node) {
    int depth = 0;
    for (auto parent = node.Parent(); parent; parent = parent->Parent()) ++depth;
    return depth;
}

} // namespace

int HierarchyOrder::IndexOf(const Node& node) {
    const auto known = indexes_.find(&node);
    if (known != indexes_.end()) return known->second;
    // All siblings at once: many of them are likely to be asked for.
    const auto parent = node.Parent();
    const auto siblings = parent ? parent->Children() : RootNodes();
    for (size_t i = 0; i < siblings.size(); ++i) indexes_[siblings[i].Get()] = static_cast<int>(i);
    return indexes_[&node];
}

bool HierarchyOrder::operator()(const Node& a, const Node& b) {
    const Node *first = &a, *second = &b;
    const int depthA = DepthOf(a), depthB = DepthOf(b);
    // Lifts the deeper node to the level of the other: depths 3 and 1 take two steps here and none
    // in the next loop.
    for (int i = depthB; i < depthA; ++i) first = first->Parent().Get();
    for (int i = depthA; i < depthB; ++i) second = second->Parent().Get();
    if (first == second) return depthA < depthB; // one lies below the other
    // Two roots both have no parent, which counts as equal and ends the climb.
    while (first->Parent() != second->Parent()) {
        first = first->Parent().Get();
        second = second->Parent().Get();
    }
    return IndexOf(*first) < IndexOf(*second);
}

} // namespace engine
