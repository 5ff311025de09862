#include "engine/ui/View.h"

#include <ranges>
#include <set>

#include "engine/scene/Life.h"

namespace engine {
namespace {

/// Where declarations are written down while a component is only made to see them.
std::vector<DeclaredView>* listing = nullptr;

/// The widgets whose absence was logged, by class and name.
struct Missed final : System {
    std::set<std::pair<const ComponentType*, std::string_view>> widgets;
};

/// The children first, then the subtree of each in turn.
Ref<Node> FindOwnWidget(const Node& above, std::string_view name) {
    const auto children = above.Children();
    for (const auto& child : children)
        if (child->Name() == name) return child;
    for (const auto& child : children) {
        if (child->ChildCount() == 0 || child->Get<OwnsWidgets>()) continue;
        if (const auto found = FindOwnWidget(*child, name)) return found;
    }
    return {};
}

} // namespace

std::vector<DeclaredView> DeclaredViews(const ComponentType& type) {
    std::vector<DeclaredView> views;
    auto* const before = std::exchange(listing, &views);
    type.Make();
    listing = before;
    return views;
}

Ref<Node> FindView(Ref<Node> owner, std::string_view name) {
    // A template may put frames and scroll views between the steps of a path.
    Ref<Node> node = owner;
    for (const auto step : std::views::split(name, '/'))
        if (node) node = FindOwnWidget(*node, std::string_view(step.begin(), step.end()));
    return node;
}

namespace detail {

ViewBase::ViewBase(Component& owner, const char* name, const ComponentType* type) : owner_(&owner), name_(name) {
    if (listing) listing->push_back({name, type});
}

Ref<Node> ViewBase::FindNode() const { return FindView(owner_->Owner(), name_); }

Ref<Node> ViewBase::MakeEmpty(const ComponentType* type) const {
    if (Engine::Get().Part<Missed>().widgets.emplace(&owner_->Type(), name_).second)
        log::Warning("the template of {} has no {} {}", owner_->Type().Name(), type ? type->Name() : "Node", name_);
    const Life::Patterns patterns;
    const auto empty = Node::Create(name_);
    if (type) empty->Add(*type);
    return empty;
}

} // namespace detail
} // namespace engine
