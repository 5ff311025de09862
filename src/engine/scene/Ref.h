#pragma once
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

namespace engine {

/// What Ref refers to: a node or a component. Created and destroyed through Node only.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    /// Unique for the whole run, never used again. Rises in the order of creation.
    std::int64_t Id() const { return id_; }
    /// False from the moment when the object was destroyed, although code that still runs inside it may finish.
    bool Alive() const;

protected:
    Object();
    /// Makes every reference to the object read as absent, from now on.
    void Retire();

private:
    template <class T>
    friend class Ref;
    std::int64_t id_;
    std::uint32_t slot_, generation_;
};

/// Thrown by the use of a reference whose object is gone.
class AbsentReference : public std::logic_error {
public:
    explicit AbsentReference(const std::type_info& type);
};

namespace detail {
bool IsAlive(std::uint32_t slot, std::uint32_t generation);
[[noreturn]] void ThrowAbsent(const std::type_info& type);
template <class U, class T>
concept DerivedFrom = std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>;
} // namespace detail

/// The way to hold a node or component: reads as absent once the object was destroyed, wherever the reference is kept.
/// Using an absent one throws. May be held, but not used, on other threads. As a key for maps take Object::Id.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object) {
        if (object) slot_ = object->Object::slot_, generation_ = object->Object::generation_;
    }
    Ref(T& object) : Ref(&object) {}
    /// Refers to an interface that a component implements. The reference lives as long as the component.
    Ref(T* face, const Object& life) : object_(face), slot_(life.slot_), generation_(life.generation_) {}
    /// A reference to a derived class converts to one to its base.
    template <detail::DerivedFrom<T> U>
    Ref(const Ref<U>& other) : object_(other.object_), slot_(other.slot_), generation_(other.generation_) {}

    explicit operator bool() const { return object_ && detail::IsAlive(slot_, generation_); }
    /// The object, or null when it is absent. Only for the length of an expression.
    T* Get() const { return *this ? object_ : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) detail::ThrowAbsent(typeid(T));
        return *object_;
    }

    /// Absent references equal each other.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    template <class U>
    friend class Ref;
    T* object_ = nullptr;
    std::uint32_t slot_ = 0, generation_ = 0;
};

} // namespace engine
