#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "framework/Namespace.h"

/// Lists of records that have an id and whose order matters. `idOf` is the member or getter that gives the id.
namespace game {

/// The first record with the id; null when there is none.
template <class List, class Id, class IdOf>
auto* FindById(List& list, const Id& id, IdOf idOf) {
    const auto found =
        std::find_if(list.begin(), list.end(), [&](const auto& record) { return std::invoke(idOf, record) == id; });
    return found == list.end() ? nullptr : std::addressof(*found);
}

/// Replaces the record with the same id in its place, or appends the record. Returns whether it was appended.
template <class Record, class IdOf>
bool PutById(std::vector<Record>& list, Record record, IdOf idOf) {
    if (Record* held = FindById(list, std::invoke(idOf, record), idOf)) {
        *held = std::move(record);
        return false;
    }
    list.push_back(std::move(record));
    return true;
}

/// Removes the first record with the id and returns it.
template <class Record, class Id, class IdOf>
std::optional<Record> TakeById(std::vector<Record>& list, const Id& id, IdOf idOf) {
    Record* held = FindById(list, id, idOf);
    if (!held) return {};
    std::optional<Record> taken = std::move(*held);
    list.erase(list.begin() + (held - list.data()));
    return taken;
}

} // namespace game
