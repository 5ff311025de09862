/*
 * Turns queued rewards into tips that rise and fade. A posted reward joins the queue, DoItemTips
 * starts a timer, and ShowNext launches one tip and starts the timer again while more wait.
 * running_ stands for a pending timer and rising_ for tips still moving; the page closes when no
 * tip is left and the queue is empty.
 */
#include "common/tips/Page_RewardTips.h"

#include "common/widgets/Pictures.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/ui/Canvas.h"
#include "tables/rewards/CsvUtil.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Com_RewardTips);
ENGINE_COMPONENT(Page_RewardTips);

namespace {

constexpr float kTipInterval = 0.2f, kTipRiseSeconds = 0.5f, kTipFadeSeconds = 0.5f, kTipHeight = 400;

std::deque<ResourceItem>& WaitingTips() { return DormitoryManager::Instance().mTipsItem; }

} // namespace

void Com_RewardTips::Refresh(const ResourceItem& item) {
    const auto info = item.IsUseCutomAsset ? ResourceInfo{.Bundle = item.Bundle, .Asset = item.Img}
                                           : CsvUtil::GetResourceInfo(item.Type, item.Id).value_or(ResourceInfo());
    ShowSprite(Img_item, info.Bundle, info.Asset);
    Txt_Num->SetText(fmt::format("+{}", item.Num));
}

void Page_RewardTips::DoItemTips() {
    // A call while the timer is pending does nothing, so a burst of rewards still comes out one by
    // one.
    if (!std::exchange(running_, true)) WhileAlive().After(kTipInterval, [this] { ShowNext(); });
}

void Page_RewardTips::OnCreate() {
    mIsMaskUI = true;
    WhileAlive(SharedEventMsg::RewardTipsPost, [this](const Event& posted) {
        WaitingTips().push_back(posted.Data<ResourceItem>());
        // During a date the reward only joins the queue, until DoItemTips is called.
        if (!DormitoryManager::Instance().IsEnterDate) DoItemTips();
    });
}

void Page_RewardTips::ShowNext() {
    // Cleared first, or the call of DoItemTips below would start no timer.
    running_ = false;
    auto& waiting = WaitingTips();
    if (waiting.empty()) return;
    // Launch gets a reference into the queue, so the entry may be removed only afterwards.
    Launch(waiting.front());
    waiting.pop_front();
    if (!waiting.empty()) DoItemTips();
}

void Page_RewardTips::Launch(const ResourceItem& item) {
    const auto tip = UIManagerEx::Instance().OnCreatUI<Com_RewardTips>(Owner());
    if (!tip) return;
    ++rising_;
    tip->Refresh(item);
    const Ref<Node> node = tip->Owner();
    WhileAlive().Own(MoveYTo(node, kTipHeight, kTipRiseSeconds).Ease(Ease::Linear));
    // The fade waits until the rise is over, so a tip lasts 1 second; at intervals of 0.2 seconds
    // about five overlap.
    WhileAlive().Own(FadeTo(node->GetOrAdd<FadeGroup>(), 0, kTipFadeSeconds)
                         .Ease(Ease::Linear)
                         .Delay(kTipRiseSeconds)
                         .OnComplete([this, node] {
                             Destroy(node);
                             // An empty queue is not enough to close, since earlier tips may still
                             // be fading.
                             if (--rising_ == 0 && WaitingTips().empty()) Close();
                         }));
}

} // namespace game
