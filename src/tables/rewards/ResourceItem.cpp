#include "tables/rewards/ResourceItem.h"

#include "tables/rewards/CsvUtil.h"

namespace game {
namespace {

/// The greater one is shown first.
using Standing = std::tuple<bool, bool, int, int>;

Standing StandingOf(const ResourceItem& item) {
    const auto info = CsvUtil::GetResourceInfo(item.Type, item.Id);
    return {item.FirstPass, item.StarReward && !item.FirstPass, info ? info->Quality : 0, item.Id};
}

} // namespace

int ResourceItem::CompareTo(const ResourceItem& other) const {
    const auto mine = StandingOf(*this), theirs = StandingOf(other);
    return mine > theirs ? -1 : mine < theirs;
}

void SortForDisplay(ResourceItems& items) {
    // Each is looked up once, so a missing row is told once.
    std::multimap<Standing, ResourceItem, std::greater<>> sorted;
    for (const auto& item : items) sorted.emplace(StandingOf(item), item);
    std::ranges::transform(sorted, items.begin(), [](const auto& entry) { return entry.second; });
}

} // namespace game
