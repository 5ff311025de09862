/*
 * Reads clips from JSON into curves that carry their own getter and setter, so that they can be
 * applied without knowing what they move. ReadClip settles the length first, since curves and
 * events need it, then has ReadCurve resolve each value name to its accessors and a range of
 * numbers. A name is looked up among the component types first, then in the table of node values.
 * Input that doesn't fit throws, so no half-read clip is returned.
 */
#include "engine/motion/AnimationClip.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

using Curve = AnimationClip::Curve;

// --- What can be moved ----------------------------------------------------------------------------------------------

/// A value of nodes, by the name that it has in templates.
struct NodeValue {
    std::string_view name;
    size_t count;
    void (*get)(const Node&, std::span<float>);
    void (*set)(Node&, std::span<const float>);
};

// Builds an entry from a getter and a setter of Node. The size of the getter's return type tells
// the count, so a value of three floats gets 3; this holds only for types made of nothing but
// floats.
template <auto Get, auto Set>
constexpr NodeValue ValueOfNode(std::string_view name) {
    using Value = std::invoke_result_t<decltype(Get), const Node&>;
    return {name, sizeof(Value) / sizeof(float),
            [](const Node& node, std::span<float> out) {
                Value value = std::invoke(Get, node);
                std::ranges::copy(Numbers(value), out.begin());
            },
            [](Node& node, std::span<const float> in) {
                Value value;
                std::ranges::copy(in.first(Numbers(value).size()), Numbers(value).begin());
                std::invoke(Set, node, value);
            }};
}

constexpr NodeValue kNodeValues[] = {
    ValueOfNode<&Node::LocalPosition, &Node::SetLocalPosition>("pos"),
    ValueOfNode<&Node::LocalRotation, &Node::SetLocalRotation>("rot"),
    ValueOfNode<&Node::LocalScale, [](Node& node, Vec3 scale) { node.SetLocalScale(scale); }>("scale"),
    ValueOfNode<&Node::AnchoredPosition, &Node::SetAnchoredPosition>("at"),
    ValueOfNode<&Node::SizeDelta, &Node::SetSizeDelta>("delta"),
    {"active", 1, [](const Node& node, std::span<float> out) { out[0] = node.ActiveSelf(); },
     [](Node& node, std::span<const float> in) { node.SetActive(in[0] >= 0.5f); }},
};

size_t MoveNode(Curve& curve, std::string_view name) {
    const auto value = std::ranges::find(kNodeValues, name, &NodeValue::name);
    if (value == std::end(kNodeValues)) throw std::invalid_argument(fmt::format("clips can't move {}", name));
    // The cast is unchecked: whoever applies a curve whose component is null has to pass a Node.
    curve.get = [get = value->get](const Object& node, std::span<float> out) {
        get(static_cast<const Node&>(node), out);
    };
    curve.set = [set = value->set](Object& node, std::span<const float> in) { set(static_cast<Node&>(node), in); };
    return value->count;
}

size_t MoveComponent(Curve& curve, std::string_view name) {
    const Field* field = curve.component->Values().Find(name);
    if (!field || !field->numberCount)
        throw std::invalid_argument(fmt::format("clips can't move {} of {}", name, curve.component->Name()));
    // Both closures keep a bare pointer to the field, so the type's fields have to outlive the
    // clip. The object passed must be a component of the type in curve.component.
    curve.get = [field](const Object& component, std::span<float> out) {
        field->getNumbers(static_cast<const Component&>(component), out);
    };
    curve.set = [field](Object& component, std::span<const float> in) {
        field->setNumbers(static_cast<Component&>(component), in);
    };
    return static_cast<size_t>(field->numberCount);
}

// --- Reading --------------------------------------------------------------------------------------------------------

/// A number, a list of them, true, false or a colour. Tells how many there are.
size_t ReadNumbers(const Json& json, Vec4& value) {
    const auto numbers = Numbers(value);
    if (json.is_string()) {
        auto color = ValueOf<Color>(json);
        std::ranges::copy(Numbers(color), numbers.begin());
        return 4;
    }
    // The comma yields the count 1 after the value has been stored; true becomes 1 and false 0.
    if (json.is_boolean()) return value.x = json.get<bool>(), 1;
    if (!json.is_array()) return value.x = ValueOf<float>(json), 1;
    if (json.empty() || json.size() > numbers.size()) throw std::invalid_argument("one to four numbers wanted");
    std::ranges::transform(json, numbers.begin(), [](const Json& number) { return ValueOf<float>(number); });
    return json.size();
}

