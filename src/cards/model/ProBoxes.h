#pragma once
#include <initializer_list>
#include <string>
#include <vector>

#include "tables/ProBox.h"

/// The attributes of cards, roles, enemies and the player's side, and how they are shown. A plain ProBox holds rates
/// as the tables do, where 10000 is the whole; a finished card or role box holds most of them as fractions.
namespace game {

class Card;
class Role;
struct CardBreakCSVDataInfo;
struct CardFettersUpCSVDataInfo;
struct CardLevelAttributeCSVDataInfo;
struct CardLikingLevelExpAttributeCSVDataInfo;
struct CardProSources;
struct EnemyCSVDataInfo;
struct RoleLevelAttributeCSVDataInfo;

/// One row of an attribute view.
struct ProAttribute {
    pb::Property Pro{};
    /// The current value, and the new value or the increase.
    std::string Val{}, UpVal{};
    /// The value changes, so the row shows its up mark.
    bool UpView = false;
    /// The value was 0 before.
    bool New = false;

    static ProAttribute ValueOf(pb::Property pro, std::string val, std::string upVal, bool upView) {
        return {pro, std::move(val), std::move(upVal), upView};
    }
    bool operator==(const ProAttribute&) const = default;
};
using ProAttributes = std::vector<ProAttribute>;

/// What the boxes of cards and of roles have in common.
class UnitProBox : private ProBox {
public:
    using ProBox::Add;
    using ProBox::Clear;
    using ProBox::Get;
    using ProBox::Pros;
    using ProBox::Set;
    using ProBox::Sub;
    static constexpr int Count() { return pb::Property_ARRAYSIZE; }

    /// Adds the sources without their APP, DPP and HPP, then turns the rates of the whole box into fractions. So this
    /// is the last step of an assembly, and is done once.
    void Merge(std::initializer_list<ProBox> sources);
    /// Raises MaxHP, AP and DP by the HPP, APP and DPP of the other box.
    void ApplyPercents(const ProBox& percentPro);

    bool operator==(const UnitProBox&) const = default;
};

class RoleProBox final : public UnitProBox {
public:
    /// Adds the attributes of a level.
    void ValueOf(const RoleLevelAttributeCSVDataInfo& level);

    /// The 15 rows of the role page, from the values of `now` to those of this box.
    ProAttributes proCalc(const RoleProBox& now) const;
    /// Compares this box in the same way with what the role has now.
    ProAttributes ToView(const Role& role) const;
};

class CardProBox final : public UnitProBox {
public:
    // Each adds MaxHP, AP and DP, and nothing for null.
    void ValueOf(const CardLevelAttributeCSVDataInfo* level);
    void ValueOf(const CardBreakCSVDataInfo* breakThrough);
    void ValueOf(const CardLikingLevelExpAttributeCSVDataInfo* liking);
    void ValueOf(const game::ProBox* box);
    /// Raises the same three by the percentages of a fetter level.
    void ValueOf(const CardFettersUpCSVDataInfo* fettersUp);

    using UnitProBox::Merge;
    /// Adds what the leader of a team gives to each of its cards: all but DP, MaxHP and the three percentages.
    void Merge(const RoleProBox& leader);

    /// The rows MaxHP, AP and DP, from the values of `now` to those of this box. UpVal is the new value with `upall`,
    /// else the difference.
    ProAttributes proCalc(const CardProBox& now, bool upall) const;
    /// Compares this box in the same way with what the card has at its own level and liking.
    ProAttributes ToView(const Card& card, bool upall) const;
    ProAttributes ToView(const Card& card, bool upall, const CardProSources& sources) const;
    /// Compares this box in the same way with what the card's fetters give at its own fetter level.
    ProAttributes ToFettersView(const Card& card) const;
};

/// What a whole team adds up to.
class PlayerProBox final : private ProBox {
public:
    using ProBox::Add;
    using ProBox::Clear;
    using ProBox::Set;
    /// Returns the value, or 0 for a negative one.
    float Get(pb::Property pro) const;

    /// Adds MaxHP, APUp, DP and InitApAdd of a card or a role.
    void Merge(const UnitProBox& unit);
    /// Adds those bonuses of the talents that belong to the player and to no unit.
    void Merge(const ProBox& talents);
    /// Takes all values of the role; null empties the box.
    void Clone(const RoleProBox* role);
};

/// The rates of an enemy stay in the unit of the tables.
class EnemyProBox final : private ProBox {
public:
    using ProBox::Add;
    using ProBox::Pros;
    /// Adds the attributes of the enemy, at full health.
    void ValueOf(const EnemyCSVDataInfo& enemy);
};

namespace ProUtil {

/// A value in the unit of the tables as the player reads it: a rate as a percentage with so many decimals, an amount
/// in groups of three digits.
std::string ProToString(pb::Property pro, float value, int digits = 2);

/// The power of a unit. `skillPower` is the sum of the Power of its skills; its AP is divided by `apDivisor`.
int Power(const UnitProBox& box, int skillPower, float apDivisor);

} // namespace ProUtil
} // namespace game
