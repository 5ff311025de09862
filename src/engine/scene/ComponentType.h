#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/base/Text.h"
#include "engine/scene/Fields.h"

namespace engine {

class Component;

/// What the engine knows of a component class: its name without namespaces, how to make one, which hooks it overrides
/// and which values can be set by name.
class ComponentType {
public:
    template <class T>
    static const ComponentType& Of() {
        static const ComponentType type{PlainName(typeid(T)), [] { return std::unique_ptr<Component>(new T); },
                                        T::Describe, kHooks<T>};
        return type;
    }

    /// Returns the class of that name, or null when none is registered.
    static const ComponentType* Find(std::string_view name);
    /// Returns all registered classes, sorted by name.
    static std::vector<const ComponentType*> All();
    static bool Register(const ComponentType& type);

    const std::string& Name() const { return name_; }
    const Fields& Values() const { return fields_; }
    std::unique_ptr<Component> Make() const { return make_(); }

    /// Only classes that override a per-frame hook cost anything per frame.
    struct Hooks {
        bool start, frame, lateFrame;
    };
    const Hooks& Overrides() const { return hooks_; }

private:
    ComponentType(std::string name, std::function<std::unique_ptr<Component>()> make, void (*describe)(Fields&),
                  Hooks hooks)
        : name_(std::move(name)), make_(std::move(make)), hooks_(hooks) {
        describe(fields_);
    }

    // The type of &T::OnFrame names the class that overrides it. Where the override is private, the expression is not
    // valid at all, which proves an override as well.
    using Hook = void (Component::*)();
    template <class T>
    static constexpr bool kStart = !requires { requires std::is_same_v<decltype(&T::OnStart), Hook>; };
    template <class T>
    static constexpr bool kFrame = !requires { requires std::is_same_v<decltype(&T::OnFrame), Hook>; };
    template <class T>
    static constexpr bool kLateFrame = !requires { requires std::is_same_v<decltype(&T::OnLateFrame), Hook>; };
    template <class T>
    static constexpr Hooks kHooks{kStart<T>, kFrame<T>, kLateFrame<T>};

    std::string name_;
    Fields fields_;
    std::function<std::unique_ptr<Component>()> make_;
    Hooks hooks_;
};

} // namespace engine

/// Makes a component class known by its name, to templates above all. Stands once in the source file of the class.
#define ENGINE_COMPONENT(Class)                             \
    [[maybe_unused]] static const bool kRegistered##Class = \
        ::engine::ComponentType::Register(::engine::ComponentType::Of<Class>())
