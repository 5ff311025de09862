// The panels that are a picture with one button: an advert, a free gift, the first recharge.

#include "activities/list/Page_Activity.h"
#include "activities/model/ActivityResourceGiveManager.h"
#include "activities/model/ListDispatchers.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/widgets/RewardStrip.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "framework/base/SharedEventMsg.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "shop/Open.h"
#include "tables/activities/ActivityGoods.h"
#include "tables/shop/Mall.h"
#include "tables/shop/Recharge.h"
#include "ui/kit/LoadInto.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// Leads to the feature that runs an activity. Parameters: the activity, the row of the table Source, and the bundle
/// and asset of the background.
class Com_ActivityPermanent final : public AbsActivityListUIBase {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_TYPE_PERMANENT; }

    void Repaint() override { Txt_Time->SetText(Dates()); }

private:
    void OnCreate() override {
        // The parameter is read at the tap, because the panel is created before it is given its
        // entry.
        Tap(Tran_Go, [this] { GoToSource(NumberParam(1)); });
    }

    void OnSelected() override {
        ShowBackground(Param(2), Param(3));
        // The background of the time follows the entry's countdown flag, while Repaint sets the
        // text in either case.
        GO_imgTimeBg->SetActive(ListEntry().CountDown);
    }

    View<Node> Tran_Go{this, "Tran_Go"}, GO_imgTimeBg{this, "GO_imgTimeBg"};
    View<Text> Txt_Time{this, "Txt_Time"};
};
ENGINE_COMPONENT(Com_ActivityPermanent);

/// The gift that an activity hands out.
class Com_ActivityResourceGive final : public AbsActivityListUIBase {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_TYPE_RESOURCE_GIVE; }

    void Repaint() override {
        Txt_Time->SetText(Dates());
        rewards_.Show(Gift());
        // The mask is drawn over a gift that cannot be collected now. The tap handler makes its
        // own check and does not rely on the mask.
        Img_Mask->SetActive(!CanCollect());
    }

private:
    void OnCreate() override {
        Tap(Tran_Recieve, [this] {
            // The order matters for what the player is told: a gift that cannot be collected stops
            // here before the room for it is looked at. The request goes out when both checks
            // pass.
            if (Guards::Need(CanCollect(), "SEVEN_DAY_STATUS_RECEIVED") && Guards::RoomFor(Gift()))
                ActivityResourceGiveDispatcher::Instance().SendReceiveReward(Subject());
        });
    }

    bool CanCollect() const { return ActivityResourceGiveManager::Instance().CanCollect(Subject()); }

    // An id without a row gives no reward, and both the strip and the check for room are handed
    // that empty value.
    std::optional<Resource> Gift() const {
        const auto* row = ActivityResourceGiveCSVData::Instance().getInfoByID(Subject());
        return row ? row->Rewards() : std::nullopt;
    }

    View<Node> Tran_Recieve{this, "Tran_Recieve"}, Img_Mask{this, "Img_Mask"};
    View<Text> Txt_Time{this, "Txt_Time"};
    RewardStrip rewards_{this, "Tran_ItemList", {.size = 176}};
};
ENGINE_COMPONENT(Com_ActivityResourceGive);

/// The reward for a first payment. Its button leads to the mall until the player has paid.
class Com_FirstRecharge final : public AbsActivityListUIBase {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_FIRST_RECHARGE; }

    // The name of the status value doubles as the key of the button's text, so a renamed or added
    // status needs a text under the same name.
    void Repaint() override { Txt_Go->SetText(LocalizationManager::GetLocalString(pb::EnumName(Status()))); }

private:
    void OnCreate() override {
        Tap(Img_Go, [this] {
            // The status is looked up at the tap, so the button follows the current state even if
            // its text is older. In a state other than these two the tap does nothing.
            if (Status() == pb::FIRST_RECHARGE_WAIT_RECIEVE)
                PlayerDataDispatcher::Instance().SendReceiveFirstRechargeAward(Subject());
            else if (Status() == pb::FIRST_RECHARGE_WAIT)
                OpenMall(ShopingMallTabType::PAY);
        });
        WhileAlive(SharedEventMsg::FIRST_RECHANGE_RECEIVE_AWARD, [this](const Event& event) {
            const int* offerId = event.Find<int>();
            // The whole list page closes, not just this panel. The id is compared first, since the
            // event may concern another offer, and an event without an id is ignored.
            if (offerId && *offerId == Subject()) UIManagerEx::Instance().closeUIInRoot<Page_Activity>();
        });
    }

    void OnSelected() override {
        const auto* offer = FirstRechargeCSVData::Instance().Lookup(Subject());
        // The return comes before any widget is touched, so a wrong id leaves the background,
        // figure and rewards as they were.
        if (!offer) return log::Error("ActivityViewList.Params Config Error With ID:{}", ListEntry().ID);
        ShowBackground(offer->BundleConductImg, offer->ConductImg);
        // The animation starts in the callback because the skeleton has to be loaded before it can
        // play.
        LoadInto(SkeG_Role, offer->BundleCardImg, offer->CardImg, [this] { SkeG_Role->Play("Role", true); });
        rewards_.Show(offer->RewardRes());
    }

    pb::FirstRechargeStatus Status() const {
        return PlayerDataManager::Instance().GetFirstRechargeStatuByCfgId(Subject());
    }

    View<Node> Img_Go{this, "Img_Go"};
    View<Text> Txt_Go{this, "Txt_Go"};
    View<SkeletonGraphic> SkeG_Role{this, "SkeG_Role"};
    RewardStrip rewards_{this, "Tran_Items", {.size = 176}};
};
ENGINE_COMPONENT(Com_FirstRecharge);

} // namespace game
