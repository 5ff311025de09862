/*
 * Sets up a small fight from made-up rows and drives it. Before the start, Card, Enemy and Role
 * write the same ids to two places, the table rows and init_, the message that starts the fight; a
 * skill or unit whose ids differ there wouldn't be found. Start loads the rows, hands init_ to the
 * board and starts the battle. The other methods act on the running fight and step the engine
 * until a condition holds, often that won_ has a value, which the event of the battle's end sets.
 */
#include "battle/FightTest.h"

#include "battle/BattlePorts.h"
#include "battle/BattleUtil.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/HeadlessBattleView.h"
#include "engine/files/Files.h"
#include "framework/util/Chance.h"
#include "tables/cards/Card.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "tables/roles/Role.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

using std::to_string;

template <class Map>
Map Or(Map given, Map defaults) {
    // merge takes over just the keys that are missing, so what the test gives wins: {AP 1000} with
    // the defaults {AP 100, Hit 10000} becomes {AP 1000, Hit 10000}.
    given.merge(defaults);
    return given;
}

void Add(google::protobuf::RepeatedPtrField<pb::MsgProperty>* list, const std::map<pb::Property, float>& attributes) {
    for (const auto& [property, value] : attributes) {
        auto& entry = *list->Add();
        entry.set_property(property);
        entry.set_value(value);
    }
}

template <class Fighter>
pb::MsgFightSkill& AddSkill(Fighter& fighter, int id) {
    auto& skill = *fighter.add_skill();
    skill.set_skill_id(id);
    // Has to match the Level cell that Skill fills in by default.
    skill.set_level(1);
    return skill;
}

/// Keeps the result, since there is no server.
struct QuietView : HeadlessBattleView {
    void OnBattleOver(bool) override {}
};

bool InPlayersRound() { return Board().FightStart && Board().CurCamp == eCamp::Player; }

} // namespace

FightTest::FightTest()
    : constants_{{"APR", "5"},    {"BAP", "500"},       {"RPC", "10"},
                 {"RDAC", "1.5"}, {"COMBO_TIMES", "1"}, {"DamageLimit", "1000"}} {
    MiscUtil::SeedRandom(1);
    guideBoost.Set([] { return 1; });
    for (const std::string tree : {"Assets/BehaviorTree/Monst.xml", "Assets/BehaviorTree/Player.xml"})
        files::Write(files::Persistent(tree), files::Read(files::Packaged(tree)));
    init_.set_fight_id(77);
    init_.set_stage_id(1);
    // Adds the first wave. Enemy writes to the last wave, so there has to be one.
    NextWave();
    Team({{pb::MaxHP, kFullHealth}, {pb::HP, kFullHealth}, {pb::MaxAp, 10}, {pb::CurAp, 10}});
    EventManager::Instance().RegisterEventMsg(msg::MgrToUI_BattleOver, &won_,
                                              [this](const Event& event) { won_ = event.Data<bool>(); });
}

void FightTest::Buff(int id, TestRow row) {
    buffs_.push_back(Or(std::move(row), {{"ID", to_string(id)},
                                         {"TriggerRate", "10000"},
                                         {"Stack", "1"},
                                         {"StackNumber", "1"},
                                         {"EffectiveType", "2"},
                                         {"Target", "self"}}));
}

void FightTest::Card(Attributes attributes, TestRow upperSkill, TestRow lowerSkill, TestRow row) {
    // The first card is 1001 with the skills 10000011 and 10000012, the second 1002 with 10000021
    // and 10000022.
    const int pos = init_.atker().cart_units_size() + 1, id = 1000 + pos, upper = kBoostedOffset + 10 * pos + 1;
    cards_.push_back(
        Or(std::move(row), {{"TmplID", to_string(id)}, {"Skill", fmt::format("{};{}", upper, upper + 1)}}));
    auto& unit = *init_.mutable_atker()->add_cart_units();
    unit.set_uid(pos);
    auto& card = *unit.mutable_card_fighter();
    card.set_card_id(id);
    card.set_pos(pos);
    Add(card.mutable_property(), Or(std::move(attributes), {{pb::AP, 100}, {pb::Hit, 10000}}));
    for (const int skillId : {upper, upper + 1}) {
        // A skill and its twin get the same cells, so a test sees no difference when the other one
        // is used.
        for (const int variant : {skillId, PartnerSkillId(skillId)})
            Skill(variant, skillId == upper ? upperSkill : lowerSkill);
        auto& up = *AddSkill(card, skillId).mutable_up();
        up.mutable_normal()->Resize(2, 0);
        up.mutable_boost()->Resize(2, 0);
    }
}

void FightTest::Enemy(Attributes attributes, std::vector<TestRow> skills, TestRow row) {
    // The count is taken before the skills are moved away; the order of these two declarations
    // matters.
    const int skillCount = static_cast<int>(skills.size()), id = EnemyRow(std::move(skills), std::move(row));
    auto& wave = *init_.mutable_defenr()->mutable_turn()->rbegin();
    auto& unit = *wave.add_unit();
    unit.set_uid(id);
    auto& enemy = *unit.mutable_monster_fighter();
    enemy.set_enemy_id(id);
    enemy.set_pos(wave.unit_size());
    attributes = Or(std::move(attributes), {{pb::MaxHP, kFullHealth}, {pb::AP, 100}, {pb::Hit, 10000}});
    // Full health unless HP is given. It can't be among the defaults above, because it depends on
    // the merged MaxHP: {MaxHP 1000} starts with 1000, {HP 1000} with 1000 of 10000.
    attributes.emplace(pb::HP, attributes[pb::MaxHP]);
    Add(enemy.mutable_property(), attributes);
    // The same numbering as in EnemyRow: enemy 2001 has the skills 200100, 200101 and so on.
    for (int i = 0; i < skillCount; ++i) AddSkill(enemy, 100 * id + i);
}

