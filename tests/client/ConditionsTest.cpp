/*
 * Checks that conditions given as a type and a text of numbers follow what the server has told of
 * the player. One fixture method sends the first messages of many features, and a single table
 * then asks for each type twice: once with a value that is just met and once with one that is
 * missed. The answers come from ConditionCheckManager, which has to gather them from the data
 * those messages filled.
 */
#include "ModelTest.h"
#include "common/model/ConditionCheckManager.h"
#include "proto/daily_missions.pb.h"
#include "proto/dormitory.pb.h"
#include "proto/exp_missions.pb.h"
#include "proto/history.pb.h"
#include "proto/line_dungeon.pb.h"
#include "proto/sand_table.pb.h"
#include "proto/stories.pb.h"

namespace game {
namespace {

class ConditionsTest : public ModelTest {
protected:
    /// What the server tells of a player who is in the middle of everything.
    void TellOfThePlayer() {
        server_.Send<pb::S2CNotifyPlayerInit>("level: 30");
        // Finished and merely open missions are told side by side, so that knowing a mission is
        // not mistaken for having passed it.
        server_.Send<pb::S2CNotifySandTableInit>(R"(missions { mission_id: 10010001 status: MISSION_STATUS_FINISH }
                                                    missions { mission_id: 10010006 status: MISSION_STATUS_OPEN })");
        server_.Send<pb::S2CNotifyDailyDungeonInit>(R"(missions { mission_id: 101 status: MISSION_STATUS_FINISH }
                                                       missions { mission_id: 102 status: MISSION_STATUS_OPEN })");
        server_.Send<pb::S2CNotifyMsgLineDungeonInit>("mission { mission_id: 101 status: MISSION_STATUS_FINISH }");
        server_.Send<pb::S2CNotifyExpDungeonInit>("missions { mission_id: 1 status: MISSION_STATUS_FINISH }");
        server_.Send<pb::S2CNotifyRoleInit>("role { uid: 7 role_id: 1 liking_lv: 3 }");
        server_.Send<pb::S2CNotifyCardInit>(
            "card { uid: 8 def_id: 1001 level: 1 } liking { card_id: 1001 liking_lv: 2 }");
        server_.Send<pb::S2CNotifyDormitoryTaskInit>(
            "level: 5 exps { exp_id: 1 complete: true } exps { exp_id: 2 complete: false }");
        server_.Send<pb::S2CNotifyStoryInit>(
            "storys { id: 1 status: STORY_STATUS_COMPLETE } storys { id: 2 status: STORY_STATUS_UNLOCK }");
        // The history holds more than the player owns: unit 1003 appears here but in no other
        // message. Cards and roles share this one list, and unit 1 is the role.
        server_.Send<pb::S2CNotifyHistoryInfo>(R"(units { unit_id: 1001 level: 20 fetter_lv: 2 gift_count: 5 }
                                                  units { unit_id: 1003 level: 9 }
                                                  units { unit_id: 1 gift_count: 4 })");
    }
};

TEST_F(ConditionsTest, EachKindFollowsWhatThePlayerHas) {
    TellOfThePlayer();
    struct Case {
        std::string type, met, missed;
    };
    // In PASS_MISSION the first number chooses the kind of mission: 1 sand table, 2 daily, 4 line
    // dungeon, 11 experience. For units, 1 means a card and 2 a role, and for histories a 0 takes
    // all together. Levels then count by the highest, so 20 and 9 meet 20 but not 21, while gifts
    // are added up: 5 + 4 = 9. Card 1003 fails GET_UNIT but meets GET_UNIT_HISTORY.
    for (const auto& [type, met, missed] : {
             Case{"PASS_MISSION", "1,10010001", "1,10010006"},
             Case{"PASS_MISSION", "2,101", "2,102"},
             Case{"PASS_MISSION", "4,101", "4,102"},
             Case{"PASS_MISSION", "11,1", "11,2"},
             Case{"GET_UNIT", "1,1001", "1,1003"},
             Case{"GET_UNIT", "2,1", "2,2"},
             Case{"UNIT_LIKING_TO_LEVEL", "1,1001,2", "1,1001,3"},
             Case{"UNIT_LIKING_TO_LEVEL", "2,1,3", "2,1,4"},
             Case{"UNIT_DORMITORY_TO_LEVEL", "5", "6"},
             Case{"PLAYER_TO_LEVEL", "30", "31"},
             Case{"EXPERIENCE_COMPLETE", "1", "2"},
             Case{"PASS_CHAPTER", "1001", "2001"},
             Case{"CARD_LEVEL_UP_HISTORY", "0,20", "0,21"},
             Case{"CARD_LEVEL_UP_HISTORY", "1003,9", "1003,10"},
             Case{"COMPLETE_STORY", "1", "2"},
             Case{"CARD_FETTER_RANK_HISTORY", "1001,2", "1001,3"},
             Case{"GIVE_GIFT_COUNT_HISTORY", "0,9", "0,10"},
             Case{"GIVE_GIFT_COUNT_HISTORY", "1,5", "1,6"},
             Case{"GIVE_GIFT_COUNT_HISTORY", "2,4", "2,5"},
             Case{"GET_UNIT_HISTORY", "1,1003", "1,1004"},
         }) {
        // Types and values are passed as lists; one entry in each keeps a failure tied to a single
        // kind.
        EXPECT_TRUE(ConditionCheckManager::CheckCondition({type}, {met})) << type << " " << met;
        EXPECT_FALSE(ConditionCheckManager::CheckCondition({type}, {missed})) << type << " " << missed;
    }
}

} // namespace
} // namespace game
