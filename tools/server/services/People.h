#pragma once
#include "proto/player.pb.h"
#include "server/services/Lineup.h"

/// The made-up players who fill friend lists, guilds, ranks and the arena. They never change.
namespace server {

/// A player as other players see them.
struct Person {
    std::int64_t id = 0;
    std::string name, sign, guild;
    int level = 1, portrait = 1, frame = 1;
    pb::SexType sex = pb::SEX_FEMALE;
    int assistant = 0, skin = 0; ///< the card or role that stands for the player, and the skin that a card wears
    std::int64_t lastSeen = 0;   ///< 0 while the player is online. Only then does he speak, ask and give
    Lineup team;
    int power = 0;
};

/// The veteran's guild, to which the first six made-up players belong.
inline constexpr const char* kHomeGuild = "Lamplighters";

/// Twelve of them, the strongest first.
const std::vector<Person>& MadeUpPeople();
/// Returns null when no made-up player has this id.
const Person* FindPerson(std::int64_t id);
bool IsNameTaken(const std::string& name);
Person PersonOf(Player& player);
/// The person with the guild of today: made-up players can join that of the player, and be sent away from it.
Person WithPresentGuild(Player& player, Person person);

/// Sets the fields of a record that describe a player, under whichever name that record has them: id, name, sign,
/// level, head, frame, sex, power, assistant, skin, guild, server and the time when the player was last seen.
void DescribeInFields(const Person& person, Message& record);
/// Describes a person in a new entry of a list: `Describe(person, response.add_ranks()).set_rank(1)`.
template <class M>
M& Describe(const Person& person, M* record) {
    DescribeInFields(person, *record);
    return *record;
}

/// Puts the first card of the made-up player with that index at a position of the lineup. Index -1 borrows nothing.
/// Refuses with the code when there is no such player or position.
void Borrow(Lineup& lineup, int index, int position, int code);

} // namespace server
