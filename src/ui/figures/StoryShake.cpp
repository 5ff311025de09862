/*
 * Jolts a node around its resting place with a routine that notes the local position, offsets the
 * node at each step and puts it back at the end or on Stop.
 */
#include "ui/figures/StoryShake.h"

#include "engine/scene/Node.h"
#include "framework/util/Chance.h"

namespace game {

ENGINE_COMPONENT(StoryShake);

void StoryShake::Shake(Action done) {
    Stop();
    shaking_ = StartRoutine(Shaking(std::move(done)));
}

void StoryShake::Stop() {
    shaking_.Stop();
    Restore();
}

void StoryShake::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add("shakeRate", &StoryShake::shakeRate)
        .Add("shakeTime", &StoryShake::shakeTime)
        .Add("shakeDertaTime", &StoryShake::shakeDertaTime);
}

Routine StoryShake::Shaking(Action done) {
    const auto within = [](float most) { return MiscUtil::StageRandom(-most, most); };
    rest_ = Owner().LocalPosition();
    // A step of 0 would never reach the end, so it skips the shake; 0.5 and 0.01 give about 50
    // offsets.
    for (float counted = 0; counted < shakeTime && shakeDertaTime > 0; counted += shakeDertaTime) {
        // The elements of a braced list are evaluated in their order.
        const Vec3 offset{within(shakeRate.x), within(shakeRate.y), within(shakeRate.z)};
        // Back to rest first, so that the offsets don't add up.
        Owner().SetLocalPosition(*rest_);
        Owner().SetPosition(Owner().Position() + offset);
        co_await Seconds(shakeDertaTime);
    }
    Restore();
    if (done) done();
}

void StoryShake::Restore() {
    if (const auto rest = std::exchange(rest_, {})) Owner().SetLocalPosition(*rest);
}

} // namespace game
