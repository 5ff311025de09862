#pragma once
#include <optional>

#include "framework/base/MonoSingleton.h"
#include "startup/boot/NetStateController.h"

namespace game {

/// The first thing that wakes: it sets the engine up and starts the services that last for the whole run. From then on
/// it dims the screen while nobody touches it.
class AppController final : public GlobalMonoSingleton<AppController> {
public:
    static constexpr int FrameRate = 60;
    /// Seconds of the game without a touch after which the screen is dimmed.
    static constexpr int TOTAL_TIME = 180;

    /// While this is set, the tutorial takes on no steps.
    bool SkipPlayerGuide = false;

    void OnFrame() override;

private:
    void BeforeStart() override;
    void OnDelete() override { netStateController_.reset(); }
    void OnPause(bool) override { Brighten(); }
    void Brighten();

    std::optional<NetStateController> netStateController_;
    double untouched_ = 0;
};

} // namespace game
