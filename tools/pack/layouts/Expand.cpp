/*
 * Expands a layout in two passes. Expander goes from the top down: it replaces each "is" by its
 * piece, settles the name and the place of the node, expands the children and then gathers the
 * components. ResolveReferences follows on the finished tree, because a "find:" can point at any
 * node and the names are final only then. Errors get the path of their node once, where they are
 * first caught, and pass the nodes above unchanged.
 */
#include "pack/layouts/Expand.h"

#include <fmt/format.h>
#include <set>

#include "pack/layouts/Placing.h"

namespace pack {

using engine::Json;

namespace {

/// More pieces within each other than this can only be a piece that contains itself.
constexpr int kDeepestPiece = 48;
// "find:Title" starts the search below the node itself, "find:../Title" below its parent.
constexpr std::string_view kFind = "find:", kBeside = "../";

/// An error that names its node already.
struct PlacedError : std::invalid_argument {
    // The path of the top node is empty, so its errors stand without a prefix.
    PlacedError(const std::string& path, std::string_view what)
        : invalid_argument(path.empty() ? std::string(what) : fmt::format("{}: {}", path, what)) {}
};

std::string Below(const std::string& path, const std::string& name) { return path.empty() ? name : path + "/" + name; }

/// Turns the members that name component classes into the list of components.
void GatherComponents(Json& node) {
    // Runs before the loop below, which then gathers "Meant" like any other component. A single
    // flaw becomes a list of one.
    if (node.contains("meant")) {
        const Json flaws = node.at("meant");
        node["Meant"]["flaws"] = flaws.is_array() ? flaws : Json::array({flaws});
        node.erase("meant");
    }
    Json components = node.value("components", Json::array());
    for (auto member = node.begin(); member != node.end();) {
        if (!NamesComponent(member.key())) {
            ++member;
            continue;
        }
        if (!member->is_object() && !member->is_null())
            throw std::invalid_argument(member.key() + ": the fields of the component wanted, or null");
        // A null or a failed condition drops the member, but an entry of that type already in
        // "components" stays. TakeConditions also removes "if" and "unless", so they do not end up
        // among the fields.
        if (member->is_object() && TakeConditions(*member)) {
            const auto isListed = [&](const Json& other) { return other.at("type") == member.key(); };
            auto listed = std::find_if(components.begin(), components.end(), isListed);
            if (listed == components.end()) listed = components.insert(listed, Json{{"type", member.key()}});
            // Fields of the member win over those of the listed entry, and the other listed fields
            // stay.
            listed->update(*member);
        }
        member = node.erase(member);
    }
    if (!components.empty()) node["components"] = std::move(components);
}

/// A layout group places only children that have a size. Across a row or column the others fill it up to its padding.
void FitIntoGroup(Json& child, const Json& parent) {
    using namespace placing;
    for (const auto& [group, along, across] :
         {std::tuple("HorizontalGroup", kAcross, kUpright), std::tuple("VerticalGroup", kUpright, kAcross)}) {
        // A group set to null counts as absent, just as GatherComponents drops it.
        if (!parent.contains(group) || parent.at(group).is_null()) continue;
        if (!IsPlaced(child, along))
            throw std::invalid_argument(fmt::format("in a row or column it needs a {}", along.length));
        if (IsPlaced(child, across)) continue;
        // Left, top, right, bottom.
        const auto padding = engine::ValueOf<engine::Vec4>(parent.at(group).value("padding", Json{0, 0, 0, 0}));
        // With a padding of 10, 20, 30, 40, the axis of index 0 gets 10 as its low and 30 as its
        // high side, and the other axis gets 40 and 20.
        child[across.low] = across.index == 0 ? padding.x : padding.w;
        child[across.high] = across.index == 0 ? padding.z : padding.y;
    }
}

class Expander {
public:
    explicit Expander(const FindPiece& findPiece) : findPiece_(findPiece) {}

    /// `above` is the path of the parent, and `taken` has the names of the siblings before it.
    Json Node(Json node, const Json* parent, const std::string& above, std::set<std::string>& taken, int depth) const {
        // Read before the pieces are applied, since Piece::Apply removes the "is". The default
        // name thus comes from the piece that the layout names, not from one that this piece is
        // built on.
        const std::string kind = KindOf(node);
        // A provisional path, so that an error from the pieces can already name the node.
        std::string path = parent ? Below(above, NameOf(node, kind)) : "";
        try {
            // Looked at before the pieces are applied, because they may bring "components" of
            // their own. Such a node skips ToRect unless it is also placed along an axis.
            const bool inEngineForm = !node.contains("is") && (node.contains("components") || node.contains("pos"));
            // The body of a piece may have an "is" itself, so this repeats until none is left. The
            // depth goes on to the children, which also ends a piece that contains itself further
            // down.
            for (; node.contains("is"); ++depth) node = ApplyPiece(std::move(node), depth);
            // The right side is evaluated first, so UniqueName still sees whether the node came
            // with a name.
            if (parent) path = Below(above, node["name"] = UniqueName(node, kind, taken));

            placing::SpellOut(node);
            if (parent) FitIntoGroup(node, *parent);
            if (!inEngineForm || IsPlaced(node, placing::kAcross) || IsPlaced(node, placing::kUpright))
                placing::ToRect(node);
            // Must come before GatherComponents: FitIntoGroup looks in the parent for the member
            // "HorizontalGroup" or "VerticalGroup", which gathering moves into the list.
            if (node.contains("children")) ExpandChildren(node, path, depth);
            GatherComponents(node);
            return node;
        } catch (const PlacedError&) {
            // Comes from a node further down, whose path is the more exact one.
            throw;
        } catch (const std::exception& error) {
            throw PlacedError(path, error.what());
        }
    }

private:
    /// The name of the piece without the folder that it was found in.
    static std::string KindOf(const Json& node) {
        const auto is = node.find("is");
        const std::string piece = is != node.end() && is->is_string() ? is->get<std::string>() : "Node";
        return piece.substr(piece.rfind('/') + 1);
    }

