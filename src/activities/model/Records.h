#pragma once
#include <string_view>

#include "engine/base/Log.h"
#include "framework/Namespace.h"

/// Lookups that the managers of this folder share.
namespace game::records {

/// Returns the value of a key in a std::map, or null.
auto* Find(auto& map, int key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

/// Passes on the record that a server message names, and logs when there is none.
template <class Record>
Record* Named(Record* record, std::string_view kind, int id) {
    if (!record) log::Error("The server names the {} {}, which is not held", kind, id);
    return record;
}

} // namespace game::records
