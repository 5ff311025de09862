#pragma once
#include "server/Player.h"
#include "tables/TaskParams.h"

/// What the player does, in the words of the tables' conditions. A handler reports a deed without knowing who counts
/// it; tasks, the handbook and the locks of features observe deeds without knowing who reports them.
namespace server {

struct Deed {
    pb::ConditionType type{};
    /// What it was done to, in the order of the condition's parameters: the dungeon type and the mission, say.
    Ints subjects;
    int count = 1;
};

/// Adds the deed to the player's tally and tells all observers. A count of 0 is no deed. Where a type has a twin that
/// ends in _HISTORY, only the plain one is reported.
void Report(Player& player, pb::ConditionType type, const Ints& subjects = {}, int count = 1);
/// For levels and records: reports by how much the value exceeds the best one so far.
void Reach(Player& player, pb::ConditionType type, const Ints& subjects, int value);
/// Takes the deeds with exactly these subjects off the tally.
void Forget(Player& player, pb::ConditionType type, const Ints& subjects);
/// The sum of all such deeds whose subjects begin with these. A subject 0 stands for any.
int Tally(const Player& player, pb::ConditionType type, const Ints& subjects = {});

/// The condition of a task or a lock: the name of a type, and parameters that are its subjects and then the count to
/// reach. One that names a single thing, like a mission, may leave out the count. The type "0" is always met.
class Condition {
public:
    Condition(std::string_view type, Ints parameters);
    Condition(std::string_view type, std::string_view parameters);
    Condition(std::string_view type, const TaskParams& parameters);

    int Target() const { return target_; }
    /// The progress from all that the player has ever done, at most the target.
    int Total(const Player& player) const;
    bool Met(const Player& player) const { return Total(player) >= target_; }

    /// The progress of a task that begins now: the total for a level, a passed mission or a type that ends in
    /// _HISTORY, and 0 for all others.
    int Start(const Player& player) const { return lifelong_ ? Total(player) : 0; }
    /// The progress of a task after a deed, at most the target.
    int Advance(const Player& player, const Deed& deed, int progress) const;
    /// Gives that progress to the task. Returns whether it has changed.
    bool AdvanceTask(const Player& player, const Deed& deed, auto& task) const {
        const int progress = Advance(player, deed, task.progress());
        if (progress == task.progress()) return false;
        task.set_progress(progress);
        return true;
    }

private:
    pb::ConditionType type_ = pb::CONDITION_ALL;
    Ints subjects_;
    int target_ = 0;
    bool lifelong_ = false;
};

} // namespace server
