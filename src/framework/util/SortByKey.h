#pragma once
#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "framework/Namespace.h"

namespace game {

/// A stable sort that works out the key of each element only once, for keys that are looked up or computed.
template <class Element, class KeyOf, class Order = std::less<>>
void SortByKey(std::vector<Element>& elements, KeyOf keyOf, Order order = {}) {
    using Keyed = std::pair<std::decay_t<std::invoke_result_t<KeyOf&, const Element&>>, Element>;
    std::vector<Keyed> keyed;
    keyed.reserve(elements.size());
    for (const Element& element : elements) keyed.emplace_back(std::invoke(keyOf, element), element);
    std::ranges::stable_sort(keyed, order, &Keyed::first);
    std::ranges::transform(keyed, elements.begin(), [](Keyed& entry) { return std::move(entry.second); });
}

} // namespace game
