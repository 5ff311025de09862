#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/scene/Ref.h"
#include "framework/base/Singleton.h"

namespace game {

/// What a handler gets: the name of the event and a reference to its payload, both valid only during the call.
class Event {
public:
    explicit Event(std::string_view name) : name_(name) {}
    template <class T>
    Event(std::string_view name, const T& data) : name_(name), data_(&data), type_(&typeid(T)) {}

    std::string_view Name() const { return name_; }
    bool HasData() const { return data_; }
    /// The payload when it is of exactly this type, else null.
    template <class T>
    const T* Find() const {
        return *type_ == typeid(T) ? static_cast<const T*>(data_) : nullptr;
    }
    /// Returns the payload, and throws when it is of another type.
    template <class T>
    const T& Data() const {
        if (const T* data = Find<T>()) return *data;
        ThrowIsNo(typeid(T));
    }

private:
    [[noreturn]] void ThrowIsNo(const std::type_info& wanted) const;

    std::string_view name_;
    const void* data_ = nullptr;
    const std::type_info* type_ = &typeid(void);
};

/// Whom a handler belongs to: `this`, as a rule. The handlers of a component or a data model fall silent when it is
/// gone; any other owner has to remove them before it ends.
class Listener {
public:
    template <class T>
    Listener(T* object) : object_(object) {
        if constexpr (std::derived_from<T, Object>) {
            const Ref<const Object> life(object);
            object_ = life.Get();
            alive_ = [life] { return static_cast<bool>(life); };
        } else if constexpr (requires { object->weak_from_this(); }) {
            if (const auto life = object->weak_from_this(); !life.expired())
                alive_ = [life] { return !life.expired(); };
        }
    }

    bool Alive() const { return !alive_ || alive_(); }
    bool operator==(const Listener& other) const { return object_ == other.object_ && Alive() && other.Alive(); }

private:
    const void* object_;
    std::function<bool()> alive_;
};

/// Carries named events to those who listen, inside the call that posts them. For the main thread only.
///
///     EventManager::Instance().RegisterEventMsg("MAIL_READ", this, [this](const Event& e) { Show(e.Data<int>()); });
///     EventManager::Instance().PostNotification("MAIL_READ", mailId);
class EventBus {
public:
    using CallBackHandler = std::function<void(const Event&)>;

    /// A listener has one handler for each name: a second one is dropped silently.
    void RegisterEventMsg(std::string_view msgId, Listener listener, CallBackHandler handler);
    void RemoveEventMsg(std::string_view msgName, const Listener& listener);
    /// The place of the listener among those of the name, the oldest first; -1 when it doesn't listen.
    int ContainIndex(std::string_view msgId, const Listener& listener) const;

    /// Calls each handler once, the newest first; not those that are added or removed meanwhile. What a handler throws
    /// ends the post and reaches the poster.
    void PostNotification(std::string_view msgName) { Post(Event(msgName)); }
    template <class T>
    void PostNotification(std::string_view msgName, const T& data) {
        Post(Event(msgName, data));
    }
    /// Texts travel as std::string.
    void PostNotification(std::string_view msgName, const char* text) { PostNotification(msgName, std::string(text)); }

protected:
    void Clear();

private:
    struct Entry {
        std::uint64_t number;
        Listener listener;
        CallBackHandler handler;
    };
    /// Sorted by rising number, so that a post finds its place again after any change.
    using Entries = std::vector<std::shared_ptr<const Entry>>;

    void Post(const Event& event);

    /// Names are never taken out: a post may be walking their list.
    std::map<std::string, Entries, std::less<>> entries_;
    std::uint64_t nextNumber_ = 0;
};

/// The bus of the scene, emptied at every switch of scenes.
class EventManager final : public EventBus, public TSingleton<EventManager> {
public:
    using EventBus::Clear;
};

/// The bus of the application, for what must outlive a scene.
class EventManagerEx final : public EventBus, public TSingleton<EventManagerEx> {};

} // namespace game
