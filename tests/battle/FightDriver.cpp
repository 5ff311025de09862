/*
 * Plays a whole fight without a server or a screen. InitOf builds the message that starts a fight,
 * and Run hands it to the board, starts the battle and steps the engine until the event of the
 * battle's end brings a verdict. If a story is wanted, a Teller listens to the same events
 * meanwhile and writes a line for what happens. The fight itself lives in shared objects such as
 * Board() and Battle(), so one runs at a time and its final state can be read after Run.
 */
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
#include "server/services/Cards.h"
#include "server/services/Fights.h"
#include "tables/contests/GuildFight.h"
#include "tables/contests/WorldBoss.h"
#include "tables/maze/Maze.h"
#include "tables/missions/ActivityMission.h"
#include "tables/missions/Dungeon.h"
#include "tables/missions/EventMission.h"
#include "tables/missions/SandTable.h"

namespace game::FightDriver {
namespace {

/// Three waves of thirty turns take a fraction of it.
constexpr double kLongestFight = 7200;

template <class... Tables>
int StageIn(int missionId) {
    // Starts as the given id, so an id that no table knows comes back unchanged. The search stops
    // at the first table that has a stage for it, which makes the order of the tables count.
    int stage = missionId;
    const auto look = [&](const auto* mission) { return mission && (stage = mission->StageId); };
    (look(Tables::Instance().Lookup(missionId)) || ...);
    return stage;
}

std::string NameOf(const EntityTemplateEx& unit) {
    if (unit.IsRole()) return "the role";
    return fmt::format("{} {} at {}", unit.IsEnemy() ? "enemy" : "card", unit.ID, unit.Pos);
}

/// Listens for as long as it lives.
class Teller : public std::enable_shared_from_this<Teller> {
public:
    explicit Teller(std::ostream& story) : story_(story) {}

    // Not part of the constructor, where shared_from_this has no owner yet. Call it once a
    // shared_ptr holds the Teller.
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
            // A line function returns empty text to say nothing, for instance when no enemy stands
            // at the position.
            if (const auto text = line(event); !text.empty()) story_ << text << '\n';
        });
    }

    std::string Change(const std::string& who, int change, int left) {
        // A change of 0 doesn't ask for NewSkills, so the name of a skill waits for the first line
        // that is written and stands above it.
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
    // Holding the performances keeps them alive. If they were freed, a later one could get the
    // same address and pass for one already told.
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
    server::Lineup lineup;
    lineup.role.set_uid(100);
    lineup.role.set_role_id(team.role);
    // A whole division: levels 1 and 2 give 0, level 7 gives 2.
    lineup.role.set_liking_lv(team.level / 3);
    lineup.roleAttributes = server::AttributesOf(lineup.role);
    for (const int id : team.cards) {
        // Counts from 1 in the order of the team and serves as uid too, well below the role's 100
        // for a team of normal size.
        const int position = static_cast<int>(lineup.members.size()) + 1;
        auto card = server::NewCard(id);
        card.set_uid(position);
        card.set_level(team.level);
        lineup.Place({position, card, server::AttributesOf(card)});
    }
    auto init = server::BattleInitOf(stageId, lineup);
    init.set_fight_id(1);
    return init;
}

Outcome Run(const pb::S2CNotifyPveBattleInit& init, Options options) {
    // Comes first, so that whatever is drawn from here on repeats with the same seed.
    MiscUtil::SeedRandom(options.seed);
    if (!Board().ReceivBattleInfo(init)) throw std::invalid_argument("the fight is refused");
    Board().CurOperation = eBattleOperation::Auto;

    struct Verdict : std::enable_shared_from_this<Verdict> {
        // Empty while the fight goes on, which tells a lost fight from an unfinished one.
        std::optional<bool> won;
    };
    const auto verdict = std::make_shared<Verdict>();
    EventManager::Instance().RegisterEventMsg(msg::MgrToUI_BattleOver, verdict.get(),
                                              [&won = verdict->won](const Event& event) { won = event.Data<bool>(); });
    // Both listeners are in place before the battle starts, so they miss none of its first events.
    const auto teller = options.story ? std::make_shared<Teller>(*options.story) : nullptr;
    if (teller) teller->Listen();

    Battle().Init(options.view ? std::move(options.view) : std::make_unique<View>());
    Battle().StartBattle();
    // Counts the time of the game and not of the clock on the wall. At 1 second a frame it gives
    // up after 7201 steps. frameSeconds has to be above 0, or the limit is never reached.
    for (double seconds = 0; !verdict->won; seconds += options.frameSeconds) {
        if (seconds > kLongestFight)
            throw std::runtime_error(
                fmt::format("the fight hangs in phase {}", static_cast<int>(Battle().StateMachine().Phase())));
        Engine::Get().Step(options.frameSeconds);
    }

    Outcome outcome{*verdict->won, {}};
    // Takes the record out instead of copying it. Whoever looks at the BattleResultManager after
    // Run finds an empty one there and has to use the outcome.
    outcome.record.Swap(&BattleResultManager::Instance().battleRecord);
    if (options.story)
        *options.story << (outcome.won ? "won\n" : "lost\n") << outcome.record.ShortDebugString() << '\n';
    return outcome;
}

} // namespace game::FightDriver
