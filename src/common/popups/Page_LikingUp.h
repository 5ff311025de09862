#pragma once
#include "dormitory/widgets/Com_LikingInfo.h"
#include "dormitory/widgets/Com_likingUnlock.h"
#include "tables/Descriptions.h"
#include "ui/kit/Strip.h"
#include "ui/kit/UnitPicture.h"

namespace game {

/// One attribute that has grown with the liking.
class Com_LikingAttrValue final : public UIBase {
public:
    void Refresh(const ProVal& gain);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Add{this, "Txt_Add"};
};

/// Celebrates a higher liking level of a card or a role: both titles, the attributes gained, and the skills that a role
/// has unlocked. A tap anywhere closes it.
class Page_LikingUp final : public UIBase {
public:
    void InitData(int unitId, int oldLikingLv, int nowLikingLv);

    /// Each runs once: when the page closes, and DelayTime seconds after that.
    Action OnCloseAction, OnDelayCloseAction;
    float DelayTime = 0;

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void PlayAni();

    UnitPicture unit_{this, "SkeG_Role", "Tran_Card"};
    View<Com_LikingInfo> oldHeart_{this, "OldHeart"}, nowHeart_{this, "NowHeart"};
    View<Text> Txt_OldName{this, "Txt_OldName"}, Txt_NowName{this, "Txt_NowName"};
    View<Node> Tran_BgTop{this, "Tran_BgTop"}, Tran_Content{this, "Tran_Content"}, Tran_Lock{this, "Tran_Lock"},
        Tran_Shine{this, "Tran_Shine"};
    Strip<Com_LikingAttrValue> gains_{this, "Tran_AttrList"};
    Strip<Com_likingUnlock> unlocks_{this, "Tran_UnlockContent"};
    int unitId_ = 0, oldLikingLv_ = 0, nowLikingLv_ = 0;
};

} // namespace game
