/*
 * Decides which rewards the result lists and what may follow the fight: another try, the next
 * fight of a run or a sweep. Nothing is stored here; each answer is worked out anew from the
 * managers and the cache of the last fight, so it can change between two calls.
 * MissionToEnterAgain is the shared gate for fighting a mission again, and its callers add their
 * own conditions. Guild fights and sweeps do not pass through it.
 */
#include "battle_ui/result/ResultRules.h"

#include "activities/model/ActivityBossManger.h"
#include "battle/record/BattleCaches.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/model/ModelManager.h"
#include "common/model/PlayerGuideManager.h"
#include "guild/model/GuildManager.h"
#include "missions/model/DungeonManager.h"
#include "missions/model/SweepData.h"
#include "roles/model/GroupManager.h"
#include "tables/missions/ActivityMission.h"
#include "tables/system/Features.h"

namespace game::resultRules {
namespace {

/// An event boss of this difficulty cannot be fought again once it is beaten.
constexpr int kLastBossDifficulty = 3;

// Both kinds of experience are removed from a parsed copy, so the message keeps them for other
// readers.
Resource WithoutExperience(const pb::MsgReward& reward) {
    return Resource::Parse(reward).ClearSpecial(pb::SPECIAL_EXP).ClearSpecial(pb::SPECIAL_CARD_EXP);
}

/// Returns the record of the mission that was fought, or nothing when the fight had none or the player's team could not
/// enter it now. Teams of the maze are no ordinary ones.
std::optional<Imission> MissionToEnterAgain() {
    const auto& last = BattleGlobalCacheManager::Instance();
    const auto mission = DungeonManager::LastFought();
    const auto& teams = GroupManager::Instance();
    // The mission and the team are tested first because the later terms read through them. The
    // cached team gives only its id: whether it still exists and can enter at the mission's cost
    // is asked of the present teams.
    const bool mayEnter = mission && last.group && last.DungeonType != pb::DUNGEON_MARZE &&
                          teams.GetGroup(last.group->Id) &&
                          teams.CheckEnterBattleNoTips(last.group->Id, mission->consumes);
    return mayEnter ? mission : std::nullopt;
}

bool IsFinished(const Imission& mission) { return mission.Status == pb::MISSION_STATUS_FINISH; }

bool CheckTryAgainByActivityBoss() {
    const auto mission = MissionToEnterAgain();
    const auto* row = mission ? ActivityBossMissionCSVData::Instance().getInfoByID(mission->MissionId) : nullptr;
    // A finished boss of difficulty 2 may be fought again, and so may an unfinished one of
    // difficulty 3. Only the two together rule it out, and a challenge must be left in any case.
    return row && !(IsFinished(*mission) && row->Difficulty == kLastBossDifficulty) &&
           ActivityBossManger::Instance().HasChallengeLeft(*row);
}

bool CheckTryAgainByGuildFight() {
    const auto* self = GuildManager::Instance().SelfGuildPlayerInfo();
    const auto* fight = GuildManager::Instance().GuildFightData();
    // The fight must still be running, with attempts left and the player among those signed up.
    // Missing data counts as a no.
    return self && fight && fight->fight_status() == pb::GUILD_FIGHT_FIGHTING && fight->left_fight_count() > 0 &&
           std::ranges::count(fight->signups(), self->player_id()) > 0;
}

} // namespace

// Star rewards are matched to conditions by index, and the shorter list sets the end: with 3
// conditions and 2 rewards the third condition adds nothing. Only conditions met for the first
// time count.
ResourceItems RewardRows(const pb::S2CNotifyBalance& balance, std::span<const std::optional<Resource>> starRewards) {
    Resource ofStars;
    for (int index = 0; index < balance.pass_condition_size() && index < std::ssize(starRewards); ++index)
        if (balance.pass_condition(index).first()) ofStars.Merge(starRewards[index]);

    ResourceItems rows = WithoutExperience(balance.first_reward()).ToEquipSplitItem(true);
    Resource::AddToViewListItem(ofStars, rows, false, true);
    Resource::AddToEquipSplitItem(WithoutExperience(balance.fixed_reward()), rows);
    Resource::AddToEquipSplitItem(WithoutExperience(balance.drop_reward()), rows);
    // The sorting has to come last, since the calls above keep adding rows to the same list.
    SortForDisplay(rows);
    return rows;
}

bool CanBeLost(pb::ModelType source) { return source != pb::GUILD_MODEL && source != pb::ACTIVITY_TRIAL_MODEL_2; }

// The guide and the feature switch are asked first, then the table row of the fight's source, and
// the mission and team last. All of them must agree.
bool CheckTryAgain() {
    const auto& features = ModelManager::Instance();
    if (!PlayerGuideManager::Instance().OpenTryAgain || !features.Check(pb::TRY_AGAIN_FIGHTING, false)) return false;
    const auto* source = ModelConditionCSVData::Instance().getInfoByID(features.FightSource);
    return source && source->ContinuousFighting && MissionToEnterAgain().has_value();
}

// The two sources with checks of their own skip the guide, the feature switch and the table flag
// that CheckTryAgain asks for.
bool CheckTryAgainBySource() {
    switch (ModelManager::Instance().FightSource) {
        case pb::ACTIVITY_TRIAL_MODEL_2:
            return CheckTryAgainByActivityBoss();
        case pb::GUILD_MODEL:
            return CheckTryAgainByGuildFight();
        default:
            return CheckTryAgain();
    }
}

// This is stricter than a single new try: a finished event boss ends the run at every difficulty.
bool CheckContinueFight() {
    const auto dungeon = BattleGlobalCacheManager::Instance().DungeonType;
    const auto mission = MissionToEnterAgain();
    return mission && dungeon != pb::DUNGEON_SANDTABLE &&
           !(dungeon == pb::DUNGEON_ACTIVITY_BOSS && IsFinished(*mission)) &&
           BattleContinuousfighting::CheckSystemCanContinuousFight(ModelManager::Instance().FightSource);
}

// Here the mission must be finished, and no team is asked for. The sand table is required, while
// CheckContinueFight refuses it, so one fight never allows both.
std::optional<ImssionConf> SweepableMission() {
    const auto mission = DungeonManager::LastFought();
    const auto type = BattleGlobalCacheManager::Instance().DungeonType;
    if (!mission || !IsFinished(*mission) || type != pb::DUNGEON_SANDTABLE || !SweepsAreOffered()) return {};
    const auto conf = DungeonManager::GetMissionConf(type, mission->MissionId);
    // The mission is offered only if the source of its sweep has a row in the table.
    return conf && SourceCSVData::Instance().Lookup(conf->sweepSourceId) ? conf : std::nullopt;
}

} // namespace game::resultRules
