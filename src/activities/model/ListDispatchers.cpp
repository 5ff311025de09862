/*
 * Connects the server messages of the list activities with their managers, and sends the player's
 * requests. Each Regist hands incoming pushes and answers to manager methods, and gives the
 * answers a table of numbers with the names of texts. The Send methods only fill a request and
 * touch no manager; the state moves when a push or an answer arrives. Their fillers capture the
 * arguments by reference, so Send has to run them before it returns.
 */
#include "activities/model/ListDispatchers.h"

#include "activities/model/ActivityExtractPayManager.h"
#include "activities/model/ActivityGrowManager.h"
#include "activities/model/ActivityLimitGiftManager.h"
#include "activities/model/ActivityResourceGiveManager.h"
#include "activities/model/ActivitySevenDayManager.h"
#include "activities/model/ActivityShopManager.h"
#include "activities/model/ActivityTaskManager.h"
#include "activities/model/SevenDayManager.h"
#include "activities/model/WeeklyCardManager.h"
#include "framework/base/AtStart.h"

namespace game {
namespace {

// Nothing refers to this object by name; constructing it hands over the lambda that joins the
// dispatchers. A dispatcher that is added here needs a line of its own in this list, with its
// DispatcherOrder value.
const AtStart kJoinListActivities([] {
    ActivityShopDispatcher::Join(DispatcherOrder::ActivityShop);
    ActivityTaskDispatcher::Join(DispatcherOrder::ActivityTask);
    SevenDayDataDispatcher::Join(DispatcherOrder::SevenDay);
    ActivitySevenDayDispatcher::Join(DispatcherOrder::ActivitySevenDay);
    ActivityResourceGiveDispatcher::Join(DispatcherOrder::ActivityResourceGive);
    PayExtractDispatcher::Join(DispatcherOrder::PayExtract);
    ActivityGrowDispatcher::Join(DispatcherOrder::ActivityGrow);
    ActivityLimitGiftDispatcher::Join(DispatcherOrder::ActivityLimitGift);
    WeeklyCardDispatcher::Join(DispatcherOrder::WeeklyCard);
});

} // namespace

void ActivityShopDispatcher::Regist() {
    Push<pb::S2CNotifyActivityShopInfo>(&ActivityShopManager::SetShops);
    // CountPurchase is tied to the answer, so a purchase is counted from the server's reply and
    // not when the request leaves.
    Answer<pb::ResBuyActivityShopGoods>(&ActivityShopManager::CountPurchase, {{1, "GOODS_CONF_NOT_EXSIT"},
                                                                              {2, "GOODS_NOT_EXSIT"},
                                                                              {3, "GOODS_BUY_BEFORE"},
                                                                              {4, "MONEY_NOT_ENOUGH"},
                                                                              {5, "UI_BAG_NOT_ENOUGH"},
                                                                              {6, "UI_ACTIVITY_NOT_OPEN"}});
}

void ActivityShopDispatcher::SendBuyActivityShopGoods(std::span<const ActivityShopGoodsBuy> lines) {
    Send<pb::ReqBuyActivityShopGoods>([&](auto& m) {
        // Each line becomes its own goods entry within a single request: 2 of goods 7 and 1 of
        // goods 9 give two entries. Lines with the same goods id are not merged, and an empty span
        // leaves a request without goods.
        for (const auto& line : lines) {
            auto* goods = m.add_goods();
            goods->set_goods_id(line.GoodsId);
            goods->set_num(line.Num);
        }
    });
}

void ActivityTaskDispatcher::Regist() {
    Push<pb::S2CNotifyActivityTaskList>(&ActivityTaskManager::SetLists);
    Push<pb::S2CNotifyAddActivityTask>(&ActivityTaskManager::AddTasks);
    Push<pb::S2CNotifyActivityTaskChange>(&ActivityTaskManager::UpdateTasks);
    // The numbers have a meaning only within their own answer: a full bag is 4 here but 3 for the
    // count reward below, so the two tables cannot be shared.
    Answer<pb::ResReceiveActivityTaskReward>(&ActivityTaskManager::CollectTask, {{1, "TASK_NOT_EXSIT"},
                                                                                 {2, "TASK_CONF_NOT_EXSIT"},
                                                                                 {3, "UI_Task_No_Complete"},
                                                                                 {4, "UI_BAG_NOT_ENOUGH"},
                                                                                 {5, "UI_ACTIVITY_NOT_OPEN"}});
    Answer<pb::ResCompleteCountTaskReward>(&ActivityTaskManager::CollectCountReward,
                                           {{1, "UI_ACTIVITY_TASK_COMPLETE_REWARD_CONF_NOT_EXSIT"},
                                            {2, "UI_ACTIVITY_TASK_COMPLETE_REWARD_NO_COMPLETE"},
                                            {3, "UI_BAG_NOT_ENOUGH"},
                                            {4, "ui_private_letter_server_error14"},
                                            {5, "UI_ACTIVITY_NOT_OPEN"}});
    // ResetLists replaces lists as SetLists does, but also posts an event. Swapping the two
    // handlers would leave listeners unaware of a reset.
    Push<pb::S2CNotifyActivityTaskReset>(&ActivityTaskManager::ResetLists);
}

// The task id goes out alone, without its activity, so it has to identify the task across all
// activities. GetActivityTask relies on the same.
void ActivityTaskDispatcher::SendReceiveActivityTaskReward(int taskId) {
    Send<pb::ReqReceiveActivityTaskReward>([&](auto& m) { m.set_task_id(taskId); });
}

// Marks nothing as collected. The answer goes to CollectCountReward and not to CollectTask, since
// collected count rewards are kept apart from the tasks.
void ActivityTaskDispatcher::SendCompleteCountTaskReward(int id) {
    Send<pb::ReqCompleteCountTaskReward>([&](auto& m) { m.set_id(id); });
}

void SevenDayDataDispatcher::Regist() {
    Push<pb::S2CNotifySevenDayInit>(&SevenDayManager::SetDays);
    Push<pb::S2CNotifyAddSevenDay>(&SevenDayManager::AddSevenDay);
    Answer<pb::ResReceiveSevenDay>(&SevenDayManager::ReceiveDay, {{1, "SEVEN_DAY_CONF_NOT_EXSIT"},
                                                                  {2, "SEVEN_DAY_NOT_COMPLETE"},
                                                                  {3, "SEVEN_DAY_STATUS_RECEIVED"},
                                                                  {4, "UI_BAG_NOT_ENOUGH"}});
}

// Needs no activity id, since the sign-in is a single series. SendRecvReward has to say whose day
// it means.
void SevenDayDataDispatcher::SendReceiveSevenDay(int day) {
    Send<pb::ReqReceiveSevenDay>([&](auto& m) { m.set_day(day); });
}

void ActivitySevenDayDispatcher::Regist() {
    Push<pb::S2CNotifyActivitySevenDayInfo>(&ActivitySevenDayManager::SetDays);
    Push<pb::S2CNotifyActivityAddSevenDay>(&ActivitySevenDayManager::AddSevenDay);
    // The table goes by number and not by position, so 5 has to keep its value although it follows
    // 3.
    Answer<pb::ResReceiveActivitySevenDay>(&ActivitySevenDayManager::ReceiveDay, {{1, "SEVEN_DAY_CONF_NOT_EXSIT"},
                                                                                  {2, "SEVEN_DAY_NOT_COMPLETE"},
                                                                                  {3, "SEVEN_DAY_STATUS_RECEIVED"},
                                                                                  {5, "ACTIVITY_NOT_OPEN"}});
}

// Both arguments are plain ints, so a call with them swapped still compiles. SendRecvReward(30, 2)
// asks for day 2 of activity 30.
void ActivitySevenDayDispatcher::SendRecvReward(int activityId, int day) {
    Send<pb::ReqReceiveActivitySevenDay>([&](auto& m) {
        m.set_activity_id(activityId);
        m.set_day(day);
    });
}

void ActivityResourceGiveDispatcher::Regist() {
    Push<pb::S2CNotifyActivityResourceGives>(&ActivityResourceGiveManager::SetGifts);
    Push<pb::S2CNotifyUpdateActivityResourceGiveChange>(&ActivityResourceGiveManager::UpdateGifts);
    // No manager method is named here, so this answer brings no change to the gifts by itself.
    // Changes come with the two pushes registered above.
    Answer<pb::ResReceiveActivityResourceGive>({{1, "UI_ACTIVITY_CLOSED"},
                                                {2, "SEVEN_DAY_STATUS_RECEIVED"},
                                                {3, "UI_ACTIVITY_TASK_COMPLETE_REWARD_CONF_NOT_EXSIT"}});
}

void ActivityResourceGiveDispatcher::SendReceiveReward(int activityId) {
    Send<pb::ReqReceiveActivityResourceGive>([&](auto& m) { m.set_activity_id(activityId); });
}

void PayExtractDispatcher::Regist() {
    Push<pb::S2CNotifyExtractPayInit>(&ActivityExtractPayManager::SetOffers);
    // The answer to a draw goes to AddDraw, while changes to the offers come as a push of their
    // own for UpdateOffers. Both touch the same manager, so neither may assume that it is the only
    // source of change.
    Answer<pb::ResPayExtract>(&ActivityExtractPayManager::AddDraw, {{1, "UI_EXTRACTPAY_EXTRACT_COUNT_NOT_ENOUGH"},
                                                                    {2, "UI_EXTRACTPAY_EXTRACT_STATUS_ERROR"},
                                                                    {3, "UI_EXTRACTPAY_CONF_NOT_EXSIT"}});
    Push<pb::S2CNotifyExtractPayChange>(&ActivityExtractPayManager::UpdateOffers);
    Answer<pb::ResSetExtractPayIndex>(&ActivityExtractPayManager::ChooseDraw,
                                      {{1, "UI_EXTRACTPAY_EXTRACT_STATUS_ERROR"}});
}

void PayExtractDispatcher::SendPayExtract(int offerId) {
    Send<pb::ReqPayExtract>([&](auto& m) { m.set_id(offerId); });
}

// Only asks for the choice; ChooseDraw takes it up from the answer. The offer id comes before the
// index, and the compiler does not notice if they are swapped.
void PayExtractDispatcher::SendSetExtractPayIndex(int offerId, int index) {
    Send<pb::ReqSetExtractPayIndex>([&](auto& m) {
        m.set_id(offerId);
        m.set_index(index);
    });
}

void ActivityGrowDispatcher::Regist() {
    Push<pb::S2CNotifyAGList>(&ActivityGrowManager::SetFunds);
    Push<pb::S2CNotifyAGTaskChange>(&ActivityGrowManager::UpdateTasks);
    // News of a purchase reaches SetBought through this push, because the answer to the purchase
    // request below has no manager method.
    Push<pb::S2CNotifyAGInfoChange>(&ActivityGrowManager::SetBought);
    Answer<pb::ResReceiveAGTaskReward>(&ActivityGrowManager::CollectTask, {{1, "TASK_NOT_EXSIT"},
                                                                           {2, "TASK_CONF_NOT_EXSIT"},
                                                                           {3, "UI_Task_No_Complete"},
                                                                           {4, "UI_BAG_NOT_ENOUGH"},
                                                                           {5, "UI_ACTIVITY_NOT_OPEN"},
                                                                           {6, "UI_ACTIVITY_GROW_PLEASE_BUY"}});
    // Two numbers may share a text: 1 and 2 both lead to UI_ACTIVITY_NOT_OPEN, so the text does
    // not tell which of them came.
    Answer<pb::ResBuyAGSystem>({{1, "UI_ACTIVITY_NOT_OPEN"},
                                {2, "UI_ACTIVITY_NOT_OPEN"},
                                {3, "MONEY_NOT_ENOUGH"},
                                {4, "UI_ACTIVITY_GROW_BUY_BEFORE"}});
}

// Buying names the activity, while collecting below names a single task: the fund is bought as a
// whole and its rewards are taken one by one.
void ActivityGrowDispatcher::SendBuyAGsystem(int activityId) {
    Send<pb::ReqBuyAGSystem>([&](auto& m) { m.set_activity_id(activityId); });
}

void ActivityGrowDispatcher::sendReceiveReward(int taskId) {
    Send<pb::ReqReceiveAGTaskReward>([&](auto& m) { m.set_task_id(taskId); });
}

// Registers pushes only, so here the gifts change on the server's word and not through the answer
// to a request.
void ActivityLimitGiftDispatcher::Regist() {
    Push<pb::S2CNotifhLimitGiftInfo>(&ActivityLimitGiftManager::SetGifts);
    Push<pb::S2CNotifhLimitGiftBuy>(&ActivityLimitGiftManager::UpdateGoods);
}

void WeeklyCardDispatcher::Regist() {
    Push<pb::S2CNotifyWeeklyCard>(&WeeklyCardManager::SetCards);
    Answer<pb::ResReceiveWeekly>(
        &WeeklyCardManager::Update,
        {{1, "CONF_NOT_EXSIT"}, {2, "CANNOT_RECIEVED"}, {3, "BACKPACK_NOT_ENOUGH"}, {4, "WEEKLY_REWARDED"}});
    // These pushes alter what SetCards has laid down, and they need no request from the player. A
    // card can therefore be added, removed or changed between a collect request and its answer.
    Push<pb::S2CNotifyAddWeekInfo>(&WeeklyCardManager::AddWeeklyCard);
    Push<pb::S2CNotifyDelWeekInfo>(&WeeklyCardManager::DelWeeklyCard);
    Push<pb::S2CNotifyWeekChange>(&WeeklyCardManager::WeekChange);
}

// The dayId travels in the field that is plainly called id: SendReceiveWeekly(4, 2) sets func_id
// to 4 and id to 2.
void WeeklyCardDispatcher::SendReceiveWeekly(int funcId, int dayId) {
    Send<pb::ReqReceiveWeekly>([&](auto& m) {
        m.set_func_id(funcId);
        m.set_id(dayId);
    });
}

} // namespace game
