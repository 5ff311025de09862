// The red points of Page_MainCity.
#include <array>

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

/// What a red point stands for, and the events after which that may have changed.
struct Reason {
    bool (*isDue)();
    EventNames events;
};

namespace reasons {

using namespace SharedEventMsg;

const Reason kTasks{[] { return TaskManager::Instance().hasComplete(); },
                    {MgrToData_CHANGE_TASK, MgrToData_ADD_TASK, BackpackItemChangeUI, ROLE_QUEST_INFO_CHANGE}};

const Reason kRoles{
    [] {
        const auto& roles = RoleManager::Instance();
        return (roles.HasCanReplaceOrWearEquip() && Unlocked(pb::ROLE_MODEL)) || roles.HasRoleQuestComplete() ||
               roles.HasRoleLikingTaskComplete();
    },
    {MgrToData_CHANGE_TASK, BackpackItemChangeUI, ROLE_QUEST_INFO_CHANGE, ROLE_LIKING_TASK_LIST_CHANGE}};

const Reason kTalents{[] { return Unlocked(pb::TALENT_MODEL) && TalentManager::AvailableTalent(); },
                      {RefreshTalentUI, RefreshPlayerProperty, RefreshPlayerLevelChange}};

const Reason kCardDraw{[] { return CardManager::Instance().RedPoint(); }, {TEMP_CARD_CHANGE, REFRESH_CARD_POOL_CHANGE}};

const Reason kHandBook{
    [] { return StoryManager::Instance().HaveUnlockStorys() || HandBookManager::Instance().HasEquipComplete(); },
    {STORY_STATUS_MSG, ADD_STORY_MSG, HANDBOOK_EQUIP_RP_REFRESH_MSG}};

const Reason kAdventure{[] { return EventMissionManager::Instance().EventRed(EventMissionType::SANDTABLE); },
                        {EVENT_MISSION_FRESH, HIDE_MISSION_REFRESH}};

const Reason kDungeons{[] { return LineDungeonManager::Instance().HasRedPoint(); }, {LINE_DUNGEON_TASK_CHANGE}};

const Reason kShop{
    [] { return ShopingMallManager::Instance().CheckRedDot() || RechargeManager::Instance().HasCanReceive(); },
    {CLICK_SHOPPING_MALL_SMALL_TAB, SHOPPING_MALL_ADD_REDDOT_GOODS, RefreshPlayerLevelChange,
     CUMRECHARGE_STATU_UPDATE}};

const Reason kProfile{
    [] { return PlayerDataManager::Instance().FreeRename || AssistFightManager::Instance().IsNoneAssist(); },
    {RENAME_RETURN}};

const Reason kCardList{[] { return Unlocked(pb::CARD_MODEL) && CardManager::Instance().HasCardListRedDot(); },
                       {BackpackItemChangeUI, CARD_ADD_CHANGE_UI, CARD_DELETE_RETURN, RefreshPlayerProperty,
                        GROUP_CHANGE_MSG, ReceiveSetGroup}};

const Reason kFriendList{[] { return Unlocked(pb::FRIEND_MODEL) && FriendDataManager::Instance().HasRedPoint(); },
                         {MgrToUI_CheckListChange, MgrToUI_PushFriendSendGift}};

const Reason kFriends{
    [] { return kFriendList.isDue() || (Unlocked(pb::FRIEND_MODEL) && ChatDataManager::Instance().HasNewMsg()); },
    {MgrToUI_CheckListChange, MgrToUI_PushFriendSendGift, MgrToUI_AddChatContent}};

const Reason kBook{[] { return NewPlayerBookManager::Instance().HasRoeDot(); },
                   {NEW_PLAYER_BOOK_CHIP_CHANGE, NEW_PLAYER_BOOK_TASK_CHANED}};

const Reason kFirstRecharge{
    [] { return PlayerDataManager::Instance().GetFirstRechargeStatuByCfgId(1) == pb::FIRST_RECHARGE_WAIT_RECIEVE; },
    {FIRST_RECHANGE_UPDATE}};

const Reason kLocalChat{[] { return LocalChatManager::Instance().HasNewMsg() && Unlocked(pb::LOCAL_CHAT); },
                        {MgrToUI_AddLocalChatContent, MgrToUI_LocalChatContentRead}};

const Reason kActivities{[] { return ActivityviewModle::AllRedPoint(ActivityviewModle::kActivities); },
                         ActivityviewModle::kChanges};
const Reason kWelfare{[] { return ActivityviewModle::AllRedPoint(ActivityviewModle::kWelfare); },
                      ActivityviewModle::kChanges};

/// Those of the tool list. While it is folded, its button stands for all of them but the messages of friends.
const std::array kTools{&kShop, &kTalents, &kHandBook, &kFriendList};

} // namespace reasons
} // namespace

void Page_MainCity::WatchRedPoints() {
    const auto withUnlocking = [](EventNames events) {
        events.push_back(SharedEventMsg::MODEL_OPEN);
        return events;
    };
    const auto watch = [&](AnyNode point, const Reason& reason) {
        WatchRedPoint(WhileOpen(), point, reason.isDue, withUnlocking(reason.events));
    };
    watch(Img_taskRP, reasons::kTasks);
    watch(Img_roleRP, reasons::kRoles);
    watch(Img_talentRP, reasons::kTalents);
    watch(Img_questRP, reasons::kCardDraw);
    watch(Img_handBookRP, reasons::kHandBook);
    watch(Tran_AdventureRed, reasons::kAdventure);
    watch(Tran_FightingRedPoint, reasons::kDungeons);
    watch(Img_ShopRP, reasons::kShop);
    watch(Img_headRp, reasons::kProfile);
    watch(Img_storeRP, reasons::kCardList);
    watch(Img_FriendRP, reasons::kFriends);
    watch(Img_NewPlayerBookRed, reasons::kBook);
    watch(Img_FirstRechargeRP, reasons::kFirstRecharge);
    watch(GO_MainChatRed, reasons::kLocalChat);
    watch(Img_ActivityRed, reasons::kActivities);
    watch(Img_FareRed, reasons::kWelfare);

    // The lock of the talents follows the same events.
    const auto refreshTools = [this] {
        RefreshToolRedPoint();
        ShowTalentLock();
    };
    EventNames ofTools;
    for (const Reason* reason : reasons::kTools)
        ofTools.insert(ofTools.end(), reason->events.begin(), reason->events.end());
    RedPointManger::Instance().Put(Img_toolRP, WhileOpen().Guard(refreshTools), withUnlocking(ofTools));
    refreshTools();
}

void Page_MainCity::RefreshToolRedPoint() {
    Img_toolRP->SetActive(!tools_.Shown() &&
                          std::ranges::any_of(reasons::kTools, [](const Reason* reason) { return reason->isDue(); }));
}

} // namespace game
