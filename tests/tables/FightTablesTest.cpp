/*
 * Checks the tables behind stages, skills, card sounds and contests, from the share of damage per
 * hit to rewards by rank. Some lookups run through several tables: a stage names teams, a team
 * names enemies, and the enemies carry the elements. Keys that lead nowhere are logged and passed
 * over, so many tests compare the log along with the result.
 */
#include "framework/audio/GameAudioMgr.h"
#include "tables/TableTest.h"
#include "tables/contests/Arena.h"
#include "tables/contests/GuildFight.h"
#include "tables/fights/BattleCardSound.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Skill.h"
#include "tables/fights/Stage.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

using FightTablesTest = GameTest;

// Each hit but the last gets its share cut to four decimals, and the last gets the rest. For 2 in
// 3 hits the share is 0.6666, not 0.6667, and the last takes 2 - 1.3332 = 0.6668. A total of 0
// gives a single share of 1, and a count of hits below 1 gives the whole total at once.
TEST(SkillTest, TheLastHitTakesWhatTheOthersLeave) {
    const std::tuple<float, int, Floats> cases[] = {{0.5f, 2, {0.25f, 0.25f}},
                                                    {1, 3, {0.3333f, 0.3333f, 0.3334f}},
                                                    {2, 3, {0.6666f, 0.6666f, 0.6668f}},
                                                    {1.23456f, 1, {1.2346f}},
                                                    {0, 5, {1}},
                                                    {1.5f, 0, {1.5f}},
                                                    {1.5f, -2, {1.5f}}};
    for (const auto& [total, hits, shares] : cases)
        EXPECT_EQ(SkillCSVDataInfo::multiDamage(total, hits), shares) << total << " in " << hits;
}

// Buffs 1 to 39 have the same numbers as the properties, so a cast from one enum to the other
// gives the property of the same name. A new enumerator in this range has to be added to both.
// Numbers from 40 on are not compared.
TEST_F(FightTablesTest, KindsOfBuffsBelowFortyAreTheAttributesOfTheirNames) {
    for (const auto& [name, kind] : EnumNames(BuffType())) {
        const int number = static_cast<int>(kind);
        if (number > 0 && number < 40) {
            EXPECT_EQ(name, pb::EnumName(static_cast<pb::Property>(number)));
        }
    }
    EXPECT_EQ(static_cast<int>(*Cell<BuffType>("APP")), 47);
    EXPECT_EQ(static_cast<int>(*Cell<BuffType>("Crystal")), 80);
}

// Enemy 1 is reached three times, twice by team 1 and once by team 2, yet Fire is listed once.
// Enemy 9 and team 8 have no rows and cost only their own entry.
TEST_F(FightTablesTest, TheWeakElementsOfAStageAreThoseOfAllEnemiesThatExist) {
    Load<EnemyCSVData>({{{"TmplID", "1"}, {"WeakElemix", "Fire"}}, {{"TmplID", "2"}, {"WeakElemix", "Water"}}});
    Load<EnemyTeamCSVData>({{{"ID", "1"}, {"EnemyIds", "1;9;1"}}, {{"ID", "2"}, {"EnemyIds", "2;1"}}});
    const auto* stage = Load<StageCSVData>({{{"EnemyFormation", "1;8;2"}}}).Lookup(0);
    // Asked twice, while the log below holds each error once: the second call must not search and
    // complain again.
    for (int time = 0; time < 2; ++time) EXPECT_EQ(stage->BossWeakAtkElem(), (std::vector{pb::Fire, pb::Water}));
    EXPECT_EQ(TakeLog(),
              "error: EnemyCSVData can not contains the key 9\n"
              "error: EnemyTeamCSVData can not contains the key 8\n");
}

