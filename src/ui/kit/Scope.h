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

    /// Takes the event or nothing.
    class Handler : public EventBus::CallBackHandler {
    public:
        template <std::invocable<const Event&> Function>
        Handler(Function handler) : function(std::move(handler)) {}
        template <std::invocable Function>
        requires(!std::invocable<Function, const Event&>) Handler(Function handler)
            : function([handler = std::move(handler)](const Event&) mutable { handler(); }) {}
    };

    /// On the bus of the scene, unless another is named. All handlers of one name are called, the newest first.
    void Listen(std::string_view event, Handler handler);
    void Listen(EventBus& bus, std::string_view event, Handler handler);
    template <class... Args>
    void Listen(Signal<Args...>& signal, typename Signal<Args...>::Handler handler) {
        signal.Add(CurrentLife(), std::move(handler));
    }

    /// Seconds are those of the game. The first call of Every comes after them, too.
    Timer After(float seconds, Action action);
    Timer Every(float seconds, Action action);

    /// Each gives back what it was given. A tween is killed where it stands.
    Timer Own(Timer timer);
    Tween Own(Tween tween);
    RoutineHandle Own(RoutineHandle routine);

    /// The callback, made to do nothing once the scope has ended: for loads, and for answers of the server.
    template <class Callback>
    auto Guard(Callback callback) {
        return [life = CurrentLife(), callback = std::move(callback)](auto&&... args) mutable {
            if (life) callback(std::forward<decltype(args)>(args)...);
        };
    }

    /// For anything else that has to be undone. These run last, the newest first; what one throws is logged.
    void AtEnd(Action action);

    /// Ends all so far. Afterwards the scope is as good as new.
    void End();

private:
    struct Owned;
    /// True until the next End.
    struct Life {
        std::weak_ptr<Owned> owned;
        explicit operator bool() const { return !owned.expired(); }
    };

    Owned& Current();
    Life CurrentLife();

    /// None while there is nothing, which is so for most rows of a list.
    std::shared_ptr<Owned> owned_;
};

} // namespace game
