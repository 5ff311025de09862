/*
 * Checks that the city's red points light up and go out as the server's messages demand. A table
 * of causes pairs messages after which nothing waits for the player with messages after which
 * something does. The first walk goes through it with the tools unfolded, looking at each point,
 * and then with them folded, looking at the point on the button. The second walk does the same for
 * the dormitory's mark, which must also light when time alone has passed. Each walk uses one
 * log-in, so every step has to clear away what could still light the point it looks at.
 */
#include "FakeServer.h"
#include "WalkTest.h"
#include "net/HeatBeatThread.h"
#include "player/Open.h"
#include "player/city/CityManager.h"
#include "proto/activity_gifts.pb.h"
#include "proto/activity_seven_day.pb.h"
#include "proto/activity_tasks.pb.h"
#include "proto/assist.pb.h"
#include "proto/cards.pb.h"
#include "proto/chat.pb.h"
#include "proto/dormitory.pb.h"
#include "proto/event_missions.pb.h"
#include "proto/friends.pb.h"
#include "proto/handbook.pb.h"
#include "proto/hidden_missions.pb.h"
#include "proto/letters.pb.h"
#include "proto/line_dungeon.pb.h"
#include "proto/new_player_book.pb.h"
#include "proto/player.pb.h"
#include "proto/recharge.pb.h"
#include "proto/roles.pb.h"
#include "proto/seven_day.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/stories.pb.h"
#include "proto/tasks.pb.h"
#include "social/model/ChatDataManager.h"

