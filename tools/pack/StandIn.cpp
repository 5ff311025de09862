#include "pack/StandIn.h"

#include <nlohmann/json.hpp>
#include <set>

#include "engine/text/TextLayout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/View.h"
#include "ui/kit/RowList.h"
#include "ui/lists/CustomLoopList.h"

namespace pack {

using engine::AssetKind;
using engine::ComponentType;
using engine::Json;
using engine::Vec2;

namespace {

/// Where pages are looked for that no table places in a bundle.
const std::string kBundle = "Resource";

constexpr float kMargin = 32, kGap = 24, kText = 32, kTitle = 48, kTap = 96, kPicture = 128;
/// Captions are shorter than what will be written in their place.
constexpr float kShortestText = 160;
constexpr Vec2 kListSize{640, 400}, kFieldSize{400, kTap};
/// Between the rows of a list, and the most room that one gets in the direction in which it scrolls.
constexpr float kRowGap = 8;
constexpr Vec2 kLongestList{1120, 640};

/// Something made, and the room it takes together with its caption.
struct Box {
    Json object;
    Vec2 size, room = size;
};

/// A widget that is wanted. Those with a "/" in their names lie below others.
struct Wish {
    std::string name;
    std::vector<const ComponentType*> types;
    std::vector<Wish> below;
    /// Of a RowList.
    std::optional<game::RowShape> rows{};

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
        for (const auto& list : game::DeclaredLists(type)) Below(list.name).rows = list.shape;
    }
    template <class T>
    bool HasA() const {
        return std::ranges::any_of(types,
                                   [](const auto* type) { return dynamic_cast<T*>(type->Make().get()) != nullptr; });
    }
    /// Something that consists of widgets itself.
    bool IsPart() const {
        const auto declares = [](const auto* type) { return !engine::DeclaredViews(*type).empty(); };
        return !below.empty() || std::ranges::any_of(types, declares);
    }
};

/// "Txt_Count" is captioned "Count".
std::string Caption(std::string_view name) {
    const auto line = name.find('_');
    std::string caption(line == name.npos || line + 1 == name.size() ? name : name.substr(line + 1));
    std::ranges::replace(caption, '_', ' ');
    return caption;
}

Json Object(const std::string& name, std::vector<Json> components) {
    return {{"name", name}, {"components", std::move(components)}};
}

/// The components that are wanted, the first graphic among them with this look; else the look comes first.
std::vector<Json> Components(const Wish& wish, Json look) {
    std::vector<Json> components;
    for (const auto* type : wish.types) {
        Json component{{"type", type->Name()}};
        if (!look.is_null() && dynamic_cast<engine::Graphic*>(type->Make().get())) {
            for (const auto& [name, value] : look.items())
                if (type->Values().Find(name)) component[name] = value;
            if (type->Values().Find("texture")) component["texture"] = "white";
            look = nullptr;
        }
        components.push_back(std::move(component));
    }
    if (!look.is_null()) components.insert(components.begin(), std::move(look));
    return components;
}

/// Sets a value of the component of this class.
template <class T>
void Set(Json& object, const char* value, const char* to) {
    for (Json& component : object["components"])
        if (component["type"] == ComponentType::Of<T>().Name()) component[value] = to;
}

/// Hangs an object at a place counted from the top left corner of its parent, its pivot in its middle.
void Hang(Json& parent, Json object, Vec2 corner, Vec2 size, float scale = 1) {
    object["rect"] = {{"min", {0, 1}},
                      {"max", {0, 1}},
                      {"delta", {size.x, size.y}},
                      {"at", {corner.x + size.x * scale / 2, -corner.y - size.y * scale / 2}}};
    if (scale != 1) object["scale"] = scale;
    parent["children"].push_back(std::move(object));
}

/// Hangs them side by side from this corner on, a new row where the width ends. Gives the size of all together.
Vec2 HangInRows(Json& parent, std::vector<Box> boxes, Vec2 corner, float width, float scale = 1) {
    Vec2 at, used;
    float rowHeight = 0;
    for (auto& [object, size, room] : boxes) {
        if (at.x > 0 && at.x + room.x * scale > width) at = {0, at.y + std::exchange(rowHeight, 0.f) + kGap * scale};
        Hang(parent, std::move(object), corner + at + Vec2{(room.x - size.x) / 2 * scale, 0}, size, scale);
        rowHeight = std::max(rowHeight, room.y * scale);
        used = {std::max(used.x, at.x + room.x * scale), at.y + rowHeight};
        at.x += (room.x + kGap) * scale;
    }
    return used;
}

/// The same within a room. Everything has to be in reach, so what does not fit becomes smaller.
Json Filled(const Json& parent, const std::vector<Box>& boxes, Vec2 corner, Vec2 room) {
    for (float scale = 1;; scale *= 0.9f) {
        Json filled = parent;
        const Vec2 used = HangInRows(filled, boxes, corner, room.x, scale);
        if ((used.x <= room.x && used.y <= room.y) || scale < 0.2f) return filled;
    }
}

/// Whole cells side by side, and some lines of them with one cut, which shows that there are more.
Vec2 RoomFor(const game::RowShape& rows, float gap) {
    const engine::Axis along = rows.horizontal ? &Vec2::x : &Vec2::y, across = rows.horizontal ? &Vec2::y : &Vec2::x;
    Vec2 room;
    room.*across = static_cast<float>(rows.perLine) * (rows.cell.*across + gap) - gap;
    room.*along = std::max(rows.cell.*along, std::min(5.5f * (rows.cell.*along + gap), kLongestList.*along));
    return room;
}

/// The smallest cell in which some list shows a class.
std::optional<Vec2> CellOf(const ComponentType& row) {
    std::optional<Vec2> smallest;
    for (const auto* type : ComponentType::All())
        for (const auto& list : game::DeclaredLists(*type))
            if (list.row == &row && (!smallest || list.shape.cell.Length() < smallest->Length()))
                smallest = list.shape.cell;
    return smallest;
}

/// Makes objects that look like the rest of the content.
class Maker {
public:
    explicit Maker(const Content& content) : content_(content) {}

