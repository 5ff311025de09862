// The jumps of common/Open.h: which page each feature opens.
#include "activities/Open.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/ActivityModle_SandTable.h"
#include "battle/record/BattleCaches.h"
#include "battle_ui/Open.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "card_detail/Open.h"
#include "cards/Open.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "dormitory/Open.h"
#include "guild/Open.h"
#include "maze/Open.h"
#include "missions/Open.h"
#include "missions/model/DungeonManager.h"
#include "missions/model/SandTableManager.h"
#include "player/Open.h"
#include "roles/Open.h"
#include "roles/model/RoleManager.h"
#include "shop/Open.h"
#include "social/Open.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/activities/Activities.h"
#include "tables/fights/Stage.h"
#include "tables/missions/EventMission.h"
#include "tables/shop/Mall.h"
#include "tables/system/Discrete.h"
#include "tables/system/Features.h"
#include "ui/kit/Toast.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

namespace {

int FirstOr(const Ints& param, int otherwise) { return param.empty() ? otherwise : param.front(); }

// Without a parameter the jump opens the sand table itself. While TryAgain is set, the mission
// fought last replaces the one asked for: with a parameter of 101 and 205 fought last, mission 205
// opens, and a MissionId of 0 leaves 101. The flag is only read here, so a sand table jump must
// run before SpecialJump, which clears it.
void JumpToSandTable(const Ints& param) {
    if (param.empty()) return OpenSandTable();
    const int lastFought = BattleGlobalCacheManager::Instance().MissionId;
    const int missionId = ModelManager::Instance().TryAgain && lastFought != 0 ? lastFought : param.front();
    if (SandTableManager::Instance().GetMission(missionId)) return OpenSandTableMission(missionId);
    log::Error("A jump names the mission {}, which the player does not hold", missionId);
    Toast("UI_MISSION_NOT_OPEN");
}

// An empty list counts as the value for the sand table. Every other first value leads to the
// dormitory.
void JumpToPlacedMission(const Ints& param) {
    constexpr int kOnTheMap = static_cast<int>(EventMissionType::SANDTABLE);
    FirstOr(param, kOnTheMap) == kOnTheMap ? OpenSandTable() : GoToDormitory();
}

void JumpToMall(const Ints& param) {
    using enum ShopingMallTabType;
    // The number is cast before it is checked, so the range test below must stay: None, values
    // under it and values beyond CumulativeRecharge all become DIAMOND.
    const auto tab = static_cast<ShopingMallTabType>(FirstOr(param, 0));
    OpenMall(tab > None && tab <= CumulativeRecharge ? tab : DIAMOND);
}

// Does nothing when FirstOpen returns no activity.
void JumpToActivityStore() {
    if (const auto* store = ActivityManager::Instance().FirstOpen(pb::ACTIVITY_SHOP)) OpenActivityStore(store->ID);
}

void JumpToActivityMap(ActivityModuleType map, const Ints& param) {
    auto& gate = ModelManager::Instance();
    if (!ActivityModle_SandTable::IsOpenSandTable(map)) {
        // The activity has ended during the fight. No page would carry on or end a run of repeated fights, and there is
        // nothing to try again.
        if (auto& run = BattleContinuousfighting::Instance(); run.IsFighting()) run.EndContinousFight(false);
        gate.TryAgain = false;
        return Toast("UI_FUNC_NOT_OPEN");
    }
    // The flag is down while either page opens and goes up again only after OpenMapActivity, so
    // the plain map leaves it down.
    gate.NeedSandTableLoading = false;
    // A last parameter of 0 stands for none.
    if (param.empty() || param.back() == 0) return OpenActivityMap(map);
    // A single parameter serves as both arguments: {7} opens 7 with 7, and {7, 3} opens 7 with 3.
    // {7, 0} never gets here, because its last value sends it to the plain map.
    OpenMapActivity(param[0], param.size() > 1 ? param[1] : param[0]);
    gate.NeedSandTableLoading = true;
}

/// A player without cards stays where he is.
void WithFirstCard(std::invocable<std::int64_t> auto open) {
    if (const auto cards = CardManager::Instance().NormalCards(); !cards.empty()) open(cards.front()->Uid);
}

void JumpToFirstCard(CardInfoTapType tab) {
    WithFirstCard([tab](std::int64_t uid) { OpenCardInfo(uid, tab); });
}

void JumpToFirstRoom() {
    const auto& roles = RoleManager::Instance().AllRoles();
    if (!roles.empty()) OpenDormitoryRoom(roles.front()->RoleId, DormitoryRoleTabType::Gift);
}

// JumpTo calls this after the feature check. The helpers below may still open nothing, for example
// without cards or roles, and by then the call that closes the other pages has already been made.
void OpenFeature(pb::ModelType feature, const Ints& param) {
    // Gold is bought in the middle of whatever needs it.
    if (feature != pb::GOLD_SHOP_MODEL) UIManagerEx::Instance().CloseAllSuperPositionUI();

    switch (feature) {
        case pb::CARD_MAIN_MODEL:
        case pb::SAND_TABLE_MODEL:
            return JumpToSandTable(param);
        case pb::EVENT_MISSION_MODEL:
        case pb::HIDE_MISSION_MODEL:
            return JumpToPlacedMission(param);
        case pb::DAILY_DUNGEON_MODEL:
            return OpenDailyMission();
        case pb::DAILY_DUNGEON_MODEL_1:
        case pb::DAILY_DUNGEON_MODEL_2:
        case pb::DAILY_DUNGEON_MODEL_3:
        case pb::DAILY_DUNGEON_MODEL_4:
            // The subtraction needs these four values to stay consecutive: DAILY_DUNGEON_MODEL_1
            // gives 1 and DAILY_DUNGEON_MODEL_4 gives 4.
            return OpenDailyMission(feature - pb::DAILY_DUNGEON_MODEL_1 + 1);
        case pb::LINE_DUNGEON_MODEL:
            return param.empty() ? OpenLineDungeons() : OpenLineDungeon(param.front());
        case pb::EXP_DUNGEON_MODEL:
            return OpenExpMission();
        case pb::WORLD_BOSS_MODEL:
            return OpenWorldBoss();
        case pb::BATTLE_CLOUD:
            return OpenArena();
        case pb::MARZE_MODEL:
            return OpenMaze();
        case pb::MARZE_MAP_MODEL:
            return OpenMazeMap();

        case pb::CARD_MODEL:
            return OpenCardList();
        case pb::EXTRACT_CARD_MODEL:
            return OpenCardDraw(FirstOr(param, 0));
        case pb::CARD_STRENGTHEN_MODEL:
            return JumpToFirstCard(CardInfoTapType::Strengthen);
        case pb::CARD_SKILL_MODEL:
            return JumpToFirstCard(CardInfoTapType::Skill);
        case pb::CARD_LIKING_MODEL:
            return JumpToFirstCard(CardInfoTapType::Liking);
        case pb::CARD_WAKE_MODEL:
            return JumpToFirstCard(CardInfoTapType::Fetter);
        case pb::CARD_FETTERS_MODEL:
            return WithFirstCard([](std::int64_t uid) { OpenFetters(uid); });
        case pb::ROLE_MODEL:
            return OpenRoleInfo();
        case pb::ROLE_LIKING_MODEL:
            return JumpToFirstRoom();
        case pb::DORMITORY_MODEL:
            return GoToDormitory();

        case pb::ITEM_SHOP_MODEL:
            return OpenShop();
        case pb::RECHARGE_MODEL:
            return JumpToMall(param);
        case pb::GOLD_SHOP_MODEL:
            return OpenGoldBuy();
        case pb::ACTIVITY_SHOP_MODEL:
            return JumpToActivityStore();
        case pb::DAILY_TASK_MODEL:
            return OpenTasks();
        case pb::TALENT_MODEL:
            return OpenTalents();

        case pb::SEVEN_DAY_MODEL:
            return OpenActivityEntry(pb::ACTIVITY_LIST_TYPE_SEVEN_SIGN);
        case pb::FIRST_RECHARGE:
            return OpenActivityEntry(pb::ACTIVITY_LIST_FIRST_RECHARGE);
        // Both values of an activity lead to the same map, so they share its check for an ended
        // activity and its handling of parameters.
        case pb::ACTIVITY_SANDTABLE:
        case pb::ACTIVITY_TRIAL_MODEL:
            return JumpToActivityMap(ActivityModuleType::SandTableActivity, param);
        case pb::ACTIVITY_SANDTABLE_2:
        case pb::ACTIVITY_TRIAL_MODEL_2:
            return JumpToActivityMap(ActivityModuleType::SandTableBossActivity, param);
        case pb::ACTIVITY_SANDTABLE_3:
        case pb::ACTIVITY_TRIAL_MODEL_3:
            return JumpToActivityMap(ActivityModuleType::SandTableActivity3, param);

        case pb::FRIEND_MODEL:
            return OpenFriends();
        case pb::LOCAL_CHAT:
            return OpenLocalChat();
        case pb::GUILD_MODEL:
            return OpenGuild();
        case pb::FORT_MODEL:
            return OpenFort();
        case pb::FLOAT_ISLAND:
            return OpenFloatIsland();
        default:
            return; // a feature without a page of its own
    }
}

/// The boss of an activity costs tickets, and has one team for all its fights.
void MakeBossFight(FightEntry& entry) {
    // The fight may come without a mission, and a mission without consumed items; either way the
    // cost is 0. Of several items only the first one counts.
    const auto cost = entry.mission ? ItemsOf(entry.mission->consumes) : ResourceItems();
    entry.feature = pb::ACTIVITY_TRIAL_MODEL_2;
    entry.subType = 0;
    entry.cost = cost.empty() ? 0 : cost.front().Num;
    entry.costsTickets = true;
    if (const auto* ticket = DiscreteCSVData::Instance().ActivityTicketCurrency()) entry.currencies = {ticket->ID};
}

} // namespace

