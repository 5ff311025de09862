/*
 * Shows the buff and debuff icons and the shield on a unit's model. The icons share one marker,
 * cloned when it is first needed and then kept. The shield is loaded asynchronously, so
 * shieldWanted_ holds the wish and shield_ the node that is up; the two can differ while a load is
 * under way.
 */
#include "battle_ui/units/UnitMarkers.h"

#include "battle_ui/stage/StageManager.h"
#include "battle_ui/units/AnimationController.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/assets/AssetLoadManager.h"

namespace game {

ENGINE_COMPONENT(UnitMarkers);

void UnitMarkers::ShowMarker(bool isBuff, bool shown) {
    // Hiding never creates a marker.
    if (const auto pattern = StageManager::Current().BuffIconRoot; shown && !marker_ && pattern) {
        const auto feet = Owner().Find("Vertical");
        marker_ = Clone(pattern, feet ? feet : Ref<Node>(Owner()));
        marker_->ResetPlace();
        // The special model is turned round, and so is its depth.
        marker_->SetLocalPosition({0, 0, Owner().Get<AnimationController>()->IsSpecial ? 1.f : -1.f});
    }
    if (!marker_) return;
    // Showing one icon hides the other, and hiding turns both off whatever isBuff says.
    if (const auto icon = marker_->Find("Bufficon")) icon->SetActive(shown && isBuff);
    if (const auto icon = marker_->Find("DeBufficon")) icon->SetActive(shown && !isBuff);
}

void UnitMarkers::ShieldStart() {
    if (std::exchange(shieldWanted_, true)) return;
    AssetLoadManager::LoadAssetAsync<Template>("boss/boss0002.bundle", "Boss_Effect_0002",
                                               [self = Ref(this)](const std::shared_ptr<Template>& pattern) {
                                                   // The unit may have gone or the shield been called
                                                   // off during the load. After start, end and start
                                                   // again two loads are under way: the first raises
                                                   // the shield and the second finds it there.
                                                   if (!self || !self->shieldWanted_ || self->shield_) return;
                                                   if (pattern) return self->RaiseShield(*pattern);
                                                   // A failed load withdraws the wish, so a later
                                                   // ShieldStart tries again.
                                                   self->shieldWanted_ = false;
                                               });
}

void UnitMarkers::ShieldEnd() {
    // Also stops a load that is still under way from raising the shield.
    shieldWanted_ = false;
    const auto shield = std::exchange(shield_, {});
    if (!shield) return;
    const auto skeleton = shield->Get<Skeleton>();
    if (!skeleton || !skeleton->HasAnimation("Buff03")) return Destroy(shield);
    // shield_ is already empty here, so a new shield can be raised while the old one plays its
    // last animation.
    skeleton->Play("Buff03").Completed().Add(shield, [shield] { Destroy(shield); });
}

void UnitMarkers::HideAll() {
    ShowMarker(true, false);
    ShieldEnd();
}

void UnitMarkers::RaiseShield(const Template& pattern) {
    const auto figure = Owner().Find("Role");
    shield_ = pattern.Instantiate(figure ? figure : Ref<Node>(Owner()));
    shield_->ResetPlace();
    shield_->SetLocalPosition({0, 0, 1});
    shield_->SetLocalRotation({0, -180, -180});
    if (const auto renderer = shield_->Get<Renderable>()) renderer->SetSortingLayer("Role");
    if (const auto skeleton = shield_->Get<Skeleton>()) {
        // "Buff01" plays first, and "Buff02" follows it until the shield ends.
        skeleton->Play("Buff01");
        skeleton->Queue("Buff02", true);
    }
}

} // namespace game