    Json Page(const ComponentType& type) const {
        Json page = Object(type.Name(), {{{"type", "Canvas"}}, {{"type", "RayCaster"}}, Plain("night")});
        page["components"].push_back({{"type", type.Name()}});
        page["layer"] = "UI";
        page["rect"] = {{"min", {0, 0}}, {"max", {1, 1}}};
        Box title = Label(type.Name(), kTitle, "gold");
        const Vec2 corner{kMargin, kMargin + title.size.y + kGap};
        const Vec2 room = engine::kDesignSize - corner - Vec2{kMargin, kMargin};
        Hang(page, std::move(title.object), {kMargin, kMargin}, title.size);

        Wish wish{.name = type.Name(), .types = {}, .below = {}};
        wish.AddViewsOf(type);
        return Filled(page, Widgets(wish, room.x), corner, room);
    }

    /// A panel without a title, as large as the cell of its list.
    Box Row(const ComponentType& type, Vec2 cell) const {
        Wish row{.name = type.Name(), .types = {&type}, .below = {}};
        row.AddViewsOf(type);
        const Vec2 corner{kGap, kGap / 2}, room = cell - corner * 2;
        return {Filled(Object(row.name, Components(row, Kit("panel", "panel"))), Widgets(row, room.x), corner, room),
                cell};
    }

    /// A titled panel with widgets on it.
    Box Part(Wish part, float width) const {
        for (const auto* type : std::vector(part.types)) part.AddViewsOf(*type);
        Json object = Object(part.name, Components(part, Kit("panel", "panel")));
        Box title = Label(Caption(part.name), kText, "soft");
        const Vec2 corner{kGap, kGap + title.size.y};
        Hang(object, std::move(title.object), {kGap, kGap / 2}, title.size);
        const Vec2 used = HangInRows(object, Widgets(part, width - 2 * kGap), corner, width - 2 * kGap);
        return {std::move(object), Vec2{std::max(used.x, title.size.x), used.y} + corner + Vec2{kGap, kGap}};
    }

private:
    std::vector<Box> Widgets(const Wish& parent, float width) const {
        std::vector<Box> boxes;
        for (const auto& wish : parent.below) boxes.push_back(wish.IsPart() ? Part(wish, width) : Widget(wish));
        return boxes;
    }

    Box Widget(const Wish& wish) const {
        if (wish.HasA<engine::Text>()) return Line(wish);
        if (wish.HasA<engine::Image>() || wish.HasA<engine::RawImage>()) return Picture(wish);
        if (wish.HasA<game::ScrolledList>()) return ScrolledRows(wish);
        if (wish.HasA<game::ListArea>()) return Area(wish);
        if (wish.HasA<engine::ScrollView>() || wish.HasA<game::CustomLoopList>()) return List(wish);
        if (wish.HasA<engine::InputField>()) return Field(wish);
        if (wish.HasA<engine::Slider>()) return Bar(wish);
        return Button(wish);
    }

    Box Line(const Wish& wish) const {
        Box label = Label(Caption(wish.name), kText, "text");
        Json& look = label.object["components"][0];
        look["takesHits"] = true;
        return {Object(wish.name, Components(wish, std::move(look))),
                {std::max(label.size.x, kShortestText), label.size.y}};
    }

    /// With its caption below, where it stays readable whatever picture comes.
    Box Picture(const Wish& wish) const {
        Box label = Label(Caption(wish.name), kText, "soft");
        Box box{Object(wish.name, Components(wish, Kit("well", "panel"))), {kPicture, kPicture}};
        Hang(box.object, std::move(label.object), {(kPicture - label.size.x) / 2, kPicture}, label.size);
        box.room = {std::max(kPicture, label.size.x), kPicture + label.size.y};
        return box;
    }

    /// The caption is seen as long as no rows cover it.
    Box List(const Wish& wish) const {
        Box label = Label(Caption(wish.name), kText, "soft");
        Box box{Object(wish.name, Components(wish, Kit("well", "dusk"))), kListSize};
        box.object["components"].push_back({{"type", "RectMask"}});
        Hang(box.object, std::move(label.object), {kGap, kGap / 2}, label.size);
        box.object["children"].push_back(
            {{"name", "Content"}, {"rect", {{"min", {0, 1}}, {"max", {1, 1}}, {"pivot", {0.5, 1}}}}});
        Set<engine::ScrollView>(box.object, "content", "ref:./Content");
        Set<game::CustomLoopList>(box.object, "content", "ref:./Content");
        return box;
    }

