/*
 * Routes the messages about the player: most pushes and some answers go to PlayerDataManager, and
 * the other answers are handled here, where they store the new value and post an event for the
 * pages. Some answers do not carry all that their handler needs, so the Send method leaves it in a
 * member: the signature text, the bought gold, or a callback. Each such member holds one value, so
 * a second request of the same kind replaces what the first one left.
 */
#include "player/model/PlayerDataDispatcher.h"

#include "common/model/CommonRewardManager.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/base/AtStart.h"
#include "player/model/PlayerDataManager.h"
#include "proto/dormitory.pb.h"
#include "proto/system.pb.h"

namespace game {
namespace {

const AtStart kJoinPlayer([] { PlayerDataDispatcher::Join(DispatcherOrder::Player); });

void RecevReName(const pb::ResReName& answer) {
    // The name is taken from the answer and not from the request, so nothing has to be kept while
    // waiting.
    PlayerDataManager::Instance().PlayerName = answer.name();
    PlayerDataManager::Instance().FreeRename = answer.free_rename();
    EventManager::Instance().PostNotification(SharedEventMsg::MsgToUI_FreshPageUserUI);
    EventManager::Instance().PostNotification(SharedEventMsg::RENAME_RETURN);
}

void RecevModifyHeadPortriat(const pb::ResModifyHeadPortriat& answer) {
    PlayerDataManager::Instance().PortraitId = answer.head_portrait();
    EventManager::Instance().PostNotification(SharedEventMsg::MsgToUI_FreshPageUserUI);
}

void RecevModifyHeadFrame(const pb::ResModifyHeadFrame& answer) {
    PlayerDataManager::Instance().HeadFrame = answer.head_frame();
    EventManager::Instance().PostNotification(SharedEventMsg::MsgToUI_FreshPageUserUI);
}

void RecevBuyPhysical(const pb::ResBuyPhysical& answer) {
    PlayerDataManager::Instance().UseBuyPhyscialCount = answer.use_count();
    EventManager::Instance().PostNotification(SharedEventMsg::BUY_PHYSCIAL_RETURN);
}

void RecevBuyExecution(const pb::ResBuyExecution& answer) {
    // The count of bought executions belongs to the dormitory, so it is stored there and not with
    // the player's data.
    DormitoryManager::Instance().SetUseExecutionCount(answer.use_execution_count());
    EventManager::Instance().PostNotification(SharedEventMsg::BUY_EXECUTION_RETURN);
}

void RecevReceivePhysicalReward(const pb::ResReceivePhysicalReward& answer) {
    // This is registered with AnyAnswer, so it also runs for a refusal and must check the result
    // before it shows a reward.
    if (answer.result() == pb::ResReceivePhysicalReward::SUCCESS)
        CommonRewardManager::Instance().Reward(
            ResourceItems{{pb::RESOURCE_SPECIAL, pb::SPECIAL_PHYSICAL, answer.physcial()}});
    // Cleared after a refusal too: if the server says there is no reward, the flag must not go on
    // offering one.
    PlayerDataManager::Instance().PhysicalReward = false;
    EventManager::Instance().PostNotification(SharedEventMsg::HasPhyscialReward);
}

void RecevSetAssistor(const pb::ResSetAssistor& answer) {
    PlayerDataManager::Instance().AssistorId = answer.unit_id();
    EventManager::Instance().PostNotification(SharedEventMsg::SET_ASSISTOR_SUCCESS);
}

void RecevModifySex(const pb::ResModifySex& answer) {
    PlayerDataManager::Instance().Sex = answer.type();
    EventManager::Instance().PostNotification(SharedEventMsg::MODOFY_SEX_SUCCESS);
}

} // namespace

void PlayerDataDispatcher::Regist() {
    using Model = PlayerDataManager;
    // These handlers are members of the model, which changes its own state; the answers below are
    // mostly handled in this file.
    Push<pb::S2CNotifyPlayerInit>(&Model::S2CNotifyPlayerInit_init);
    Push<pb::S2CNotifyPlayerSpecailChange>(&Model::S2CNotifyPlayerSpecailChange_change);
    Push<pb::S2CNotifyAlert>(&Model::S2CNotifyAlert_change);
    Push<pb::S2CNotifyPlayerLevelChange>(&Model::S2CNotifyPlayerLevel_change);
    Push<pb::S2CNotifyAddHeadPortrait>(&Model::S2CNotifyAddHeadPortrait_change);
    Push<pb::S2CNotifyAddHeadFrame>(&Model::S2CNotifyAddHeadFrame_change);
    Push<pb::S2CNotifyPhysicalTimeChange>(&Model::S2CNotifyPhysicalTimeChange_change);
    Push<pb::S2CNotifyPhyscialReward>(&Model::S2CNotifyPhyscialReward_handel);
    Push<pb::S2CNotifyBuyGoldCountChange>(&Model::S2CNotifyBuyGoldCountChange_handler);
    Push<pb::S2CNotifyActivityCurrencyChange>(&Model::S2CNotifyActivityCurrencyChange);
    Push<pb::S2CNotifyMysteryTraderLikingChange>(&Model::S2CNotifyMysteryTraderLikingChange_handler);
    Push<pb::S2CNotifyFirstRechargeChange>(&Model::S2CNotifyFirstRechargeChange_change);

    // AnyAnswer, because the caller waits for its callback whether or not the server accepted the
    // task.
    AnyAnswer<pb::ResCompleteTaskFinish>(&PlayerDataDispatcher::RecevCompleteTaskFinish);
    Answer<pb::ResReName>(RecevReName, {{1, "UI_Name_Repeat"}, {2, "UI_Name_Error"}, {3, "DIAMOND_NOT_ENOUGH"}});
    Answer<pb::ResEditSign>(&PlayerDataDispatcher::RecevEditSign, {{1, "UI_SIGN_ERROR"}, {2, "UI_SIGN_INVALID"}});
    Answer<pb::ResModifyHeadPortriat>(RecevModifyHeadPortriat,
                                      {{1, "HEAD_PORTRIAT_NOT_EXSIT"}, {2, "HEAD_PORTRIAT_CONF_NOT_EXSIT"}});
    Answer<pb::ResModifyHeadFrame>(RecevModifyHeadFrame,
                                   {{1, "HEAD_FRAME_NOT_EXSIT"}, {2, "HEAD_FRAME_CONF_NOT_EXSIT"}});
    // A refused flush must reach the handler as well, or the callback would stay in its member and
    // the caller would hear nothing.
    AnyAnswer<pb::ResFlushPhysical>(&PlayerDataDispatcher::RecevFlushPhysical);
    Answer<pb::ResBuyPhysical>(RecevBuyPhysical,
                               {{1, "DIAMOND_NOT_ENOUGH"}, {2, "LEFT_BUY_COUNT_NOT_ENOUGH"}, {3, "UI_BAG_NOT_ENOUGH"}});
    Answer<pb::ResBuyExecution>(RecevBuyExecution, {{1, "DIAMOND_NOT_ENOUGH"}, {2, "EXECUTION_MAX"}});
    AnyAnswer<pb::ResReceivePhysicalReward>(RecevReceivePhysicalReward, {{1, "HAVE_NONE_REWARD"}});
    Answer<pb::ResBuyGold>(
        &PlayerDataDispatcher::RecevBuyGold,
        {{1, "DIAMOND_NOT_ENOUGH"}, {2, "LEFT_BUY_COUNT_NOT_ENOUGH"}, {3, "BUY_GOLD_CONFIG_NOT_EXSIT"}});
    Answer<pb::ResSetAssistor>(RecevSetAssistor, {{1, "ASSISTOR_NOT_UNLOCK"}});
    Answer<pb::ResModifySex>(RecevModifySex);
    Answer<pb::ResReceiveFirstRecharge>(&Model::RecevResReceiveFirstRecharge, ResultTexts::ByName());
}

void PlayerDataDispatcher::SendReName(const std::string& name) {
    Send<pb::ReqReName>([&](auto& m) { m.set_name(name); });
}

void PlayerDataDispatcher::SendEditSign(const std::string& sign) {
    // The handler of the answer takes no message, so the text is kept here until RecevEditSign
    // stores it. A refused text never reaches the player's data.
    signTxt_ = sign;
    Send<pb::ReqEditSign>([&](auto& m) { m.set_sign(sign); });
}

void PlayerDataDispatcher::SendModifyHeadPortriat(int portraitId) {
    Send<pb::ReqModifyHeadPortriat>([&](auto& m) { m.set_head_portrait(portraitId); });
}

void PlayerDataDispatcher::SendModifyHeadFrame(int frameId) {
    Send<pb::ReqModifyHeadFrame>([&](auto& m) { m.set_head_frame(frameId); });
}

void PlayerDataDispatcher::SendModifySex(pb::SexType sex) {
    Send<pb::ReqModifySex>([&](auto& m) { m.set_sex(sex); });
}

void PlayerDataDispatcher::SendSetAssistor(int unitId) {
    Send<pb::ReqSetAssistor>([&](auto& m) { m.set_unit_id(unitId); });
}

void PlayerDataDispatcher::SendFlushPhysical(Action callback) {
    // Stored before the request goes out, so that it is in place whenever the answer comes. An
    // empty callback is allowed and is skipped later.
    flushPhysicalCallback_ = std::move(callback);
    Send<pb::ReqFlushPhysical>();
}

void PlayerDataDispatcher::SendBuyPhysical() { Send<pb::ReqBuyPhysical>(); }

void PlayerDataDispatcher::SendReceivePhysicalReward() { Send<pb::ReqReceivePhysicalReward>(); }

// Only the count is sent. The gold is the caller's own figure for what that count brings, kept for
// the reward that RecevBuyGold shows.
void PlayerDataDispatcher::SendBuyGold(int count, int gold) {
    buyGold_ = gold;
    Send<pb::ReqBuyGold>([&](auto& m) { m.set_count(count); });
}

void PlayerDataDispatcher::SendBuyExecution(int count) {
    Send<pb::ReqBuyExecution>([&](auto& m) { m.set_count(count); });
}

void PlayerDataDispatcher::SendReceiveFirstRechargeAward(int id) {
    Send<pb::ReqReceiveFirstRecharge>([&](auto& m) { m.set_id(id); });
}

// A notice for which no answer is registered.
void PlayerDataDispatcher::SendClickMysteryTrader() { Send<pb::C2SNotifyMysteryTraderCount>(); }

// The callback runs once, at the next answer of this type, whatever its result.
void PlayerDataDispatcher::SendCompleteDrama(pb::BigTaskType type, int taskId, Action completed) {
    completeDramaAction_ = std::move(completed);
    Send<pb::ReqCompleteTaskFinish>([&](auto& m) {
        m.set_type(type);
        m.set_task_id(taskId);
    });
}

void PlayerDataDispatcher::RecevEditSign() const {
    // Stored before both events, since their listeners may read the signature at once.
    PlayerDataManager::Instance().Sign = signTxt_;
    EventManager::Instance().PostNotification(SharedEventMsg::SET_EDIT_SIGN_SUCCESS);
    EventManager::Instance().PostNotification(SharedEventMsg::MsgToUI_FreshPageUserUI);
}

void PlayerDataDispatcher::RecevFlushPhysical(const pb::ResFlushPhysical& answer) {
    // A missing time would read as 0, which is always due, and the caller would ask again at once.
    if (answer.has_next_flush_time()) PlayerDataManager::Instance().PhysicalNextFlushTime = answer.next_flush_time();
    // The member is emptied before the call, so the callback runs once and may itself call
    // SendFlushPhysical; clearing it afterwards would wipe out the callback of that new request.
    if (const auto callback = std::exchange(flushPhysicalCallback_, {})) callback();
}

void PlayerDataDispatcher::RecevBuyGold() const {
    // Uses the amount kept by SendBuyGold. The player's gold itself is not changed here.
    CommonRewardManager::Instance().Reward(ResourceItems{{pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, buyGold_}});
}

void PlayerDataDispatcher::RecevCompleteTaskFinish() {
    // Emptied first for the same reason as the flush callback: the action may start another drama
    // request, whose own action must survive.
    if (const auto completed = std::exchange(completeDramaAction_, {})) completed();
}

} // namespace game
