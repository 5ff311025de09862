#pragma once
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "framework/base/EventManager.h"
#include "framework/base/SchedulerManager.h"

namespace game {

/// Owns what goes on later, and ends it all together: handlers, timers, tweens, routines and the callbacks of loads. So
/// all of them may capture `this` of whoever owns the scope.
///
///     scope.Listen(SharedEventMsg::MailChangeUI, [this] { Refresh(); });
///     scope.Every(1, [this] { ShowTimeLeft(); });
///     scope.Own(FadeTo(Tran_Glow, 1, 0.3f));
///     AssetLoadManager::LoadAssetAsync<Sprite>(bundle, name, scope.Guard([this](auto sprite) { Show(sprite); }));
class Scope {
public:
    Scope() = default;
    ~Scope() { End(); }
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;

    /// A function that takes the event, or no argument.
    class Handler : public EventBus::CallBackHandler {
    public:
        template <std::invocable<const Event&> Function>
        Handler(Function handler) : function(std::move(handler)) {}
        template <std::invocable Function>
            requires(!std::invocable<Function, const Event&>)
        Handler(Function handler) : function([handler = std::move(handler)](const Event&) mutable { handler(); }) {}
    };

    /// Calls the handler after each event of this name, on the bus of the scene unless another is given. Of several
    /// handlers for one name the newest is called first.
    void Listen(std::string_view event, Handler handler);
    void Listen(EventBus& bus, std::string_view event, Handler handler);
    template <class... Args>
    void Listen(Signal<Args...>& signal, typename Signal<Args...>::Handler handler) {
        signal.Add(CurrentLife(), std::move(handler));
    }

    /// These two count in seconds of the game. Every first calls the action after `seconds`, not at once.
    Timer After(float seconds, Action action);
    Timer Every(float seconds, Action action);

    /// Ends a timer, tween or routine together with the scope, and returns it. A tween stops where it is.
    Timer Own(Timer timer);
    Tween Own(Tween tween);
    RoutineHandle Own(RoutineHandle routine);

    /// Returns a callback that calls this one until the scope ends, and then does nothing. Loads and requests to the
    /// server take such callbacks.
    template <class Callback>
    auto Guard(Callback callback) {
        return [life = CurrentLife(), callback = std::move(callback)](auto&&... args) mutable {
            if (life) callback(std::forward<decltype(args)>(args)...);
        };
    }

    /// Runs the action when the scope ends, after all else has ended. The newest action runs first. What an action
    /// throws is logged.
    void AtEnd(Action action);

    /// Ends all that the scope owns. The scope can be used again afterwards.
    void End();

private:
    struct Owned;
    /// Is true until the next End.
    struct Life {
        std::weak_ptr<Owned> owned;
        explicit operator bool() const { return !owned.expired(); }
    };

    Owned& Current();
    Life CurrentLife();

    /// Is null while the scope owns nothing, as in most rows of a list.
    std::shared_ptr<Owned> owned_;
};

} // namespace game