int FightTest::EnemyRow(std::vector<TestRow> skills, TestRow row) {
    const int id = 2001 + static_cast<int>(enemies_.size());
    Ints skillIds;
    for (auto& skill : skills)
        Skill(skillIds.emplace_back(100 * id + static_cast<int>(skillIds.size())), std::move(skill));
    enemies_.push_back(
        Or(std::move(row), {{"TmplID", to_string(id)},
                            {"Type", "1"},
                            {"MaxHP", to_string(kFullHealth)},
                            {"AP", "100"},
                            {"Hit", "10000"},
                            {"Skill", skillIds.empty() ? "0" : fmt::to_string(fmt::join(skillIds, ";"))}}));
    return id;
}

void FightTest::Role(std::vector<TestRow> skills, Attributes attributes) {
    auto& unit = *init_.mutable_atker()->mutable_role_unit();
    unit.set_uid(99);
    auto& role = *unit.mutable_role_fighter();
    role.set_role_id(1);
    Add(role.mutable_property(), Or(std::move(attributes), {{pb::AP, 100}, {pb::Hit, 10000}}));
    for (int id = 901; auto& skill : skills) Skill(AddSkill(role, id++).skill_id(), std::move(skill));
}

// Appends and replaces nothing. The constructor has already added full values, so a test's own
// entry stands behind them in the list; the tests rely on the later one to count.
void FightTest::Team(const Attributes& attributes) { Add(init_.mutable_atker()->mutable_player_pros(), attributes); }

void FightTest::LoadTables() {
    std::vector<TestRow> constants;
    for (const auto& [key, value] : constants_) constants.push_back({{"Key", key}, {"Value", value}});
    LoadRows(DiscreteCSVData::Instance(), constants);
    LoadRows(SkillCSVData::Instance(), skills_);
    LoadRows(BuffCSVData::Instance(), buffs_);
    LoadRows(CardCSVData::Instance(), cards_);
    LoadRows(EnemyCSVData::Instance(), enemies_);
    Load<RoleCSVData>({{{"ID", "1"}}});
    Load<StageCSVData>({stage_});
    Load<SceneResCSVData>({{{"StageRes", "field"}}});
}

void FightTest::Start(std::unique_ptr<BattleView> view) {
    LoadTables();
    // A failed ASSERT leaves just this method. Begin still goes on to wait after it.
    ASSERT_TRUE(Board().ReceivBattleInfo(init_)) << TakeLog();
    // A fight played earlier in the same test may have left its verdict, which would end the waits
    // at once.
    won_.reset();
    Battle().Init(view ? std::move(view) : std::make_unique<QuietView>());
    Battle().StartBattle();
}

void FightTest::Begin(std::unique_ptr<BattleView> view) {
    Start(std::move(view));
    StepUntil([this] { return InPlayersRound() || won_; });
}

void FightTest::Begin(eBattleOperation operation) {
    Board().CurOperation = operation;
    Begin();
}

// Asks before the first step, so no time passes if it's already true. The limit of 5000 frames is
// 500 seconds of the game. After a failure it returns, and the caller goes on with the condition
// unmet.
void FightTest::StepUntil(const std::function<bool()>& done) {
    for (int frame = 0; !done(); ++frame) {
        ASSERT_LT(frame, 5000) << "the fight hangs in phase " << static_cast<int>(Phase()) << '\n' << TakeLog();
        engine_.Step(0.1);
    }
}

// The card must have this skill: GetSkill gives null for one that the board left out.
void FightTest::Play(CardDataEx& card, bool upper) { Play(*card.GetSkill(upper)); }

void FightTest::Play(SkillDataEx& skill) {
    skill.Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(skill);
    StepUntil([] { return Battle().SkillPlayer().IsEnd(); });
}

void FightTest::EndTurn() {
    if (InPlayersRound()) PostBattleEvent(msg::MgrToState_EndTurn);
    // Without this first wait the second one would be content with the round that is just ending.
    StepUntil([] { return !InPlayersRound(); });
    StepUntil([this] { return InPlayersRound() || won_; });
}

bool FightTest::FightToTheEnd() {
    Board().CurOperation = eBattleOperation::Auto;
    PostBattleEvent(msg::MgrToState_AutoFight);
    StepUntil([this] { return won_.has_value(); });
    // Still empty when StepUntil has given up; this then reports a lost fight instead of throwing.
    return won_.value_or(false);
}

CardDataEx& FightTest::CardAt(int pos) { return *Battle().CardData.at(pos - 1); }

EnemyDataEx& FightTest::EnemyAt(int pos) {
    const auto wave = Battle().GetCurWellenEnemy();
    // Searches from the back, because a summoned enemy can take the position of a dead one and
    // stands later in the list.
    const auto found = std::find_if(wave.rbegin(), wave.rend(), [pos](const auto* enemy) { return enemy->Pos == pos; });
    if (found == wave.rend()) throw std::out_of_range("no enemy has stood there");
    return **found;
}

void FightTest::Skill(int id, TestRow row) {
    skills_.push_back(Or(std::move(row), {{"ID", to_string(id)},
                                          {"Level", "1"},
                                          {"SkillType", "Enemy"},
                                          {"AP", "1"},
                                          {"TargetCount", "1"},
                                          {"DmgType", "Common"},
                                          {"InjuriesNum", "1"},
                                          {"MultiDmg", "1"},
                                          {"CalcuProcess", "1"},
                                          {"SkillUseType", "1"}}));
}

} // namespace game
