#pragma once
#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/phases/BattleStateMachine.h"
#include "battle/stage/BattleView.h"
#include "tables/TableTest.h"

namespace game {

/// A small fight of made-up rows:
///
///     Buff(7, {{"Attribute", "Stun"}, {"Target", "target"}});
///     Card({{pb::AP, 1000}}, {{"Buff", "7"}});
///     Enemy({{pb::DP, 200}});
///     Begin();
///     Play(CardAt(1));
///     EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 800);
///
/// Unless a test says otherwise, everybody has 100 attack, no defence and always hits; each enemy and the side of the
/// cards have kFullHealth; a skill costs 1 and strikes one target once with the whole attack; a buff always lands and
/// acts after the hits; nobody is boosted, and no combo counts. The player has 10 action points and plays by hand.
class FightTest : public GameTest {
protected:
    static constexpr int kFullHealth = 10000;
    using Attributes = std::map<pb::Property, float>;

    FightTest();

    // --- Before Begin. Each gives the cells or attributes that differ ------------------------------------------------

    void Buff(int id, TestRow row);
    void Constant(const std::string& key, const std::string& value) { constants_[key] = value; }
    /// At the next position. Its skills are 10000001 + 10 * position and the next; each has a boosted twin.
    void Card(Attributes attributes = {}, TestRow upperSkill = {}, TestRow lowerSkill = {}, TestRow row = {});
    /// At the next position of the last wave. Their ids count from 2001, those of their skills from 100 times that.
    void Enemy(Attributes attributes = {}, std::vector<TestRow> skills = {{}}, TestRow row = {});
    /// Adds an enemy that only comes when it is summoned, with the attributes of its row. Returns its id.
    int EnemyRow(std::vector<TestRow> skills = {{}}, TestRow row = {});
    void NextWave() { init_.mutable_defenr()->add_turn(); }
    void Role(std::vector<TestRow> skills, Attributes attributes = {});
    void Team(const Attributes& attributes);

    /// What the server sends. Changes count until Begin.
    pb::S2CNotifyPveBattleInit init_;
    TestRow stage_{{"ID", "1"}, {"StageRes", "field"}};

    // --- The fight ---------------------------------------------------------------------------------------------------

    virtual void LoadTables();
    /// Loads the tables and starts the fight, by default with a headless view. No frame passes.
    void Start(std::unique_ptr<BattleView> view = {});
    /// Starts the fight and goes on to the first round of the player.
    void Begin(std::unique_ptr<BattleView> view = {});
    void Begin(eBattleOperation operation);

    /// Lets time pass. The test fails when it never comes true.
    void StepUntil(const std::function<bool()>& done);
    /// Plays a skill by hand, until all that it sets off has come to rest.
    void Play(CardDataEx& card, bool upper = true);
    void Play(SkillDataEx& skill);
    /// Lets the enemies have their round, and goes on to the player's next one or to the end of the fight.
    void EndTurn();
    /// Tells whether it was won.
    bool FightToTheEnd();

    static BattleStatePhase Phase() { return Battle().StateMachine().Phase(); }
    static CardDataEx& CardAt(int pos);
    /// The last one of this wave that stood there, dead or alive.
    static EnemyDataEx& EnemyAt(int pos);

    /// Once the screens were told.
    std::optional<bool> won_;

private:
    void Skill(int id, TestRow row);

    std::map<std::string, std::string> constants_;
    std::vector<TestRow> skills_, buffs_, cards_, enemies_;
};

} // namespace game
