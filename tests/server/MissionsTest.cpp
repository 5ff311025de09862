/*
 * Checks when missions can be swept and when a hidden mission appears and goes, by sending
 * requests as a client would. Reporting a passed mission straight to the rules stands in for
 * playing it.
 */
#include "proto/hidden_missions.pb.h"
#include "proto/system.pb.h"
#include "server/RealmTest.h"
#include "server/services/Fights.h"

namespace server {
namespace {

class ServerMissions : public RealmTest {
protected:
    /// Reports the fight that has just begun as won or lost.
    void EndFight(bool won) {
        pb::C2SNotifyBattleResult result;
        result.set_fight_id(Last<pb::S2CNotifyPveBattleInit>().fight_id());
        result.set_win(won);
        Send(result);
    }
    // Sends the request and returns the code of its answer, which is enough to tell the refusals
    // apart.
    int Sweep(const std::string& fields) {
        Send<pb::ReqSweepMission>(fields);
        return Last<pb::ResSweepMission>().result();
    }
};

TEST_F(ServerMissions, OnlyAMissionThatWasWonIsSweptAndThatEarnsNoStars) {
    auto& ann = LogIn();
    EXPECT_EQ(Sweep("source_id: 10010001 count: 1"), pb::ResSweepMission::MISSION_NOT_OPEN);
    EXPECT_EQ(Sweep("source_id: 1 count: 1"), pb::ResSweepMission::MISSION_CANNOUT_SWEEP);

    Report(ann, pb::PASS_MISSION, {pb::DUNGEON_SANDTABLE, 10010001});
    EXPECT_EQ(Sweep("source_id: 10010001 count: -1"), pb::ResSweepMission::MISSION_CANNOUT_SWEEP);
    // At 6 points each, 2000000000 sweeps would cost 12000000000, more than a 32-bit int can hold.
    // The answer must still be that the energy is too little.
    EXPECT_EQ(Sweep("source_id: 10010001 count: 2000000000"), pb::ResSweepMission::PHYSICAL_NOT_ENOUGH);
    const int gold = Amount(ann, pb::SPECIAL_GOLD);
    EXPECT_EQ(Sweep("source_id: 10010001 count: 2"), pb::ResSweepMission::SUCCESS);
    EXPECT_EQ(Amount(ann, pb::SPECIAL_GOLD), gold + 2 * 300);
}

TEST_F(ServerMissions, AHiddenMissionTurnsUpOnceAndStaysUntilItIsWon) {
    auto& ann = LogIn();
    // A reference to the player's own record, so the sizes below follow each change.
    const auto& hidden = ann.Get<pb::S2CNotifyHideDungeonInit>();
    Send<pb::ReqEnterFightHideMission>("mission_id: 1 group_id: 1");
    EXPECT_EQ(Last<pb::ResEnterFightHideMission>().result(), pb::ResEnterFightHideMission::MISSION_NOT_OPEN);

    Report(ann, pb::PASS_MISSION, {pb::DUNGEON_SANDTABLE, 10010006});
    // The loss in the first pass must leave the mission in place, or the second pass could not
    // find and win it.
    for (const bool won : {false, true}) {
        EXPECT_EQ(hidden.mission_size(), 1);
        Send<pb::ReqEnterFightHideMission>("mission_id: 1 group_id: 1");
        EndFight(won);
    }
    EXPECT_EQ(Last<pb::S2CNotifyDeleteHideMission>().mission_id(), 1);
    // The same trigger again brings nothing, because the mission has already been won.
    Report(ann, pb::PASS_MISSION, {pb::DUNGEON_SANDTABLE, 10010006});
    EXPECT_EQ(hidden.mission_size(), 0);
}

} // namespace
} // namespace server
