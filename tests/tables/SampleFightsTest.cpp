/*
 * Checks that the rows of the sample game's tables fit together. A test fetches real tables
 * through Sample, which hands back the shared instance of each, and then follows ids from one
 * table into another. Some lookups drop their result, since a missing row shows up in the log that
 * the first test reads at its end. The other tests compare values within a skill row, or between a
 * pool and its cards.
 */
#include "tables/TableTest.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"
#include "tables/cards/Summon.h"
#include "tables/fights/Skill.h"

namespace game {
namespace {

/// What fights and draws take for granted of the sample game, and no link in a header row can say.
class SampleFightsTest : public GameTest {
protected:
    SampleFightsTest() { InstallContent(); }

    template <class Table>
    const Table& Sample() {
        auto& table = Table::Instance();
        bool fetched = false;
        // The callback only notes that the bytes are there. Parsing waits for that note, since
        // loadData is given the name alone and needs the fetched bytes.
        table.fillBytes(table.Name(), [&] { fetched = true; });
        player_.WaitUntil(table.Name(), [&] { return fetched; });
        table.loadData(table.Name());
        // Without rows, the loops of the tests would run zero times and pass without having
        // checked a thing.
        EXPECT_FALSE(table.mDataInfoList().empty()) << table.Name();
        return table;
    }
};

TEST_F(SampleFightsTest, EachCardHasAllItsLevelsAndTwoSkillsWithTheirBoostedVariants) {
    // Plain ids lie strictly between 10,000,000 and 20,000,000. The boosted variant of 10,000,001
    // is therefore 20,000,001, outside the plain range, so the two can never collide.
    constexpr int kBoosted = 10'000'000;
    const auto& skills = Sample<SkillCSVData>();
    const auto& costs = Sample<SkillLvCSVData>();
    const auto& levels = Sample<CardLevelExpCSVData>();
    const auto& attributes = Sample<CardLevelAttributeCSVData>();
    for (const auto* card : Sample<CardCSVData>().GetNomalCard()) {
        for (const auto& level : levels.mDataInfoList())
            attributes.getInfoByID(CompositeKey(card->TmplID, level.Level));

        // Uses are counted in one slot for the odd id and one for the even.
        ASSERT_EQ(card->SkillIds().size(), 2u) << card->TmplID;
        EXPECT_NE(card->SkillIds()[0] % 2, card->SkillIds()[1] % 2) << card->TmplID;
        for (const int id : card->SkillIds()) {
            EXPECT_TRUE(id > kBoosted && id < 2 * kBoosted) << id;
            EXPECT_FALSE(costs.SkillLvs(id).empty()) << id;
            for (const auto* cost : costs.SkillLvs(id))
                for (const int variant : {id, id + kBoosted}) skills.getInfoByID(CompositeKey(variant, cost->Level));
        }
    }
    EXPECT_EQ(TakeLog(), ""); // which names every row that was missing
}

TEST_F(SampleFightsTest, NoSkillHurtsItsOwnSideOrHealsTheOther) {
    for (const auto& skill : Sample<SkillCSVData>().mDataInfoList()) {
        // A process of 3 suits either side. Otherwise "Friend" demands 2 and any other type 1, so
        // a "Friend" skill with 1 fails.
        EXPECT_TRUE(skill.CalcuProcess == 3 || skill.CalcuProcess == (skill.SkillType == "Friend" ? 2 : 1)) << skill.ID;
        EXPECT_EQ(std::ssize(skill.MultiDamage()), skill.InjuriesNum) << skill.ID;
    }
}

TEST_F(SampleFightsTest, PoolsListCardsUnderTheirOwnQuality) {
    const auto& cards = Sample<CardCSVData>();
    for (const auto& pool : Sample<SummonCSVData>().mDataInfoList()) {
        for (const auto& [quality, entries] : pool.Dics()) {
            for (const auto& entry : entries) {
                // The lookup may give null, so the card is tested before its rank is read.
                const auto* card = cards.Lookup(entry.CardId);
                EXPECT_TRUE(card && card->Rank == quality) << "card " << entry.CardId << " in pool " << pool.ID;
            }
        }
    }
}

} // namespace
} // namespace game
