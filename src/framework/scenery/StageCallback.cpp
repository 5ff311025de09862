/*
 * Stops the scrolling layers when the stage starts, and a tenth of a second later stills its
 * effects if the setting asks for it.
 */
#include "framework/scenery/StageCallback.h"

#include "engine/particles/Particles.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "framework/base/SchedulerManager.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/scenery/MobileBG.h"
#include "framework/util/PlayerPreferences.h"

namespace game {

ENGINE_COMPONENT(StageCallback);

void StageCallback::ControllEffect() {
    // Any value other than 1 counts as switched off.
    if (MiscUtil::GetInt(SharedGlobalConstants::SETTING_GAME_EFFECT, 1) == 1) return;
    for (const auto& figure : Owner().GetBelow<SkeletonAnimation>()) {
        // A step of no time lets the figure take its present pose before it is switched off.
        figure->Update(0);
        figure->SetEnabled(false);
    }
    for (const auto& particles : Owner().GetBelow<Particles>()) particles->Clear();
}

void StageCallback::OnStart() {
    MobileBG::AllStop();
    // The stage may be gone when the time is up, so the callback holds a Ref and tests it first.
    SchedulerManager::Instance().WaitTime(0.1f, 0, 1, false, [self = Ref(this)] {
        if (self) self->ControllEffect();
    });
}

} // namespace game
