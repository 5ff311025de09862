#include "battle/FightDriver.h"

#include <ostream>

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/phases/BattleStateMachine.h"
#include "battle/record/BattleResultManager.h"
#include "battle/stage/ShownHealth.h"
#include "battle/stage/SkillPerformance.h"
#include "framework/util/Chance.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"
#include "tables/contests/GuildFight.h"
#include "tables/contests/WorldBoss.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "tables/maze/Maze.h"
#include "tables/missions/ActivityMission.h"
#include "tables/missions/Dungeon.h"
#include "tables/missions/EventMission.h"
#include "tables/missions/SandTable.h"
#include "tables/roles/Role.h"

namespace game::FightDriver {
namespace {

/// Three waves of thirty turns take a fraction of it.
constexpr double kLongestFight = 7200;

template <class Table>
const auto& RowOf(auto key) {
    const auto* row = Table::Instance().Lookup(key);
    if (!row) throw std::invalid_argument(fmt::format("{} has no row {}", Table::Instance().Name(), key));
    return *row;
}

template <class... Tables>
int StageIn(int missionId) {
    int stage = missionId;
    const auto look = [&](const auto* mission) { return mission && (stage = mission->StageId); };
    (look(Tables::Instance().Lookup(missionId)) || ...);
    return stage;
}

void Add(google::protobuf::RepeatedPtrField<pb::MsgProperty>* list,
         std::initializer_list<std::pair<pb::Property, int>> values) {
    for (const auto& [property, value] : values) {
        auto& entry = *list->Add();
        entry.set_property(property);
        entry.set_value(static_cast<float>(value));
    }
}

pb::MsgFightSkill& AddSkill(auto& fighter, int id, int level) {
    auto& skill = *fighter.add_skill();
    skill.set_skill_id(id);
    skill.set_level(level);
    return skill;
}

// The cards share their health and defence with the role, and each has its attack, hit and evasion on top of its own.
void AddTeam(pb::MsgAtkerFormation& side, const Team& team, int initialAp) {
    const auto& role = RowOf<RoleLevelAttributeCSVData>(CompositeKey(team.role, team.level / 3));
    side.mutable_role_unit()->set_uid(100);
    auto& leader = *side.mutable_role_unit()->mutable_role_fighter();
    leader.set_role_id(team.role);
    Add(leader.mutable_property(), {{pb::AP, role.AP}, {pb::Hit, role.Hit}});
    for (const auto& skill : role.Skills()) AddSkill(leader, skill.SkillId, skill.Level);

    int health = role.MaxHP, defence = role.DP;
    for (const int id : team.cards) {
        const auto& own = RowOf<CardLevelAttributeCSVData>(CompositeKey(id, team.level));
        health += own.MaxHP;
        defence += own.DP;
        auto& unit = *side.add_cart_units();
        unit.set_uid(side.cart_units_size());
        auto& card = *unit.mutable_card_fighter();
        card.set_card_id(id);
        card.set_pos(side.cart_units_size());
        Add(card.mutable_property(), {{pb::AP, own.AP + role.AP},
                                      {pb::Hit, own.Hit + role.Hit},
                                      {pb::Ev, own.Ev + role.Ev},
                                      {pb::Boost, role.Boost}});
        for (const int skill : RowOf<CardCSVData>(id).SkillIds()) {
            auto& up = *AddSkill(card, skill, 1).mutable_up();
            up.mutable_normal()->Resize(2, 0);
            up.mutable_boost()->Resize(2, 0);
        }
    }
    Add(side.mutable_player_pros(),
        {{pb::MaxHP, health}, {pb::HP, health}, {pb::DP, defence}, {pb::MaxAp, 10}, {pb::CurAp, initialAp}});
}

void AddWave(pb::MsgTurn& wave, const EnemyTeamCSVDataInfo& team, int firstUid) {
    const auto positions = Split(team.Positions, ";");
    for (size_t i = 0; i < team.EnemyIdsInts().size(); ++i) {
        const auto& row = RowOf<EnemyCSVData>(team.EnemyIdsInts()[i]);
        auto& unit = *wave.add_unit();
        unit.set_uid(firstUid + static_cast<int>(i));
        auto& enemy = *unit.mutable_monster_fighter();
        enemy.set_enemy_id(row.TmplID);
        enemy.set_pos(ParseNumber<int>(positions.at(i)).value());
        Add(enemy.mutable_property(), {{pb::MaxHP, row.MaxHP},
                                       {pb::HP, row.MaxHP},
                                       {pb::AP, row.AP},
                                       {pb::DP, row.DP},
                                       {pb::CP, row.CP},
                                       {pb::Hit, row.Hit},
                                       {pb::Ev, row.Ev}});
        for (const int skill : row.SkillInts()) AddSkill(enemy, skill, 1);
    }
}

std::string NameOf(const EntityTemplateEx& unit) {
    if (unit.IsRole()) return "the role";
    return fmt::format("{} {} at {}", unit.IsEnemy() ? "enemy" : "card", unit.ID, unit.Pos);
}

/// Listens for as long as it lives.
class Teller : public std::enable_shared_from_this<Teller> {
public:
    explicit Teller(std::ostream& story) : story_(story) {}

