/*
 * Checks the tables of cards, their skins, rooms, grain prints and draws, and those of roles with
 * their skills, lines and talents. Many answers join tables or gather rows, so a test first loads
 * all the tables that a question touches. Cells with a list inside are read when first asked for,
 * and their errors reach the log only then, which fixes where the log is checked. Random draws are
 * repeated until the set of results can be compared.
 */
#include "tables/TableTest.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardFetters.h"
#include "tables/cards/CardLiking.h"
#include "tables/cards/GrainPrint.h"
#include "tables/cards/Summon.h"
#include "tables/roles/Role.h"
#include "tables/roles/RoleLiking.h"
#include "tables/roles/Talent.h"
#include "tables/system/Localization.h"
#include "tables/system/Property.h"

namespace game {
namespace {

using CardTablesTest = GameTest;
using RoleTablesTest = GameTest;

TEST(ProBoxTest, ReadsPairsOfWhichTheLastOneCounts) {
    ProBox box = ProBox::ToBox("AP,100; MaxAp , 12.5;AP,50;");
    EXPECT_EQ(box.Get(pb::AP), 50);
    // Multiplying by 1 adds the whole value once more: 50 becomes 100 and 12.5 becomes 25. Merge
    // then adds 1 to the latter, which gives 26.
    box.mul(1);
    box.Merge(ProBox::ToBox("MaxAp,1"));
    EXPECT_EQ(box, ProBox::ToBox("1,100;MaxAp,26")); // an attribute may stand there by its number
    EXPECT_EQ(ProBox::ToBox(""), ProBox());

    // A semicolon at the end is allowed, but an empty pair in the middle is not, and names must
    // match in case. A lone "0" fails here, though the grain print tables take it as no
    // attributes.
    for (const char* text : {"AP,1;;DP,2", "AP", "ap,1", "AP,much", "999,5", "0"})
        EXPECT_THROW(ProBox::ToBox(text), std::invalid_argument) << text;
}

TEST_F(CardTablesTest, ACardIsShownInTheSkinThatItWearsNowButInTheHandbookInItsFirst) {
    Load<CardSkinCSVData>({{{"ID", "11"}, {"PortraitRes", "plain"}, {"ExtractLith", "plain_full"}},
                           {{"ID", "21"}, {"PortraitRes", "festive"}, {"ExtractLith", "festive_full"}}});
    const auto& cards = Load<CardCSVData>({{{"TmplID", "1"}, {"DefaultCardSkinId", "11"}}, {{"TmplID", "2"}}});
    const auto *card = cards.Lookup(1), *bare = cards.Lookup(2);
    EXPECT_EQ(As<ResourceInfo>(card)->Asset, "plain");
    EXPECT_EQ(As<ResourceInfo>(bare)->Asset, "");
    EXPECT_FALSE(bare->asset());

    // The hook changes after the rows were fetched, so the skin must be looked up at each
    // conversion. Card 2 has no first skin, and its handbook picture falls back to the one worn
    // now.
    chosenCardSkin.Set([](int) { return 21; });
    EXPECT_EQ(As<ResourceInfo>(card)->Asset, "festive");
    EXPECT_EQ(As<IPortrait>(card)->PortraitRes, "festive");
    EXPECT_EQ(As<IHandBookUnitInfo>(card)->HDExtractLith, "plain_full");
    EXPECT_EQ(As<IHandBookUnitInfo>(bare)->HDExtractLith, "festive_full");
    EXPECT_EQ(TakeLog(), "");
}

// Even cards like only room 9, which the player lacks, so any owned room may come; odd cards are
// held to 2 and 3. With 100 draws of each kind, a possible room is hardly ever missed.
TEST_F(CardTablesTest, RoomsAreDrawnAmongThoseThatThePlayerHas) {
    const Ints owned{1, 2, 3};
    std::vector<TestRow> rows;
    for (int id = 0; id < 200; ++id)
        rows.push_back({{"TmplID", std::to_string(id)}, {"HangoutRoom", id % 2 ? "2;3;9" : "9"}});
    auto& cards = CardCSVData::Instance();
    LoadRows(cards, rows);

    std::set<int> drawn[2];
    for (int id = 0; id < 200; ++id) drawn[id % 2].insert(cards.GetRandomRoomId(id, owned));
    EXPECT_EQ(drawn[0], (std::set{1, 2, 3}));
    EXPECT_EQ(drawn[1], (std::set{2, 3}));
    EXPECT_EQ(cards.GetRandomRoomId(777, owned), 0);
    EXPECT_EQ(cards.GetRandomRoomId(1, {}), 0);
}

// Each number in RoomLike is a room: card 3 names room 1 twice but is listed once, and card 1
// names it second. Room 5 is liked only by a card of type 2, so it counts as not found.
TEST_F(CardTablesTest, OnlyNormalCardsGuardARoom) {
    const auto& cards = Load<CardCSVData>({{{"TmplID", "3"}, {"CardType", "1"}, {"RoomLike", "1;1"}},
                                           {{"TmplID", "2"}, {"CardType", "2"}, {"RoomLike", "1;5"}},
                                           {{"TmplID", "1"}, {"CardType", "1"}, {"RoomLike", "2;1"}}});
    EXPECT_EQ(Each(cards.GetRoomLikeByRoomId(1), &CardCSVDataInfo::TmplID), (Ints{3, 1}));
    EXPECT_TRUE(cards.GetRoomLikeByRoomId(5).empty());
    EXPECT_EQ(TakeLog(), "info: Not Found roomLike, Key : 5\n");
}

// MaxHP is dropped for its negative value before its name is sought, hence no message about it. Ev
// is left out because the property table has no row for it, and that is told.
TEST_F(CardTablesTest, ASkinTellsWhatItRaisesInTheOrderOfTheAttributes) {
    Load<LocalizationCSVData>({{{"ID", "ATTR_ADD_DESC"}, {"LocalTxt", "{0}+{1}"}},
                               {{"ID", "A"}, {"LocalTxt", "Attack"}},
                               {{"ID", "D"}, {"LocalTxt", "Defence"}}});
    Load<PropertyCSVData>({{{"Property", "AP"}, {"Name", "A"}}, {{"Property", "DP"}, {"Name", "D"}}});
    const auto& skins =
        Load<CardSkinCSVData>({{{"ID", "1"}, {"Attribute", "Ev,3;DP,2.5;MaxHP,-5;AP,100"}}, {{"ID", "2"}}});
    EXPECT_EQ(skins.GetCurSkinAttributeDesc(1), "Attack+100,Defence+2.5");
    EXPECT_EQ(TakeLog(), "error: PropertyCSVData can not contains the key Ev\n");
    EXPECT_FALSE(skins.GetCurSkinAttribute(2));
    EXPECT_EQ(skins.GetCurSkinAttributeDesc(3), "");
}

// The bar parts the skill from its variant and the semicolon parts the entries; a pair such as
// 1.5,20 stays one text.
TEST_F(CardTablesTest, AFetterLevelRaisesEachSkillAndItsVariant) {
    const auto& ups =
        Load<CardFettersUpCSVData>({{{"CardId", "7"}, {"Level", "2"}, {"SkillEffects", "1.5,20;2.5,30|0.8,10"}}});
    EXPECT_EQ(ups.getInfoByID("7;2")->SkillEffectsArray(), (std::vector<Strings>{{"1.5,20", "2.5,30"}, {"0.8,10"}}));
    EXPECT_EQ(ups.getInfoByID("7;2")->DesArray(), Strings{});
}

// Without an id and a level both rows get the key 0;0. AtkEnhance is listed for the level of a
// role but not for the liking of a card, and Boost not at all.
TEST_F(CardTablesTest, ALevelListsTheAttributesThatItGives) {
    const auto& liking = Load<CardLikingLevelExpAttributeCSVData>({{{"AP", "120"}, {"Ev", "30"}, {"AtkEnhance", "7"}}});
    EXPECT_EQ(As<ProInfo>(liking.Lookup("0;0"))->Pros, (std::vector<ProVal>{{pb::AP, 120}, {pb::Ev, 30}}));
    const auto& levels = Load<RoleLevelAttributeCSVData>({{{"MaxHP", "100"}, {"Boost", "30"}, {"AtkEnhance", "7"}}});
    EXPECT_EQ(As<ProInfo>(levels.Lookup("0;0"))->Pros, (std::vector<ProVal>{{pb::MaxHP, 100}, {pb::AtkEnhance, 7}}));
}

// Quality 5 stands twice in the cell, and its weights are joined at its first place: 10 + 10 + 4 =
// 24, then 80 for quality 4. The flag on 1002 comes from UpRatios. In the costs a double semicolon
// parts the alternatives.
TEST_F(CardTablesTest, APoolSumsItsWeightsByQualityInTheOrderOfTheCell) {
    const auto* pool = Load<SummonCSVData>({{{"ID", "1"},
                                             {"CardRatio", "5:1001,10;1002,10|4:2001,80|5:1003,4"},
                                             {"UpRatios", "1002"},
                                             {"Preview", "1001,120,-40,1;1002,0,5,2"},
                                             {"SingleConsumes", "3,141,1;;1,3,100"}}})
                           .Lookup(1);
    using Sums = std::vector<std::pair<int, int>>;
    EXPECT_EQ(Sums(pool->Qdics().begin(), pool->Qdics().end()), (Sums{{5, 24}, {4, 80}}));
    EXPECT_EQ(pool->TotalRatio(), 104);
    EXPECT_EQ(*pool->Dics().Find(5), (std::vector<CardRatio>{{1001, 10}, {1002, 10, true}, {1003, 4}}));
    EXPECT_EQ(pool->Previews(), (std::vector<PreviewCard>{{1001, {120, -40}, true}, {1002, {0, 5}, false}}));
    EXPECT_EQ(pool->OneConsumesRes(), (DrawCosts{Resource().AddItem(141, 1), Resource().AddSpecail(3, 100)}));
    EXPECT_TRUE(pool->TenConsumesRes().empty());
    EXPECT_EQ(TakeLog(), "");
}

// One fault empties the whole cell, even if an earlier group was right, as in the first text. In
// the last one each weight fits an int, but their sum of 4,000,000,000 exceeds 2,147,483,647.
TEST_F(CardTablesTest, AWrongCellOfAPoolIsEmptyAndToldOnce) {
    for (const char* ratios :
         {"4:1,1|1001,10", "gold:1,1", "5:1001", "5:1,x", "5:1,-1", "5:1,2000000000;2,2000000000"}) {
        const auto* pool = Load<SummonCSVData>({{{"CardRatio", ratios}, {"Preview", "1,2,3"}}}).Lookup(0);
        // Dics has to be called before the log is checked, as it makes the cell be read;
        // TotalRatio then meets the same failed cell without a second message.
        EXPECT_TRUE(pool->Dics().Empty()) << ratios;
        EXPECT_TRUE(TakeLog().ends_with(fmt::format("col:13 {}\n", ratios)));
        EXPECT_EQ(pool->TotalRatio(), 0);
        EXPECT_EQ(TakeLog(), "");
        EXPECT_TRUE(pool->Previews().empty());
    }
}

TEST_F(CardTablesTest, GrainPrintsFindTheirLevelsAndStars) {
    const auto row = [](int id, const char* position, const char* level, const char* column, const char* cell) {
        return TestRow{
            {"ID", std::to_string(id)}, {"Quality", "4"}, {"Position", position}, {"Level", level}, {column, cell}};
    };
    const auto& levels =
        Load<GrainPrintLevelExpCSVData>({row(1, "2", "1", "Attributes", "0"), row(2, "2", "3", "Attributes", "AP,9"),
                                         row(3, "3", "2", "Attributes", "0")});
    // Two is the number of rows for this quality and position, not their highest level, which is
    // 3.
    EXPECT_EQ(levels.GetGrainPrintQualtyLen(4, 2), 2);
    EXPECT_EQ(levels.GetGrainPrintQualtyLen(2, 4), 0);
    EXPECT_EQ(levels.GetGrainPrintLvExpConf(4, 2, 3)->GetPro().Get(pb::AP), 9);
    EXPECT_EQ(levels.GetGrainPrintLvExpConf(4, 2, 1)->GetPro(), ProBox());
    EXPECT_EQ(TakeLog(), "");

    const auto& stars = Load<GrainPrintStarLevelAttrCSVData>(
        {row(1, "3", "2", "Attribute", "0"), row(2, "2", "3", "Attribute", "AP,1;Luck,2")});
    // The star table takes the level before the position, the level table the other way round;
    // with the two swapped, row 1 would come back. One wrong pair costs the whole box, the valid
    // AP,1 included.
    const auto* star = stars.GetGrainPrintStarLvAttrConf(4, 3, 2);
    EXPECT_EQ(star->ID, 2);
    EXPECT_EQ(star->GetPro(), ProBox());
    EXPECT_TRUE(TakeLog().starts_with("error: <Luck,2> is not an attribute and its value\n"));
}

// The place in LikingItems picks both the picture and the number at the same place in
// LikingAddVal. Gift 105 has no number there, so it adds 0 but keeps its picture. The result only
// tells whether there is a picture: 103 gives false and still adds 5. Item 0 is no gift, although
// the list holds it.
TEST_F(RoleTablesTest, AGiftCountsByItsPlaceInTheList) {
    const auto* role =
        Load<RoleCSVData>({{{"LikingItems", "0;102;103;104;105;106"}, {"LikingAddVal", "50;20;5;-10"}}}).Lookup(0);
    const std::tuple<int, std::string, int> cases[] = {{102, "13_pic_sl_like", 20},
                                                       {103, "", 5},
                                                       {104, "13_pic_sl_dislike", -10},
                                                       {105, "13_pic_sl_dislike", 0},
                                                       {106, "", 0},
                                                       {999, "", 0},
                                                       {0, "", 0}};
    for (const auto& [item, picture, added] : cases) {
        // Both outputs start with stale values, so a case that leaves them untouched fails.
        std::string pic = "old";
        int add = 1;
        EXPECT_EQ(role->GetLikingGradeInfo(item, pic, add), !picture.empty()) << item;
        EXPECT_EQ(std::pair(pic, add), std::pair(picture, added)) << item;
    }
}

TEST_F(RoleTablesTest, TheParametersOfTheUnlockCanBeAskedForInEitherFormFirst) {
    const auto* role = Load<RoleCSVData>({{{"Params", "1,2;3"}}}).Lookup(0);
    EXPECT_EQ(role->ParamInt(), (std::vector<Ints>{{1, 2}, {3}}));
    EXPECT_EQ(role->Param(), (Strings{"1,2", "3"}));
}

// The skills of a role are gathered from all its levels, sorted and without repeats. Skill 23
// stands at levels 5 and 6, and the lower one counts.
TEST_F(RoleTablesTest, SkillsComeWithTheFirstLevelThatListsThem) {
    const auto& levels = Load<RoleLevelAttributeCSVData>({{{"ID", "1"}, {"Level", "1"}, {"Skill", "22,1;21,1;"}},
                                                          {{"ID", "1"}, {"Level", "5"}, {"Skill", "21,2;23,1"}},
                                                          {{"ID", "1"}, {"Level", "6"}, {"Skill", "21,2;23,1"}},
                                                          {{"ID", "2"}, {"Level", "1"}, {"Skill", "31,1"}},
                                                          {{"ID", "2"}, {"Level", "2"}, {"Skill", "32,1;33;;34,2"}}});
    const auto& roles = Load<RoleCSVData>({{{"ID", "1"}}, {{"ID", "2"}}});
    EXPECT_EQ(roles.Lookup(1)->FindSkillList(), (Ints{21, 22, 23}));
    EXPECT_EQ(levels.GetSkillUnlockLevel(23), 5);
    EXPECT_EQ(levels.GetSkillLevelUnlock(21, 2), 5);
    EXPECT_EQ(levels.Lookup("1;5")->SkillMap().at(21).Level, 2);
    EXPECT_EQ(TakeLog(), "");

    // No row raises skill 21 to 3, hence 0. Role 2 is asked only after the check for an empty log,
    // since its second row is faulty: 33 lacks a level, is reported and counts as level 1, while
    // 32 and 34 are still read.
    EXPECT_EQ(levels.GetSkillLevelUnlock(21, 3), 0);
    EXPECT_EQ(roles.Lookup(2)->FindSkillList(), (Ints{31, 32, 33, 34}));
    EXPECT_EQ(levels.GetSkillLevelUnlock(33, 1), 2);
    EXPECT_TRUE(TakeLog().starts_with("error: <33> is not a skill and its level\n"));
}

TEST_F(RoleTablesTest, ARoleSaysOnlyItsOwnLines) {
    const auto& lines = Load<RoleDialogueCSVData>({{{"IDIndex", "1"}, {"ID", "1"}, {"BodyParts", "1"}},
                                                   {{"IDIndex", "2"}, {"ID", "2"}, {"BodyParts", "1"}},
                                                   {{"IDIndex", "3"}, {"ID", "1"}, {"BodyParts", "1"}},
                                                   {{"IDIndex", "4"}, {"ID", "1"}, {"BodyParts", "2"}}});
    // Type 0 admits lines for any body part. The line is used without a check for null, so this
    // may be called only with a type for which role 1 has a line.
    const auto said = [&](int type) {
        std::set<int> ids;
        for (int time = 0; time < 200; ++time) ids.insert(lines.GetRoleDialogue(1, type)->IDIndex);
        return ids;
    };
    EXPECT_EQ(said(1), (std::set{1, 3}));
    EXPECT_EQ(said(0), (std::set{1, 3, 4}));
    EXPECT_FALSE(lines.GetRoleDialogue(2, 2));
    EXPECT_FALSE(lines.GetRoleDialogue(3, 0));
}

// Each talent made here costs 2 points and needs level 5; a 0 in after marks the start of a chain.
TestRow Talent(int id, pb::TalentType type, int after) {
    return {{"ID", std::to_string(id)},
            {"TalentType", std::to_string(type)},
            {"PreTalent", std::to_string(after)},
            {"Talent", "2"},
            {"UnlockLevel", "5"}};
}

TEST_F(RoleTablesTest, TalentsFollowTheirLinksWhateverTheOrderOfTheFile) {
    const auto& talents = Load<TalentCSVData>({Talent(21, pb::TALENT_DEF, 0), Talent(13, pb::TALENT_ATK, 12),
                                               Talent(11, pb::TALENT_ATK, 0), Talent(12, pb::TALENT_ATK, 11),
                                               Talent(32, pb::TALENT_OTHER, 31)});
    EXPECT_EQ(Each(talents.GetTalents(pb::TALENT_ATK), &TalentCSVDataInfo::ID), (Ints{11, 12, 13}));
    // Talent 32 follows 31, which has no row, so this chain has no start and nothing is listed.
    EXPECT_TRUE(talents.GetTalents(pb::TALENT_OTHER).empty());
    EXPECT_TRUE(talents.Lookup(13)->LastTalent());
    EXPECT_FALSE(talents.Lookup(12)->LastTalent());

    // Id 0 asks for the first talent of the type. With the id of a talent the type is not heeded:
    // 11 with TALENT_DEF leads to 12. A last value of 0 stands for null, as no row has that key.
    const std::tuple<int, pb::TalentType, int> cases[] = {{0, pb::TALENT_ATK, 11},
                                                          {0, pb::TALENT_DEF, 21},
                                                          {11, pb::TALENT_DEF, 12},
                                                          {13, pb::TALENT_ATK, 0},
                                                          {-2, pb::TALENT_OTHER, 0}};
    for (const auto& [id, type, next] : cases) EXPECT_EQ(talents.GetNext(id, type), talents.Lookup(next)) << id;
}

// Talent 0 follows 2, and talent 1 follows 0, the same number that marks a start, so the links
// form a ring. The walk must stop when it comes back to a talent already listed.
TEST_F(RoleTablesTest, AChainOfTalentsThatLeadsBackEnds) {
    const auto& talents =
        Load<TalentCSVData>({Talent(1, pb::TALENT_ATK, 0), Talent(2, pb::TALENT_ATK, 1), Talent(0, pb::TALENT_ATK, 2)});
    EXPECT_EQ(Each(talents.GetTalents(pb::TALENT_ATK), &TalentCSVDataInfo::ID), (Ints{1, 2, 0}));
}

TEST_F(RoleTablesTest, ATalentNeedsPointsALevelAndTheOneBeforeIt) {
    const auto& talents = Load<TalentCSVData>({Talent(11, pb::TALENT_ATK, 0), Talent(12, pb::TALENT_ATK, 11)});
    // The fields are points, level and the talents already active. With 11 active only 12 opens;
    // one point or one level less closes it.
    const std::pair<TalentProgress, Ints> cases[] = {
        {{2, 5, {}}, {11}}, {{2, 5, {11}}, {12}}, {{1, 5, {11}}, {}}, {{2, 4, {11}}, {}}, {{2, 5, {11, 12}}, {}}};
    for (const auto& [progress, open] : cases) {
        // The hook keeps its own copy of the progress and is asked again by CanActive, so no table
        // needs loading between the cases.
        talentProgress.Set([given = progress](pb::TalentType) { return given; });
        EXPECT_EQ(Each(talents.FindAll(std::mem_fn(&TalentCSVDataInfo::CanActive)), &TalentCSVDataInfo::ID), open);
    }
}

} // namespace
} // namespace game
