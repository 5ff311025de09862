#pragma once
#include <functional>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Math.h"
#include "engine/scene/Ref.h"

namespace engine {

class Component;
class Node;
using Json = nlohmann::json;

/// Finds what the values of a template refer to: assets by "bundle:name", nodes by "ref:path".
struct ValueContext {
    /// The node at whose children paths begin, and the one where those with "./" before them begin.
    Ref<Node> root, own;
    std::function<std::shared_ptr<Asset>(AssetKind, std::string_view name)> findAsset;
};

/// Leads from nodes and components of an original to those of its clone; what lies outside stays as it is.
class CloneMap {
public:
    virtual Object* CopyOf(const Object* original) const = 0;

protected:
    ~CloneMap() = default;
};

// --- How a value is read. Each throws std::invalid_argument when the JSON does not fit ------------------------------
// Other types join by overloads in their own namespace, an enumeration by a function EnumNames(E) that returns a list
// of (name, value) pairs.
void ReadValue(const Json& json, const ValueContext& context, bool& value);
void ReadValue(const Json& json, const ValueContext& context, int& value);
void ReadValue(const Json& json, const ValueContext& context, float& value);
void ReadValue(const Json& json, const ValueContext& context, std::string& value);
void ReadValue(const Json& json, const ValueContext& context, Vec2& value);
void ReadValue(const Json& json, const ValueContext& context, Vec3& value);
void ReadValue(const Json& json, const ValueContext& context, Vec4& value);
/// Left, bottom, right and top.
void ReadValue(const Json& json, const ValueContext& context, Rect& value);
/// "#rrggbb", "#rrggbbaa" or a list of numbers.
void ReadValue(const Json& json, const ValueContext& context, Color& value);

namespace detail {
Ref<Node> ReadNode(const Json& json, const ValueContext& context);
std::string ReadName(const Json& json);
bool IsNull(const Json& json);
size_t ListLength(const Json& json);
const Json& ListItem(const Json& json, size_t index);
/// Returns null when the member is missing.
const Json* FindMember(const Json& json, const char* name);
/// Throws when there is a member besides these, which is most likely misspelled.
void AllowMembers(const Json& json, std::span<const std::string_view> names);
[[noreturn]] void ThrowUnknownName(std::string_view name);
[[noreturn]] void ThrowNoComponent(const Json& reference);
struct AnyMember {
    template <class T>
    void operator()(const char*, T&) const {}
};
} // namespace detail

/// Several values in one, for templates that set a list of such. It names its members once:
///
///     struct TabLook {
///         Ref<Image> frame;
///         Color color;
///         void Members(auto&& member) { member("frame", frame), member("color", color); }
///     };
///
/// Written as {"frame": "ref:Img_Frame", "color": "@gold"}; what is left out keeps its value.
template <class T>
concept Record = requires(T& record) { record.Members(detail::AnyMember()); };

template <Record T>
void ReadValue(const Json& json, const ValueContext& context, T& record) {
    std::vector<std::string_view> names;
    record.Members([&](const char* name, auto& member) {
        names.push_back(name);
        if (const Json* found = detail::FindMember(json, name)) ReadValue(*found, context, member);
    });
    detail::AllowMembers(json, names);
}

template <class E>
    requires std::is_enum_v<E>
void ReadValue(const Json& json, const ValueContext&, E& value) {
    const std::string wanted = detail::ReadName(json);
    for (const auto& [name, meaning] : EnumNames(E{}))
        if (wanted == name) return void(value = meaning);
    detail::ThrowUnknownName(wanted);
}

/// N is a parameter only because Node is not complete yet here.
template <class T, class N = Node>
void ReadValue(const Json& json, const ValueContext& context, Ref<T>& value) {
    const Ref<N> node = detail::ReadNode(json, context);
    if constexpr (std::is_same_v<T, N>) {
        value = node;
    } else {
        value = node ? node->template Get<T>() : Ref<T>();
        if (node && !value) detail::ThrowNoComponent(json);
    }
}

template <std::derived_from<Asset> T>
void ReadValue(const Json& json, const ValueContext& context, std::shared_ptr<T>& value) {
    const std::string name = detail::ReadName(json);
    value = name.empty() ? nullptr : std::dynamic_pointer_cast<T>(context.findAsset(T::kKind, name));
}

template <class T>
void ReadValue(const Json& json, const ValueContext& context, std::vector<T>& value) {
    std::vector<T> items(detail::ListLength(json));
    for (size_t i = 0; i < items.size(); ++i) ReadValue(detail::ListItem(json, i), context, items[i]);
    value = std::move(items);
}

/// Does the same for values outside of components, which refer to nothing else.
template <class T>
T ValueOf(const Json& json, T value = {}) {
    ReadValue(json, ValueContext{}, value);
    return value;
}
/// A member of an object, or the fallback when it is missing.
template <class T>
T MemberOf(const Json& json, const char* name, T fallback = {}) {
    const Json* member = detail::FindMember(json, name);
    return member ? ValueOf<T>(*member, std::move(fallback)) : fallback;
}

/// A null is none.
template <class T>
void ReadValue(const Json& json, const ValueContext& context, std::optional<T>& value) {
    if (detail::IsNull(json)) return value.reset();
    T some = value.value_or(T());
    ReadValue(json, context, some);
    value = std::move(some);
}

// --- How a value changes when its component is cloned: references are led to the copies.
template <class T>
void Remap(T&, const CloneMap&) {}
template <class T>
void Remap(Ref<T>& ref, const CloneMap& map) {
    if (ref)
        if (auto* copy = map.CopyOf(ref.Get())) ref = static_cast<T*>(copy);
}
template <Record T>
void Remap(T& record, const CloneMap& map) {
    record.Members([&](const char*, auto& member) { Remap(member, map); });
}
template <class T>
void Remap(std::vector<T>& items, const CloneMap& map) {
    for (auto& item : items) Remap(item, map);
}

// --- How a clip or tween moves a value: as up to four numbers.
inline std::span<float> Numbers(float& value) { return {&value, 1}; }
inline std::span<float> Numbers(Vec2& value) { return {&value.x, 2}; }
inline std::span<float> Numbers(Vec3& value) { return {&value.x, 3}; }
inline std::span<float> Numbers(Vec4& value) { return {&value.x, 4}; }
inline std::span<float> Numbers(Rect& value) { return {&value.min.x, 4}; }
inline std::span<float> Numbers(Color& value) { return {&value.r, 4}; }

/// One value of a component class that can be set by its name.
struct Field {
    std::string name;
    std::function<void(Component&, const Json&, const ValueContext&)> read;
    std::function<void(const Component& from, Component& to, const CloneMap&)> copy;
    /// How many numbers the value is made of. Bools and ints are one number. 0 is a value that clips can't move.
    int numberCount = 0;
    std::function<void(const Component&, std::span<float>)> getNumbers;
    std::function<void(Component&, std::span<const float>)> setNumbers;
};

/// One operation of a component class that can be called by its name.
struct NamedCall {
    std::string name;
    std::function<void(Component&, float number)> run;
};

/// The values of a component class, in the order in which they are set, and the operations that clips may call.
class Fields {
public:
    /// A data member, or a getter and a setter (members or callables): Add<Image>("fill", &Image::Fill,
    /// &Image::SetFill).
    template <class C, class Get, class Set>
    Fields& Add(std::string name, Get get, Set set) {
        using Value = std::decay_t<std::invoke_result_t<Get, const C&>>;
        Field field;
        field.name = std::move(name);
        field.read = [get, set](Component& component, const Json& json, const ValueContext& context) {
            auto& self = static_cast<C&>(component);
            Value value = std::invoke(get, std::as_const(self));
            ReadValue(json, context, value);
            std::invoke(set, self, std::move(value));
        };
        field.copy = [get, set](const Component& from, Component& to, const CloneMap& map) {
            Value value = std::invoke(get, static_cast<const C&>(from));
            Remap(value, map);
            std::invoke(set, static_cast<C&>(to), std::move(value));
        };
        if constexpr (std::is_same_v<Value, bool> || std::is_same_v<Value, int>) {
            field.numberCount = 1;
            field.getNumbers = [get](const Component& component, std::span<float> out) {
                out[0] = static_cast<float>(std::invoke(get, static_cast<const C&>(component)));
            };
            field.setNumbers = [set](Component& component, std::span<const float> in) {
                std::invoke(set, static_cast<C&>(component), static_cast<Value>(in[0]));
            };
        } else if constexpr (requires(Value& value) { Numbers(value); }) {
            Value sample{};
            field.numberCount = static_cast<int>(Numbers(sample).size());
            field.getNumbers = [get](const Component& component, std::span<float> out) {
                Value value = std::invoke(get, static_cast<const C&>(component));
                std::ranges::copy(Numbers(value), out.begin());
            };
            field.setNumbers = [set](Component& component, std::span<const float> in) {
                Value value{};
                std::ranges::copy(in.first(Numbers(value).size()), Numbers(value).begin());
                std::invoke(set, static_cast<C&>(component), value);
            };
        }
        return Add(std::move(field));
    }
    template <class C, class Value>
    Fields& Add(std::string name, Value C::* member) {
        return Add<C>(std::move(name), member, [member](C& self, Value value) { self.*member = std::move(value); });
    }

    /// Replaces one of the same name, so a derived class can set a value its own way.
    Fields& Add(Field field);

    /// An operation without arguments or with one number, for the events of clips: AddCall<Com_TopUI>("UIAnimPlayEnd",
    /// &Com_TopUI::UIAnimPlayEnd).
    template <class C, class Operation>
    Fields& AddCall(std::string name, Operation operation) {
        return AddCall({std::move(name), [operation](Component& component, float number) {
                            auto& self = static_cast<C&>(component);
                            if constexpr (std::is_invocable_v<Operation, C&>)
                                std::invoke(operation, self);
                            else
                                std::invoke(operation, self, number);
                        }});
    }
    /// Replaces one of the same name.
    Fields& AddCall(NamedCall call);

    const Field* Find(std::string_view name) const;
    const std::vector<Field>& All() const { return fields_; }
    const NamedCall* FindCall(std::string_view name) const;

private:
    std::vector<Field> fields_;
    std::vector<NamedCall> calls_;
};

} // namespace engine
