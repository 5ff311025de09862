/*
 * Turns layer names into small indices by their place in one shared list, adding a name at its
 * first use.
 */
#include "engine/scene/Layers.h"

#include <string>
#include <vector>

#include "engine/base/Log.h"

namespace engine {
namespace {

std::vector<std::string>& Names() {
    static std::vector<std::string> names{"Default", "UI"};
    return names;
}

} // namespace

int LayerIndex(std::string_view name) {
    auto& names = Names();
    for (size_t i = 0; i < names.size(); ++i)
        if (names[i] == name) return static_cast<int>(i);
    // Index 31 is the last that fits the 32-bit mask of LayerBit, so a 33rd name shares layer 0.
    if (names.size() == 32) {
        log::Warning("no room for another object layer: {}", name);
        return kDefaultLayer;
    }
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

} // namespace engine
