/*
 * Looks up the parts of a skeleton by name, through one linear search that gives the first match
 * or null.
 */
#include "engine/skeleton/SkeletonData.h"

namespace engine {
namespace {

template <class Item>
const Item* ByName(const std::vector<Item>& items, std::string_view name) {
    const auto found = std::ranges::find(items, name, &Item::name);
    return found == items.end() ? nullptr : &*found;
}

} // namespace

int SkeletonData::FindBone(std::string_view name) const {
    const Bone* bone = ByName(bones, name);
    // The distance from the first element is the index: a match on the third bone gives 2. The
    // pointer must therefore point into this same vector.
    return bone ? static_cast<int>(bone - bones.data()) : -1;
}

int SkeletonData::FindSlot(std::string_view name) const {
    const Slot* slot = ByName(slots, name);
    return slot ? static_cast<int>(slot - slots.data()) : -1;
}

const SkeletonData::Skin* SkeletonData::FindSkin(std::string_view name) const { return ByName(skins, name); }

const SkeletonData::Animation* SkeletonData::FindAnimation(std::string_view name) const {
    return ByName(animations, name);
}

} // namespace engine
