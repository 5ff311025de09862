#pragma once
#include <iosfwd>

#include "battle/stage/HeadlessBattleView.h"
#include "proto/battle.pb.h"

namespace game {

/// Runs whole fights without a server or a picture. Whoever hunts a fault in one starts here:
///
///     MISSION=10010003 LEVEL=3 SEED=7 build/dev/bin/battle_tests --gtest_filter='*IsTold'
///
/// CARDS="1007;1014" and LEADER=2 bring another team.
namespace FightDriver {

struct Team {
    int level = 1;
    std::vector<int> cards{1001, 1002, 1003, 1004};
    int role = 1;
};

/// The stage of a mission of any kind, by the loaded tables. What is no mission is taken for a stage.
int StageOf(int missionId);
/// What the local server sends for this stage and team.
pb::S2CNotifyPveBattleInit InitOf(int stageId, const Team& team);

/// Has no server to send the result to.
class View : public HeadlessBattleView {
    void OnBattleOver(bool) override {}
};

struct Options {
    std::uint64_t seed = 1;
    /// Gets what happens, turn by turn, and the record.
    std::ostream* story = nullptr;
    /// A View when there is none.
    std::unique_ptr<BattleView> view{};
    double frameSeconds = 1;
};

struct Outcome {
    bool won = false;
    pb::MsgBattleRecord record;
};

/// Fights automatically to the end, and leaves the fight there to be looked at. Throws when it is refused or hangs.
Outcome Run(const pb::S2CNotifyPveBattleInit& init, Options options);

} // namespace FightDriver
} // namespace game
