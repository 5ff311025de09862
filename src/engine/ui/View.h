#pragma once
#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

/// A widget that a component declares: its name, and its class or null for a plain node.
struct DeclaredView {
    std::string name;
    const ComponentType* type = nullptr;
};

/// Returns the views that a class declares, in the order of declaration. It needs no template, so the packer can make
/// one from it.
std::vector<DeclaredView> DeclaredViews(const ComponentType& type);

/// A base for components whose widgets are their own, such as a row or a part of a page. The views of those above it
/// don't look below its node, unless a step of their path names that node.
class OwnsWidgets {
protected:
    ~OwnsWidgets() = default;
};

/// The node that a view of this name means for a component on `owner`; absent when there is none.
Ref<Node> FindView(Ref<Node> owner, std::string_view name);

namespace detail {

class ViewBase {
protected:
    ViewBase(Component& owner, const char* name, const ComponentType* type);
    /// The node in the template of the owner; absent when there is none.
    Ref<Node> FindNode() const;
    /// Stands in for a widget that the template lacks: belongs to no scene, so nothing done to it shows. Logged once
    /// for each class and name.
    Ref<Node> MakeEmpty(const ComponentType* type) const;

    Component* owner_;
    const char* name_;
};

} // namespace detail

/// A widget of a page, row or part, declared as a member and found by its name anywhere below the node of its owner:
///
///     View<Text> Txt_Count{this, "Txt_Count"};
///     View<Node> Tran_Sure{this, "Tran_Sure"};
///
/// In a name with "/", each step lies anywhere below the one before, but not inside another OwnsWidgets. It is looked
/// for at its first use. When the template lacks it, the view leads to an empty widget of its own that takes everything
/// and shows nothing; `if (view)` tells.
template <class T>
    requires std::same_as<T, Node> || std::derived_from<T, Component>
class View final : detail::ViewBase {
public:
    View(Component* owner, const char* name) : ViewBase(*owner, name, Type()) {}
    ~View() { Destroy(empty_); }
    View(const View&) = delete;
    View& operator=(const View&) = delete;

    T* operator->() const { return &**this; }
    T& operator*() const { return *Get(); }
    template <class Base>
        requires std::convertible_to<T*, Base*>
    operator Ref<Base>() const {
        return Get();
    }
    /// Whether the template has it.
    explicit operator bool() const { return Get() && !empty_; }

private:
    static const ComponentType* Type() {
        if constexpr (std::same_as<T, Node>)
            return nullptr;
        else
            return &ComponentType::Of<T>();
    }
    static Ref<T> On(const Ref<Node>& node) {
        if constexpr (std::same_as<T, Node>)
            return node;
        else
            return node ? node->template Get<T>() : Ref<T>();
    }
    const Ref<T>& Get() const {
        if (found_) return found_;
        found_ = On(FindNode());
        if (found_) return found_;
        Destroy(empty_);
        empty_ = MakeEmpty(Type());
        return found_ = On(empty_);
    }

    mutable Ref<T> found_;
    mutable Ref<Node> empty_;
};

} // namespace engine
