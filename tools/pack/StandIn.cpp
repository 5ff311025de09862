#include "pack/StandIn.h"

#include <nlohmann/json.hpp>
#include <set>

#include "engine/text/TextLayout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/View.h"

namespace pack {

using engine::AssetKind;
using engine::ComponentType;
using engine::Json;
using engine::Vec2;

namespace {

/// Where pages are looked for that no table places in a bundle.
const std::string kBundle = "Resource";

constexpr float kMargin = 32, kGap = 24, kText = 32, kTitle = 48, kTap = 96, kPicture = 128;

/// Something made, and how much room it takes.
struct Box {
    Json object;
    Vec2 size;
};

/// A widget that is wanted. Those with a "/" in their names lie below others.
struct Wish {
    std::string name;
    std::vector<const ComponentType*> types;
    std::vector<Wish> below;

    Wish& Below(std::string_view path) {
        const auto slash = path.find('/');
        auto found = std::ranges::find(below, path.substr(0, slash), &Wish::name);
        if (found == below.end()) found = below.insert(found, {std::string(path.substr(0, slash)), {}, {}});
        return slash == path.npos ? *found : found->Below(path.substr(slash + 1));
    }
    void AddViewsOf(const ComponentType& type) {
        for (const auto& view : engine::DeclaredViews(type)) {
            auto& known = Below(view.name).types;
            if (view.type && std::ranges::find(known, view.type) == known.end()) known.push_back(view.type);
        }
    }
};

template <class T>
bool HasA(const Wish& wish) {
    return std::ranges::any_of(wish.types,
                               [](const auto* type) { return dynamic_cast<T*>(type->Make().get()) != nullptr; });
}

/// "Txt_Count" is captioned "Count".
std::string Caption(std::string_view name) {
    const auto line = name.find('_');
    std::string caption(line == name.npos || line + 1 == name.size() ? name : name.substr(line + 1));
    std::ranges::replace(caption, '_', ' ');
    return caption;
}

/// Hangs an object at a place counted from the top left corner of its parent, its pivot in its middle.
Json PlacedAt(Json object, Vec2 corner, Vec2 size) {
    object["rect"] = {{"min", {0, 1}},
                      {"max", {0, 1}},
                      {"delta", {size.x, size.y}},
                      {"at", {corner.x + size.x / 2, -corner.y - size.y / 2}}};
    return object;
}

class Maker {
public:
    explicit Maker(const Content& content) : content_(content) {}

    Json Page(const ComponentType& type) {
        const float width = engine::kDesignSize.x - 2 * kMargin;
        Wish page{.name = type.Name(), .types = {}, .below = {}};
        page.AddViewsOf(type);
        Box title = Label(page.name, kTitle, "gold");
        Json children = Json::array();
        const Vec2 corner{kMargin, kMargin + title.size.y + kGap};
        children.push_back(PlacedAt(std::move(title.object), {kMargin, kMargin}, title.size));
        InRows(Boxes(page, width), corner, width, children);
        Json object = Object(page.name, {{{"type", "Canvas"}}, {{"type", "RayCaster"}}, Plain("night")});
        object["components"].push_back({{"type", type.Name()}});
        object["layer"] = "UI";
        object["rect"] = {{"min", {0, 0}}, {"max", {1, 1}}};
        object["children"] = std::move(children);
        return object;
    }

    /// A titled panel with widgets on it.
    Box Part(Wish part, float width) {
        for (const auto* type : std::vector(part.types)) part.AddViewsOf(*type);
        Box title = Label(Caption(part.name), kText, "soft");
        Json children = Json::array();
        const Vec2 corner{kGap, kGap + title.size.y};
        const float titleWidth = title.size.x;
        children.push_back(PlacedAt(std::move(title.object), {kGap, kGap / 2}, title.size));
        const Vec2 used = InRows(Boxes(part, width - 2 * kGap), corner, width - 2 * kGap, children);
        Json object = Object(part.name, Components(part, Kit("panel", "panel")));
        object["children"] = std::move(children);
        return {std::move(object), Vec2{std::max(used.x, titleWidth), used.y} + corner + Vec2{kGap, kGap}};
    }

private:
    std::vector<Box> Boxes(const Wish& parent, float width) {
        std::vector<Box> boxes;
        for (const auto& wish : parent.below) boxes.push_back(Widget(wish, width));
        return boxes;
    }

    Box Widget(const Wish& wish, float width) {
        const bool part =
            std::ranges::any_of(wish.types, [](const auto* type) { return !engine::DeclaredViews(*type).empty(); });
        if (part || !wish.below.empty()) return Part(wish, width);
        if (HasA<engine::Text>(wish)) {
            Box label = Label(Caption(wish.name), kText, "text");
            label.object = Object(wish.name, Components(wish, label.object["components"][0]));
            return label;
        }
        if (HasA<engine::Image>(wish) || HasA<engine::RawImage>(wish)) return Picture(wish);
        return Button(wish);
    }

    Box Button(const Wish& wish) {
        Box label = Label(Caption(wish.name), kText, "text");
        const Vec2 size{std::max(2 * kTap, label.size.x + 2 * kGap), kTap};
        Json object = Object(wish.name, Components(wish, Kit("button", "dusk")));
        object["children"].push_back(PlacedAt(std::move(label.object), (size - label.size) * 0.5f, label.size));
        return {std::move(object), size};
    }