/// Takes away the piece before the next dot.
std::string_view NextName(std::string_view& names) {
    // Without a dot the whole rest is the name, and names becomes empty. "Image.color.a" gives
    // "Image" and leaves "color.a".
    const auto dot = std::min(names.find('.'), names.size());
    const auto name = names.substr(0, dot);
    names.remove_prefix(std::min(dot + 1, names.size()));
    return name;
}

size_t PartIndex(std::string_view letter) {
    // Two groups of four letters share the same places through the remainder: "a" is found at 7
    // and gives 3, as "w" does. The check of the size turns away an empty name and runs such as
    // "xy", which find would accept.
    const auto index = std::string_view("xyzwrgba").find(letter);
    if (letter.size() != 1 || index == letter.npos) throw std::invalid_argument(fmt::format("no number .{}", letter));
    return index % 4;
}

Curve ReadCurve(const Json& json, float length) {
    AllowMembers(json, {"path", "value", "keys"});
    Curve curve;
    curve.path = MemberOf<std::string>(json, "path");
    const auto value = ValueOf<std::string>(json.at("value"));
    std::string_view names = value;
    const auto name = NextName(names);
    curve.component = ComponentType::Find(name);
    // NextName shortens names with each call, so what is left afterwards is the letter of a part:
    // "a" from "Image.color.a", "x" from "pos.x".
    const size_t all = curve.component ? MoveComponent(curve, NextName(names)) : MoveNode(curve, name);

    // Zero means that no key has been read yet; the first key sets the count and the later ones
    // must match it.
    curve.count = 0;
    auto keys = ReadKeys<Vec4>(json.at("keys"), [&](const Json& key) {
        Vec4 numbers;
        const size_t count = ReadNumbers(key, numbers);
        if (curve.count && curve.count != count) throw std::invalid_argument(value + ": keys of different kinds");
        curve.count = count;
        return numbers;
    });
    if (!names.empty()) {
        curve.first = PartIndex(names);
    } else if (curve.count == 1 && name == "rot") {
        curve.first = 2; // as in templates, around z
    } else if (curve.count == 1 && name == "scale") {
        // A single number scales evenly: a key of 2 becomes 2, 2, 2.
        curve.count = 3;
        for (auto& key : keys) key.value.y = key.value.z = key.value.x;
    }
    // In a field of four numbers, ".a" with single numbers has first 3 and count 1, which just
    // fits; keys of two numbers would reach 5 and are refused.
    if (keys.empty() || curve.first + curve.count > all) throw std::invalid_argument(value + ": the keys don't fit");
    curve.line = {std::move(keys), length};
    return curve;
}

AnimationClip::Event ReadEvent(const Json& json) {
    AnimationClip::Event event{std::max(0.f, ValueOf<float>(json.at(0))), ValueOf<std::string>(json.at(1))};
    if (json.size() > 2) event.number = ValueOf<float>(json[2]);
    return event;
}

// Starts at 0, so a clip without keys and events gets 0. ReadClip calls this even when a length is
// given, so a malformed time throws in either case.
float LastTime(const Json& json) {
    float last = 0;
    for (const Json& event : json.value("events", Json::array())) last = std::max(last, ValueOf<float>(event.at(0)));
    for (const Json& curve : json.value("curves", Json::array()))
        for (const Json& key : curve.at("keys")) last = std::max(last, ValueOf<float>(key.at(0)));
    return last;
}

[[maybe_unused]] const bool kAnimationClipReader =
    RegisterAssetReader(AssetKind::Clip, [](const AssetSource& source) { return ReadClip(ParseJson(source.bytes)); });

} // namespace

std::shared_ptr<AnimationClip> ReadClip(const Json& json) {
    AllowMembers(json, {"length", "loop", "skeleton", "curves", "events"});
    auto clip = std::make_shared<AnimationClip>();
    clip->length = std::max(0.f, MemberOf(json, "length", LastTime(json)));
    clip->loop = MemberOf<bool>(json, "loop");
    clip->skeleton = MemberOf<std::string>(json, "skeleton");
    // The animation of the skeleton adds nothing to LastTime, so a clip with a skeleton and
    // nothing else must state its length.
    if (!clip->skeleton.empty() && clip->length == 0) throw std::invalid_argument("the clip needs a length");
    for (const Json& curve : json.value("curves", Json::array()))
        clip->curves.push_back(ReadCurve(curve, clip->length));
    for (const Json& event : json.value("events", Json::array())) {
        clip->events.push_back(ReadEvent(event));
        clip->events.back().time = std::min(clip->events.back().time, clip->length);
    }
    // Sorted after the times were cut to the length. Events that then share a time, such as those
    // at 0.7 and 0.9 in a clip of 0.5, keep their order from the file.
    std::ranges::stable_sort(clip->events, {}, &AnimationClip::Event::time);
    return clip;
}

} // namespace engine
