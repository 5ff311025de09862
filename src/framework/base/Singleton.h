#pragma once
#include <atomic>
#include <mutex>

#include "engine/Engine.h"
#include "framework/Namespace.h"

namespace game {

/// The one T: made when it is first asked for, from any thread, and gone with the engine. What its constructor throws
/// reaches the caller. Also the place for the state of free functions: `Singleton<State>::Instance()`.
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

    static T& Instance() {
        T* const known = instance_;
        return known ? *known : Make();
    }

protected:
    Singleton() = default;
    ~Singleton() = default;

    /// Ends the instance; the next access makes a new one.
    static void Forget() { delete instance_.exchange(nullptr); }

private:
    static T& Make() {
        const std::lock_guard lock(making_);
        if (!instance_) {
            instance_ = new T;
            Engine::AtEnd(Forget);
        }
        return *instance_;
    }

    static inline std::atomic<T*> instance_;
    static inline std::mutex making_;
};

/// A singleton that can be ended before the engine is.
template <class T>
class TSingleton : public Singleton<T> {
public:
    virtual ~TSingleton() = default;

    /// Tells OnDelete and ends this object; the next access makes a new one.
    void Dispose() {
        OnDelete();
        Singleton<T>::Forget();
    }

protected:
    virtual void OnDelete() {}
};

} // namespace game
