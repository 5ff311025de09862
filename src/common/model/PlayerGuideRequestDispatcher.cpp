/*
 * Completes guides locally first and reports them afterwards. If the report can't be sent, the
 * heads remain in NewlyComplete, from which ReportAgain takes them.
 */
#include "common/model/PlayerGuideRequestDispatcher.h"

#include "common/model/PlayerGuideManager.h"
#include "framework/base/AtStart.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "proto/guide.pb.h"

namespace game {
namespace {

const AtStart kJoinPlayerGuide([] { PlayerGuideRequestDispatcher::Join(DispatcherOrder::PlayerGuide); });

} // namespace

void PlayerGuideRequestDispatcher::Regist() {
    Push<pb::S2CNotifyPlayerGuideInit>(&PlayerGuideManager::InitGuides);
    // A guide that the server refuses stays complete here until the next log-in.
    Answer<pb::ResCompleteGuide>();
}

void PlayerGuideRequestDispatcher::FinishStep(int step) {
    const std::vector<int> completed = PlayerGuideManager::Instance().Complete(step);
    // An id that isn't pending ends here, so a guide is neither tracked nor reported twice by
    // repeated calls.
    if (completed.empty()) return;
    // The whole list is searched, because the last guide may also be completed as one appended to
    // another.
    if (std::ranges::count(completed, PlayerGuideManager::kLastGuide) > 0)
        QXBridge::Instance().TrackingEvent("TutorialCompletion");
    Report(completed);
}

void PlayerGuideRequestDispatcher::ReportAgain() {
    const auto& guides = PlayerGuideManager::Instance().NewlyComplete;
    Report({guides.begin(), guides.end()});
}

void PlayerGuideRequestDispatcher::Report(const std::vector<int>& guides) {
    if (guides.empty() || !LoginDataManager::Instance().MayAsk()) return;
    Send<pb::ReqCompleteGuide>([&](auto& m) { m.mutable_guide()->Add(guides.begin(), guides.end()); });
}

} // namespace game
