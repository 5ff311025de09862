// The red points of Page_MainCity.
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

// The false asks for an answer without a tip. The conditions below run at each refresh, where a
// message about a lock would only disturb.
bool Unlocked(pb::ModelType feature) { return ModelManager::Instance().Check(feature, false); }

// Only the equipment depends on the lock of ROLE_MODEL. A finished role quest or liking task is
// enough by itself, even while that feature is locked.
bool LeadersWait() {
    const auto& roles = RoleManager::Instance();
    return (roles.HasCanReplaceOrWearEquip() && Unlocked(pb::ROLE_MODEL)) || roles.HasRoleQuestComplete() ||
           roles.HasRoleLikingTaskComplete();
}

// These four are in the tool list.

bool ShopWaits() { return ShopingMallManager::Instance().CheckRedDot() || RechargeManager::Instance().HasCanReceive(); }

// The lock is asked first, so the talents are not looked at before the feature is open.
bool TalentsWait() { return Unlocked(pb::TALENT_MODEL) && TalentManager::AvailableTalent(); }

bool HandBookWaits() {
    return StoryManager::Instance().HaveUnlockStorys() || HandBookManager::Instance().HasEquipComplete();
}

// Messages from friends are left out on purpose: Img_FriendRP adds them itself, while the button
// of the tool list uses this answer as it is.
bool FriendsWait() { return Unlocked(pb::FRIEND_MODEL) && FriendDataManager::Instance().HasRedPoint(); }

} // namespace

void Page_MainCity::WatchRedPoints() {
    // A plain function pointer only takes lambdas without captures, so these conditions read
    // everything from the managers. The chat, which needs an extra event, and the tool button,
    // which reads a member of this page, call WatchRedPoint themselves.
    const auto watch = [this](AnyNode point, bool (*isDue)()) { WatchRedPoint(WhileOpen(), point, isDue); };
    watch(Img_taskRP, [] { return TaskManager::Instance().hasComplete(); });
    watch(Img_roleRP, LeadersWait);
    watch(Img_talentRP, TalentsWait);
    watch(Img_questRP, [] { return CardManager::Instance().RedPoint(); });
    watch(Img_handBookRP, HandBookWaits);
    watch(Tran_AdventureRed, [] { return EventMissionManager::Instance().EventRed(EventMissionType::SANDTABLE); });
    watch(Tran_FightingRedPoint, [] { return LineDungeonManager::Instance().HasRedPoint(); });
    watch(Img_ShopRP, ShopWaits);
    watch(Img_headRp,
          [] { return PlayerDataManager::Instance().FreeRename || AssistFightManager::Instance().IsNoneAssist(); });
    watch(Img_storeRP, [] { return Unlocked(pb::CARD_MODEL) && CardManager::Instance().HasCardListRedDot(); });
    // The lock is asked again for the messages because the two halves are joined by "or": with the
    // feature locked and a message waiting, FriendsWait gives false and the second half has to
    // give false too.
    watch(Img_FriendRP,
          [] { return FriendsWait() || (Unlocked(pb::FRIEND_MODEL) && ChatDataManager::Instance().HasNewMsg()); });
    watch(Img_NewPlayerBookRed, [] { return NewPlayerBookManager::Instance().HasRoeDot(); });
    // Only the state in which the reward waits to be received lights the point; any other state of
    // entry 1 leaves it dark.
    watch(Img_FirstRechargeRP, [] {
        return PlayerDataManager::Instance().GetFirstRechargeStatuByCfgId(1) == pb::FIRST_RECHARGE_WAIT_RECIEVE;
    });
    watch(Img_ActivityRed, [] { return ActivityviewModle::AllRedPoint(ActivityviewModle::kActivities); });
    watch(Img_FareRed, [] { return ActivityviewModle::AllRedPoint(ActivityviewModle::kWelfare); });

    // The chat lies over this page, and the server doesn't hear that it was read.
    WatchRedPoint(WhileOpen(), GO_MainChatRed,
                  [] { return LocalChatManager::Instance().HasNewMsg() && Unlocked(pb::LOCAL_CHAT); },
                  {SharedEventMsg::MgrToUI_LocalChatContentRead});
    // While the list is folded, its button stands for all of it but the messages of friends.
    WatchRedPoint(WhileOpen(), Img_toolRP, [this] {
        // With the list folded and just a talent waiting, the button lights up. Once the list is
        // unfolded it is dark whatever waits, and none of the four conditions is asked.
        return !tools_.Shown() && (ShopWaits() || TalentsWait() || HandBookWaits() || FriendsWait());
    });
}

} // namespace game
