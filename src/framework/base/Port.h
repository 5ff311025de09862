#pragma once
#include <functional>
#include <utility>

#include "engine/Engine.h"
#include "framework/Namespace.h"

namespace game {

template <class Signature>
class Port;

/// How a lower floor reaches up: it declares the question, and the floor that knows the answer sets it at start.
///
///     inline Port<bool()> tutorialStopsTouch;                            // below
///     tutorialStopsTouch.Set([] { return PlayerGuideManager::Instance().StopTouch; });   // above
///
/// While nobody has set it, a call does nothing and gives 0, false or empty. It is unset again when the engine ends.
template <class Result, class... Args>
class Port<Result(Args...)> {
public:
    void Set(std::function<Result(Args...)> answer) {
        answer_ = std::move(answer);
        Engine::AtEnd([this] { answer_ = {}; });
    }
    explicit operator bool() const { return static_cast<bool>(answer_); }
    Result operator()(Args... args) const { return answer_ ? answer_(std::forward<Args>(args)...) : Result(); }

private:
    std::function<Result(Args...)> answer_;
};

} // namespace game