    /// With its caption below, where it stays readable whatever picture comes.
    Box Picture(const Wish& wish) {
        Box label = Label(Caption(wish.name), kText, "soft");
        const float width = std::max(kPicture, label.size.x);
        Json picture = Object(wish.name, Components(wish, Kit("well", "panel")));
        Json cell = Object(wish.name + " and caption", {});
        auto& children = cell["children"];
        children.push_back(PlacedAt(std::move(picture), {(width - kPicture) / 2, 0}, {kPicture, kPicture}));
        children.push_back(PlacedAt(std::move(label.object), {(width - label.size.x) / 2, kPicture}, label.size));
        return {std::move(cell), {width, kPicture + label.size.y}};
    }

    Box Label(const std::string& text, float size, std::string_view colour) const {
        const auto room = engine::Measure({.size = size}, engine::TextLayout::kEndless, text);
        Json look{{"type", "Text"}, {"text", text}, {"size", size}, {"color", Colour(colour)}, {"wrap", false}};
        return {Object("Label", {std::move(look)}), {std::ceil(room.width), room.height}};
    }

    static Json Object(const std::string& name, std::vector<Json> components) {
        return {{"name", name}, {"components", std::move(components)}};
    }

    /// The components that are wanted, the first graphic among them with this look; else the look comes first.
    static std::vector<Json> Components(const Wish& wish, Json look) {
        std::vector<Json> components;
        for (const auto* type : wish.types) {
            Json component{{"type", type->Name()}};
            if (!look.is_null() && dynamic_cast<engine::Graphic*>(type->Make().get())) {
                for (const auto& [name, value] : look.items())
                    if (type->Values().Find(name)) component[name] = value;
                look = nullptr;
            }
            components.push_back(std::move(component));
        }
        if (!look.is_null()) components.insert(components.begin(), std::move(look));
        return components;
    }

    /// An image of the kit, or the plain colour when the content has no kit.
    Json Kit(std::string_view name, std::string_view colour) const {
        const auto sprite = fmt::format("art/kit.bundle:{}", name);
        if (!content_.Find(kBundle, AssetKind::Sprite, sprite).source) return Plain(colour);
        return {{"type", "Image"}, {"sprite", sprite}, {"kind", "sliced"}};
    }
    Json Plain(std::string_view colour) const {
        return {{"type", "Image"}, {"sprite", "white"}, {"texture", "white"}, {"color", Colour(colour)}};
    }
    std::string Colour(std::string_view name) const {
        static const std::map<std::string_view, std::string> usual{{"night", "#16203A"}, {"dusk", "#2B3A63"},
                                                                   {"panel", "#35477A"}, {"gold", "#E8B04B"},
                                                                   {"text", "#F3EFE4"},  {"soft", "#A9B4D0"}};
        const auto found = content_.Palette().find(name);
        return found == content_.Palette().end() ? usual.at(name) : found->second;
    }

    /// Side by side from this corner on, a new row where the width ends. Gives the size of all together.
    static Vec2 InRows(std::vector<Box> boxes, Vec2 corner, float width, Json& into) {
        Vec2 at, used;
        float rowHeight = 0;
        for (auto& [object, size] : boxes) {
            if (at.x > 0 && at.x + size.x > width) at = {0, at.y + std::exchange(rowHeight, 0.f) + kGap};
            into.push_back(PlacedAt(std::move(object), corner + at, size));
            rowHeight = std::max(rowHeight, size.y);
            used = {std::max(used.x, at.x + size.x), at.y + rowHeight};
            at.x += size.x + kGap;
        }
        return used;
    }

    const Content& content_;
};

bool IsPage(const ComponentType& type) { return type.Name().starts_with("Page_"); }

/// Pages and parts are looked for by their class names, even those without widgets.
bool NeedsTemplate(const ComponentType& type) {
    return IsPage(type) || type.Name().starts_with("Com_") || !engine::DeclaredViews(type).empty();
}

} // namespace

Json StandIn(const ComponentType& type, const Content& content) {
    Maker maker(content);
    if (IsPage(type)) return maker.Page(type);
    Box part = maker.Part({.name = type.Name(), .types = {&type}, .below = {}}, engine::kDesignSize.x / 2);
    part.object["rect"] = {{"delta", {part.size.x, part.size.y}}};
    part.object["layer"] = "UI";
    return std::move(part.object);
}

void AddStandIns(Content& content) {
    std::set<std::string_view> drawn;
    for (const auto& [bundle, sources] : content.All())
        for (const auto& source : sources)
            if (source.kind == AssetKind::Template) drawn.insert(source.name);
    std::vector<Source> made;
    for (const auto* type : ComponentType::All())
        if (NeedsTemplate(*type) && !drawn.contains(type->Name()))
            made.push_back({.place = "stand-in for " + type->Name(),
                            .kind = AssetKind::Template,
                            .name = type->Name(),
                            .bytes = StandIn(*type, content).dump(),
                            .picture = {}});
    for (auto& source : made) content.Add(kBundle, std::move(source));
}

} // namespace pack
