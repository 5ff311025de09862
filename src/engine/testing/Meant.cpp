/*
 * Answers whether a flaw is declared as intended for a node, and lists the names under which flaws
 * are written.
 */
#include "engine/testing/Meant.h"

#include <algorithm>

namespace engine {

ENGINE_COMPONENT(Meant);

std::span<const std::pair<std::string_view, Flaw>> EnumNames(Flaw) {
    static constexpr std::pair<std::string_view, Flaw> names[] = {
        {"overflow", Flaw::Overflow}, {"overlap", Flaw::Overlap},     {"covered", Flaw::Covered},
        {"small", Flaw::Small},       {"offscreen", Flaw::Offscreen}, {"blank", Flaw::Blank}};
    return names;
}

bool Meant::Is(Flaw flaw, const Node& node) {
    // An entry on the node or any ancestor is enough, and one node may carry several of these
    // components.
    for (const Node* above = &node; above; above = above->Parent().Get())
        for (const auto& meant : above->GetAll<Meant>())
            if (std::ranges::count(meant->flaws, flaw) > 0) return true;
    return false;
}

void Meant::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Meant>("flaws", &Meant::flaws);
}

} // namespace engine
