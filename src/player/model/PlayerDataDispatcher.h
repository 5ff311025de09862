#pragma once
#include <string>

#include "net/Dispatcher.h"
#include "proto/player.pb.h"

namespace game {

/// The messages about the player himself. The events named here follow a success, on the bus of the scene.
class PlayerDataDispatcher final : public Dispatcher<PlayerDataDispatcher> {
public:
    void Regist() override;

    /// Posts MsgToUI_FreshPageUserUI, then RENAME_RETURN.
    void SendReName(const std::string& name);
    /// Posts SET_EDIT_SIGN_SUCCESS, then MsgToUI_FreshPageUserUI.
    void SendEditSign(const std::string& sign);
    /// Change the portrait or the frame. Each posts MsgToUI_FreshPageUserUI.
    void SendModifyHeadPortriat(int portraitId);
    void SendModifyHeadFrame(int frameId);
    /// Posts MODOFY_SEX_SUCCESS.
    void SendModifySex(pb::SexType sex);
    /// Posts SET_ASSISTOR_SUCCESS.
    void SendSetAssistor(int unitId);

    /// Asks when stamina recovers next. The callback runs once, whatever the answer is.
    void SendFlushPhysical(Action callback = {});
    /// Posts BUY_PHYSCIAL_RETURN.
    void SendBuyPhysical();
    /// Collects the gift of stamina and shows it. HasPhyscialReward is posted whatever the answer is.
    void SendReceivePhysicalReward();
    /// Makes `count` purchases. `gold` is what they give together, and is shown as the reward.
    void SendBuyGold(int count, int gold);
    /// Buys action points for the dormitory. Posts BUY_EXECUTION_RETURN.
    void SendBuyExecution(int count);

    /// Posts FIRST_RECHANGE_RECEIVE_AWARD with the id.
    void SendReceiveFirstRechargeAward(int id);
    /// Tells the server that the player has talked to the trader.
    void SendClickMysteryTrader();
    /// Tells the server that the story of a task was watched. The callback runs once, whatever the answer is.
    void SendCompleteDrama(pb::BigTaskType type, int taskId, Action completed = {});

private:
    void RecevEditSign() const;
    void RecevFlushPhysical(const pb::ResFlushPhysical& answer);
    void RecevBuyGold() const;
    void RecevCompleteTaskFinish();

    /// What the answers need. A second request of a kind takes the place of the first.
    int buyGold_ = 0;
    std::string signTxt_;
    Action flushPhysicalCallback_, completeDramaAction_;
};

} // namespace game
