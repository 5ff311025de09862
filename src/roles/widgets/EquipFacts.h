#pragma once
#include <optional>
#include <string>
#include <vector>

#include "tables/rewards/ResourceItem.h"

namespace game {

class Equip;
class Role;

/// A secondary attribute of a piece of equipment, or a bonus of its suit.
struct AttributeLine {
    /// A gained line counts for this piece, but not for the one that it is compared with.
    enum class State { Inactive, Active, Gained };

    std::string name, value;
    State state = State::Active;

    bool operator==(const AttributeLine&) const = default;
};

/// All that the views of equipment say of a piece, as texts. What the tables lack is absent.
struct EquipFacts {
    struct Main {
        /// The icon is a sprite of the bag's atlas.
        std::string name, icon, value;
        /// The value of the compared piece, and by how much this one differs from it.
        std::string comparedValue{}, difference{};
        /// 1 when this piece has the higher value, -1 when it has the lower one, else 0.
        int trend = 0;
    };
    struct Suit {
        std::string name, icon, count{};
        std::vector<AttributeLine> lines{};
        /// Names the suit whose pieces count for this one too.
        std::string replacement{};
    };

    std::string name, part;
    std::optional<Main> main;
    std::vector<AttributeLine> seconds;
    std::optional<Suit> suit;
    /// The first thing that its sale brings.
    std::optional<ResourceItem> price;

    /// The suit is counted as if `wearer` wore the piece. Both pointers may be null.
    static EquipFacts Of(const Equip& equip, const Role* wearer = nullptr, const Equip* compared = nullptr);
};

} // namespace game
