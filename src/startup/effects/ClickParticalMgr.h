#pragma once
#include <memory>
#include <set>
#include <vector>

#include "engine/skeleton/SkeletonGraphic.h"
#include "framework/base/MonoSingleton.h"

namespace engine {
class Template;
}

namespace game {

/// Answers each press with a small effect under the finger, above all pages.
class ClickParticalMgr final : public GlobalMonoSingleton<ClickParticalMgr> {
public:
    using Effect = Ref<SkeletonGraphic>;
    /// How many effects are made beforehand.
    static constexpr int poolNum = 5;

    /// Loads the effect anew and begins a new pool.
    void Init();
    /// An active one, parked or new. Absent while there is no template.
    Effect GetEffect();
    /// Parks it. One that is not of this pool is destroyed.
    void Release(Effect effect);
    /// Destroys the parked ones; those that are out belong to no pool from now on.
    void Reset();

    void OnFrame() override;

private:
    Effect Make();
    void PlayAt(Vec2 screen);

    std::shared_ptr<const Template> template_;
    std::vector<Effect> parked_;
    std::set<std::int64_t> ids_;
};

} // namespace game
