/*
 * Counts what the player does and compares it with conditions from the tables. Report adds to a
 * tally for each type and list of subjects, then calls the observers, which can move their tasks
 * on with Condition::Advance. Lifelong conditions are read back from the tally, while the others
 * add up deeds from the task's own progress.
 */
#include "server/services/Deeds.h"

#include <span>

#include "engine/base/Numbers.h"
#include "server/Records.h"

namespace server {
namespace {

/// The types that name a single thing, and the number of subjects that it takes.
const std::map<pb::ConditionType, size_t> kSingleThings{
    {pb::PASS_MISSION, 2}, {pb::GET_UNIT, 2},       {pb::EXPERIENCE_COMPLETE, 1}, {pb::COMPLETE_STORY, 1},
    {pb::PASS_CHAPTER, 1}, {pb::COMPLETE_DRAMA, 1}, {pb::DORMITORY_ROOM_OPEN, 1}};

/// The types that tell of a state, which a task that begins later finds as it is.
constexpr std::array kStates{pb::PLAYER_TO_LEVEL,     pb::UNIT_LIKING_TO_LEVEL,        pb::UNIT_DORMITORY_TO_LEVEL,
                             pb::SAND_TABLE_STAR_NUM, pb::ACTIVITY_DUNGEON_STAR_COUNT, pb::MYSTERY_TRADER_LIKING_TO_LV};

// Wanted subjects {2, 0} fit both {2, 7} and {2}, but {2, 5} does not fit {2}.
bool SubjectsFit(std::span<const int> wanted, std::span<const int> subjects) {
    for (size_t i = 0; i < wanted.size(); ++i)
        if (wanted[i] != 0 && (i >= subjects.size() || subjects[i] != wanted[i])) return false;
    return true;
}

Ints TallyKey(pb::ConditionType type, Ints subjects) {
    // With the type in front, all entries of a type lie side by side in the sorted map, and Tally
    // can start at the key that holds only the type.
    subjects.insert(subjects.begin(), type);
    return subjects;
}

Ints NumbersOf(const auto& words) {
    Ints numbers;
    // A word that is not a number becomes 0, which as a subject stands for any.
    for (const auto& word : words) numbers.push_back(ParseNumber<int>(word).value_or(0));
    return numbers;
}

} // namespace

void Report(Player& player, pb::ConditionType type, const Ints& subjects, int count) {
    if (count <= 0) return;
    // The tally must grow before the observers run, since Advance reads the total of lifelong
    // conditions from it.
    player.tallies[TallyKey(type, subjects)] += count;
    const Deed deed{type, subjects, count};
    for (const auto observer : Rules::All().observers) observer(player, deed);
}

void Reach(Player& player, pb::ConditionType type, const Ints& subjects, int value) {
    // With 10 as the best so far, 13 reports 3 and brings the tally to 13. A value of 8 gives -2,
    // which Report ignores.
    Report(player, type, subjects, value - static_cast<int>(player.tallies[TallyKey(type, subjects)]));
}

void Forget(Player& player, pb::ConditionType type, const Ints& subjects) {
    player.tallies.erase(TallyKey(type, subjects));
}

int Tally(const Player& player, pb::ConditionType type, const Ints& subjects) {
    std::int64_t sum = 0;
    const auto& tallies = player.tallies;
    for (auto at = tallies.lower_bound({type}); at != tallies.end() && at->first.front() == type; ++at)
        if (SubjectsFit(subjects, std::span(at->first).subspan(1))) sum += at->second;
    return static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<int>::max()));
}

Condition::Condition(std::string_view type, Ints parameters) : subjects_(std::move(parameters)) {
    // The target stays 0, which any total meets.
    if (type.empty() || type == "0") return;
    constexpr std::string_view kHistory = "_HISTORY";
    const auto parse = [this](std::string_view name) { return pb::ConditionType_Parse(std::string(name), &type_); };
    lifelong_ = type.ends_with(kHistory);
    // The name without its ending is tried first, as deeds are reported under the plain type. The
    // full name serves types that have no plain twin.
    const bool known = (lifelong_ && parse(type.substr(0, type.size() - kHistory.size()))) || parse(type);
    if (!known) throw std::runtime_error(fmt::format("there is no condition {}", type));

    const auto single = kSingleThings.find(type_);
    lifelong_ = lifelong_ || single != kSingleThings.end() || Holds(kStates, type_);
    target_ = 1;
    // PASS_MISSION takes two subjects, so two numbers mean a target of 1, while a third is taken
    // off as the target.
    if (subjects_.empty() || (single != kSingleThings.end() && subjects_.size() == single->second)) return;
    target_ = subjects_.back();
    subjects_.pop_back();
}

Condition::Condition(std::string_view type, std::string_view parameters)
    : Condition(type, NumbersOf(Split(parameters, ",;"))) {}

Condition::Condition(std::string_view type, const TaskParams& parameters)
    : Condition(type, NumbersOf(parameters.all)) {}

int Condition::Total(const Player& player) const { return std::min(Tally(player, type_, subjects_), target_); }

int Condition::Advance(const Player& player, const Deed& deed, int progress) const {
    if (deed.type != type_ || !SubjectsFit(subjects_, deed.subjects)) return progress;
    // At 8 of 10, a deed that counts 5 adds only 2.
    return lifelong_ ? Total(player) : progress + std::min(deed.count, target_ - progress);
}

} // namespace server
