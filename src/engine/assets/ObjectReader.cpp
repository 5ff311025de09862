/*
 * Turns object JSON into nodes in two passes. BuildNode makes the tree, parents before children,
 * while AddComponent adds the components and notes their JSON in pending_. When the tree stands,
 * Build has SetValues fill them in, so a value can refer to a node that comes later in the JSON.
 * Members are read inside Try, so a bad one costs a log line and not the whole tree.
 */
#include "engine/assets/ObjectReader.h"

#include "engine/base/Log.h"
#include "engine/scene/Layers.h"

namespace engine {
namespace {

constexpr auto kMembers = std::to_array<std::string_view>(
    {"name", "active", "layer", "rect", "pos", "rot", "scale", "components", "children"});

const Json& List(const Json& json) {
    if (!json.is_array()) throw std::invalid_argument("a list wanted");
    return json;
}

// Starts from the anchors that the node has, so that a rect with just "min" keeps its max, and
// sets both in one call at the end. The key "at" is let through here because BuildNode applies it
// later.
void HangIn(Node& node, const Json& rect) {
    Vec2 min = node.AnchorMin(), max = node.AnchorMax();
    for (const auto& [key, value] : rect.items()) {
        if (key == "min")
            min = ValueOf<Vec2>(value);
        else if (key == "max")
            max = ValueOf<Vec2>(value);
        else if (key == "pivot")
            node.SetPivot(ValueOf<Vec2>(value));
        else if (key == "delta")
            node.SetSizeDelta(ValueOf<Vec2>(value));
        else if (key != "at")
            throw std::invalid_argument("it has no " + key);
    }
    node.SetAnchors(min, max);
}

} // namespace

template <class Step>
void ObjectReader::Try(const std::string& place, std::string_view what, Step&& step) {
    try {
        step();
    } catch (const std::exception& error) {
        // For source "page", place "A/B" and what "pos" the line begins "page: A/B: pos: "; with
        // an empty place, that part and its colon fall away.
        log::Error("{}: {}{}{}: {}", source_, place, place.empty() ? "" : ": ", what, error.what());
    }
}

Ref<Node> ObjectReader::Build(const Json& json, Ref<Node> top) {
    const Ref<Node> node = BuildNode(json, top, "");
    ValueContext context{.root = top ? top : node, .own = {}, .findAsset = findAsset_};
    // Taking the list out leaves pending_ empty for another Build. Its entries point into json,
    // which must stay alive and unchanged until this loop ends.
    for (const auto& pending : std::exchange(pending_, {})) {
        context.own = pending.component->Owner();
        SetValues(pending, context);
    }
    return node;
}

Ref<Node> ObjectReader::BuildNode(const Json& json, Ref<Node> parent, const std::string& above) {
    std::string name = parent ? "" : source_;
    Try(above, "name", [&] { name = MemberOf(json, "name", name); });
    const Ref<Node> node = Node::Create(name, parent);
    // A top node without a parent has an empty place, so its child A is at "A" and a child B of
    // that at "A/B".
    const std::string place = !parent ? "" : above.empty() ? name : above + "/" + name;
    const auto with = [&](const char* member, auto&& step) {
        if (const auto found = json.find(member); found != json.end()) Try(place, member, [&] { step(*found); });
    };
    with("active", [&](const Json& active) { node->SetActive(ValueOf<bool>(active)); });
    with("layer", [&](const Json& layer) { node->SetLayer(LayerIndex(ValueOf<std::string>(layer))); });
    with("rect", [&](const Json& rect) { HangIn(*node, rect); });
    with("pos", [&](const Json& position) { node->SetLocalPosition(ValueOf<Vec3>(position)); });
    // A second pass over "rect": the anchored position has to come after "pos", or "pos" would
    // have the last word.
    with("rect", [&](const Json& rect) {
        if (rect.contains("at")) node->SetAnchoredPosition(ValueOf<Vec2>(rect.at("at")));
    });
    with("rot", [&](const Json& degrees) {
        node->SetLocalRotation(degrees.is_number() ? Vec3{0, 0, ValueOf<float>(degrees)} : ValueOf<Vec3>(degrees));
    });
    with("scale", [&](const Json& scale) { node->SetLocalScale(ValueOf(scale, Vec3{1, 1, 1})); });
    with("components", [&](const Json& components) {
        for (const Json& component : List(components)) AddComponent(component, *node, place);
    });
    with("children", [&](const Json& children) {
        for (const Json& child : List(children)) {
            if (!child.is_object()) throw std::invalid_argument("only objects can be children");
            BuildNode(child, node, place);
        }
    });
    for (const auto& [member, value] : json.items())
        if (std::ranges::find(kMembers, member) == kMembers.end())
            Try(place, member, [] { throw std::invalid_argument("objects have no such member"); });
    return node;
}

void ObjectReader::AddComponent(const Json& json, Node& node, const std::string& place) {
    Try(place, "component", [&] {
        const auto name = ValueOf<std::string>(json.at("type"));
        const auto* type = ComponentType::Find(name);
        if (!type) throw std::invalid_argument("no component class is named " + name);
        // Only the address of the JSON is kept, and the values wait until Build has made all
        // nodes.
        pending_.push_back({node.Add(*type), &json, place});
    });
}

void ObjectReader::SetValues(const Pending& pending, const ValueContext& context) {
    const auto& [component, values, place] = pending;
    const ComponentType& type = component->Type();
    // In the order of the class, since one value may build upon another.
    for (const auto& field : type.Values().All())
        if (const auto value = values->find(field.name); value != values->end())
            Try(place, fmt::format("{}.{}", type.Name(), field.name), [&] { field.read(*component, *value, context); });
    // Reports names that the class doesn't know, which the loop above passes over silently. "type"
    // is left out because AddComponent has used it already.
    for (const auto& [name, value] : values->items())
        if (name != "type" && !type.Values().Find(name))
            Try(place, fmt::format("{}.{}", type.Name(), name), [] { throw std::invalid_argument("no such value"); });
}

} // namespace engine
