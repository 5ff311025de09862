#pragma once
#include <map>

#include "engine/Engine.h"
#include "engine/skeleton/BoneFollower.h"
#include "engine/skeleton/Skeleton.h"

namespace engine {

/// Moves all skeletons that are active and enabled, in the order in which they were made.
class Skeletons final : public System {
public:
    static Skeletons& Get() { return Engine::Get().Part<Skeletons>(); }
    Skeletons();

    void Add(Skeleton& skeleton);
    void Remove(Skeleton& skeleton) { running_.erase(skeleton.Self().Id()); }
    void Add(BoneFollower& follower) { followers_.emplace(follower.Id(), follower); }
    void Remove(BoneFollower& follower) { followers_.erase(follower.Id()); }

private:
    void Move();
    void Follow();

    std::map<std::int64_t, Ref<Skeleton>> running_;
    std::map<std::int64_t, Ref<BoneFollower>> followers_;
};

} // namespace engine