// Only voices 1 to 4 and effects 1 to 8 exist. A number outside gives an empty text without a
// message, even where the row has a column for it, as with effSound09. An unknown model, in
// contrast, is logged.
TEST_F(FightTablesTest, AModelHasFourVoicesAndEightEffects) {
    using enum cvSoundType;
    const auto& sounds = Load<BattleCardSoundCSVData>({{{"ModelID", "owl"},
                                                        {"cvSound04", "hoot"},
                                                        {"effSound01", "flap"},
                                                        {"effSound08", "dive"},
                                                        {"effSound09", "land"}}});
    EXPECT_EQ(sounds.GetCVSound("owl", Fourth), "hoot");
    EXPECT_EQ(sounds.GetCVSound("owl", Fifth), "");
    EXPECT_EQ(sounds.GetCVEffSound("owl", None), "");
    EXPECT_EQ(sounds.GetCVEffSound("owl", Eighth), "dive");
    EXPECT_EQ(sounds.GetCVEffSound("owl", Ninth), "");
    EXPECT_EQ(TakeLog(), "");
    EXPECT_EQ(sounds.GetCVSound("cat", First), "");
    EXPECT_EQ(TakeLog(), "error: BattleCardSoundCSVData can not contains the key cat\n");
}

TEST_F(FightTablesTest, OnlyAVoiceThatIsNamedIsLookedFor) {
    Strings asked;
    // Stands in for the search of a sound's bundle and notes each name it is asked for. Of the six
    // calls below, only the first voice and the second effect have a name, so the search must run
    // just twice.
    bundleOfSound.Set([&](std::string_view name) {
        asked.emplace_back(name);
        return "";
    });
    const auto& sounds =
        Load<BattleCardSoundCSVData>({{{"ModelID", "owl"}, {"cvSound01", "hoot"}, {"effSound02", "flap"}}});
    for (const auto type : {cvSoundType::First, cvSoundType::Second, cvSoundType::Tenth}) {
        sounds.PlayCVSound("owl", type);
        sounds.PlayCVEffSound("owl", type);
    }
    EXPECT_EQ(asked, (Strings{"hoot", "flap"}));
}

// The result has two entries or none, so callers need to check only for emptiness before they use
// both ends. "1000;many" must not leave a lone 1000.
TEST_F(FightTablesTest, AGradeOfTheArenaHasBothEndsOrNone) {
    const std::pair<const char*, Ints> cases[] = {{"0;999", {0, 999}}, {"1000;many", {}}, {"1000", {}}, {"", {}}};
    for (const auto& [score, ends] : cases) {
        EXPECT_EQ(Load<BattleCloudDanLevelCSVData>({{{"Score", score}}}).Lookup(0)->ScoreLimit(), ends);
        // A message is due exactly when the ends are missing, which includes an empty cell.
        EXPECT_EQ(TakeLog().empty(), !ends.empty()) << score;
    }
}

// Guild rewards are keyed by the text of their range and fort rewards by a number, but both are
// read through IRank. The reward "1,2,50" means kind 1, id 2 and a count of 50.
TEST_F(FightTablesTest, RewardsByRankAreFoundByTheirRangeOrByTheirId) {
    const auto& guild = Load<GuildFightRewardCSVData>({{{"RankRange", "4;10"}, {"Rewards", "1,2,50"}}});
    EXPECT_EQ(As<IRank>(guild.getInfoByID("4;10"))->ImmediateRewards, Resource().AddSpecail(2, 50));
    const auto& forts = Load<FortRankCSVData>({{{"ID", "3"}, {"RankRange", "1"}}});
    EXPECT_EQ(As<IRank>(forts.getInfoByID(3))->range, "1");
}

// Cutting the key before translating it would give one hint instead of two. The semicolon at the
// end adds no empty hint.
TEST_F(FightTablesTest, HintsAreCutFromTheTextAndNotFromItsKey) {
    Load<LocalizationCSVData>({{{"ID", "HINTS"}, {"LocalTxt", "Heal;Fire;"}}});
    EXPECT_EQ(Load<GuildFightMissionCSVData>({{{"Recomand", "HINTS"}}}).Lookup(0)->RecomandStr(),
              (Strings{"Heal", "Fire"}));
}

} // namespace
} // namespace game
