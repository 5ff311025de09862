/*
 * Checks how roles, worn equipment, suits, red points and quests follow the server's messages.
 * Wearing sets up most of the tests: it fills the bag, sends role 31 and returns the object that
 * the managers hold. Later messages change that object in place, so a test keeps it and reads it
 * again. The expected numbers are worked out from the tables that BagTest loads.
 */
#include "common/model/Screens.h"
#include "roles/model/BagTest.h"
#include "roles/model/FightRoleDispatcher.h"
#include "roles/model/RoleManager.h"
#include "shop/model/TalentManager.h"

namespace game {
namespace {

class Roles : public BagTest {
protected:
    static RoleManager& Manager() { return RoleManager::Instance(); }

    /// Role 31 with the uid 7, wearing these pieces, whose uids are their ids.
    RolePtr Wearing(const Ints& equipIds, const std::string& state = "") {
        // The link is told from both sides: the item names the role's uid, and the role names the
        // piece under its part. The part comes from the table, so every id needs a row there.
        std::string items, parts;
        for (const int id : equipIds) {
            items += ItemText(id, id, 1, "equip { role_id: 7 " + state + " }");
            parts +=
                fmt::format("part {{ part: {} equip_id: {} }} ", EquipCSVData::Instance().Lookup(id)->EquipPart, id);
        }
        // The bag goes first, so the pieces are there when the role's parts refer to them.
        Fill(items);
        server_.Send<pb::S2CNotifyRoleInit>("role { uid: 7 role_id: 31 liking_lv: 1 " + parts + "}");
        return Manager().GetRoleByDefId(31);
    }
};

TEST_F(Roles, PercentagesRaiseAllThatLevelEquipmentAndTalentsGive) {
    // Flat values are added before percentages apply. The talents' 2500 and the piece's HPP of
    // 2500 make 50 %, hence (400 + 100) * 1.5 = 750.
    TalentManager::Instance().RoleBox.Set(pb::MaxHP, 100);
    TalentManager::Instance().PercentPro.Set(pb::HPP, 2500);
    const auto role = Wearing({501}, "level: 12");
    EXPECT_EQ(role->Pro().Get(pb::MaxHP), (400 + 100) * 1.5);
    EXPECT_EQ(role->Pro().Get(pb::AP), (120 + 60) * 1.5);
    EXPECT_EQ(role->Pro().Get(pb::DP), 8) << "the third attribute of the piece is still locked";
    EXPECT_FLOAT_EQ(role->Pro().Get(pb::NerfResist), 0.01);
    ASSERT_EQ(role->Pros().size(), 15u);
    EXPECT_EQ(role->Pros()[0], (ProAttribute{pb::MaxHP, "750", "750"}));
    // The shown value is 1.25 + 0.25, while FightPro below gives the bare 0.25.
    EXPECT_EQ(role->Pros()[11], (ProAttribute{pb::IncreaseRestraintInjury, "150.0 %", "150.0 %"}));

    // FightPro leaves the percentages out of its result and hands them over in `percents`, in
    // ten-thousandths. AP is therefore 120 + 60 = 180 here and not the 270 of Pro().
    ProBox percents;
    const RoleProBox forTeam = Role::FightPro(*role, percents);
    EXPECT_EQ(std::pair(forTeam.Get(pb::AP), forTeam.Get(pb::IncreaseRestraintInjury)), std::pair(180.0f, 0.25f));
    EXPECT_EQ(percents, ProBox::ToBox("HPP,5000;APP,5000"));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(Roles, EachBonusOfASuitCountsOnceAtTheHighestTierThatEarnsIt) {
    // A piece of the higher tier counts for the lower one too. With 511, 512, 513 and 524 four
    // pieces reach the first tier but one the second: 1 + 10. With 523 for 513 two reach the
    // second tier, so its 100 replaces the 1, while the four-piece bonus stays at the first: 110.
    for (const auto& [worn, bonus] : {std::pair<Ints, int>{{511}, 0},
                                      {{511, 512, 513}, 1},
                                      {{511, 522}, 1},
                                      {{511, 512, 513, 524}, 11},
                                      {{511, 512, 523, 524}, 110},
                                      {{521, 522, 523, 524}, 1100}})
        EXPECT_EQ(Wearing(worn)->Pro().Get(pb::DP), 8 + bonus) << testing::PrintToString(worn);
}

TEST_F(Roles, APieceIsTriedOnInThePlaceOfTheOneThatIsWorn) {
    const auto role = Wearing({511, 512, 513, 524});
    const auto state = [&](int id) {
        const auto suit = Role::SuitAttrList(*role, *BackpackManager::createItem(0, id, 1, 0)->As<Equip>());
        return std::pair(suit.count, suit.items);
    };
    // 523 displaces 513, as both are part 3. Four pieces count for the effect, but at the tier of
    // 523 just the two-piece bonus holds. 514 displaces 524 and leaves four of the first tier, so
    // both bonuses hold.
    EXPECT_EQ(state(523), std::pair(4, Ints{2}));
    EXPECT_EQ(state(514), std::pair(4, Ints{2, 4}));
    EXPECT_EQ(state(501), std::pair(0, Ints{}));
}

TEST_F(Roles, LevelsAndFirstPowerComeFromTheTable) {
    const auto role = Wearing({});
    // With 80 points held, 19 more stay one below the 100 of level 2. INT_MAX more don't fit into
    // an int, and the sum must not wrap round to a low level.
    role->Liking = 80;
    for (const auto [points, level] : {std::array{19, 1}, {20, 2}, {200, 3}, {INT_MAX, 3}})
        EXPECT_EQ(RoleManager::CanLikingLevelUp(*role, points), level) << points;
    // 400 / 10 + 120 + 8 * 2 is 176, and the first power is half of it.
    EXPECT_EQ(RoleManager::GetInitPower(31), (40 + 120 + 16) / 2);
}

TEST_F(Roles, ABetterPieceEarnsARedPointUntilItIsWorn) {
    bool closed = false;
    screens::closeEquipChange.Set([&] { closed = true; });
    const auto role = Wearing({501, 512});
    EXPECT_FALSE(Manager().HasCanReplaceOrWearEquip());
    // 502 beats 501 by Level in spite of its lower Quality, and 522 beats 512 by the tier of its
    // suit. Wearing the new piece must also free the old one, whose RoleId goes back to 0.
    for (const auto& [better, replaced] : {std::pair{502, 501}, {522, 512}}) {
        server_.Send<pb::S2CNotifyCreateItem>(ItemText(better, better));
        EXPECT_TRUE(Manager().HasCanReplaceOrWearEquip());
        server_.Send<pb::ResEquipWear>(fmt::format("uid: 7 eid: {}", better));
        EXPECT_FALSE(Manager().HasCanReplaceOrWearEquip());
        EXPECT_EQ(std::pair(Bag().GetEquip(better)->RoleId, Bag().GetEquip(replaced)->RoleId), std::pair(7L, 0L));
    }
    EXPECT_TRUE(closed);
    // 502 brings 30 AP and no second attributes: 120 + 30.
    EXPECT_EQ(role->Pro().Get(pb::AP), 150);

    server_.Send<pb::ResEquipUnload>("uid: 7 part: 1");
    EXPECT_EQ(role->Pro().Get(pb::AP), 120);
    // With part 1 empty, 501 and 502 in the bag can be worn again.
    EXPECT_TRUE(Manager().HasCanReplaceOrWearEquip());
}

TEST_F(Roles, APieceThatNobodyMayWearYetEarnsNoRedPoint) {
    // The liking level must hold 503 back both for an empty part and for one whose piece it would
    // beat.
    for (const Ints& worn : {Ints{}, Ints{501}}) {
        const auto role = Wearing(worn);
        server_.Send<pb::S2CNotifyCreateItem>(ItemText(503, 503));
        EXPECT_FALSE(Manager().HasCanReplaceOrWearEquip());
        server_.Send<pb::S2CNotifyRoleLikingChange>("uid: 7 liking_lv: 2");
        EXPECT_TRUE(Manager().HasCanReplaceOrWearEquip());
    }
}

TEST_F(Roles, StrengtheningAndLockingReachThePieceAndItsWearer) {
    auto& requests = FightRoleDispatcher::Instance();
    const auto role = Wearing({501});
    requests.SendEquipStrengthen(501, {});
    // The new level has a message of its own before the answer. Level 12 gives 60 AP and unlocks
    // the 50 % of APP: (120 + 60) * 1.5 = 270.
    server_.Send<pb::S2CNotifyEquipStrengthenLvExpChange>("uid: 501 level: 12");
    server_.Send<pb::ResEquipStrengthen>();
    EXPECT_EQ(role->Pro().Get(pb::AP), 270);

    int told = 0;
    requests.sendLockEquip(*Bag().GetEquip(501), [&] { ++told; });
    EXPECT_TRUE(server_.Take<pb::ReqLockEquip>().be_lock());
    // One failure and two equal successes answer a single request. The failure shows a toast, and
    // the callback runs once in all.
    for (const char* answer : {"result: 2", "equip_id: 501 be_lock: true", "equip_id: 501 be_lock: true"})
        server_.Send<pb::ResLockEquip>(answer);
    ExpectToasts({"UI_Equip_Not_Exsit"});
    EXPECT_TRUE(Bag().GetEquip(501)->Bind.Value());
    EXPECT_EQ(told, 1);
}

TEST_F(Roles, ARoleThatComesTwiceIsHeldOnce) {
    EXPECT_FALSE(Manager().GetRole());
    const auto first = Wearing({});
    // The message for uid 7 must update the object that `first` holds. Role id 99 has no row in
    // the table, so uid 9 isn't added.
    for (const char* role : {"uid: 8 role_id: 32", "uid: 7 role_id: 31 power: 5", "uid: 9 role_id: 99"})
        server_.Send<pb::S2CNotifyAddRole>(fmt::format("role {{ liking_lv: 1 {} }}", role));
    EXPECT_EQ(UidsOf(Manager().AllRoles()), (Uids{8, 7}));
    EXPECT_EQ(first->Power, 5);
}

TEST_F(Roles, QuestsAndTasksThatWaitForThePlayerEarnRedPoints) {
    // Tasks come inside their role, but quests go by the table id of a role: 32 has quests without
    // being among the roles sent.
    server_.Send<pb::S2CNotifyRoleInit>(
        "role { uid: 7 role_id: 31 liking_lv: 1 task_list { tasks { task_id: 3 } } }"
        "quests { role_id: 32 status: ROLE_QUEST_LIST_DOING quests { task_id: 1 } }");
    EXPECT_FALSE(Manager().HasRoleQuestComplete() || Manager().HasRoleLikingTaskComplete());

    // Quest 1 is known already and must not be added twice, so two quests are held.
    server_.Send<pb::S2CNotifyAddRoleQuests>("role_id: 32 quests { task_id: 1 progress: 4 } quests { task_id: 2 }");
    EXPECT_EQ(Manager().GetRoleQuestList(32)->Quests.Count(), 2);
    // A single quest earns the point in COMPLETE and loses it in FINISH, whereas a whole list
    // earns it in FINISH.
    server_.Send<pb::S2CNotifyRoleQuestStatus>("role_id: 32 task_id: 2 status: ROLE_QUEST_COMPLETE");
    EXPECT_TRUE(Manager().HasRoleQuestComplete());
    server_.Send<pb::S2CNotifyRoleQuestStatus>("role_id: 32 task_id: 2 status: ROLE_QUEST_FINISH");
    EXPECT_FALSE(Manager().HasRoleQuestComplete());
    server_.Send<pb::S2CNotifyRoleQuestListStatus>("role_id: 32 status: ROLE_QUEST_LIST_FINISH");
    EXPECT_TRUE(Manager().HasRoleQuestComplete());

    // In these messages role_id carries the uid 7, while HasRoleLikingTaskComplete takes the table
    // id 31.
    server_.Send<pb::S2CNotifyRoleLikingTaskProgressChange>("role_id: 7 task_id: 3 progress: 2");
    server_.Send<pb::S2CNotifyRoleLikingTaskListChange>("role_id: 7 status: ROLE_LIKING_LIST_FINISH");
    EXPECT_EQ(Manager().GetTask(7, 3)->Progress, 2);
    EXPECT_TRUE(Manager().HasRoleLikingTaskComplete(31));
}

} // namespace
} // namespace game
