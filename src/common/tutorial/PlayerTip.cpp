/*
 * Points an arrow at a widget of the top page when a row of the tip table fits. A change of page,
 * a finished step, or a timer tick while no arrow is up leads to CheckCondition, which picks a
 * row; Play then finds its target and places the arrow. A press goes to Reset, which clears the
 * row and the finished step but keeps the page, so the idle wait starts over.
 */
#include "common/tutorial/PlayerTip.h"

#include "common/model/PlayerGuideManager.h"
#include "common/tutorial/PlayerGuideUtil.h"
#include "framework/objects/Util.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

PlayerTip::PlayerTip(Ref<Node> arrow) : arrow_(arrow) {
    scope_.Listen(SharedEventMsg::MsgClickDown, [this] { Reset(); });
    scope_.Own(SchedulerManager::Instance().WaitTime(0, 1, 0, true, [this] { OnTimer(); }));
    Reset();
}

void PlayerTip::FreshChange() {
    timeCount_ = 0;
    window_ = UIManagerEx::Instance().GetTopUI();
    CheckCondition();
}

void PlayerTip::FinshGuide(int guideId) {
    guideId_ = guideId;
    CheckCondition();
}

void PlayerTip::Reset() {
    guideId_ = timeCount_ = 0;
    info_ = nullptr;
    Play();
}

void PlayerTip::OnTimer() {
    ++timeCount_;
    if (!target_ || !info_) return CheckCondition();
    // With a Time of 3 the third tick gets past this line. A Time of 0 sets no limit.
    if (info_->Time <= 0 || static_cast<float>(++playTimeCount_) < info_->Time) return;
    if (info_->Next < 1) return Reset();
    info_ = PlayerTipCSVData::Instance().getInfoByID(info_->Next);
    Play();
}

void PlayerTip::CheckCondition() {
    info_ = nullptr;
    for (const auto& row : PlayerTipCSVData::Instance().mDataInfoList()) {
        // Only rows with Head can start a tip; the others are reached through Next.
        if (!row.Head || !window_ || row.Window != window_->Type().Name()) continue;
        if (!std::ranges::all_of(row.TriggerConditions(), [this](const Ints& each) { return Holds(each); })) continue;
        if (info_) log::Error("Mult PlayerTip In Window : {}", row.Window);
        info_ = &row;
    }
    Play();
}

bool PlayerTip::Holds(const Ints& condition) const {
    enum { kIdle = 1, kAfterStep };
    if (condition.empty()) return true;
    const int value = condition.size() > 1 ? condition[1] : 0;
    // With a value of 5 the sixth tick is the first that fits.
    if (condition[0] == kIdle) return !PlayerGuideManager::Instance().GuideInfo && timeCount_ > value;
    return condition[0] != kAfterStep || guideId_ == value;
}

void PlayerTip::Play() {
    target_ = info_ && window_ ? PlayerGuideUtil::FindTarget(window_->Owner(), info_->Paths()) : nullptr;
    Util::SetActive(arrow_, static_cast<bool>(target_));
    if (!target_ || !arrow_) return;
    playTimeCount_ = 0;
    arrow_->SetPosition(PlayerGuideUtil::GetTargetPosition(*target_));
    arrow_->SetLocalRotation({0, 0, info_->Direct != 0 ? 180.f : 0.f});
}

} // namespace game
