/*
 * Builds the cast of made-up players and brings them and the real player into one shape, Person,
 * that other code can show or fight with. The cast is made in one go from kSketches and the game's
 * tables, and is then only read; PersonOf makes its Person afresh from the player's records on
 * each call. DescribeInFields copies a Person into a message by field name. Because the cast is
 * shared, WithPresentGuild and Borrow work on copies.
 */
#include "server/services/People.h"

#include "framework/base/Singleton.h"
#include "proto/guild.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"
#include "tables/roles/Role.h"
#include "tables/system/Player.h"

namespace server {
namespace {

constexpr int kTeamSize = 6;
/// Above the uids of enemies, and below those of real players' things.
constexpr int kFirstCardUid = 500'000;
constexpr const char* kServerName = "Lantern Harbour";

// What is written by hand about a made-up player; the rest is derived from its index and level.
// With hoursAway at 0 the player counts as online.
struct Sketch {
    const char *name, *sign, *guild;
    int level;
    pb::SexType sex;
    int hoursAway;
};

// The order matters, because the index gives the id, the role, the cards and their uids. Marigold
// at index 0 has id 9001 and Driftwood at index 11 has 9012. A row put in the middle would shift
// all of these for the rows after it.
constexpr Sketch kSketches[] = {{"Marigold", "First up the tower, last to bed.", kHomeGuild, 20, pb::SEX_FEMALE, 0},
                                {"Old Tom", "I have seen worse storms.", kHomeGuild, 19, pb::SEX_MAN, 0},
                                {"Juniper", "Trading tea for whetstones.", kHomeGuild, 17, pb::SEX_FEMALE, 1},
                                {"Bosun Pike", "All hands on deck!", kHomeGuild, 16, pb::SEX_MAN, 3},
                                {"Saffron", "Collecting every skin.", kHomeGuild, 14, pb::SEX_FEMALE, 0},
                                {"Quill", "Writes letters, wins fights.", kHomeGuild, 12, pb::SEX_MAN, 26},
                                {"Nightjar", "Only here after dark.", "Gale Riders", 11, pb::SEX_FEMALE, 9},
                                {"Barnacle", "Hard to get rid of.", "Gale Riders", 9, pb::SEX_MAN, 0},
                                {"Clover", "Lucky draws only.", "Tea and Tides", 7, pb::SEX_FEMALE, 2},
                                {"Finch", "Looking for a guild.", "", 5, pb::SEX_MAN, 0},
                                {"Pebble", "Small steps.", "", 4, pb::SEX_FEMALE, 50},
                                {"Driftwood", "", "", 3, pb::SEX_MAN, 170}};

/// Players later in the list have cards from earlier in the table, which are more common.
Lineup MadeUpTeam(size_t index, int level) {
    Lineup team;
    const auto roles = Rows<RoleCSVData>();
    team.role.set_role_id(roles[index % roles.size()].ID);
    team.role.set_liking_lv(level / 3);
    team.roleAttributes = AttributesOf(team.role);
    team.role.set_power(PowerOf(team.role, team.roleAttributes));

    // Counts back from the end of the table and wraps around. With 40 kinds, index 0 takes kinds
    // 39 down to 34, and index 11 takes 28 down to 23.
    const auto& kinds = CardCSVData::Instance().GetNomalCard();
    for (int position = 1; position <= kTeamSize; ++position) {
        auto card = NewCard(kinds[kinds.size() - 1 - (index + position - 1) % kinds.size()]->TmplID);
        // Six uids for each player without overlap: index 0 has 500001 to 500006, index 1 starts
        // at 500007.
        card.set_uid(kFirstCardUid + kTeamSize * static_cast<int>(index) + position);
        // The level stays within the card level table. The break level then rises until its cap
        // admits that level, and both must be set before the attributes are worked out.
        card.set_level(std::min(level, Rows<CardLevelExpCSVData>().back().Level));
        while (LevelCap(card) < card.level()) card.set_break_lv(card.break_lv() + 1);
        team.Place({position, card, AttributesOf(card)});
    }
    return team;
}

Person MadeUpPerson(size_t index) {
    constexpr std::int64_t kFirstId = 9001;
    const auto& sketch = kSketches[index];
    const auto portraits = Rows<UserHeadPortraitCSVData>();
    const auto frames = Rows<UserHeadFrameCSVData>();
    // Portraits change with each index, but frames only with every third, so indexes 0 to 2 share
    // one. The time last seen is fixed here, when the crowd is built, and doesn't move on with the
    // clock.
    Person person{.id = kFirstId + static_cast<int>(index),
                  .name = sketch.name,
                  .sign = sketch.sign,
                  .guild = sketch.guild,
                  .level = sketch.level,
                  .portrait = portraits[index % portraits.size()].ID,
                  .frame = frames[index / 3 % frames.size()].ID,
                  .sex = sketch.sex,
                  .lastSeen = sketch.hoursAway == 0 ? 0 : Now() - sketch.hoursAway * kHour,
                  .team = MadeUpTeam(index, sketch.level)};
    // The assistant, its skin and the power come from the finished team, so they are filled in
    // after it.
    person.assistant = person.team.members.front().card.def_id();
    person.skin = Row<CardCSVData>(person.assistant).DefaultCardSkinId;
    person.power = person.team.Power();
    return person;
}

/// Lives as long as the tables from which it is made.
struct Crowd {
    Crowd() {
        for (size_t i = 0; i < std::size(kSketches); ++i) people.push_back(MadeUpPerson(i));
    }
    std::vector<Person> people;
};

using FieldNames = std::initializer_list<const char*>;

// Writes the number to those of the names that the record has, converted to the field's own type.
// Unknown names and fields of another type, such as text, are passed over silently, which lets one
// list of names serve many messages.
void SetFields(Message& record, FieldNames names, std::int64_t number) {
    using Field = google::protobuf::FieldDescriptor;
    const auto& access = *record.GetReflection();
    for (const auto* name : names) {
        const auto* field = record.GetDescriptor()->FindFieldByName(name);
        // Reflection's setters for single values must not be called on a repeated field: protobuf
        // treats that as a fatal error.
        if (!field || field->is_repeated()) continue;
        if (field->cpp_type() == Field::CPPTYPE_INT64) access.SetInt64(&record, field, number);
        if (field->cpp_type() == Field::CPPTYPE_INT32) access.SetInt32(&record, field, static_cast<int>(number));
        if (field->cpp_type() == Field::CPPTYPE_ENUM) access.SetEnumValue(&record, field, static_cast<int>(number));
    }
}

// The same for text. Here a number field of that name is left alone.
void SetFields(Message& record, FieldNames names, const std::string& text) {
    for (const auto* name : names) {
        const auto* field = record.GetDescriptor()->FindFieldByName(name);
        if (field && !field->is_repeated() && field->cpp_type() == field->CPPTYPE_STRING)
            record.GetReflection()->SetString(&record, field, text);
    }
}

} // namespace

const std::vector<Person>& MadeUpPeople() { return Singleton<Crowd>::Instance().people; }

// The pointer leads into the shared list, so nothing is copied and the caller doesn't own it.
const Person* FindPerson(std::int64_t id) {
    const auto found = std::ranges::find(MadeUpPeople(), id, &Person::id);
    return found == MadeUpPeople().end() ? nullptr : &*found;
}

// Compares whole names with their case, and only with the made-up players: "Finch" is taken,
// "finch" is not.
bool IsNameTaken(const std::string& name) { return std::ranges::count(MadeUpPeople(), name, &Person::name) > 0; }

// A snapshot that doesn't follow later changes of the profile. The time last seen keeps its
// default of 0, so the player counts as online, and the skin is 0 when the assistant has no liking
// record.
Person PersonOf(Player& player) {
    const auto& profile = Profile(player);
    const auto* liking = FindLiking(player, profile.assistor_id());
    Person person{.id = profile.player_id(),
                  .name = profile.nick_name(),
                  .sign = profile.sign(),
                  .guild = player.Get<pb::S2CNotifyGuildInfoInit>().mine().mine_guild().name(),
                  .level = profile.level(),
                  .portrait = profile.portrait_id(),
                  .frame = profile.head_frame(),
                  .sex = profile.sex(),
                  .assistant = profile.assistor_id(),
                  .skin = liking ? liking->card_skin_id() : 0,
                  .team = DefaultLineup(player)};
    person.power = person.team.Power();
    return person;
}

// The member list of the player's guild decides. Finch, once listed there, gets that guild's name;
// Marigold loses hers if the guild bears the same name but doesn't list her; Nightjar, unlisted,
// stays with the Gale Riders.
Person WithPresentGuild(Player& player, Person person) {
    const auto& own = player.Get<pb::S2CNotifyGuildInfoInit>().mine();
    if (std::ranges::count(own.players(), person.id, &pb::MsgGuildPlayerInfo::player_id))
        person.guild = own.mine_guild().name();
    else if (person.guild == own.mine_guild().name())
        person.guild.clear();
    return person;
}

// The names must match the messages letter for letter, odd spellings included. One that matches
// nothing raises no error, and the field just keeps its old value.
void DescribeInFields(const Person& person, Message& record) {
    SetFields(record, {"player_id", "uid"}, person.id);
    SetFields(record, {"name", "nick_name", "player_name"}, person.name);
    SetFields(record, {"sign"}, person.sign);
    SetFields(record, {"guild", "guild_name"}, person.guild);
    SetFields(record, {"server_name"}, kServerName);
    SetFields(record, {"level"}, person.level);
    SetFields(record, {"head_portrait_id", "head_portriat", "portrait_id"}, person.portrait);
    SetFields(record, {"head_frame_id", "head_frame"}, person.frame);
    SetFields(record, {"sex"}, person.sex);
    SetFields(record, {"power"}, person.power);
    SetFields(record, {"assistor_id", "assistor", "assitor_id"}, person.assistant);
    SetFields(record, {"skin_id"}, person.skin);
    SetFields(record, {"online_time"}, person.lastSeen);
    // For someone online this field gets -1, while online_time above gets 0.
    SetFields(record, {"offline_time"}, person.lastSeen == 0 ? -1 : person.lastSeen);
}

// Index -1 returns before the checks, so its position isn't looked at. Otherwise the index must be
// 0 to 11 and the position 1 to 6.
void Borrow(Lineup& lineup, int index, int position, int code) {
    if (index == -1) return;
    Require(index >= 0 && index < std::ssize(MadeUpPeople()) && position >= 1 && position <= kTeamSize, code);
    auto member = MadeUpPeople()[index].team.members.front();
    // The copy still has the position from its owner's team, and Place goes by this field, so it
    // must be changed first.
    member.position = position;
    lineup.Place(std::move(member));
}

} // namespace server
