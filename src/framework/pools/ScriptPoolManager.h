#pragma once
#include <concepts>
#include <memory>
#include <mutex>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "framework/base/Singleton.h"

namespace game {

/// An object that can be used again.
class IScript {
public:
    virtual ~IScript() = default;

    /// True from Init to Release.
    virtual bool Enable() const = 0;
    virtual void Init() = 0;
    /// Empties it, and gives back what it has borrowed.
    virtual void Release() = 0;
};

/// Keeps objects that have served, by their class, and hands out the newest first. Callable from any thread; their Init
/// and Release may use the pool.
class ScriptPoolManager final : public Singleton<ScriptPoolManager> {
public:
    /// Returns an object that was given back, or else a new one. Its Init has run.
    template <std::derived_from<IScript> T>
    std::shared_ptr<T> Get() {
        auto object = std::static_pointer_cast<T>(Take(typeid(T)));
        if (!object) object = std::make_shared<T>();
        object->Init();
        return object;
    }
    /// Releases and keeps it. False for none, for one that is not in use, and for one that stays in use all the same.
    bool Add(std::shared_ptr<IScript> obj);

    /// Tells how many objects of each class wait, in a line for each.
    std::string ToString() const;

private:
    struct Pool {
        std::string name;
        std::vector<std::shared_ptr<IScript>> waiting;
    };
    std::shared_ptr<IScript> Take(const std::type_info& type);

    mutable std::mutex mutex_;
    OrderedMap<std::type_index, Pool> pools_;
};

} // namespace game
