/*
 * Holds the one running engine, drives its frames and takes it down. Step moves the clocks and
 * runs the phases in order; in each, Run calls the registered actions before the work that Life
 * has there. Other threads leave actions in a mailbox that lies outside the engine and is guarded
 * by a mutex. Parts are owned in the order they were made, and the destructor goes through them
 * backwards.
 */
#include "engine/Engine.h"

#include <mutex>

#include "engine/base/Log.h"
#include "engine/scene/Life.h"

namespace engine {
namespace {

Engine* current = nullptr;

struct Mailbox {
    std::mutex mutex;
    std::vector<std::function<void()>> actions, lastActions;
    bool open = false;
};

// Never destroyed: a thread may post after the end of the program has begun.
Mailbox& TheMailbox() {
    static auto* mailbox = new Mailbox;
    return *mailbox;
}

std::vector<std::function<void()>> TakePosted(bool stayOpen) {
    auto& mailbox = TheMailbox();
    std::lock_guard lock(mailbox.mutex);
    mailbox.open = stayOpen;
    // The actions are taken out under the lock and run after it is released, so one of them may
    // call Post itself; what it posts waits for the next frame.
    return std::exchange(mailbox.actions, {});
}

std::function<void()> TakeLastAction() {
    auto& mailbox = TheMailbox();
    std::lock_guard lock(mailbox.mutex);
    // Taken one by one, since a last action may register another, which is then the newest and
    // runs next.
    if (mailbox.lastActions.empty()) return {};
    auto action = std::move(mailbox.lastActions.back());
    mailbox.lastActions.pop_back();
    return action;
}

} // namespace

Engine::Engine(const Options& options) : options_(options) {
    if (current) throw std::logic_error("there is an engine already");
    current = this;
    TakePosted(true);
    // Life is made here so that parts made later are destroyed before it.
    Part<Life>();
}

Engine::~Engine() {
    // Closes the mailbox and drops what was posted but has not run.
    TakePosted(false);
    // First what scenes and the game hold, while all parts are still there; then the parts, the newest first.
    Part<Life>().DestroyAll();
    while (const auto action = TakeLastAction()) {
        Fenced("end of the engine", action);
        // A last action may have made new objects, so they are cleared after each one.
        Part<Life>().DestroyAll();
    }
    while (!systems_.empty()) {
        auto last = std::move(systems_.back());
        systems_.pop_back();
        last.reset();
    }
    current = nullptr;
}

Engine& Engine::Get() {
    if (!current) throw std::logic_error("there is no engine");
    return *current;
}

bool Engine::Exists() { return current; }

void Engine::Step(double seconds) {
    // While paused no frame is counted, and posted actions wait.
    if (paused_) return;
    // A negative, infinite or NaN duration counts as 0, so the clocks never run backwards.
    delta_ = std::isfinite(seconds) ? std::max(seconds, 0.0) : 0;
    // Fixed for the whole frame. At scale 0.5, a step of 0.02 adds 0.01 to time_ and 0.02 to
    // realTime_.
    scale_ = nextScale_;
    ++frame_;
    time_ += delta_ * scale_;
    realTime_ += delta_;
    for (size_t phase = 0; phase < actions_.size(); ++phase) Run(static_cast<Phase>(phase));
}

void Engine::Run(Phase phase) {
    if (phase == Phase::Arrivals)
        for (const auto& action : TakePosted(true)) Fenced("posted action", action);

    auto& actions = actions_[static_cast<size_t>(phase)];
    // The size is read anew each time, so an action registered for this phase by another one still
    // runs in this frame.
    for (size_t i = 0; i < actions.size(); ++i) Fenced("frame", actions[i]);

    if (phase == Phase::Frame) Part<Life>().RunFrames();
    if (phase == Phase::Late) Part<Life>().RunLateFrames();
    // The second time so that nothing is drawn before its OnStart.
    if (phase == Phase::Start || phase == Phase::Late) Part<Life>().RunStarts();
    if (phase == Phase::Release) Part<Life>().Release();
}

void Engine::During(Phase phase, std::function<void()> action) {
    actions_[static_cast<size_t>(phase)].push_back(std::move(action));
}

System* Engine::FindPart(std::type_index type) const {
    const auto found = byType_.find(type);
    return found == byType_.end() ? nullptr : found->second;
}

void Engine::KeepPart(std::type_index type, std::unique_ptr<System> part) {
    byType_.emplace(type, part.get());
    systems_.push_back(std::move(part));
}

void Engine::SetPaused(bool paused) {
    if (paused_ == paused) return;
    paused_ = paused;
    Part<Life>().TellPaused(paused);
}

void Engine::Post(std::function<void()> action) {
    auto& mailbox = TheMailbox();
    std::lock_guard lock(mailbox.mutex);
    if (mailbox.open) mailbox.actions.push_back(std::move(action));
}

void Engine::AtEnd(std::function<void()> action) {
    auto& mailbox = TheMailbox();
    std::lock_guard lock(mailbox.mutex);
    mailbox.lastActions.push_back(std::move(action));
}

} // namespace engine