    void Listen() {
        On(msg::MgrToUI_UpdateWellen, [](const Event& event) { return fmt::format("wave {}", event.Data<int>()); });
        On(msg::MgrToData_TurnTime, [](const Event&) {
            return fmt::format("  turn {}: {} health, {} action points", Board().Turn.Value(), Board().CurTotalHP,
                               Board().CurAp);
        });
        On(msg::MgrToData_PlayerHurt,
           [this](const Event& event) { return Change("the cards", event.Data<int>(), Board().CurShowHP); });
        On(msg::MgrToUI_UpdateEnemyHp, [this](const Event& event) {
            const auto& change = event.Data<EnemyPosToHp>();
            const auto* enemy = Battle().UnitAt(eCamp::Enemy, change.pos);
            return enemy ? Change(NameOf(*enemy), change.Hp, enemy->curShowHp) : "";
        });
        On(msg::MgrToUI_AddBuffIcon, [this](const Event& event) { return Buff(event, "gains"); });
        On(msg::MgrToUI_RemoveBuffIcon, [this](const Event& event) { return Buff(event, "loses"); });
    }

private:
    void On(std::string_view name, std::function<std::string(const Event&)> line) {
        EventManager::Instance().RegisterEventMsg(name, this, [this, line = std::move(line)](const Event& event) {
            if (const auto text = line(event); !text.empty()) story_ << text << '\n';
        });
    }

    std::string Change(const std::string& who, int change, int left) {
        return change == 0 ? "" : fmt::format("{}      {} {:+} = {}", NewSkills(), who, change, left);
    }
    std::string Buff(const Event& event, std::string_view verb) {
        const auto& buff = *event.Data<BuffPtr>();
        return fmt::format("{}      {} {} {}", NewSkills(), NameOf(*buff._EffectEntity), verb, buff.buffInfo.Name);
    }

    /// Those that are playing and haven't been named yet.
    std::string NewSkills() {
        auto units = Battle().UnitsOf(Board().CurCamp);
        if (Battle().RoleData) units.push_back(Battle().RoleData);
        std::string lines;
        for (const auto* unit : units)
            if (unit->Performing && told_.insert(unit->Performing).second)
                lines +=
                    fmt::format("    {} plays {}\n", NameOf(*unit), unit->Performing->Skill().SkillData.Name.Text());
        return lines;
    }

    std::ostream& story_;
    std::set<std::shared_ptr<SkillPerformance>> told_;
};

} // namespace

int StageOf(int missionId) {
    return StageIn<SandTableMissionCSVData, DailyMissionCSVData, ExpMissionCSVData, LineDungeonCSVData,
                   EventMissionCSVData, HideMissionCSVData, ExploreEventMissionCSVData, ActivitySandTableMissionCSVData,
                   ActivityTrialMissionCSVData, ActivityTrialMission2CSVData, ActivityBossMissionCSVData,
                   MarzeMissionCSVData, WorldBossMissionCSVData, GuildFightMissionCSVData>(missionId);
}

pb::S2CNotifyPveBattleInit InitOf(int stageId, const Team& team) {
    const auto& stage = RowOf<StageCSVData>(stageId);
    pb::S2CNotifyPveBattleInit init;
    init.set_fight_id(1);
    init.set_stage_id(stageId);
    AddTeam(*init.mutable_atker(), team, stage.InitialAP);
    auto& enemies = *init.mutable_defenr();
    for (const int wave : stage.EnemyFormationInts()) {
        const int firstUid = 1000 * (enemies.turn_size() + 1);
        AddWave(*enemies.add_turn(), RowOf<EnemyTeamCSVData>(wave), firstUid);
    }
    return init;
}

Outcome Run(const pb::S2CNotifyPveBattleInit& init, Options options) {
    MiscUtil::SeedRandom(options.seed);
    if (!Board().ReceivBattleInfo(init)) throw std::invalid_argument("the fight is refused");
    Board().CurOperation = eBattleOperation::Auto;

    struct Verdict : std::enable_shared_from_this<Verdict> {
        std::optional<bool> won;
    };
    const auto verdict = std::make_shared<Verdict>();
    EventManager::Instance().RegisterEventMsg(msg::MgrToUI_BattleOver, verdict.get(),
                                              [&won = verdict->won](const Event& event) { won = event.Data<bool>(); });
    const auto teller = options.story ? std::make_shared<Teller>(*options.story) : nullptr;
    if (teller) teller->Listen();

    Battle().Init(options.view ? std::move(options.view) : std::make_unique<View>());
    Battle().StartBattle();
    for (double seconds = 0; !verdict->won; seconds += options.frameSeconds) {
        if (seconds > kLongestFight)
            throw std::runtime_error(
                fmt::format("the fight hangs in phase {}", static_cast<int>(Battle().StateMachine->Phase())));
        Engine::Get().Step(options.frameSeconds);
    }

    Outcome outcome{*verdict->won, {}};
    outcome.record.Swap(&BattleResultManager::Instance().battleRecord);
    if (options.story)
        *options.story << (outcome.won ? "won\n" : "lost\n") << outcome.record.ShortDebugString() << '\n';
    return outcome;
}

} // namespace game::FightDriver
