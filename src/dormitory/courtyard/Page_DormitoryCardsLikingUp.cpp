/*
 * Fills the list of liking gains from the answer to a batch reward request. The hook set at start
 * opens the page for a successful answer, Fresh fills a head for each gain and stores the merged
 * reward, and the closing tap hands that reward to CommonRewardManager.
 */
#include "dormitory/courtyard/Page_DormitoryCardsLikingUp.h"

#include "common/model/CommonRewardManager.h"
#include "common/model/Screens.h"
#include "framework/base/AtStart.h"
#include "proto/dormitory.pb.h"

namespace game {

ENGINE_COMPONENT(Com_CardLikingUpHead);
ENGINE_COMPONENT(Page_DormitoryCardsLikingUp);

namespace {

const AtStart kConnectCardsLikingUp([] {
    screens::openCardsLikingUp.Set([](const pb::ResBatchReciveDefendReward& gains) {
        if (gains.result() != gains.SUCCESS) return;
        // The answer is captured by value, so the callback doesn't depend on the caller's message.
        UIManagerEx::Instance().OpenUI<Page_DormitoryCardsLikingUp>([gains](auto& page) { page.Fresh(gains); });
    });
});

} // namespace

void Com_CardLikingUpHead::Fresh(int unitId, int likingVal, bool upper) {
    ShowUnitPortrait(head, unitId);
    likingInfo->Fresh(unitId);
    addLiking->SetText(fmt::format("+{}", likingVal));
    lvUp->SetActive(upper);
}

void Page_DormitoryCardsLikingUp::Fresh(const pb::ResBatchReciveDefendReward& data) {
    reward_ = Resource().Merge(data.reward());
    heads_.Show(data.liking_reward_size(), [&data](Com_CardLikingUpHead& head, int index) {
        const auto& gain = data.liking_reward(index);
        head.Fresh(gain.unit_id(), gain.liking_val(), gain.upper());
    });
}

void Page_DormitoryCardsLikingUp::OnCreate() {
    Tap(Owner(), kPlain, [this] {
        // The exchange empties reward_, so a further tap can't present the same reward again.
        CommonRewardManager::Instance().Reward(std::exchange(reward_, {}));
        Close();
    });
}

} // namespace game
