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

} // namespace

std::vector<DeclaredView> DeclaredViews(const ComponentType& type) {
    std::vector<DeclaredView> views;
    auto* const before = std::exchange(listing, &views);
    type.Make();
    listing = before;
    return views;
}

namespace detail {

ViewBase::ViewBase(Component& owner, const char* name, const ComponentType* type) : owner_(&owner), name_(name) {
    if (listing) listing->push_back({name, type});
}

Ref<Node> ViewBase::FindNode() const {
    // A template may put frames and scroll views between the steps of a path.
    Ref<Node> node = owner_->Owner();
    for (const auto step : std::views::split(std::string_view(name_), '/'))
        if (node) node = node->FindBelow(std::string_view(step.begin(), step.end()));
    return node;
}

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