namespace game {
namespace {

class RedPointWalk : public WalkTest {
protected:
    /// The fields are in protobuf's text format.
    template <class M>
    void Tell(const std::string& fields = "") {
        // Without fields it pushes a message in which nothing is set. The causes use that to
        // replace a whole list by an empty one.
        Push(FakeServer::Parse<M>(fields));
    }
    /// The city asks for all red points when it is seen again.
    void VisitTheProfile() {
        Tap("Page_MainCity/Tran_NameSeting");
        Tap("Page_User/Tran_back");
        ExpectPage("Page_MainCity");
    }
};

/// What the server tells when there is nothing to do, and then when there is.
struct Cause {
    // The name of a node on Page_MainCity. It may occur in several causes, since one point can
    // have several reasons to light.
    const char* point;
    // They work as a pair: the first must put the point out whatever came before, and often also
    // brings the record that the second changes, such as the task 101 that is then completed.
    Action nothing, something;
    /// Whether the folded tools show it too, if it is one of theirs.
    bool alsoFolded = true;
};

TEST_F(RedPointWalk, EachOfTheCityGoesOnAtOnceAndOffAgain) {
    EnterCity();
    // Unfolds the tools, so that their points can be seen one by one. The same button folds them
    // again for the second half.
    Tap("GO_FuncTool");
    Wait(1);
    const Cause causes[] = {
        {"Img_taskRP", [&] { Tell<pb::S2CNotifyTaskInit>("info { task_id: 101 status: TASK_STATUS_DOING }"); },
         [&] { Tell<pb::S2CNotifyTaskChange>("tasks { task_id: 101 status: TASK_STATUS_COMPLETE }"); }},
        {"Img_taskRP", [&] { Tell<pb::S2CNotifyTaskInit>(); },
         [&] { Tell<pb::S2CNotifyActiveChange>("type: DAILY_TASK value: 999"); }},
        {"Img_talentRP", [&] { Tell<pb::S2CNotifyPlayerSpecailChange>("currencies { type: SPECIAL_TALENT num: 0 }"); },
         [&] { Tell<pb::S2CNotifyPlayerSpecailChange>("currencies { type: SPECIAL_TALENT num: 99 }"); }},
        {"Img_questRP",
         [&] {
             // The point is cleared on both counts, the pools and the temporary cards, before one
             // card is added.
             Tell<pb::S2CNotifyCardPoolChange>("pools { pool_id: 1 } pools { pool_id: 4 }");
             Tell<pb::S2CNotifyTempCardChange>();
         },
         [&] { Tell<pb::S2CNotifyTempCardChange>("temp_card { card_id: 1001 num: 1 }"); }},
        {"Img_handBookRP",
         [&] {
             Tell<pb::S2CNotifyHandBookInit>();
             Tell<pb::S2CNotifyStoryInit>("storys { id: 1 status: STORY_STATUS_COMPLETE }");
         },
         [&] { Tell<pb::S2CNotifyAddStory>("storys { id: 2 status: STORY_STATUS_UNLOCK }"); }},
        {"Tran_AdventureRed",
         [&] {
             // Two kinds of missions are emptied, so that the event mission sent later is the only
             // one left.
             Tell<pb::S2CNotifyHideDungeonInit>();
             Tell<pb::S2CNotifyEventDungeonInit>();
         },
         [&] {
             Tell<pb::S2CNotifyEventDungeonInit>(
                 "missions { mission_id: 1 status: MISSION_STATUS_OPEN position_id: 1 uid: 5 }");
         }},
        {"Tran_FightingRedPoint",
         [&] {
             Tell<pb::S2CNotifyMsgLineDungeonInit>(
                 "mission { mission_id: 101 status: MISSION_STATUS_OPEN } task { id: 101 status: LINE_TASK_ACCEPT }");
         },
         [&] { Tell<pb::S2CNotifyLineTaskChange>("task { id: 101 status: LINE_TASK_COMPLETE }"); }},
        {"Img_ShopRP",
         [&] {
             Tell<pb::S2CNotifyCumulativeRechargeInit>();
             Tell<pb::S2CNotifyShopMallInit>();
         },
         [&] { Tell<pb::S2CNotifyShopMailGoodsAdd>("goods { goods_id: 1301 }"); }},
        {"Img_headRp",
         [&] {
             // Both are needed for a dark point: six cards are set for assistance, and the new
             // name carries no free renaming. The second message differs from this one in that
             // flag alone.
             Tell<pb::S2CNotifyAssistFightInit>("card_uid: [1, 2, 3, 4, 5, 6]");
             Tell<pb::ResReName>("name: 'Veteran'");
         },
         [&] { Tell<pb::ResReName>("name: 'Veteran' free_rename: true"); }},
        {"Img_FriendRP", [&] { Tell<pb::S2CNotifyFriendInit>("friends { uid: 77 nick_name: 'Bo' }"); },
         [&] { Tell<pb::S2CNotifyFriendSend>("uid: 77"); }},
        {"Img_FriendRP", [&] { Tell<pb::S2CNotifyFriendInit>("friends { uid: 77 nick_name: 'Bo' }"); },
         [&] { Tell<pb::S2CNotifyUpdateFriends>(); }},
        {"Img_FriendRP", [&] { Tell<pb::S2CNotifyFriendInit>(); },
         [&] { Tell<pb::S2CNotifyFriendChecks>("info { uid: 78 nick_name: 'Cy' }"); }},
        {"Img_FriendRP",
         [&] {
             Tell<pb::S2CNotifyFriendInit>("friends { uid: 77 nick_name: 'Bo' }");
             // Reading a message is something the client notes itself, so it is done in the model
             // and not by a push. It keeps an earlier message of friend 77 from lighting the point
             // already.
             ChatDataManager::Instance().SetMsgReadByUId(77);
         },
         [&] { Tell<pb::S2CNotifyChatContent>("type: CHANNEL_TYPE_PERSONAL content: 'Hello' sender_id: 77"); }, false},
        {"Img_NewPlayerBookRed",
         [&] { Tell<pb::S2CNotifyNewPlayerBookInit>("puzzle { puzzle_id: 1 } close_time: 9999999999999"); },
         [&] { Tell<pb::S2CNotifyNewPlayerChipChange>("chips: 1"); }},
        {"GO_MainChatRed",
         [&] {
             // Opening and closing the chat takes the place of a message from the server: lines
             // that came before count as seen afterwards.
             Tap("Page_MainCity/GO_MainChat");
             Tap("Page_ChatSystem/Tran_Close");
         },
         [&] { Tell<pb::S2CNotifyLocalChatContent>("content: 'Hello' sender { player_id: 79 name: 'Di' }"); }},
        {"Img_FareRed",
         [&] {
             Tell<pb::S2CNotifySevenDayInit>("days { day: 1 status: SEVEN_DAY_RECEIVED }");
             Tell<pb::S2CNotifyUpdateActivityResourceGiveChange>("gives { activity_id: 8 give: true }");
         },
         [&] { Tell<pb::S2CNotifyAddSevenDay>("day { day: 2 status: SEVEN_DAY_CAN_RECEIVE }"); }},
        {"Img_ActivityRed",
         [&] {
             Tell<pb::S2CNotifyActivitySevenDayInfo>("activity { activity_id: 15 }");
             // All four lists are sent, three of them empty, so that tasks from the log-in can't
             // light the point. Only task 10301 is left, and its completion is the cause.
             Tell<pb::S2CNotifyActivityTaskList>(
                 "tasks_list { activity_id: 103 tasks { task_id: 10301 status: ACTIVITY_TASK_STATUS_NO_COMPLETE "
                 "progress: 0 } } tasks_list { activity_id: 104 } tasks_list { activity_id: 105 } "
                 "tasks_list { activity_id: 106 }");
         },
         [&] {
             Tell<pb::S2CNotifyActivityTaskChange>(
                 "tasks { task_id: 10301 status: ACTIVITY_TASK_STATUS_COMPLETE progress: 3 }");
         }},
        {"Img_FirstRechargeRP",
         [&] { Tell<pb::S2CNotifyFirstRechargeChange>("first_recharge { id: 1 status: FIRST_RECHARGE_WAIT }"); },
         [&] {
             Tell<pb::S2CNotifyFirstRechargeChange>("first_recharge { id: 1 status: FIRST_RECHARGE_WAIT_RECIEVE }");
         }},
        {"Img_roleRP",
         [&] {
             Tell<pb::S2CNotifyRoleInit>(
                 "quests { role_id: 1 status: ROLE_QUEST_LIST_DOING "
                 "quests { task_id: 101 progress: 0 status: ROLE_QUEST_DOING } }");
         },
         [&] { Tell<pb::S2CNotifyRoleQuestStatus>("role_id: 1 task_id: 101 status: ROLE_QUEST_COMPLETE"); }},
        {"Img_storeRP",
         [&] {
             // The three cards of one kind are there from the start and only the gold is lacking.
             // Raising it from 0 to 99999 is then all that changes.
             Tell<pb::S2CNotifyPlayerSpecailChange>("currencies { type: SPECIAL_GOLD num: 0 }");
             Tell<pb::S2CNotifyCardInit>(
                 "card { uid: 1 def_id: 1001 level: 1 } card { uid: 2 def_id: 1001 level: 1 } "
                 "card { uid: 3 def_id: 1001 level: 1 } type: CARD_SORT_RANK box_num: 50");
         },
         [&] { Tell<pb::S2CNotifyPlayerSpecailChange>("currencies { type: SPECIAL_GOLD num: 99999 }"); }},
    };
    for (const auto& [point, nothing, something, alsoFolded] : causes) {
        SCOPED_TRACE(point);
        const std::string dot = std::string("Page_MainCity/") + point;
        nothing();
        // The visit makes the city ask for its points anew, so that the dark state is a settled
        // one. There is no such visit after the second step, because the point has to light by the
        // message itself.
        VisitTheProfile();
        EXPECT_FALSE(Sees(dot));
        something();
        Settle();
        EXPECT_TRUE(Sees(dot));
    }

    // The button that folds the tools stands for what it hides.
    for (const auto& cause : causes) cause.nothing();
    Tap("GO_FuncTool");
    Wait(1);
    // The points that lie among the folded tools. The others stay visible on the city's page and
    // have no bearing on the button.
    const std::set<std::string_view> hidden{"Img_ShopRP", "Img_talentRP", "Img_handBookRP", "Img_FriendRP"};
    for (const auto& [point, nothing, something, alsoFolded] : causes) {
        if (!hidden.contains(point)) continue;
        SCOPED_TRACE(point);
        nothing();
        VisitTheProfile();
        EXPECT_FALSE(Sees("Page_MainCity/Img_toolRP"));
        something();
        Settle();
        // Compared with the flag and not simply expected, since a personal message marks the
        // friends' point but must leave the button dark.
        EXPECT_EQ(Sees("Page_MainCity/Img_toolRP"), alsoFolded);
        // Puts the shared point out again, so that the next cause starts from the dark.
        nothing();
    }
}

TEST_F(RedPointWalk, TheDormitoryIsMarkedWhenALetterComesAndWhenARewardGetsReady) {
    // The mark is an object in the city's scene and not a node of the page, so Sees() isn't used
    // for it. It is looked up anew at each call.
    const auto isMarked = [] { return CityManager::Instance().MainScene()->FindBelow("dormitory_red")->ActiveSelf(); };
    EnterCity();
    const auto ready = server::Now() + server::kMinute;
    // Empties the missions and letters first, so that the room's reward is what the mark depends
    // on.
    Tell<pb::S2CNotifyEventDungeonInit>();
    Tell<pb::S2CNotifyHideDungeonInit>();
    Tell<pb::S2CNotifyPrivateLetterInit>();
    // The doubled braces are fmt's way of writing single ones; only the last pair takes the time.
    // The reward is a minute away, so the mark must still be dark.
    Tell<pb::S2CNotifyDormitoryTaskInit>(fmt::format("rooms {{ id: 1 unit_id: 1001 next_received_time: {} }}", ready));
    Settle();
    EXPECT_FALSE(isMarked());
    PassTo(ready);
    // No message announces the reward, so the client has to notice by itself that the time has
    // come. The wait follows TIME_COUNT, with a little to spare.
    Wait(HeatBeatThread::TIME_COUNT + 2);
    EXPECT_TRUE(isMarked());

    // Takes the room away, since a mark that is still lit would prove nothing about the letters.
    Tell<pb::S2CNotifyDormitoryTaskInit>();
    Settle();
    EXPECT_FALSE(isMarked());
    // The series comes before the letter, and names 101 as its first one.
    Tell<pb::S2CNotifyAddPrivateLetterSeries>("series { series_id: 1 first_letter_id: 101 }");
    Tell<pb::S2CNotifyAddPrivateLetter>("letter_id: 101");
    Settle();
    EXPECT_TRUE(isMarked());
}

} // namespace
} // namespace game
