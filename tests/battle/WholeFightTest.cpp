#include <iostream>
#include <sstream>

#include "GameTest.h"
#include "battle/BattleManager.h"
#include "battle/FightDriver.h"
#include "battle/stage/SkillPerformance.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"
#include "tables/fights/Stage.h"

namespace game {
namespace {

/// Takes its time for everything, as animations do, so that skills overlap.
class PacedView final : public FightDriver::View {
    struct Figure final : UnitView {
        void OnEnter(Action done) override { Battle().DelayTimeAction(std::move(done), 0.7f); }
        void OnSkill(std::shared_ptr<SkillPerformance> performance) override {
            Battle().StartRoutine(Play(performance));
        }
        static Routine Play(std::shared_ptr<SkillPerformance> performance) {
            for (int hit = 0; hit < performance->Hits(); ++hit) {
                co_await Seconds(0.4f);
                performance->Atk();
            }
            co_await Seconds(0.3f);
            performance->SkillOver();
            co_await Seconds(0.5f);
            performance->EventOver();
        }
    };

    std::unique_ptr<UnitView> MakeFigure(EntityTemplateEx&) override { return std::make_unique<Figure>(); }
    void PlayCutin(SkillDataEx& skill) override {
        Battle().DelayTimeAction([this, &skill] { View::PlayCutin(skill); }, 1.5f);
    }
};

class SampleFightTest : public GameTest {
protected:
    SampleFightTest() {
        ConnectTables();
        InstallContent();
        CsvDataManager::Instance().LoadAll();
    }

    static int Wins(int stage, const FightDriver::Team& team, int fights) {
        const auto init = FightDriver::InitOf(stage, team);
        int wins = 0;
        for (int seed = 0; seed < fights; ++seed) wins += FightDriver::Run(init, {.seed = std::uint64_t(seed)}).won;
        return wins;
    }
};

int Asked(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::stoi(text) : otherwise;
}

TEST_F(SampleFightTest, AFightIsTold) {
    std::ostringstream story;
    const auto init =
        FightDriver::InitOf(FightDriver::StageOf(Asked("MISSION", 10010002)), {.level = Asked("LEVEL", 2)});
    const auto outcome = FightDriver::Run(init, {.seed = std::uint64_t(Asked("SEED", 1)), .story = &story});
    if (std::getenv("MISSION")) std::cout << story.str();
    for (const char* line : {"wave 1\n  turn 1: ", "    card 1001 at 1 plays ", outcome.won ? "\nwon\n" : "\nlost\n"})
        EXPECT_NE(story.str().find(line), std::string::npos) << line;
}

TEST_F(SampleFightTest, EveryStageAndEveryCardFightsToTheEndAndTheRecordAddsUp) {
    int first = 0;
    for (const auto& stage : StageCSVData::Instance().mDataInfoList()) {
        if (stage.EnemyFormationInts().empty()) continue; // only a backdrop
        for (const bool paced : {false, true}) {
            SCOPED_TRACE(fmt::format("stage {}, paced {}", stage.ID, paced));
            FightDriver::Team team{.level = 1 + first % 12, .cards = {}, .role = 1 + first % 3};
            for (int i = 0; i < 5; ++i) team.cards.push_back(1001 + (first + 3 * i) % 20);
            ++first;
            const auto [won, record] = FightDriver::Run(
                FightDriver::InitOf(stage.ID, team),
                {.view = paced ? std::make_unique<PacedView>() : nullptr, .frameSeconds = paced ? 0.1 : 1});

            EXPECT_EQ(TakeLog(), "");
            EXPECT_EQ(won, std::ranges::all_of(record.enemy_record(), [](auto& enemy) { return enemy.cur_hp() == 0; }));
            EXPECT_EQ(record.atker_hp().huihe_hp_size(), record.turn());
            EXPECT_LE(record.low_hp(), Board().CurShowHP);
            EXPECT_TRUE(won || Board().CurShowHP == 0 || Board().Turn == BattleDataBorad::MAX_TURN);
        }
    }
}

TEST_F(SampleFightTest, TheSeedAloneDecidesTheRecord) {
    const auto init = FightDriver::InitOf(3012, {.level = 10, .cards = {1001, 1006, 1010, 1013, 1017, 1020}});
    const auto fight = [&](std::uint64_t seed) {
        return FightDriver::Run(init, {.seed = seed}).record.ShortDebugString();
    };
    const std::string first = fight(5);
    EXPECT_NE(fight(6), first);
    EXPECT_EQ(fight(5), first);
}

TEST_F(SampleFightTest, TheStoryCanBeWonAtItsLevelsAndNotFarBelow) {
    for (int level = 1; level <= 12; ++level) {
        FightDriver::Team team{.level = level};
        if (level > 6) team.cards.insert(team.cards.end(), {1007, 1008});
        EXPECT_GE(Wins(3000 + level, team, 4), 1) << "stage " << 3000 + level;
    }
    EXPECT_EQ(Wins(3012, {.level = 1}, 4), 0);
}

} // namespace
} // namespace game
