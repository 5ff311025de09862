#pragma once
#include <array>

#include "cards/model/Card.h"

namespace game {

/// What a leader, cards and the player's talents add up to.
struct LineUpSummary {
    struct Member {
        CardPtr card;
        /// The attributes of the card under the leader.
        CardProBox attributes;
    };

    PlayerProBox attributes;
    /// How many skills cost 0, 1, ... 9 action points at level 1.
    std::array<int, 10> skillsByCost{};
    std::vector<Member> members;

    /// A leader or a card that the player does not have is left out.
    static LineUpSummary Of(std::int64_t roleUid, const std::vector<std::int64_t>& cardUids);
};

/// How the summary writes an attribute of the whole line-up, whose rates are in the unit of the tables.
std::string TeamAttributeText(pb::Property property, float value);
/// How it writes an attribute of one card, whose rates are fractions.
std::string CardAttributeText(pb::Property property, float value);

} // namespace game