    static std::string NameOf(const Json& node, const std::string& kind) {
        const auto name = node.find("name");
        return name == node.end() ? kind : name->is_string() ? name->get<std::string>() : name->dump();
    }

    /// A node without a name is called like its piece, with a number from the second one on.
    static std::string UniqueName(const Json& node, const std::string& kind, std::set<std::string>& taken) {
        // Three unnamed nodes of the piece "Button" become "Button", "Button2" and "Button3". A
        // written name is kept even if a sibling has it, but it is recorded, so that later default
        // names avoid it.
        std::string name = NameOf(node, kind);
        for (int number = 2; !taken.insert(name).second && !node.contains("name"); ++number)
            name = kind + std::to_string(number);
        return name;
    }

    Json ApplyPiece(Json node, int depth) const {
        const Piece* piece = node.at("is").is_string() ? findPiece_(node.at("is")) : nullptr;
        if (!piece) throw std::invalid_argument("no piece or layout is named " + node.at("is").dump());
        // The depth starts at 0, so 49 pieces may follow one another and the next one throws.
        // Children that use no piece add nothing to it.
        if (depth > kDeepestPiece) throw std::invalid_argument(KindOf(node) + " contains itself");
        return piece->Apply(std::move(node));
    }

    void ExpandChildren(Json& node, const std::string& path, int depth) const {
        if (!node.at("children").is_array()) throw std::invalid_argument("children: a list wanted");
        Json children = Json::array();
        std::set<std::string> taken;
        for (Json& child : node.at("children"))
            for (Json& copy : CopiesOf(std::move(child)))
                children.push_back(Node(std::move(copy), &node, path, taken, depth));
        node["children"] = std::move(children);
    }

    // Only a reference, so the function must outlive the Expander.
    const FindPiece& findPiece_;
};

/// A node of the expanded tree, and the way to it.
struct Located {
    Json* node;
    std::string path;
    // Null for the top node. It points to the caller's Located on the stack, so it is valid only
    // during the walk.
    const Located* parent;
};

// Looks at all direct children before it goes deeper, then searches them one after the other. A
// deep match in the first child therefore wins over a shallower one in the second.
std::optional<std::string> PathBelow(const Json& node, const std::string& path, std::string_view name) {
    if (!node.contains("children")) return {};
    for (const Json& child : node.at("children"))
        if (name == "*" || child.at("name") == name) return Below(path, child.at("name"));
    for (const Json& child : node.at("children"))
        if (auto found = PathBelow(child, Below(path, child.at("name")), name)) return found;
    return {};
}

/// Replaces each "find:Name" by a reference to the nearest node of that name. Any name matches "*".
void ResolveValue(Json& value, const Located& own) {
    if (value.is_structured())
        for (Json& item : value) ResolveValue(item, own);
    if (!value.is_string() || !value.get_ref<const std::string&>().starts_with(kFind)) return;
    std::string name = value.get<std::string>().substr(kFind.size());
    const bool beside = name.starts_with(kBeside);
    if (beside) name.erase(0, kBeside.size());
    // Widens the search by one ancestor at a time. From "Panel/Ok" it looks below "Panel/Ok", then
    // below "Panel", then in the whole tree. For the top node "../" leaves nothing to search, and
    // the error follows.
    for (const Located* around = beside ? own.parent : &own; around; around = around->parent) {
        if (const auto path = PathBelow(*around->node, around->path, name)) {
            value = "ref:" + *path;
            return;
        }
    }
    throw PlacedError(own.path, "no node is named " + name);
}

void ResolveReferences(const Located& own) {
    if (own.node->contains("components")) ResolveValue(own.node->at("components"), own);
    if (!own.node->contains("children")) return;
    // Expander has given each child a name, so at("name") does not throw here.
    for (Json& child : own.node->at("children")) ResolveReferences({&child, Below(own.path, child.at("name")), &own});
}

} // namespace

Json Expand(Json layout, const FindPiece& findPiece) {
    std::set<std::string> taken;
    Json object = Expander(findPiece).Node(std::move(layout), nullptr, "", taken, 0);
    ResolveReferences({&object, "", nullptr});
    return object;
}

} // namespace pack
