/*
 * Builds the tree of widgets that a component class declares, and reads captions out of their
 * names. Wish::Of makes the top node, and AddDeclared then descends: the views, lists and roles of
 * each type become nodes at their paths, the same is done for the nodes below and for the
 * partners, and last PairLabels joins texts to plain nodes. Nodes are held by value in vectors, so
 * taking or adding one moves its siblings, which decides the order of several steps.
 */
#include "pack/Wish.h"

#include "engine/ui/Text.h"

namespace pack {
namespace {

bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }

/// In small letters, without the prefix, and without a "Btn" at the end.
std::string Words(std::string_view name) {
    // An underscore at the very end cuts nothing, as the name would be empty afterwards.
    if (const auto line = name.find('_'); line != name.npos && line + 1 < name.size()) name.remove_prefix(line + 1);
    if (name.size() > 3 && name.ends_with("Btn")) name.remove_suffix(3);
    std::string words;
    for (char before = '_'; const char c : name) {
        // A space goes only before a capital that follows neither a capital nor an underscore:
        // "Txt_leftTime" gives "left time", but "HPBar" gives "hpbar".
        if (IsUpper(c) && !IsUpper(before) && before != '_') words += ' ';
        words += c == '_' ? ' ' : IsUpper(c) ? static_cast<char>(c - 'A' + 'a') : c;
        before = c;
    }
    return words;
}

// Walks the path one name at a time and adds each node that is not there yet. The reference points
// into a vector, so it holds only until that list of siblings changes.
Wish& Below(Wish& parent, std::string_view path) {
    const auto slash = path.find('/');
    auto found = std::ranges::find(parent.below, path.substr(0, slash), &Wish::name);
    if (found == parent.below.end()) found = parent.below.insert(found, {std::string(path.substr(0, slash))});
    return slash == path.npos ? *found : Below(*found, path.substr(slash + 1));
}

void AddRole(Wish& owner, const game::WidgetRole& role) {
    std::optional<Wish> partner;
    if (role.partner) {
        const std::string_view path = role.partner;
        const auto slash = path.rfind('/');
        // The partner is taken out before the node of the role is looked up, because erasing it
        // could shift that node and leave the reference wrong. For the path "Panel/Label" the list
        // searched is the one below "Panel".
        auto& siblings = slash == path.npos ? owner.below : Below(owner, path.substr(0, slash)).below;
        partner = Take(siblings, [&](const Wish& wish) { return wish.name == path.substr(slash + 1); });
    }
    Wish& wish = Below(owner, role.name);
    wish.roles.push_back(role);
    if (partner) wish.partners.push_back(std::move(*partner));
}

void PairLabels(std::vector<Wish>& wishes) {
    for (size_t index = 0; index < wishes.size(); ++index) {
        if (wishes[index].types.empty() || !wishes[index].roles.empty() || !wishes[index].HasA<engine::Text>())
            continue;
        // The text cannot find itself here: it has types, and a plain node has none.
        const auto node = std::ranges::find_if(wishes, [&](const Wish& other) {
            return other.IsPlainNode() && other.partners.empty() && Words(other.name) == Words(wishes[index].name);
        });
        if (node == wishes.end()) continue;
        node->partners.push_back(std::move(wishes[index]));
        // The next wish moves into the freed place, so the index steps back. At 0 it wraps round
        // and the ++ of the loop brings it to 0 again.
        wishes.erase(wishes.begin() + static_cast<std::ptrdiff_t>(index--));
    }
}

void AddDeclared(Wish& wish) {
    for (const auto* type : wish.types) {
        for (const auto& view : engine::DeclaredViews(*type)) {
            auto& known = Below(wish, view.name).types;
            // A view without a type still gets its node, which may then count as a plain node for
            // PairLabels.
            if (view.type && std::ranges::find(known, view.type) == known.end()) known.push_back(view.type);
        }
        for (const auto& list : game::DeclaredLists(*type)) Below(wish, list.name).rows = list.shape;
        auto roles = game::Declared<game::WidgetRole>::By(*type);
        // Tabs take their panels along, in which the paths of other roles may lie.
        std::ranges::stable_partition(roles, [](const auto& role) { return role.kind != Wish::Role::Tab; });
        for (const auto& role : roles) AddRole(wish, role);
    }
    for (Wish& other : wish.below) AddDeclared(other);
    // Partners of roles have left the list below, so they need a walk of their own. The texts that
    // PairLabels moves afterwards were visited while they still lay below.
    for (Wish& other : wish.partners) AddDeclared(other);
    PairLabels(wish.below);
}

} // namespace

Wish Wish::Of(const engine::ComponentType& type) {
    Wish wish{type.Name(), {&type}};
    AddDeclared(wish);
    return wish;
}

std::string Wish::Caption() const {
    std::string caption = Words(name);
    caption[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(caption[0])));
    return caption;
}

bool Wish::IsCalled(std::initializer_list<std::string_view> captions) const {
    return std::ranges::find(captions, Words(name)) != captions.end();
}

bool Wish::EndsWith(std::initializer_list<std::string_view> words) const {
    const std::string own = Words(name);
    // Without a space rfind gives npos, and npos + 1 is 0, so a single word is compared whole.
    // "Btn_buyNow" is compared as "now".
    return std::ranges::find(words, own.substr(own.rfind(' ') + 1)) != words.end();
}

std::optional<Wish> Take(std::vector<Wish>& wishes, const std::function<bool(const Wish&)>& fits) {
    const auto found = std::ranges::find_if(wishes, fits);
    if (found == wishes.end()) return {};
    Wish taken = std::move(*found);
    wishes.erase(found);
    return taken;
}

} // namespace pack
