#pragma once
#include <string>
#include <vector>

#include "tables/Protocol.h"

namespace game {

/// A number of one thing whose kind is known from elsewhere.
struct LessItem {
    int ItemId = 0, Num = 0;
    bool operator==(const LessItem&) const = default;
};

/// One thing of a reward or a cost, as an icon shows it.
struct ResourceItem {
    ResourceItem() = default;
    ResourceItem(pb::ResourceType type, int id, int num, bool firstPass = false, bool starReward = false)
        : Type(type), Id(id), Num(num), FirstPass(firstPass), StarReward(starReward) {}
    /// Makes an item with a picture of its own, in the place of a kind and an id.
    ResourceItem(std::string bundle, std::string img, int num)
        : Num(num), IsUseCutomAsset(true), Bundle(std::move(bundle)), Img(std::move(img)) {}

    pb::ResourceType Type = pb::RESOURCE_ALL;
    int Id = 0, Num = 0;
    bool FirstPass = false, StarReward = false;
    bool IsUseCutomAsset = false;
    std::string Bundle, Img;

    std::vector<LessItem> ToItem() const { return {{Id, Num}}; }
    /// Returns less than 0 when this one is shown first: rewards of the first pass, then those of stars, then the
    /// higher quality, then the higher id. What no table describes has quality 0.
    int CompareTo(const ResourceItem& other) const;
    bool operator==(const ResourceItem&) const = default;
};
using ResourceItems = std::vector<ResourceItem>;

/// Sorts by CompareTo. Equal items keep their order.
void SortForDisplay(ResourceItems& items);

} // namespace game