// Takes the parameters by value because JumpToFightSource passes gate.param, which the clear below
// empties. With a reference the page would open without its parameters.
void JumpTo(pb::ModelType feature, std::vector<int> param) {
    auto& gate = ModelManager::Instance();
    // This comes before the check, so a refused jump drops the stored parameters too.
    gate.param.clear();
    // MODEL_TYPE_DEFAULT skips the check. It has no case in OpenFeature, so such a jump closes
    // pages and opens none.
    if (feature != pb::MODEL_TYPE_DEFAULT && !gate.Check(feature)) return;
    const auto& scene = GameSceneManager::Instance().Loader();
    // From a fight the page opens only through the callback given to LeaveFightForCity. The lambda
    // holds copies, since it may outlive this call.
    if (scene && scene->Type() == eGameSceneType::Battle)
        LeaveFightForCity([feature, param] { OpenFeature(feature, param); });
    else
        OpenFeature(feature, param);
}

// Does nothing for 0, for an ID missing from the table, and for a row whose JumpTo is no value of
// ModelType. The last check has to come before the cast.
void GoToSource(int sourceId) {
    const auto* source = sourceId == 0 ? nullptr : SourceCSVData::Instance().getInfoByID(sourceId);
    if (source && pb::ModelType_IsValid(source->JumpTo))
        JumpTo(static_cast<pb::ModelType>(source->JumpTo), source->Arguments());
}

// JumpTo clears gate.param, so a second call goes to the same feature without parameters unless
// they are stored again in between.
void JumpToFightSource() {
    const auto& gate = ModelManager::Instance();
    JumpTo(gate.FightSource, gate.param);
}

void SpecialJump() {
    auto& gate = ModelManager::Instance();
    // The exchange takes the flag down at once, so one request to try again opens one entry.
    if (!std::exchange(gate.TryAgain, false)) return;
    const auto& last = BattleGlobalCacheManager::Instance();
    FightEntry entry{.feature = gate.FightSource,
                     .dungeon = last.DungeonType,
                     .subType = last.SmallType,
                     .mission = DungeonManager::LastFought(),
                     .stageId = last.StageConf ? last.StageConf->ID : 0,
                     .fight = last.FightAction};
    // A boss fight replaces the feature and subType filled in above and adds the cost and
    // currencies, so this must happen before Open.
    if (last.DungeonType == pb::DUNGEON_ACTIVITY_BOSS) {
        UIManagerEx::Instance().closeUIInRoot("Page_ActivityBossSandtableEnter");
        MakeBossFight(entry);
    }
    entry.Open();
}

} // namespace game
