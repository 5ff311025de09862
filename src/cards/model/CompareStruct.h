#pragma once
#include <map>
#include <string>
#include <string_view>

#include "framework/Namespace.h"

namespace game {

/// What a list of items or of cards is sorted by first.
enum class CompareType {
    COMPARE_DEFAULT,
    ITEM_EQUIP_EXP_COMPARE,
    ITEM_EQUIP_ATTR_COMPARE,
    ITEM_EQUIP_RANK_COMPARE,
    ITEM_EQUIP_LEVEL_COMPARE,
    ITEM_EQUIP_GETTIME_COMPARE,
    ITEM_EQUIP_POWER_COMPARE,
    ITEM_RANK_COMPARE,
    ITEM_GETTIME_COMPARE,
    EQUIP_SUIT_COMPARE,
    CARD_ATTR_COMPARE,
    CARD_RANK_COMPARE,
    CARD_LEVEL_COMPARE,
    CARD_GETTIME_COMPARE,
    CARD_POWER_COMPARE,
    CARD_STRENGTHEN_COMPARE,
    CARD_LIKING_COMPARE,
    GP_LEVEL_COMPARE,
    GP_ATTRIBUTE_COMPARE,
    GP_POSITION_COMPARE,
    GP_QUALITY_COMPARE,
    GP_TIME_COMPARE,
};

/// How the player has chosen to sort one list.
struct CompareStruct {
    CompareType Compare = CompareType::COMPARE_DEFAULT;
    bool Reverse = false;
    bool operator==(const CompareStruct&) const = default;
};

/// The choices for all lists of a manager, each under a key that its page makes up. They last until the log-out.
class SortSettings {
public:
    /// The defaults become the choice when the key has none yet.
    CompareStruct GetCompare(std::string_view key, CompareType defaultType, bool reverse) {
        return compares_.try_emplace(std::string(key), CompareStruct{defaultType, reverse}).first->second;
    }
    void SetCompare(std::string_view key, CompareType type, bool reverse) {
        compares_[std::string(key)] = {type, reverse};
    }

private:
    std::map<std::string, CompareStruct> compares_;
};

} // namespace game