    /// Such a list is the content of a scroll view that the class doesn't declare.
    Box ScrolledRows(const Wish& wish) const {
        Json content = Object(wish.name, Components(wish, nullptr));
        content["rect"] = {{"min", {0, 1}}, {"max", {1, 1}}, {"pivot", {0, 1}}};
        for (Json& component : content["components"])
            if (ComponentType::Find(component["type"].get<std::string>())->Values().Find("space"))
                component["space"] = {kRowGap, kRowGap};
        const Json scrollView{{"type", "ScrollView"}, {"content", "ref:./" + wish.name}};
        Box box{Object(wish.name + "_Scroll", {Kit("well", "dusk"), {{"type", "RectMask"}}, scrollView}),
                wish.rows ? RoomFor(*wish.rows, kRowGap) : kListSize};
        box.object["children"].push_back(std::move(content));
        return box;
    }

    /// The list that is made in it brings its scroll view along.
    Box Area(const Wish& wish) const {
        return {Object(wish.name, Components(wish, Kit("well", "dusk"))),
                wish.rows ? RoomFor(*wish.rows, 0) : kListSize};
    }

    Box Field(const Wish& wish) const {
        Box label = Label(Caption(wish.name), kText, "soft");
        Box box{Object(wish.name, Components(wish, Kit("well", "dusk"))), kFieldSize};
        Hang(box.object, std::move(label.object), {kGap, (kTap - label.size.y) / 2}, label.size);
        Set<engine::InputField>(box.object, "placeholder", "ref:./Label");
        return box;
    }

    Box Bar(const Wish& wish) const {
        Box label = Label(Caption(wish.name), kText, "text");
        Box box{Object(wish.name, Components(wish, Kit("well", "dusk"))), kFieldSize};
        Json fill = Object("Fill", {Plain("line")});
        fill["rect"] = {{"min", {0, 0}}, {"max", {0, 1}}};
        box.object["children"].push_back(std::move(fill));
        Hang(box.object, std::move(label.object), (kFieldSize - label.size) * 0.5f, label.size);
        Set<engine::Slider>(box.object, "fill", "ref:./Fill");
        return box;
    }

    Box Button(const Wish& wish) const {
        Box label = Label(Caption(wish.name), kText, "text");
        const Vec2 size{std::max(2 * kTap, label.size.x + 2 * kGap), kTap};
        Box box{Object(wish.name, Components(wish, Kit("button", "dusk"))), size};
        Hang(box.object, std::move(label.object), (size - label.size) * 0.5f, label.size);
        Set<engine::DropDown>(box.object, "label", "ref:./Label");
        if (wish.HasA<engine::Toggle>()) {
            constexpr Vec2 kCheckSize{32, 32};
            box.size.x += kCheckSize.x + kGap;
            Hang(box.object, Object("Check", {Plain("gold")}), {size.x, (kTap - kCheckSize.y) / 2}, kCheckSize);
            Set<engine::Toggle>(box.object, "check", "ref:./Check");
        }
        box.room = box.size;
        return box;
    }

    Box Label(const std::string& text, float size, std::string_view colour) const {
        const auto room = engine::Measure({.size = size}, engine::TextLayout::kEndless, text);
        Json look{{"type", "Text"},          {"text", text},  {"size", size},
                  {"color", Colour(colour)}, {"wrap", false}, {"takesHits", false}};
        return {Object("Label", {std::move(look)}), {std::ceil(room.width), room.height}};
    }

    /// An image of the kit, or the plain colour when the content has no kit.
    Json Kit(std::string_view name, std::string_view colour) const {
        const auto sprite = fmt::format("art/kit.bundle:{}", name);
        if (!content_.Find(kBundle, AssetKind::Sprite, sprite).source) return Plain(colour);
        return {{"type", "Image"}, {"sprite", sprite}, {"kind", "sliced"}};
    }
    Json Plain(std::string_view colour) const {
        return {{"type", "Image"}, {"sprite", "white"}, {"color", Colour(colour)}};
    }
    std::string Colour(std::string_view name) const {
        static const std::map<std::string_view, std::string> usual{
            {"night", "#16203A"}, {"dusk", "#2B3A63"}, {"panel", "#35477A"}, {"line", "#8A7448"},
            {"gold", "#E8B04B"},  {"text", "#F3EFE4"}, {"soft", "#A9B4D0"}};
        const auto found = content_.Palette().find(name);
        return found == content_.Palette().end() ? usual.at(name) : found->second;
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
    const Maker maker(content);
    if (IsPage(type)) return maker.Page(type);
    const auto cell = CellOf(type);
    Box part = cell ? maker.Row(type, *cell)
                    : maker.Part({.name = type.Name(), .types = {&type}, .below = {}}, engine::kDesignSize.x / 2);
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
