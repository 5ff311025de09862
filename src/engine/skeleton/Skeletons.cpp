#include "engine/skeleton/Skeletons.h"

namespace engine {

Skeletons::Skeletons() {
    auto& engine = Engine::Get();
    engine.During(Phase::Skeletons, [this] { Move(); });
    // Once more, for the poses that code has set since then.
    engine.During(Phase::Late, [this] { Follow(); });
}

void Skeletons::Add(Skeleton& skeleton) {
    running_.emplace(skeleton.Self().Id(), Ref<Skeleton>(&skeleton, skeleton.Self()));
}

void Skeletons::Move() {
    const float seconds = Engine::Get().DeltaTime();
    if (seconds == 0 && Engine::Get().UnscaledDeltaTime() > 0) return; // time stands
    for (const auto& [id, skeleton] : running_) skeleton->Advance(seconds);
    Follow();
    // From a list of their own, since handlers may make and end any figure. One that was switched off meanwhile still
    // tells its news.
    std::vector<Ref<Skeleton>> withNews;
    for (const auto& [id, skeleton] : running_)
        if (skeleton->HasNews()) withNews.push_back(skeleton);
    for (const auto& skeleton : withNews)
        if (skeleton) skeleton->Tell();
}

void Skeletons::Follow() {
    for (const auto& [id, follower] : followers_) follower->Follow();
}

} // namespace engine
