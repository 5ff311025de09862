/*
 * Turns JSON into typed values and keeps the named fields and operations of a component class. The
 * ReadValue overloads check the kind of the JSON first and throw where it doesn't fit. The
 * functions in detail do the same work for the templates in the header, which know Json only by a
 * forward declaration. Fields stores what Describe adds and finds it again by name with a linear
 * search.
 */
#include "engine/scene/Fields.h"

#include <stdexcept>

#include "engine/base/ParseColor.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

// A list or an object is named only by its type, as in "a number wanted, found array". The replace
// handler keeps dump from throwing on text that is not valid UTF-8.
[[noreturn]] void ThrowMisfit(const char* wanted, const Json& json) {
    // Written out, a broken file may be nested deeper than the stack.
    const std::string found =
        json.is_structured() ? json.type_name() : json.dump(-1, ' ', false, Json::error_handler_t::replace);
    throw std::invalid_argument(fmt::format("{} wanted, found {}", wanted, found.substr(0, 60)));
}

float ReadNumber(const Json& json) {
    if (!json.is_number()) ThrowMisfit("a number", json);
    return Finite(json.get<float>());
}

/// A list of numbers for some of the parts; the others keep their values.
void ReadNumbers(const Json& json, std::span<float> parts, size_t least) {
    if (!json.is_array() || json.size() < least || json.size() > parts.size()) ThrowMisfit("a list of numbers", json);
    // An item that is no number throws after those before it were written. Fields::Add reads into
    // a copy, so the component itself keeps its old value.
    for (size_t i = 0; i < json.size(); ++i) parts[i] = ReadNumber(json[i]);
}

} // namespace

void ReadValue(const Json& json, const ValueContext&, bool& value) {
    if (!json.is_boolean()) ThrowMisfit("true or false", json);
    value = json.get<bool>();
}

void ReadValue(const Json& json, const ValueContext&, int& value) {
    // A number written as 1.0 counts as a float in the JSON library and is refused.
    if (!json.is_number_integer()) ThrowMisfit("a whole number", json);
    const auto wide = json.get<std::int64_t>();
    // A value beyond the range of int changes in the cast: 3000000000 becomes -1294967296, differs
    // from `wide` and is refused.
    if (wide != static_cast<int>(wide)) ThrowMisfit("a smaller number", json);
    value = static_cast<int>(wide);
}

void ReadValue(const Json& json, const ValueContext&, float& value) { value = ReadNumber(json); }

void ReadValue(const Json& json, const ValueContext&, std::string& value) { value = detail::ReadName(json); }

void ReadValue(const Json& json, const ValueContext&, Vec2& value) { ReadNumbers(json, Numbers(value), 2); }

void ReadValue(const Json& json, const ValueContext&, Vec3& value) {
    // One number stands for all three parts: 2 gives (2, 2, 2).
    if (json.is_number()) return void(value = Vec3{1, 1, 1} * ReadNumber(json));
    // Two numbers leave z alone: [3, 4] read into (0, 0, 5) gives (3, 4, 5).
    ReadNumbers(json, Numbers(value), 2);
}

void ReadValue(const Json& json, const ValueContext&, Vec4& value) { ReadNumbers(json, Numbers(value), 4); }
void ReadValue(const Json& json, const ValueContext&, Rect& value) { ReadNumbers(json, Numbers(value), 4); }

void ReadValue(const Json& json, const ValueContext&, Color& value) {
    // With three numbers the alpha stays as it was.
    if (json.is_array()) return ReadNumbers(json, Numbers(value), 3);
    const auto color = ParseColor(detail::ReadName(json));
    if (!color) ThrowMisfit("a colour", json);
    value = *color;
}

namespace detail {

std::string ReadName(const Json& json) {
    if (!json.is_string()) ThrowMisfit("a text", json);
    return json.get<std::string>();
}

bool IsNull(const Json& json) { return json.is_null(); }

// An empty text is an empty Ref, while a path that leads nowhere throws. "ref:./Icon" loses its
// first four characters, then the "./", and "Icon" is looked up from context.own; "ref:Icon" is
// looked up from context.root.
Ref<Node> ReadNode(const Json& json, const ValueContext& context) {
    const std::string text = ReadName(json);
    if (text.empty()) return {};
    if (!text.starts_with("ref:")) ThrowMisfit("a reference (ref:path)", json);
    std::string_view path = std::string_view(text).substr(4);
    const bool own = path.starts_with("./");
    if (own) path.remove_prefix(2);
    const Ref<Node>& start = own ? context.own : context.root;
    const Ref<Node> node = start ? start->Find(path) : Ref<Node>();
    if (!node) throw std::invalid_argument("nothing is at " + text);
    return node;
}

size_t ListLength(const Json& json) {
    if (!json.is_array()) ThrowMisfit("a list", json);
    return json.size();
}

// The index must be below ListLength, which also makes sure that this is a list; operator[] on
// const JSON checks neither.
const Json& ListItem(const Json& json, size_t index) { return json[index]; }

// The pointer leads into `json` and is valid only as long as that lives unchanged.
const Json* FindMember(const Json& json, const char* name) {
    if (!json.is_object()) ThrowMisfit("an object", json);
    const auto found = json.find(name);
    return found == json.end() ? nullptr : &*found;
}

void AllowMembers(const Json& json, std::span<const std::string_view> names) {
    if (!json.is_object()) ThrowMisfit("an object", json);
    for (const auto& [name, value] : json.items())
        if (std::ranges::find(names, name) == names.end()) throw std::invalid_argument("no such member: " + name);
}

void ThrowUnknownName(std::string_view name) { throw std::invalid_argument(fmt::format("unknown name {}", name)); }

void ThrowNoComponent(const Json& reference) {
    throw std::invalid_argument(ReadName(reference) + " has no component of the wanted class");
}

} // namespace detail

Fields& Fields::Add(Field field) {
    // A replaced field keeps its place in the list, and so its turn when a clone copies the values
    // in order.
    for (auto& known : fields_)
        if (known.name == field.name) return known = std::move(field), *this;
    fields_.push_back(std::move(field));
    return *this;
}

Fields& Fields::AddCall(NamedCall call) {
    for (auto& known : calls_)
        if (known.name == call.name) return known = std::move(call), *this;
    calls_.push_back(std::move(call));
    return *this;
}

// A later Add may move the fields, so the pointer should not be kept across one.
const Field* Fields::Find(std::string_view name) const {
    const auto found = std::ranges::find(fields_, name, &Field::name);
    return found == fields_.end() ? nullptr : &*found;
}

const NamedCall* Fields::FindCall(std::string_view name) const {
    const auto found = std::ranges::find(calls_, name, &NamedCall::name);
    return found == calls_.end() ? nullptr : &*found;
}

} // namespace engine
