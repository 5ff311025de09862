/*
 * Checks teams, lent and borrowed cards and the bundles kept for a team, by messages alone. A
 * group init message sets the whole list of teams, while a change message or the answer to a save
 * replaces one of them; the tests then ask the managers. An id of 0 stands for no card or no
 * leader. The leader and his equipment come from the tables of BagTest.
 */
#include "framework/assets/KeepRules.h"
#include "proto/groups.pb.h"
#include "proto/roles.pb.h"
#include "roles/model/AssistFightManager.h"
#include "roles/model/BagTest.h"
#include "roles/model/GroupManager.h"
#include "roles/model/GroupPreLoad.h"
#include "roles/model/GroupRequestDispatcher.h"
#include "roles/model/Placing.h"
#include "tables/fights/Stage.h"
#include "tables/system/Player.h"

namespace game {
namespace {

class Teams : public BagTest {
protected:
    // A team needs a row here, which makes 9 the unknown one below.
    Teams() { Load<GroupCSVData>({{{"ID", "1"}}, {{"ID", "2"}}}); }

    static GroupManager& Manager() { return GroupManager::Instance(); }
    /// A `group` of a message, with these cards from position 1 on.
    static std::string TeamText(int id, int leader, const Ints& cards) {
        std::string text = fmt::format("group {{ group_id: {} role_id: {} ", id, leader);
        // Positions follow the order of the list, so a 0 keeps a place empty: {5, 0, 6} puts 6 at
        // position 3.
        for (int position = 0; const int uid : cards)
            text += fmt::format("card_id {{ index: {} card_id: {} }} ", ++position, uid);
        return text + "} ";
    }
};

TEST_F(Teams, ACardIsInATeamWhileAnyTeamHoldsIt) {
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(1, 0, {5, 0}) + TeamText(2, 0, {5}));
    // The listener must be in place before the answer is sent; the reference then shows what it
    // has heard since.
    const auto& saved = Hear<int>(SharedEventMsg::ReceiveSetGroup);
    server_.Send<pb::ResSetGroup>(TeamText(1, 0, {6, 0}));
    // Team 1 gave 5 up for 6, but team 2 still holds 5 until the change message empties it.
    EXPECT_TRUE(Manager().InTeam(5) && Manager().InTeam(6) && !Manager().InTeam(0));
    EXPECT_EQ(saved, Ints{1});
    server_.Send<pb::S2CNotifyGroupChange>(TeamText(2, 0, {}));
    EXPECT_FALSE(Manager().InTeam(5));
}

TEST_F(Teams, UnknownTeamsAndPositionsAreSkipped) {
    // A team has six positions, so the seventh card is dropped.
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(9, 0, {}) + TeamText(1, 0, {1, 2, 3, 4, 5, 6, 7}));
    EXPECT_EQ(Manager().Groups().Count(), 1);
    EXPECT_EQ(Manager().GetGroup(1)->cardIds.size(), 6u);
}

TEST_F(Teams, ATeamKeepsItsNameWhenItIsSaved) {
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(1, 0, {}));
    server_.Send<pb::ResEditGroupName>("group_id: 1 name: 'Gulls'");
    GroupRequestDispatcher::Instance().SendSetGroup(1, {{4, 40}}, 7);
    // The request is sent back as the confirmed team, as a server does that accepts it. The answer
    // sets leader and cards, and the name must outlive it.
    pb::ResSetGroup answer;
    *answer.mutable_group() = server_.Take<pb::ReqSetGroup>().group();
    server_.Send(answer);
    const auto team = Manager().GetGroup(1);
    EXPECT_EQ(std::tuple(team->GroupName.Value(), team->RoleId, team->CardAt(4)), std::tuple("Gulls", 7, 40));
}

TEST_F(Teams, TheLeaderAddsItsAttackAndPercentagesToEachCard) {
    // The piece has uid 50 and table id 501; the role's part refers to it by uid.
    Fill(ItemText(50, 501, 1, "equip { level: 12 }"));
    Own(CardText(1, 1) + CardText(2, 2));
    server_.Send<pb::S2CNotifyRoleInit>(
        "role { uid: 7 role_id: 31 liking_lv: 1 power: 1000 part { part: 1 equip_id: 50 } }");
    EXPECT_EQ(Manager().GetMaxTeamPower(), 0);
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(2, 0, {1}));
    // Without a leader the card stands alone: 1000 / 10 + 600 / 6 + 50 * 2 = 300.
    EXPECT_EQ(Manager().GetMaxTeamPower(), 300);
    // Position 2 is empty and card 99 isn't owned, so two cards count. The leader's power of 1000
    // is added once, his 180 AP to each card, and team 1 wins with 1840 against 300.
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(1, 7, {1, 0, 99, 2}) + TeamText(2, 0, {1}));
    // Each card: 1000 * 1.25 MaxHP, (600 + 180) * 1.5 AP and 50 DP.
    EXPECT_EQ(Manager().GetMaxTeamPower(), 1000 + 2 * (125 + 195 + 100));
}

TEST_F(Teams, TheFirstFreePositionMayLieBehindOthers) {
    // Position 2 is passed over because it has an entry, although its card is 0. From 1 the first
    // position without an entry is 3, from 4 it is 5.
    for (const auto [start, free] : {std::pair{1, 3}, {3, 3}, {4, 5}})
        EXPECT_EQ(GetMinPos(start, {{1, 7}, {2, 0}, {4, 9}}), free) << start;
}

