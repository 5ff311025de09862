#pragma once
#include <optional>
#include <string>
#include <vector>

#include "ui/kit/Declared.h"
#include "ui/kit/RowList.h"

namespace pack {

/// A widget that a class wants of its template, with all that its declaration and its name tell of it.
struct Wish {
    using Role = game::WidgetRole::Kind;

    std::string name;
    std::vector<const engine::ComponentType*> types{};
    /// What its classes declare, and what has its name at the start of a path.
    std::vector<Wish> below{};
    /// Of a RowList.
    std::optional<game::RowShape> rows{};
    /// One, or for a bar of tabs one for each tab.
    std::vector<game::WidgetRole> roles{};
    /// What has no place of its own, but goes with this one: the partners of its roles, or the text of a plain node
    /// that is named like it, as "Txt_Sure" is like "Tran_Sure".
    std::vector<Wish> partners{};

    /// The top node of the template of a class.
    static Wish Of(const engine::ComponentType& type);

    template <class T>
    bool HasA() const {
        return std::ranges::any_of(types, [](auto* type) { return dynamic_cast<T*>(type->Make().get()) != nullptr; });
    }
    bool Is(Role role) const { return !roles.empty() && roles.front().kind == role; }
    bool IsPlainNode() const { return types.empty() && below.empty() && roles.empty(); }

    /// The words after its prefix: "Txt_leftTime" is captioned "Left time".
    std::string Caption() const;
    /// Whether the caption is one of these, or ends with one as a word. They are written in small letters.
    bool IsCalled(std::initializer_list<std::string_view> captions) const;
    bool EndsWith(std::initializer_list<std::string_view> words) const;
};

/// Takes the first that fits out of the list.
std::optional<Wish> Take(std::vector<Wish>& wishes, const std::function<bool(const Wish&)>& fits);

} // namespace pack
