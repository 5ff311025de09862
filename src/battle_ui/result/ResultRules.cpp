#include "battle_ui/result/ResultRules.h"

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

Resource WithoutExperience(const pb::MsgReward& reward) {
    return Resource::Parse(reward).ClearSpecial(pb::SPECIAL_EXP).ClearSpecial(pb::SPECIAL_CARD_EXP);
}

/// Whether the fight had one of the player's ordinary teams, and that team could enter it now.
bool TeamCanEnterAgain() {
    const auto& last = BattleGlobalCacheManager::Instance();
    return last.group && last.Imission && last.DungeonType != pb::DUNGEON_MARZE &&
           GroupManager::Instance().GetGroup(last.group->Id) &&
           GroupManager::Instance().CheckEnterBattleNoTips(last.group->Id, last.Imission->consumes);
}

bool MissionIsFinished() {
    const auto& mission = BattleGlobalCacheManager::Instance().Imission;
    return mission && mission->Status == pb::MISSION_STATUS_FINISH;
}

bool CheckTryAgainByActivityBoss() {
    if (!TeamCanEnterAgain()) return false;
    const int missionId = BattleGlobalCacheManager::Instance().Imission->MissionId;
    const auto* row = ActivityBossMissionCSVData::Instance().getInfoByID(missionId);
    return row && !(MissionIsFinished() && row->Difficulty == kLastBossDifficulty);
}

bool CheckTryAgainByGuildFight() {
    const auto* self = GuildManager::Instance().SelfGuildPlayerInfo();
    const auto* fight = GuildManager::Instance().GuildFightData();
    return self && fight && fight->left_fight_count() > 0 &&
           std::ranges::count(fight->signups(), self->player_id()) > 0;
}

} // namespace

ResourceItems RewardRows(const pb::S2CNotifyBalance& balance, std::span<const std::optional<Resource>> starRewards) {
    Resource ofStars;
    for (int index = 0; index < balance.pass_condition_size() && index < std::ssize(starRewards); ++index)
        if (balance.pass_condition(index).first()) ofStars.Merge(starRewards[index]);

    ResourceItems rows = WithoutExperience(balance.first_reward()).ToEquipSplitItem(true);
    Resource::AddToViewListItem(ofStars, rows, false, true);
    Resource::AddToEquipSplitItem(WithoutExperience(balance.fixed_reward()), rows);
    Resource::AddToEquipSplitItem(WithoutExperience(balance.drop_reward()), rows);
    SortForDisplay(rows);
    return rows;
}

bool CheckTryAgain() {
    const auto& features = ModelManager::Instance();
    if (!PlayerGuideManager::Instance().OpenTryAgain || !features.Check(pb::TRY_AGAIN_FIGHTING, false)) return false;
    const auto* source = ModelConditionCSVData::Instance().Lookup(features.FightSource);
    return source && source->ContinuousFighting && TeamCanEnterAgain();
}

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

bool CheckContinueFight() {
    const auto dungeon = BattleGlobalCacheManager::Instance().DungeonType;
    if (dungeon == pb::DUNGEON_SANDTABLE || (dungeon == pb::DUNGEON_ACTIVITY_BOSS && MissionIsFinished())) return false;
    return BattleContinuousfighting::CheckSystemCanContinuousFight(ModelManager::Instance().FightSource) &&
           TeamCanEnterAgain();
}

std::optional<ImssionConf> SweepableMission() {
    const auto& last = BattleGlobalCacheManager::Instance();
    if (!last.Imission || last.DungeonType != pb::DUNGEON_SANDTABLE || !SweepsAreOffered()) return {};
    // The model knows of this victory too; what was kept from before the fight doesn't.
    const auto held = DungeonManager::GetMission(last.DungeonType, last.Imission->MissionId);
    if (!held || held->Status != pb::MISSION_STATUS_FINISH) return {};
    const auto mission = DungeonManager::GetMissionConf(last.DungeonType, last.Imission->MissionId);
    return mission && SourceCSVData::Instance().Lookup(mission->sweepSourceId) ? mission : std::nullopt;
}

} // namespace game::resultRules
