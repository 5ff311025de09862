#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// Frame times add up with small errors; without this, half a second would last 30 frames or 31 by chance.
inline constexpr double kTimeRounding = 1e-6;

/// The steps of a frame, in their order.
enum class Phase {
    Clocks,     ///< frame counter and times
    Arrivals,   ///< host events, and what other threads or late loads have finished
    Pointer,    ///< touches become pointer events
    Start,      ///< OnStart of what was made since the last one
    FixedWaits, ///< routines that wait for a fixed step
    Clips,      ///< clip players and animators
    Skeletons,  ///< pose, then events, then completions
    Frame,      ///< what was registered for it (the scheduler), then OnFrame by order of creation
    Routines,   ///< in the order they were started
    Tweens,     ///< in the order they were started
    Scroll,     ///< scroll views coast, return and report
    Late,       ///< OnLateFrame, then OnStart of what this frame has made, so that nothing is drawn before it
    Layout,     ///< layout groups and fitters that something changed
    Meshes,     ///< the meshes of graphics that something changed
    Draw,       ///< cameras by depth
    FrameEnd,   ///< routines that wait for the end of the frame
    Release,    ///< storage of destroyed objects, preferences to disk
    Count
};

/// A part of the engine with state of its own, made at its first use and destroyed with the engine: tweens, sounds,
/// input.
class System {
public:
    virtual ~System() = default;
};

/// The clock, the frame and the parts of the engine. There is one at a time; tests make a fresh one each.
class Engine {
public:
    struct Options {
        int screenWidth = 1171, screenHeight = 540;
        /// When this is off, the game runs the same but no picture is made.
        bool draw = true;
        bool window = false;
    };
    explicit Engine(const Options& options);
    Engine() : Engine(Options{}) {}
    ~Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;

    static Engine& Get();
    static bool Exists();

    const Options& GetOptions() const { return options_; }

    /// Runs exactly one frame that lasts so many seconds.
    void Step(double seconds);

    // --- Clocks: all move only by Step -------------------------------------------------------------------------------
    std::int64_t FrameCount() const { return frame_; }
    /// How long the frame lasts in the time of the game, and without its scale.
    float DeltaTime() const { return static_cast<float>(delta_ * scale_); }
    float UnscaledDeltaTime() const { return static_cast<float>(delta_); }
    /// Sum of the scaled frame times, and real seconds since the start.
    double Time() const { return time_; }
    double RealTime() const { return realTime_; }
    /// Drives waits, scaled tweens and timers, clips, skeletons and particles. A new scale takes effect in the next
    /// frame.
    float TimeScale() const { return nextScale_; }
    void SetTimeScale(float scale) { nextScale_ = std::max(0.f, Finite(scale)); }
    int TargetFrameRate() const { return frameRate_; }
    void SetTargetFrameRate(int rate) { frameRate_ = rate; }

    /// Tells all components that the application went to the background or came back. The pause is not counted.
    void SetPaused(bool paused);
    bool Paused() const { return paused_; }

    /// Asks the window loop to end.
    void Quit() { quitting_ = true; }
    bool Quitting() const { return quitting_; }

    // --- Parts -------------------------------------------------------------------------------------------------------
    /// The one T of this engine.
    template <class T>
    T& Part() {
        if (System* part = FindPart(typeid(T))) return static_cast<T&>(*part);
        auto made = std::make_unique<T>();
        T& part = *made;
        KeepPart(typeid(T), std::move(made));
        return part;
    }

    /// Runs the action in this phase of every frame from now on; the first registered runs first.
    void During(Phase phase, std::function<void()> action);

    /// Hands an action over to the next Arrivals phase. Callable from any thread; after the engine ended it does
    /// nothing.
    static void Post(std::function<void()> action);

    /// Runs the action when the engine ends, the newest first: after all objects are gone, while the parts are still
    /// there. Singletons of the game end this way, so that the next engine starts without them. Callable from any
    /// thread, and before there is an engine.
    static void AtEnd(std::function<void()> action);

private:
    System* FindPart(std::type_index type) const;
    void KeepPart(std::type_index type, std::unique_ptr<System> part);
    void Run(Phase phase);

    Options options_;
    std::int64_t frame_ = 0;
    double delta_ = 0, time_ = 0, realTime_ = 0;
    float scale_ = 1, nextScale_ = 1;
    int frameRate_ = 60;
    bool paused_ = false, quitting_ = false;
    /// Deques, since an action may register further ones while it runs.
    std::array<std::deque<std::function<void()>>, static_cast<size_t>(Phase::Count)> actions_;
    std::vector<std::unique_ptr<System>> systems_;
    std::unordered_map<std::type_index, System*> byType_;
};

} // namespace engine
