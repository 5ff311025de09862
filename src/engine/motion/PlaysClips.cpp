#include "engine/motion/PlaysClips.h"

#include <map>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/motion/ClipRun.h"

namespace engine {
namespace {

void Call(const Node& node, const AnimationClip::Event& event) {
    for (const auto& component : node.GetAll<Component>()) {
        if (!component) continue;
        if (const auto* call = component->Type().Values().FindCall(event.call))
            Fenced(event.call, [&] { call->run(*component, event.number); });
    }
}

} // namespace

/// Updates those that move, in the order in which they were made.
class ClipSteps final : public System {
public:
    static ClipSteps& Get() { return Engine::Get().Part<ClipSteps>(); }

    ClipSteps() {
        Engine::Get().During(Phase::Clips, [this] { Step(); });
    }

    void Add(PlaysClips& player) { moving_.emplace(player.Id(), player); }
    void Remove(PlaysClips& player) { moving_.erase(player.Id()); }

private:
    void Step() {
        const float seconds = Engine::Get().DeltaTime();
        if (seconds == 0 && Engine::Get().UnscaledDeltaTime() > 0) return; // time stands
        std::vector<Ref<PlaysClips>> withEvents;
        // By key, since what becomes active or not on the way may begin and end any clip.
        for (auto next = moving_.begin(); next != moving_.end();) {
            const auto [id, player] = *next;
            bool more = false;
            // A player that was hidden while it still woke has not heard of it.
            if (player && player->ActiveAndEnabled()) Fenced("clip", [&] { more = player->Update(seconds); });
            if (player && !player->passed_.empty()) withEvents.push_back(player);
            if (!more) moving_.erase(id);
            next = moving_.upper_bound(id);
        }
        for (const auto& player : withEvents)
            if (player) player->CallPassed();
    }

    std::map<std::int64_t, Ref<PlaysClips>> moving_;
};

void PlaysClips::OnEnabled() { GoOn(); }
void PlaysClips::OnDisabled() { ClipSteps::Get().Remove(*this); }

void PlaysClips::GoOn() {
    if (ActiveAndEnabled()) ClipSteps::Get().Add(*this);
}

void PlaysClips::Begin(std::shared_ptr<const AnimationClip> clip) {
    const auto run = clip ? std::make_shared<ClipRun>(std::move(clip), Owner()) : nullptr;
    run_ = run;
    if (!run) return;
    GoOn();
    run->Show();
}

std::shared_ptr<const AnimationClip> PlaysClips::Newest() const { return run_ ? run_->Clip() : nullptr; }
bool PlaysClips::Over() const { return !run_ || run_->Over(); }

bool PlaysClips::Advance(double seconds) {
    if (Over()) return false;
    const auto run = run_; // what a curve activates may begin another clip
    passed_ = run->Advance(seconds);
    return true;
}

void PlaysClips::CallPassed() {
    const Ref<PlaysClips> self(*this);
    for (const auto& event : std::exchange(passed_, {}))
        if (self) Call(Owner(), event);
}

} // namespace engine
