/*
 * Plays a random voice line on a tap while a sibling skeleton moves its mouth; a second component
 * claims the stamina gift. `isTalking` blocks new lines until the sound has ended and the mouth
 * has closed, or until an interruption.
 */
#include "player/city/CVController.h"

#include "framework/util/Chance.h"
#include "player/model/PlayerDataDispatcher.h"

namespace game {

ENGINE_COMPONENT(CVController);
ENGINE_COMPONENT(PhysicalRewardController);

void CVController::Play() {
    constexpr int kLines = 6;
    if (std::exchange(isTalking, true)) return;
    // Draws again until the number differs from the last. The upper bound is exclusive, so 1 to 6
    // can come; after an interruption the last is 0 and rules out none.
    for (const int last = onPlayingIndex; onPlayingIndex == last;)
        onPlayingIndex = MiscUtil::RandBetween(1, kLines + 1);
    Util::SetActive(MouthNode(), true);
    if (const auto mouth = Mouth()) {
        mouth->Play("open");
        mouth->Queue("idle", true);
    }
    GameAudioMgr::Instance().Play(Format("ui_sound_modle_cv0{0}", onPlayingIndex), 1, false, soundType::Cv,
                                  line_.Guard([this] { CloseMouth(); }), true);
}

void CVController::onInterrupt() {
    // Ends the scope first, so that callbacks of the cut line can't release the next one early.
    line_.End();
    Util::SetActive(MouthNode(), false);
    onPlayingIndex = 0;
    isTalking = false;
}

void CVController::OnStart() {
    Tap(Owner(), kPlain, [this] { Play(); });
}

void CVController::Describe(Fields& fields) {
    UIBase::Describe(fields);
    fields.AddCall<CVController>("onInterrupt", &CVController::onInterrupt);
}

Ref<Node> CVController::MouthNode() const { return Owner().Parent() ? Owner().Parent()->Find("zuixing") : nullptr; }

Ref<Skeleton> CVController::Mouth() const { return MouthNode() ? MouthNode()->Get<Skeleton>() : nullptr; }

void CVController::CloseMouth() {
    const auto mouth = Mouth();
    // Without a "close" animation nothing would clear the flag later, so it is cleared at once.
    isTalking = mouth && mouth->HasAnimation("close");
    if (isTalking) mouth->Play("close").Completed().Add(line_.Guard([this] { isTalking = false; }));
}

void PhysicalRewardController::OnStart() {
    Tap(Owner(), kPlain, [] { PlayerDataDispatcher::Instance().SendReceivePhysicalReward(); });
}

} // namespace game
