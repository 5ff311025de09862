/*
 * Keeps one map from class name to type for the whole program. ENGINE_COMPONENT fills it through
 * Register while statics are initialised, and lookups read it.
 */
#include "engine/scene/ComponentType.h"

#include <map>

#include "engine/base/Log.h"
#include "engine/scene/Component.h"

namespace engine {
namespace {

using Registry = std::map<std::string, const ComponentType*, std::less<>>;

// Made on first use, since registrations in other source files may run before this file's statics
// exist.
Registry& TheRegistry() {
    static Registry registry;
    return registry;
}

} // namespace

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = TheRegistry().find(name);
    return found == TheRegistry().end() ? nullptr : found->second;
}

std::vector<const ComponentType*> ComponentType::All() {
    std::vector<const ComponentType*> all;
    for (const auto& [name, type] : TheRegistry()) all.push_back(type);
    return all;
}

// Of two types with one name the first stays in the map.
bool ComponentType::Register(const ComponentType& type) {
    const bool first = TheRegistry().emplace(type.Name(), &type).second;
    if (!first) log::Error("two component classes are named {}", type.Name());
    return first;
}

} // namespace engine
