/*
 * Checks which asset bundles stay loaded for a fight. FreshBattleInfo goes from the stage and the
 * enemies through the sound, skill and effect tables to bundle names, and the tests ask for each
 * known name whether it is kept. The rows set up in the constructor are linked by id, so a changed
 * id breaks the chain behind it.
 */
#include "battle/BattlePreload.h"
#include "framework/assets/AssetPreLoadUtil.h"
#include "tables/TableTest.h"
#include "tables/fights/BattleCardSound.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Skill.h"
#include "tables/fights/Stage.h"

namespace game {
namespace {

using DynamicAssetPreLoadUtil::FreshBattleInfo;

class BattlePreloadTest : public GameTest {
protected:
    BattlePreloadTest() {
        Load<SceneResCSVData>(
            {{{"StageRes", "Hill"}, {"BundleStageRes", "hill"}, {"BundleEffectsRes", "rain"}, {"JumpEffect", "9"}}});
        Load<EnemyCSVData>({{{"TmplID", "1"}, {"ModelID", "wolf"}}});
        Load<BattleCardSoundCSVData>({{{"ModelID", "wolf"}, {"bundleName", "howl"}}});
        Load<SkillCSVData>({{{"ID", "5"}, {"Level", "1"}, {"AtkEffect", "6"}}});
        // Effect 6 is a sequence: its parts are kept instead of its own bundle. It names itself
        // and is named again by part 8, so following SeqID has to end despite the circle.
        Load<CardEffPointCSVData>({{{"ID", "6"}, {"SeqID", "7,8;6"}, {"Bundle", "sequence"}},
                                   {{"ID", "7"}, {"Bundle", "bite"}, {"CameraBoneBundle", "shake"}},
                                   {{"ID", "8"}, {"SeqID", "6"}},
                                   {{"ID", "9"}, {"Bundle", "dust"}}});
    }

    void AddMonster(int enemy, int skill) {
        auto& monster = *enemies_.add_turn()->add_unit()->mutable_monster_fighter();
        monster.set_enemy_id(enemy);
        monster.add_skill()->set_skill_id(skill);
        monster.mutable_skill(0)->set_level(1);
    }
    static Strings Kept() {
        // The result follows the order of this list, not the order of loading.
        Strings kept{"0", "hill", "rain", "dust", "howl", "sequence", "bite", "shake"};
        std::erase_if(kept, std::not_fn(AssetPreLoadUtil::CheckBundleKeep));
        return kept;
    }

    pb::MsgDefenrFormation enemies_;
};

TEST_F(BattlePreloadTest, AFightKeepsWhatItsStageAndEnemiesNeedUntilTheNextOne) {
    const auto* hill = SceneResCSVData::Instance().getInfoByID("Hill");
    AddMonster(1, 5);
    FreshBattleInfo(hill, enemies_);
    EXPECT_EQ(Kept(), (Strings{"hill", "dust", "howl", "bite", "shake"}));
    // The same stage without enemies: what the wolf needed is released, the stage's bundles
    // remain.
    FreshBattleInfo(hill, {});
    EXPECT_EQ(Kept(), (Strings{"hill", "dust"}));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(BattlePreloadTest, WhatTheTablesLackCostsOnlyItself) {
    // Three gaps: a unit without a monster, an enemy without a row and a skill without a row.
    // Enemy 2 still brings in the effects of skill 5, and enemy 1 its sound.
    enemies_.add_turn()->add_unit();
    AddMonster(2, 5);
    AddMonster(1, 4);
    FreshBattleInfo(nullptr, enemies_);
    EXPECT_EQ(Kept(), (Strings{"howl", "bite", "shake"}));
    EXPECT_EQ(TakeLog(),
              "error: EnemyCSVData can not contains the key 2\n"
              "error: SkillCSVData can not contains the key 4;1\n"
              "error: PreLoadSkill Error : skill 4, lv 1\n");
}

} // namespace
} // namespace game
