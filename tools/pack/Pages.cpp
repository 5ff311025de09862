/*
 * Checks that layouts and component classes fit together, and reports what doesn't. CheckTemplate
 * starts from a built tree of nodes and looks for what its components declare.
 * CheckClassesHaveLayouts goes the other way, from the registered classes to the content, and
 * finds class names in the JSON text without building nodes.
 */
#include "pack/Pages.h"

#include <cxxabi.h>
#include <set>

#include "engine/ui/Canvas.h"
#include "engine/ui/View.h"
#include "pack/Mentions.h"

namespace pack {

using engine::AssetKind;
using engine::ComponentType;

namespace {

/// Where the page manager looks for what the resource table doesn't name.
constexpr std::string_view kPlainPageBundle = "Resource";

bool IsPageName(std::string_view name) { return name.starts_with("Page_"); }

/// Whether a component of the node is of this class or derives from it: a dynamic_cast to a class that is known only
/// at run time.
bool Has(const engine::Node& node, const ComponentType& type) {
    // In the Itanium C++ ABI the type_info of a class is a __class_type_info, which __dynamic_cast
    // asks for.
    const auto infoOf = [](const std::type_info& info) { return static_cast<const abi::__class_type_info*>(&info); };
    // An instance is made only so that typeid can tell the class behind the ComponentType.
    const auto sample = type.Make();
    const engine::Component& wanted = *sample;
    return std::ranges::any_of(node.GetAll<engine::Component>(), [&](const auto& component) {
        // The -1 gives no hint where Component lies within the wanted class, so the runtime
        // searches for it.
        return abi::__dynamic_cast(component.Get(), infoOf(typeid(engine::Component)), infoOf(typeid(wanted)), -1);
    });
}

void CheckViews(const Source& source, engine::Component& owner, Problems& problems) {
    for (const auto& [name, type] : engine::DeclaredViews(owner.Type())) {
        const auto node = engine::FindView(owner.Owner(), name);
        // A view declared without a type only has to exist; one with a type also needs a component
        // of that class or a derived one.
        if (!node)
            problems.Add(source.place, fmt::format("{} declares the {} {}, which is missing", owner.Type().Name(),
                                                   type ? type->Name() : "node", name));
        else if (type && !Has(*node, *type))
            problems.Add(source.place, fmt::format("{}: {} wants a {} here", name, owner.Type().Name(), type->Name()));
    }
}

} // namespace

bool IsPageBundle(std::string_view bundle) {
    return bundle.starts_with("uiprefab/") || bundle.starts_with("commonui/");
}

void CheckTemplate(const Source& source, engine::Node& top, Problems& problems) {
    top.Visit([&](engine::Node& node) {
        for (const auto& component : node.GetAll<engine::Component>()) CheckViews(source, *component, problems);
        return true;
    });
    if (!IsPageName(source.name)) return;
    // The top node of Page_Shop needs the components Page_Shop, Canvas and RayCaster. The message
    // tells a component left out of the layout from a class that isn't registered.
    for (const std::string& type : {source.name, std::string("Canvas"), std::string("RayCaster")})
        if (!top.Get(type))
            problems.Add(source.place, ComponentType::Find(type) ? "the top node of a page needs a " + type
                                                                 : "no ENGINE_COMPONENT registers the class " + type);
}

void CheckClassesHaveLayouts(const Content& content, Problems& problems) {
    // used has the classes named in templates and scenes, reached the names of the templates in
    // page bundles. Both point into the content.
    std::set<std::string_view> used, reached;
    for (const auto& [bundle, sources] : content.All()) {
        for (const auto& source : sources) {
            if (source.kind != AssetKind::Template && source.kind != AssetKind::Scene) continue;
            for (const auto type : TextsOfMember(source.bytes, "type")) used.insert(type);
            if (source.kind == AssetKind::Scene) continue;
            if (bundle == kPlainPageBundle || IsPageBundle(bundle)) {
                // Names must be unique across all page bundles, not just within one: the second
                // Page_Shop is reported even from another bundle.
                if (!reached.insert(source.name).second)
                    problems.Add(source.place, "another layout has that name, so one of them can't be reached");
            } else if (IsPageName(source.name)) {
                problems.Add(source.place, "a page can be reached by its name only below layouts/ or uiprefab/");
            }
        }
    }
    for (const auto* type : ComponentType::All()) {
        const auto& name = type->Name();
        // A page needs a reachable template of its own name, and being used elsewhere isn't
        // enough. Other classes need a mention only if they declare views.
        if (IsPageName(name) ? !reached.contains(name) : !used.contains(name) && !engine::DeclaredViews(*type).empty())
            problems.Add(name, fmt::format("the class has no layout; write content/layouts/<feature>/{}.json", name));
    }
}

} // namespace pack
