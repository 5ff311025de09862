#include "activities/model/ActivityviewModle.h"
#include "card_detail/model/HandBookManager.h"
#include "cards/model/CardManager.h"
#include "common/model/ModelManager.h"
#include "common/widgets/RedPointManger.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/LineDungeonManager.h"
#include "missions/model/StoryManager.h"
#include "player/city/Page_MainCity.h"
#include "player/model/NewPlayerBookManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/AssistFightManager.h"
#include "roles/model/RoleManager.h"
#include "shop/model/RechargeManager.h"
#include "shop/model/ShopingMallManager.h"
#include "shop/model/TalentManager.h"
#include "shop/model/TaskManager.h"
#include "social/model/ChatDataManager.h"
#include "social/model/FriendDataManager.h"
#include "social/model/LocalChatManager.h"

namespace game {
namespace {

bool Unlocked(pb::ModelType feature) { return ModelManager::Instance().Check(feature, false); }

bool TasksAreRed() { return TaskManager::Instance().hasComplete(); }

bool RolesAreRed() {
    const auto& roles = RoleManager::Instance();
    return (roles.HasCanReplaceOrWearEquip() && Unlocked(pb::ROLE_MODEL)) || roles.HasRoleQuestComplete() ||
           roles.HasRoleLikingTaskComplete();
}

bool TalentsAreRed() { return Unlocked(pb::TALENT_MODEL) && TalentManager::AvailableTalent(); }

bool CardDrawIsRed() { return CardManager::Instance().RedPoint(); }

bool HandBookIsRed() {
    return StoryManager::Instance().HaveUnlockStorys() || HandBookManager::Instance().HasEquipComplete();
}

bool AdventureIsRed() { return EventMissionManager::Instance().EventRed(EventMissionType::SANDTABLE); }

bool DungeonsAreRed() { return LineDungeonManager::Instance().HasRedPoint(); }

bool ShopIsRed() { return ShopingMallManager::Instance().CheckRedDot() || RechargeManager::Instance().HasCanReceive(); }

bool ProfileIsRed() {
    return PlayerDataManager::Instance().FreeRename || AssistFightManager::Instance().IsNoneAssist();
}

bool CardListIsRed() { return Unlocked(pb::CARD_MODEL) && CardManager::Instance().HasCardListRedDot(); }

bool FriendsAreRed() {
    return Unlocked(pb::FRIEND_MODEL) &&
           (FriendDataManager::Instance().HasRedPoint() || ChatDataManager::Instance().HasNewMsg());
}

bool BookIsRed() { return NewPlayerBookManager::Instance().HasRoeDot(); }

bool FirstRechargeIsRed() {
    return PlayerDataManager::Instance().GetFirstRechargeStatuByCfgId(1) == pb::FIRST_RECHARGE_WAIT_RECIEVE;
}

bool LocalChatIsRed() { return LocalChatManager::Instance().HasNewMsg() && Unlocked(pb::LOCAL_CHAT); }

bool ActivitiesAreRed() { return ActivityviewModle::AllRedPoint(ActivityviewModle::kActivities); }

bool WelfareIsRed() { return ActivityviewModle::AllRedPoint(ActivityviewModle::kWelfare); }

} // namespace

void Page_MainCity::WatchRedPoints() {
    using namespace SharedEventMsg;
    const auto watch = [this](AnyNode point, bool (*isDue)(), const EventNames& events) {
        WatchRedPoint(WhileOpen(), point, isDue, events);
    };
    const EventNames ofTasks{MgrToData_CHANGE_TASK, BackpackItemChangeUI, ROLE_QUEST_INFO_CHANGE};
    const EventNames ofTalents{MODEL_OPEN, RefreshTalentUI, RefreshPlayerProperty, RefreshPlayerLevelChange};
    const EventNames ofStories{STORY_STATUS_MSG, ADD_STORY_MSG};
    const EventNames ofActivities{NOTICE_UPDATE_ACTIVITY_TASK, ACTIVITY_TASK_RESET, RESOURCE_GIVE_ACTIVITY_UPDATE,
                                  SEVEN_DAY_REWARD_ADD};
    watch(Img_taskRP, TasksAreRed, ofTasks);
    watch(Img_roleRP, RolesAreRed, ofTasks);
    watch(Img_talentRP, TalentsAreRed, ofTalents);
    watch(Img_questRP, CardDrawIsRed, {TEMP_CARD_CHANGE, REFRESH_CARD_POOL_CHANGE});
    watch(Img_handBookRP, HandBookIsRed, ofStories);
    watch(Tran_AdventureRed, AdventureIsRed, {EVENT_MISSION_FRESH, HIDE_MISSION_REFRESH});
    watch(Tran_FightingRedPoint, DungeonsAreRed, {LINE_DUNGEON_TASK_CHANGE});
    watch(Img_ShopRP, ShopIsRed,
          {CLICK_SHOPPING_MALL_SMALL_TAB, SHOPPING_MALL_ADD_REDDOT_GOODS, RefreshPlayerLevelChange});
    watch(Img_headRp, ProfileIsRed, {RENAME_RETURN});
    watch(Img_storeRP, CardListIsRed,
          {BackpackItemChangeUI, CARD_ADD_CHANGE_UI, CARD_DELETE_RETURN, RefreshPlayerProperty, GROUP_CHANGE_MSG,
           ReceiveSetGroup});
    watch(Img_FriendRP, FriendsAreRed, {MgrToUI_CheckListChange, MgrToUI_AddChatContent});
    // This event is posted on the bus of the whole run, and `watch` listens to that of the scene.
    WhileOpen().Listen(EventManagerEx::Instance(), MgrToUI_PushFriendSendGift,
                       [this] { RedPointManger::Instance().InitUI(Img_FriendRP); });
    watch(Img_NewPlayerBookRed, BookIsRed, {NEW_PLAYER_BOOK_CHIP_CHANGE, NEW_PLAYER_BOOK_TASK_CHANED});
    watch(Img_FirstRechargeRP, FirstRechargeIsRed, {});
    watch(GO_MainChatRed, LocalChatIsRed, {MgrToUI_AddLocalChatContent, MgrToUI_LocalChatContentRead});
    watch(Img_ActivityRed, ActivitiesAreRed, ofActivities);
    watch(Img_FareRed, WelfareIsRed, ofActivities);

    // The button of the tool list sums up what the list hides, and the lock of the talents follows the same events.
    const auto refreshTools = [this] {
        RefreshToolRedPoint();
        ShowTalentLock();
    };
    EventNames ofTools = ofTalents;
    ofTools.insert(ofTools.end(), ofStories.begin(), ofStories.end());
    RedPointManger::Instance().Put(Img_toolRP, WhileOpen().Guard(refreshTools), ofTools);
    refreshTools();
}

void Page_MainCity::RefreshToolRedPoint() {
    const bool friendsWait = Unlocked(pb::FRIEND_MODEL) && FriendDataManager::Instance().HasRedPoint();
    Img_toolRP->SetActive(!tools_.Shown() && (ShopIsRed() || TalentsAreRed() || HandBookIsRed() || friendsWait));
}

} // namespace game
