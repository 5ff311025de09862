/*
 * Checks the rules by which the client itself judges cards: levels within reach, effects of
 * skills, orders of sorting, lists for each page, partners and red points. The tests build a
 * collection with Own and compare the answers of CardManager and Card with figures that follow
 * from the small tables of CollectionTest. Several of them change one value at a time to find the
 * exact limit.
 */
#include "cards/model/CollectionTest.h"
#include "proto/groups.pb.h"
#include "proto/player.pb.h"
#include "proto/system.pb.h"
#include "roles/model/Group.h"

namespace game {
namespace {

using CardRules = CollectionTest;

TEST_F(CardRules, ExperienceRaisesACardUpToItsCaps) {
    // Level L takes 100 (L - 1); the caps are at 2 and 4.
    struct Case {
        int level, exp, breakLv, more;
        int capped, uncapped, afterBreak;
        bool needsBreak;
    };
    // Experience counts from level 1 on, so 50 + 50 reaches the 100 of level 2, and 250 is enough
    // for level 3 but not for 4. Without a break the cap is 2, after the first it is 4, and after
    // the second the table ends at 5. A break is needed only where the stored experience already
    // exceeds the cap, as with 250 at level 2. INT_MAX on top of 300 does not fit an int and must
    // still give 5.
    for (const Case& c : {Case{1, 0, 0, 99, 1, 1, 1, false},
                          {1, 50, 0, 50, 2, 2, 1, false},
                          {1, 0, 0, 999, 2, 5, 1, false},
                          {2, 250, 0, 0, 2, 3, 3, true},
                          {2, 100, 1, 999, 4, 5, 2, false},
                          {4, 300, 1, 999, 4, 5, 4, false},
                          {4, 300, 2, INT_MAX, 5, 5, 4, false},
                          {5, 400, 2, 1, 5, 5, 5, false}}) {
        SCOPED_TRACE(fmt::format("level {}, break {}, {} more", c.level, c.breakLv, c.more));
        Own(CardText(1, 1, c.level, fmt::format("exp: {} break_lv: {}", c.exp, c.breakLv)));
        EXPECT_EQ(CardManager::CanLevelUp(*CardOf(1), c.more), c.capped);
        EXPECT_EQ(CardManager::CanLevelUpWithoutBreakLimit(*CardOf(1), c.more), c.uncapped);
        EXPECT_EQ(CardManager::BreakUpLevel(*CardOf(1)), c.afterBreak);
        EXPECT_EQ(CardManager::needBreak(*CardOf(1)), c.needsBreak);
        EXPECT_EQ(CardOf(1)->IsMaxLv(), c.level == 5);
    }
    // The same rule without a card: 150 + 50 = 200 is exactly what level 3 takes, and it lies
    // below the cap of the first break.
    EXPECT_EQ(CardManager::CanLevelUp(1, 150, 50, 1), 3);
}

TEST_F(CardRules, GiftsRaiseTheLikingToItsLastLevel) {
    Own("liking { card_id: 1 liking_exp: 5 }");
    // The levels take 10 and 30 in total, and 5 are there already: 5 + 4 stays below 10, 5 + 5
    // meets it, 5 + 25 meets 30. Anything beyond ends at level 2.
    for (const auto [points, level] : {std::array{4, 0}, {5, 1}, {25, 2}, {999, 2}})
        EXPECT_EQ(Cards().CanLikingLevelUp(1, points), level) << points;
}

TEST_F(CardRules, TheFetterLevelAddsToTheEffectOfASkill) {
    Load<CardCSVData>({{{"TmplID", "1"}, {"Skill", "11;10000012"}}});
    Load<BuffCSVData>({{{"ID", "5"}, {"TriggerRate", "3099"}}});
    Load<SkillCSVData>(
        {{{"ID", "10000012"}, {"Level", "1"}, {"CalcuProcess", "1"}, {"MultiDmg", "1"}},
         {{"ID", "10000012"}, {"Level", "2"}, {"CalcuProcess", "1"}, {"MultiDmg", "1.125"}, {"Buff", "5"}},
         {{"ID", "20000012"}, {"Level", "2"}, {"CalcuProcess", "2"}, {"SkillP", "0.5"}}});
    Card card;
    card.DefId = 1;
    card.FetterLv = 1;
    // Only 10000012 is listed, yet 20000012 is asked for below. It has a row for level 2 alone, so
    // its level has to come from its counterpart.
    card.cardSkills = {{10000012, 2}};
    const auto shown = [](const Card* owner, int skillId) {
        const auto effect = CardManager::GetCardSkillEffect(owner, skillId);
        return effect.EffectText() + " " + effect.TriggerText();
    };
    // The second group of SkillEffects belongs to the second skill of the card. 1.125 + 0.1 gives
    // 122.5%. For the trigger, 3099 and 550 are cut to 30 and 5 whole percent before they are
    // added.
    EXPECT_EQ(shown(&card, 10000012), "122.5% 35%");
    // The second pair of the same group applies here: 0.5 + 0.25 gives 75%, and 1000 gives 10%, as
    // this skill has no buff of its own.
    EXPECT_EQ(shown(&card, 20000012), "75% 10%");
    // With no owner the skill is shown at level 1 and without fetters, which is a normal case and
    // logs nothing. Skill 11, which the card does not have, gives zeros and a log entry.
    EXPECT_EQ(shown(nullptr, 10000012), "100% 0%");
    EXPECT_EQ(TakeLog(), "");
    EXPECT_EQ(shown(&card, 11), "0% 0%");
    EXPECT_NE(TakeLog(), "");
}

TEST_F(CardRules, ReverseTurnsOnlyTheFirstKeyRound) {
    Own(CardText(9, 4) + CardText(8, 3, 5) + CardText(1, 1, 1, "create_time: 3") + CardText(2, 2, 1, "create_time: 2") +
        CardText(3, 1, 3, "create_time: 1") + CardText(4, 1, 1, "create_time: 0"));
    using enum CompareType;
    // Ties of the first key are broken by higher level, higher rank and older card, and these keep
    // their direction. With levels reversed, 3 moves behind 2, 4 and 1, but those three stay as
    // they were. Cards 8 and 9 are no normal cards and stay last either way, even though 8 has the
    // highest level.
    for (const auto& [compare, order] :
         {std::pair<CompareStruct, Uids>{{CARD_LEVEL_COMPARE, false}, {3, 2, 4, 1, 8, 9}},
          {{CARD_LEVEL_COMPARE, true}, {2, 4, 1, 3, 8, 9}},
          {{CARD_RANK_COMPARE, true}, {3, 4, 1, 2, 8, 9}},
          {{CARD_ATTR_COMPARE, false}, {3, 4, 1, 2, 8, 9}},
          {{CARD_GETTIME_COMPARE, true}, {1, 2, 3, 4, 8, 9}},
          {{CARD_POWER_COMPARE, false}, {3, 2, 4, 1, 8, 9}},
          {{CARD_LIKING_COMPARE, false}, {3, 2, 4, 1, 8, 9}}}) { // no order of cards, so the last one stays
        Cards().SetCompare("list", compare.Compare, compare.Reverse);
        EXPECT_EQ(UidsOf(Cards().Cards("list")), order) << static_cast<int>(compare.Compare);
        EXPECT_EQ(UidsOf(Cards().AllCards()), order); // the card page leafs through these
    }
    EXPECT_EQ(CardOf(1)->CompareTo(*CardOf(1), {CARD_LEVEL_COMPARE}), 0);
}

TEST_F(CardRules, EachPageIsOfferedItsOwnCards) {
    Own(CardText(1, 1, 3) + CardText(2, 1, 1, "locked: true") + CardText(3, 2) + CardText(8, 3) + CardText(9, 4));
    EXPECT_EQ(UidsOf(Cards().ResolveCardList("a")), (Uids{1, 3, 8, 9}));
    // Card 1 itself, the locked card 2 and the fetter card 9 are not offered as food; the
    // experience card comes first.
    EXPECT_EQ(UidsOf(Cards().StrengthenCardsRefresh("b", 1, CompareType::CARD_STRENGTHEN_COMPARE)), (Uids{8, 3}));
    // Fetters take copies of the same card or a fetter card. The locked copy is listed here all
    // the same.
    EXPECT_EQ(UidsOf(Cards().FettersCardsRefresh(*CardOf(1))), (Uids{2, 9}));
    // Uid 1 is already in the team and is left out, while the 0 stands for an empty place and
    // excludes nothing.
    const IGroup team{.cardIds = {{1, 1}, {2, 0}}};
    EXPECT_EQ(UidsOf(Cards().GroupCards("c", team)), (Uids{3, 2}));
    EXPECT_EQ(UidsOf(Cards().GroupCards("c", team, pb::Fire)), (Uids{2}));
}

TEST_F(CardRules, TheOldestCopyIsThePartnerUnlessAnotherHasHigherFetters) {
    Own(CardText(1, 2, 1, "create_time: 9 fetters_lv: 1") + CardText(2, 2, 1, "create_time: 5 fetters_lv: 1"));
    EXPECT_EQ(Cards().GetFitFettersCard(2)->Uid, 2);
    EXPECT_EQ(Cards().GetFitFettersCard(2, {2})->Uid, 1);
    EXPECT_FALSE(Cards().GetFitFettersCard(2, {1, 2}));
    // The card_id of this message is a uid: it raises the card with uid 1, which is of kind 2.
    server_.Send<pb::ResBatchFetterUp>("fetters { card_id: 1 fetter_lv: 2 }");
    EXPECT_EQ(Cards().GetFitFettersCard(2)->Uid, 1);
}

TEST_F(CardRules, SortingTheCollectionChangesNoPartner) {
    // Both copies are equally old, so the lower uid decides. The list puts the stronger uid 2
    // first, and the new card 3 makes the partners matter again after that sorting.
    Own(CardText(1, 2, 1, "create_time: 5") + CardText(2, 2, 3, "create_time: 5"));
    EXPECT_EQ(UidsOf(Cards().Cards("list")), (Uids{2, 1}));
    server_.Send<pb::S2CNotifyAddCard>(CardText(3, 1));
    EXPECT_EQ(Cards().GetFitFettersCard(2)->Uid, 1);
}

TEST_F(CardRules, ARedPointNeedsTheFeatureAndTheMeans) {
    const auto haveGold = [this](int gold) {
        server_.Send<pb::S2CNotifyPlayerSpecailChange>(
            fmt::format("currencies {{ type: SPECIAL_GOLD num: {} }}", gold));
    };
    Load<SkillLvCSVData>({{{"ID", "11"}, {"Level", "1"}, {"Consume", "1,2,50"}}, {{"ID", "11"}, {"Level", "2"}}});
    Own(CardText(1, 1, 2, "skills { skill_id: 11 skill_lv: 1 }") +
        CardText(2, 1, 1, "skills { skill_id: 11 skill_lv: 1 }"));
    server_.Send<pb::S2CNotifyGroupInit>("group { group_id: 1 card_id { index: 1 card_id: 1 } }");
    haveGold(100);
    // There is gold enough for everything, but the features are not open yet.
    EXPECT_FALSE(Cards().HasCardListRedDot());

    server_.Send<pb::S2CNotifyModelInit>("model_id: [23, 25, 40]");
    EXPECT_FALSE(CardOf(2)->RedDotInCardList()) << "at no cap, in no team, and not the copy that carries the fetters";
    // The pairs lie just below and at each price: 20 for the fetters, 50 for the skill and 100 for
    // the break. Card 1 can break because level 2 is its first cap.
    for (const int gold : {19, 20, 49, 50, 99, 100}) {
        haveGold(gold);
        EXPECT_EQ(CardOf(1)->CanFetter(), gold >= 20) << gold;
        EXPECT_EQ(CardOf(1)->CanSkillUpgrade(), gold >= 50) << gold;
        EXPECT_EQ(CardOf(1)->CanBreak(), gold >= 100) << gold;
    }
    // A lock protects a card from being used up, not from being improved, so only the lock of the
    // copy matters.
    CardOf(1)->Lock = true;
    EXPECT_TRUE(CardOf(1)->CanFetter());
    CardOf(2)->Lock = true;
    EXPECT_FALSE(CardOf(1)->CanFetter()) << "a locked copy is not used up";
    CardOf(2)->Lock = false;
    server_.Send<pb::S2CNotifyDeleteCard>("uids: 2");
    EXPECT_FALSE(CardOf(1)->CanFetter());
    // Asking for a red point must stay silent, even where the means are missing.
    EXPECT_EQ(shown_.toasts, Strings());
}

TEST_F(CardRules, TheGuardOfARoomComesFirstThenThoseThatAreOwned) {
    Own(CardText(1, 2));
    // Cards 1 and 2 both have room 7 in RoomLike, but only card 2 is owned. As guard, card 1 comes
    // first even though it is not owned.
    const auto order = [](int guard) {
        Ints ids;
        for (const auto& candidate : Cards().GetDendCard(7, guard)) ids.push_back(candidate.CardLiking.CardId);
        return ids;
    };
    EXPECT_EQ(order(0), (Ints{2, 1}));
    EXPECT_EQ(order(1), (Ints{1, 2}));
    EXPECT_TRUE(Cards().HasCardCanDefend(7));
    EXPECT_FALSE(Cards().HasCardCanDefend(8));
}

} // namespace
} // namespace game
