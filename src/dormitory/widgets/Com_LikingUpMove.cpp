/*
 * Shows a gain of liking as a portrait with a number that rises and then fades. Move loads a
 * pooled object, resets it, fills it through Refresh and gives it back when the animation
 * completes.
 */
#include "dormitory/widgets/Com_LikingUpMove.h"

#include "dormitory/widgets/Com_LikingInfo.h"
#include "engine/ui/Canvas.h"
#include "framework/assets/AssetPoolManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Com_LikingUpMove);

void Com_LikingUpMove::Refresh(int unitId, int likingVal) {
    likingUp->SetText(fmt::format("+{}", likingVal));
    ShowUnitPortrait(likingHead, unitId);
}

void LikingMoveController::Move(Ref<Node> parent, int unitId, int likingAdd) {
    constexpr std::string_view kName = "Com_LikingUpMove";
    constexpr float kRise = 427.4f, kStepSeconds = 0.5f;
    const auto gain = AssetPoolManager::Instance().Load(UIManagerEx::GetBundleName(kName), kName, parent);
    if (!gain) return;
    gain->ResetPlace();
    gain->Get<Com_LikingUpMove>()->Refresh(unitId, likingAdd);
    const auto group = gain->GetOrAdd<FadeGroup>();
    // A reused object comes back as its last run left it, risen and with alpha 0, so place and
    // alpha are both reset.
    group->SetAlpha(1);
    Sequence()
        .Append(MoveYTo(gain, kRise, kStepSeconds))
        .Append(FadeTo(group, 0, kStepSeconds))
        .Owner(gain)
        .OnComplete([gain] { AssetPoolManager::Instance().Release(gain); });
}

} // namespace game
