#pragma once
#include <coroutine>
#include <cstdint>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/Engine.h"
#include "engine/motion/Arrival.h"
#include "engine/scene/Component.h"

namespace engine {

// --- What a routine can wait for, besides an Arrival and the end of another routine ---------------------------------

struct NextFrame {};
/// Waits until this frame was drawn. Inside that phase it waits for the next one.
struct EndOfFrame {};
/// The next of the steps that come every 0.02 seconds of scaled time.
struct FixedStep {};
/// Scaled time, but at least until the next frame.
struct Seconds {
    explicit Seconds(float seconds) : value(seconds) {}
    float value;
};

/// Leads to a routine that was started. Reads as false once the routine has ended, however it ended.
class RoutineHandle {
public:
    RoutineHandle() = default;

    explicit operator bool() const;
    /// Ends the routine and releases what it holds. One that runs at this moment, because it is itself the caller, ends
    /// at its next wait. An ended one is fine.
    void Stop() const;

private:
    friend class Routine;
    friend class Routines;
    explicit RoutineHandle(std::int64_t id) : id_(id) {}

    std::int64_t id_ = 0;
};

/// Code that goes on over many frames: a function that waits with co_await.
///
///     Routine Page_Card::ShowRewards(int count) {
///         for (int i = 0; i < count; ++i) {
///             ShowReward(i);
///             co_await Seconds(0.1f);
///         }
///         while (!closing_) co_await NextFrame();
///     }
///     StartRoutine(ShowRewards(3));
///
/// It belongs to the component that starts it (see Component::StartRoutine): it runs up to its first wait inside that
/// call, and ends with the component or when its node is deactivated. An exception is logged and ends it.
///
/// A routine outlives the expression that calls it. So its parameters are values, a lambda with captures can't be one,
/// and another routine that it waits for has a name: `const auto rewards = StartRoutine(ShowRewards(3)); co_await
/// rewards;`. The compiler refuses the rest. What it can't see: g++ 12 destroys a capturing lambda twice that is a
/// temporary anywhere in the awaiting expression.
class [[nodiscard]] Routine {
public:
    class promise_type;

    Routine(Routine&& other) noexcept : frame_(std::exchange(other.frame_, {})) {}
    ~Routine() {
        if (frame_) frame_.destroy();
    }

private:
    friend class Routines;
    using Frame = std::coroutine_handle<promise_type>;
    explicit Routine(Frame frame) : frame_(frame) {}

    /// It goes on in this phase once all of this holds.
    struct Wait {
        Phase phase = Phase::Routines;
        /// The frames, fixed steps or frame ends so far were more than this.
        std::int64_t after = -1;
        double until = 0;
        const bool* here = nullptr;
        std::int64_t routine = 0;
    };
    struct Pause {
        bool over = false;
        bool await_ready() const noexcept { return over; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}
    };
    template <class T>
    struct ArrivalPause : Pause {
        const std::optional<T>* value;
        const T& await_resume() const noexcept { return **value; }
    };

    Frame frame_;
};

/// The part of a routine that the compiler talks to.
class Routine::promise_type {
public:
    promise_type() = default;
    /// Gets the object and the arguments of the call.
    template <class First, class... Rest>
    explicit promise_type(First&&, Rest&&...) {
        // Twice, since g++ 12 hands over the object as a reference to a reference.
        using Callee = std::remove_cvref_t<std::remove_cvref_t<First>>;
        // Among all that can be called, only a lambda with captures can't be assigned.
        if constexpr (requires { &Callee::operator(); })
            static_assert(std::is_copy_assignable_v<Callee>,
                          "the captures of a lambda are gone when the routine goes on: use parameters");
    }

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    void return_void() const noexcept {}
    void unhandled_exception() const noexcept;

    Pause await_transform(NextFrame);
    Pause await_transform(EndOfFrame);
    Pause await_transform(FixedStep);
    Pause await_transform(Seconds seconds);
    Pause await_transform(const RoutineHandle& other);
    template <class T>
    ArrivalPause<T> await_transform(const Arrival<T>& arrival) {
        arrival_ = arrival.state_;
        wait_ = {.here = &arrival.state_->here};
        return {{*wait_.here && !stopped_}, &arrival.state_->value};
    }
    /// Whatever else is awaited needs a name.
    template <class T>
        requires(!std::is_lvalue_reference_v<T>)
    void await_transform(T&&) = delete;

private:
    friend class Routines;
    Pause WaitFor(Phase phase);

    Component* owner_ = nullptr;
    Wait wait_;
    bool stopped_ = false;
    std::shared_ptr<const void> arrival_;
};

namespace detail {

template <class T>
inline constexpr bool kLastingParameter =
    !std::is_reference_v<T> && !std::is_same_v<std::remove_cv_t<T>, std::string_view>;

/// The object of a member function, or the lambda itself, looks like a first parameter.
template <class T>
inline constexpr bool kLastingObject = kLastingParameter<T>;
template <class T>
inline constexpr bool kLastingObject<T&> = true;
template <class T>
inline constexpr bool kLastingObject<const T&> =
    std::is_convertible_v<const T*, const Component*> || requires { &T::operator(); };

} // namespace detail
} // namespace engine

template <class First, class... Rest>
struct std::coroutine_traits<engine::Routine, First, Rest...> {
    static_assert(engine::detail::kLastingObject<First> && (engine::detail::kLastingParameter<Rest> && ...),
                  "a routine outlives the call that made it: take parameters by value");
    using promise_type = engine::Routine::promise_type;
};
