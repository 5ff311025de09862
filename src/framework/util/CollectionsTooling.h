#pragma once
#include <utility>

#include "framework/Namespace.h"

namespace game {

/// The ends of a list or deque, where an empty one gives 0, null or empty; and entries of maps.
namespace CollectionsTooling {

template <class List>
typename List::value_type FindFirst(const List& list) {
    return list.empty() ? typename List::value_type() : list.front();
}

template <class List>
typename List::value_type FindLast(const List& list) {
    return list.empty() ? typename List::value_type() : list.back();
}

template <class List>
typename List::value_type DeleteFirst(List& list) {
    if (list.empty()) return {};
    auto first = std::move(list.front());
    list.erase(list.begin());
    return first;
}

template <class List>
typename List::value_type DeleteLast(List& list) {
    if (list.empty()) return {};
    auto last = std::move(list.back());
    list.pop_back();
    return last;
}

template <class Map>
void Put(Map& map, const typename Map::key_type& key, typename Map::mapped_type value) {
    map.insert_or_assign(key, std::move(value));
}

template <class Map>
void PutIfAbsent(Map& map, const typename Map::key_type& key, typename Map::mapped_type value) {
    map.try_emplace(key, std::move(value));
}

} // namespace CollectionsTooling

namespace Tarnex::UtilityTools {
namespace CollectionsTooling = game::CollectionsTooling;
} // namespace Tarnex::UtilityTools
} // namespace game