TEST_F(Teams, TheFirstObstacleToAFightIsTold) {
    // Both forms of the check must refuse, yet a single toast is expected for the two calls, since
    // the first form is silent.
    const auto expectRefusal = [&](int team, const char* key) {
        EXPECT_FALSE(Manager().CheckEnterBattleNoTips(team, {}));
        EXPECT_FALSE(Manager().CheckEnterBattle(team, {}));
        ExpectToasts({key});
    };
    // The obstacles are removed one at a time, which fixes their order: leader, cards, room for
    // cards, room for items. A leader's uid is enough here, as no role is sent.
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(1, 0, {}) + TeamText(2, 7, {0}));
    expectRefusal(1, "ROLE_NOT_SET");
    expectRefusal(2, "UI_GROUP_CARD_CANNOT_NONE");
    server_.Send<pb::ResSetGroup>(TeamText(1, 7, {1}));
    expectRefusal(1, "CARD_BOX_NOT_EXSIT");
    Own(CardText(1, 1));
    expectRefusal(1, "UI_BAG_NOT_ENOUGH");
    // The bag now has 10 places and five of item 1, so a cost of 5 can be paid and one of 6 can't.
    Fill(ItemText(1, 1, 5));
    EXPECT_TRUE(Manager().CheckEnterBattle(1, Resource().AddItem(1, 5)));
    EXPECT_FALSE(Manager().CheckEnterBattleNoTips(1, Resource().AddItem(1, 6)));
}

TEST_F(Teams, ARememberedTeamThatIsGoneIsNone) {
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(1, 0, {}) + TeamText(2, 0, {}));
    // The team is remembered for the dungeon kind together with the number 3, which ends the key.
    // Nothing is stored for 4, which gives -1.
    GroupManager::SetLocalGroup(pb::DUNGEON_DAILY, 2, 3);
    EXPECT_EQ(GroupManager::GetPrefsKey(pb::DUNGEON_DAILY, 3), "DUNGEON_DAILY_3");
    EXPECT_EQ(Manager().GetLocalGroup(pb::DUNGEON_DAILY, 3), 2);
    EXPECT_EQ(Manager().GetLocalGroup(pb::DUNGEON_DAILY, 4), -1);
    // The stored choice still names team 2, so it has to be compared with the teams that exist
    // now.
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(1, 0, {}));
    EXPECT_EQ(Manager().GetLocalGroup(pb::DUNGEON_DAILY, 3), -1);
}

TEST_F(Teams, TheBundlesOfTheirCardsAreKeptUntilTheCardsLeave) {
    Own(CardText(1, 1) + CardText(2, 2));
    // The boosted variant of card 1's second skill plays a sequence that contains itself.
    Load<SkillCSVData>({{{"ID", "10000012"}, {"Level", "1"}, {"AtkEffect", "1"}}});
    // Sequence 1 lists itself and 2, so following it must not go round for ever. The bundle of
    // part 2 is kept, the sequence's own isn't.
    Load<CardEffPointCSVData>(
        {{{"ID", "1"}, {"SeqID", "1,2"}, {"Bundle", "sequence.bundle"}}, {{"ID", "2"}, {"Bundle", "flame.bundle"}}});
    const auto kept = [] {
        GroupPreLoad::FreshGroupCardInfo();
        Strings bundles{"one.bundle", "two.bundle", "sequence.bundle", "flame.bundle"};
        std::erase_if(bundles, std::not_fn(AssetPreLoadUtil::CheckBundleKeep));
        return bundles;
    };
    server_.Send<pb::S2CNotifyGroupInit>(TeamText(1, 0, {1, 2}));
    EXPECT_EQ(kept(), (Strings{"one.bundle", "two.bundle", "flame.bundle"}));
    server_.Send<pb::ResSetGroup>(TeamText(1, 0, {2}));
    EXPECT_EQ(kept(), Strings{"two.bundle"});
}

TEST_F(Teams, BorrowedCardsAreOfferedTheStrongestFirst) {
    Load<AssistRobotCSVData>({{{"ID", "4"}, {"Power", "500"}}});
    const auto& assist = AssistFightManager::Instance();
    const auto& answers = Hear(SharedEventMsg::MgrToUI_FreshAssistFightList);
    // Index 3 has a card without a row and is dropped. The robot's power of 500, from the table,
    // lies between those of the other two.
    server_.Send<pb::ResAssistFightList>(
        "info { index: 1 card_id: 1 level: 1 skill { skill_id: 11 skill_lv: 2 } }"
        "info { index: 2 card_id: 1 robot: 4 } info { index: 3 card_id: 99 }"
        "info { index: 4 card_id: 1 level: 3 skill { skill_id: 11 skill_lv: 2 } }");
    EXPECT_EQ(Each(assist.OfferedCards(), &AssistCard::Index), (Ints{4, 2, 1}));
    // A failed answer empties the offer instead of leaving the old one, and listeners are told all
    // the same.
    server_.Send<pb::ResAssistFightList>("result: 1 info { card_id: 1 }");
    EXPECT_TRUE(assist.OfferedCards().empty());
    EXPECT_EQ(answers.size(), 2u);
}

TEST_F(Teams, AnEmptySlotForALentCardEarnsARedPoint) {
    // There are six slots to lend from. A list of five has an empty slot, just like a 0 within
    // six.
    for (const auto& [uids, empty] :
         {std::pair{"1, 2, 3, 4, 5", true}, {"1, 2, 3, 0, 5, 6", true}, {"1, 2, 3, 4, 5, 6", false}}) {
        server_.Send<pb::ResSetAssistFightCard>(fmt::format("card_uid: [{}]", uids));
        ExpectToasts({"ui_setAssistFight_success"});
        EXPECT_EQ(AssistFightManager::Instance().IsNoneAssist(), empty) << uids;
    }
}

} // namespace
} // namespace game
