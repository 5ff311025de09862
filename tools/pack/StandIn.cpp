/*
 * Makes a layout for each page, part or class with views that has none, out of what the class
 * declares. StandIn reads the class into a Wish and hands it to a Maker, which builds a page, a
 * list row or a free part. The Maker arranges boxes, which know their least size and how they
 * grow; only when a box is put into a parent does it become an object with a rect. The helpers
 * before the Maker sort wishes by name and type and write the JSON of objects. AddStandIns runs
 * this over all classes and adds the results to the content at the end.
 */
#include "pack/StandIn.h"

#include <nlohmann/json.hpp>
#include <set>

#include "engine/skeleton/SkeletonGraphic.h"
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
#include "pack/Boxes.h"
#include "pack/Theme.h"
#include "pack/Wish.h"
#include "ui/lists/CustomLoopList.h"
#include "ui/widgets/ToggleGroup.h"

namespace pack {

using engine::AssetKind;
using engine::ComponentType;
using engine::Json;
using engine::Vec2;
using Role = Wish::Role;
using Wishes = std::vector<Wish>;

namespace {

/// Where pages are looked for that no table places in a bundle.
const std::string kBundle = "Resource";

constexpr float kMargin = 32, kCaption = 26, kText = 32, kTitle = 48, kTap = 96, kPicture = 128;
constexpr float kLine = 40, kCaptionLine = 32, kRowGap = 8;
// How a box grows: above 0 on an axis it takes a share of the spare room there, and with 0 it
// keeps its least size.
constexpr Vec2 kWide{1, 0}, kBoth{1, 1};
/// A list wants more of the height than anything else, and a page that has one is as high as the screen.
constexpr float kListGrowth = 4;
/// The least room that is worth keeping beside a list.
constexpr float kDetailsWidth = 700;

// --- What names tell -------------------------------------------------------------------------------------------------

bool IsPicture(const Wish& wish) { return wish.HasA<engine::Image>() || wish.HasA<engine::RawImage>(); }
// A text with a role is left to OfKit, so this is false for it.
bool IsText(const Wish& wish) { return wish.roles.empty() && wish.HasA<engine::Text>(); }
bool IsProse(const Wish& wish) { return wish.EndsWith({"desc", "des", "content", "rule", "rules", "explain"}); }
bool IsName(const Wish& wish) { return wish.EndsWith({"name", "title"}); }
bool IsNodeOrPicture(const Wish& wish) { return wish.IsPlainNode() || (wish.roles.empty() && IsPicture(wish)); }
bool IsWayOut(const Wish& wish) { return wish.IsCalled({"close", "back"}) && IsNodeOrPicture(wish); }
bool IsGround(const Wish& wish) { return wish.Is(Role::Backdrop) || (wish.IsCalled({"bg"}) && IsPicture(wish)); }
// A node without components counts only when its name ends in "item" or "icon". A picture has a
// component and needs no such name.
bool IsIcon(const Wish& wish) {
    return wish.Is(Role::Head) || (IsNodeOrPicture(wish) && (!wish.types.empty() || wish.EndsWith({"item", "icon"})));
}
// Looks at the name alone, so a text or a picture can pass too. Body orders by it, and Button
// chooses its colours by it.
bool Confirms(const Wish& wish) { return wish.IsCalled({"sure", "ensure", "confirm", "ok", "buy", "fight"}); }
bool Cancels(const Wish& wish) { return wish.IsCalled({"cancle", "cancel"}); }
bool IsButton(const Wish& wish) {
    return wish.IsPlainNode() &&
           (wish.name.starts_with("Btn_") || wish.name.ends_with("Btn") || Confirms(wish) || Cancels(wish));
}
bool IsUprightList(const Wish& wish) { return wish.rows && !wish.rows->horizontal; }

// --- Objects ---------------------------------------------------------------------------------------------------------

Json Object(std::string_view name, std::vector<Json> components = {}) {
    return {{"name", name}, {"components", std::move(components)}};
}

/// With the components that are wanted, the first graphic among them with this look; else the look comes first.
Json Object(const Wish& wish, Json look = nullptr) {
    // The look is merged into the first graphic that the wish brings, and values that this
    // component doesn't have are dropped. The look is then cleared, so a second graphic stays bare
    // and nothing is inserted at the front. Without a graphic the look becomes a component of its
    // own before all others.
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
    return Object(wish.name, std::move(components));
}

/// Sets a value of each component that has it.
void Set(Json& object, const char* value, const Json& to) {
    // Each component must name a type that ComponentType::Find knows, as its values are asked for
    // at once. Where no component has the value, nothing changes.
    for (Json& component : object["components"])
        if (ComponentType::Find(component["type"].get<std::string>())->Values().Find(value)) component[value] = to;
}

void Add(Json& object, Json component) { object["components"].push_back(std::move(component)); }

/// Hangs a child so that it follows the size of its parent.
void Stretch(Json& parent, Json child, Vec2 margin = {}) {
    // The size is that of the parent plus the delta, and the margin counts on both sides, so a
    // margin of 16 gives a delta of -32.
    child["rect"] = {{"min", {0, 0}}, {"max", {1, 1}}, {"delta", {-2 * margin.x, -2 * margin.y}}};
    parent["children"].push_back(std::move(child));
}

/// Hangs a child by the same point of both, (0, 1) being the top left corner.
void Pin(Json& parent, Json child, Vec2 point, Vec2 size, Vec2 at = {}) {
    // The point is anchor and pivot at once. With (1, 0.5) and at (-8, 0) the child lies at the
    // middle of the right edge, 8 units inside it.
    const Json anchor{point.x, point.y};
    child["rect"] = {
        {"min", anchor}, {"max", anchor}, {"pivot", anchor}, {"delta", {size.x, size.y}}, {"at", {at.x, at.y}}};
    parent["children"].push_back(std::move(child));
}

float WidthOf(std::string_view text, float size) {
    // Measured in bold, whatever the label will be, on one line without end, and rounded up.
    return std::ceil(engine::Measure({.size = size, .bold = true}, engine::TextLayout::kEndless, text).width);
}

/// The smallest cell in which some list shows a class.
std::optional<Vec2> CellOf(const ComponentType& row) {
    // Goes through the declared lists of all classes, since the list and not the row knows the
    // cell. Smallness is judged by the diagonal: 300 by 400 has 500 and goes before 480 by 200
    // with 520. No result means that no list shows the class.
    std::optional<Vec2> smallest;
    for (const auto* type : ComponentType::All())
        for (const auto& list : game::DeclaredLists(*type))
            if (list.row == &row && (!smallest || list.shape.cell.Length() < smallest->Length()))
                smallest = list.shape.cell;
    return smallest;
}

/// Everything has to be in reach, so what does not fit into the room becomes smaller. Gives the scale that it took.
std::pair<Box, float> Fitted(Vec2 room, const std::function<Box(float width)>& arrange) {
    // Shrinking the widgets is the same as arranging them in a larger room, so each try divides
    // the room by the scale: at 0.5 a width of 1000 counts as 2000. After 23 steps of 7 percent
    // the scale is below 0.2, and the box is then taken even if it doesn't fit, which ends the
    // loop.
    for (float scale = 1;; scale *= 0.93f)
        if (Box box = arrange(room.x / scale); box.FitsInto(room * (1 / scale)) || scale < 0.2f) return {box, scale};
}

/// One node takes the scale for all widgets, whose own scales belong to the page.
void PutInside(Json& parent, const Json& look, const Box& box, Vec2 size, Vec2 padding, float scale) {
    // The size and the padding are in the units inside the scaled node, so callers divide by the
    // scale first. The look may be null, as for a row, whose own object has the picture.
    Json inside = Object("Inside");
    if (!look.is_null()) Add(inside, look);
    inside["scale"] = scale;
    box.put({inside, size}, {padding, size - padding * 2});
    Pin(parent, std::move(inside), {0.5f, 0.5f}, size);
}

class Maker {
public:
    explicit Maker(const Content& content) : content_(content), theme_(content) {}

    /// A titled panel with a way out, as large as its widgets need. Below a top bar it fills the screen.
    Json Page(Wish wish) const {
        // The wish is a copy because Take removes what it finds. What is taken here and in Head
        // isn't placed a second time by Body.
        const auto bar =
            Take(wish.below, [](const Wish& other) { return other.IsCalled({"top"}) && other.IsPlainNode(); });
        Json page = Object(wish.name, {{{"type", "Canvas"}},
                                       {{"type", "RayCaster"}},
                                       theme_.Plain(bar ? "night" : "shade"),
                                       {{"type", wish.name}}});
        page["rect"] = {{"min", {0, 0}}, {"max", {1, 1}}};
        Json panel = theme_.Image("panel");
        // Ends when no ground is left, as each round takes one away. The panel becomes slightly
        // transparent, so that the grounds behind it show.
        while (const auto ground = Take(wish.below, IsGround)) {
            Stretch(page, Object(*ground));
            panel["color"] = "#FFFFFFE0";
        }

        // Made once and before the lambda: Head takes the title and the way out from the wishes
        // and may add labels to them, while the arrangement runs several times and must find the
        // same wishes each time.
        const Box head = Head(wish);
        const auto arrange = [&](float width) {
            Box box = Column({head, Body(wish.below, width - 2 * kMargin)});
            box.least = box.least + Vec2{kMargin, kMargin} * 2;
            return box;
        };
        const Vec2 room = engine::kDesignSize - Vec2{kMargin, kMargin} * 2;
        auto [box, scale] = Fitted(room, arrange);
        Vec2 size = room * (1 / scale);
        // Only a page that fits at full size is made narrower. Both widths are tried, the smaller
        // last, so 1200 wins where both fit. The height follows the widgets unless a list is among
        // them: its growth of 4 makes the page as high as the room.
        if (!bar && scale == 1) {
            for (const float width : {1800.f, 1200.f})
                if (Box narrower = arrange(width); narrower.FitsInto({width, room.y})) box = narrower;
            size = {box.least.x, box.grows.y < kListGrowth ? box.least.y : room.y};
        }
        PutInside(page, panel, box, size, {kMargin, kMargin}, scale);
        if (bar) Stretch(page, Object(*bar));
        return page;
    }

    /// As large as the cell of its list: pictures first, then the texts, then all else.
    Json Row(Wish wish, Vec2 cell) const {
        Json row = Object(wish, theme_.Image("row"));
        row["rect"] = {{"delta", {cell.x, cell.y}}};
        // A mark that has a text or is a button has a use of its own and stays with the widgets.
        const auto isMark = [](const Wish& other) {
            return other.IsCalled({"select", "selected", "selectbg", "select bg"}) && IsNodeOrPicture(other) &&
                   other.partners.empty() && !IsButton(other);
        };
        // The mark is hung before the widgets and the dot after them, so one is the first among
        // the children and the other the last.
        if (const auto mark = Take(wish.below, isMark)) Stretch(row, Object(*mark, theme_.Image("selected")));
        const auto dot = Take(wish.below, [](const Wish& other) {
            return other.IsCalled({"dot", "red point"}) && IsNodeOrPicture(other);
        });

        Boxes icons, texts, rest;
        for (const Wish& other : wish.below)
            if (IsText(other))
                texts.push_back(Text(other, Tight::Yes));
            else
                (IsIcon(other) ? icons : rest).push_back(Widget(other, cell.x / 2));
        const auto arrange = [&](float width) {
            const Box left = Line(icons), right = Line(rest);
            // A cell less than twice as wide as high, such as 300 by 200, gets its groups below
            // each other. One of 640 by 160 gets them in a line, where the texts have the width
            // that the icons and the rest leave.
            if (cell.x < 2 * cell.y) {
                constexpr Vec2 kMiddle{0.5f, 0.5f};
                return Column(
                    {Flow(icons, width, kMiddle), Flow(texts, width, kMiddle, kRowGap), Flow(rest, width, kMiddle)},
                    0.5f, kRowGap);
            }
            return Line({left, Flow(texts, width - left.least.x - right.least.x - 2 * kGap, {}, kRowGap), right});
        };
        const Vec2 padding{16, 12}, room = cell - padding * 2;
        const auto [box, scale] = Fitted(room, arrange);
        // Dividing by the scale makes the inner node cover the cell exactly: at 0.5, a cell of 640
        // by 160 holds a node of 1280 by 320.
        PutInside(row, nullptr, box, cell * (1 / scale), padding * (1 / scale), scale);
        if (dot) Pin(row, Object(*dot, theme_.Image("red_point")), {1, 1}, {32, 32}, {-8, -8});
        return row;
    }

    /// As large as its widgets need.
    Json Part(const Wish& wish) const {
        // A box can only be put into a parent, so an empty object serves as one. Group gives a
        // single object, which is then the holder's first child.
        const Box box = Group(wish, engine::kDesignSize.x / 2);
        Json holder;
        box.put({holder, box.least}, {{}, box.least});
        return holder["children"][0];
    }

private:
    enum class Tight { No, Yes };

    // --- Arranging ---------------------------------------------------------------------------------------------------

    /// Takes the title and the way out from the wishes of the page, where it has them.
    Box Head(Wish& page) const {
        const auto title = Take(page.below, [](const Wish& wish) { return wish.IsCalled({"title"}) && IsText(wish); });
        Json words = theme_.Text(page.Caption(), kTitle, "gold", "center");
        words["bold"] = true;
        words["takesHits"] = true;
        Json head = Object("Head", {theme_.Image("well")});
        // The same margin on both sides keeps the title in the middle and clear of the close
        // button on the right.
        Stretch(head, title ? Object(*title, words) : Object("Title", {words}), {kTap + kGap, 0});

        const auto wayOut = Take(page.below, IsWayOut);
        // A way out that the class declares keeps its own components and gets only the look.
        // Otherwise a CloseButton is made for the page.
        Json close = wayOut ? Object(*wayOut, theme_.Image("close"))
                            : Object("Close", {theme_.Image("close"), {{"type", "CloseButton"}}});
        // Labels that belong to the way out go back to the page, so that Body still places them.
        for (const Wish& label : wayOut ? wayOut->partners : Wishes()) page.below.push_back(label);
        Pin(head, std::move(close), {1, 0.5f}, {kTap, kTap}, {-kRowGap, 0});
        const float width = std::max(900.f, WidthOf(page.Caption(), kTitle) + 2 * (kTap + kGap));
        return Leaf(std::move(head), {width, kTap + kRowGap}, kWide);
    }

    /// Tabs on top, the first list on the left, the buttons at the bottom, and all else in its order between them.
    Box Body(Wishes wishes, float width) const {
        // Works on its own copy, so Page can call it again with other widths. Only the first
        // upright list is taken here; a further one stays with the other widgets.
        const auto tabs = Take(wishes, [](const Wish& wish) { return wish.HasA<game::ToggleGroup>(); });
        const auto list = Take(wishes, IsUprightList);
        Box main = list ? Widget(*list, width) : Box();
        // The details go beside the list only when the list, the gap and 700 for the details fit
        // into the design width less 128. The width given plays no part in this, and rest is at
        // least 700 there, so the box may be too wide for a narrow trial, which Page then turns
        // down.
        const bool beside = list && main.least.x + kGap + kDetailsWidth <= engine::kDesignSize.x - 4 * kMargin;
        const float rest = beside ? std::max(kDetailsWidth, width - main.least.x - kGap) : width;

        // Moves confirming wishes to the end and otherwise keeps the order, so that the confirming
        // button follows the others.
        std::ranges::stable_partition(wishes, std::not_fn(Confirms));
        Boxes widgets, buttons;
        for (const Wish& wish : wishes) (IsButton(wish) ? buttons : widgets).push_back(Widget(wish, rest));
        Box details = Flow(widgets, rest);
        if (beside && !widgets.empty()) details.grows = kBoth;
        details = Column({details, Flow(buttons, rest, {0.5f, 0})}, 1);

        // The panels of the tabs share one place, on top of each other. A panel that is no plain
        // node gets its inside from Body, which can find tabs and a list there again.
        Boxes panels;
        for (const Wish& panel : tabs ? tabs->partners : Wishes())
            panels.push_back(panel.IsPlainNode() ? Box(Widget(panel, width))
                                                 : Around(Object(panel), Body(panel.below, width)));
        // Empty boxes stand for tabs or a list that the wishes lack.
        return Column({tabs ? TabBar(*tabs) : Box(), Pile(panels),
                       beside ? Line({main, details}, 0.5f) : Column({main, details})});
    }

    /// A part, or a node that paths lead through.
    Box Group(const Wish& wish, float width) const {
        // Body calls Widget, which comes back here for wishes with others below them, so nesting
        // is followed as deep as it goes.
        if (wish.below.empty()) return Blank(wish, {2 * kTap, kTap});
        return Around(Object(wish, theme_.Image("row")), Body(wish.below, width - 2 * kGap), {kGap, kGap / 2});
    }

    Box Widget(const Wish& wish, float width) const {
        // The order of the tests decides where several hold. Roles come first, then wishes with
        // others below. A node that is a button is caught before Labelled, so its partner text
        // becomes the label of the button. What passes no test ends as a Blank with its caption.
        if (!wish.roles.empty()) return OfKit(wish, width);
        if (!wish.below.empty()) return Group(wish, width);
        if (IsText(wish)) return Text(wish, Tight::No);
        if (wish.HasA<engine::RawImage>()) return Framed(wish, Object(wish), {2 * kPicture, kPicture});
        if (wish.HasA<engine::SkeletonGraphic>()) return Figure(wish);
        if (wish.HasA<game::ScrolledList>() || wish.HasA<game::ListArea>()) return Rows(wish);
        if (wish.HasA<engine::ScrollView>() || wish.HasA<game::CustomLoopList>()) return Scroller(wish);
        if (wish.HasA<engine::InputField>()) return Field(wish);
        if (wish.HasA<engine::Slider>()) return Bar(wish);
        if (wish.HasA<engine::Toggle>()) return Switch(wish);
        if (wish.HasA<game::ToggleGroup>()) return TabBar(wish);
        if (IsButton(wish) || wish.HasA<engine::DropDown>()) return Button(wish);
        if (!wish.partners.empty()) return Labelled(wish);
        if (IsIcon(wish)) return Blank(wish, {kPicture, kPicture});
        if (wish.EndsWith({"list", "content"})) return Blank(wish, {400, 200}, kBoth);
        return Blank(wish, {std::max(2 * kTap, WidthOf(wish.Caption(), kCaption) + 2 * kGap), kTap});
    }

    // --- Widgets -----------------------------------------------------------------------------------------------------

    Json Caption(const Wish& wish, std::string_view align) const {
        return Object("Label", {theme_.Text(wish.Caption(), kCaption, "soft", align)});
    }

    /// A text that the page sets. Until then it shows its caption.
    Json Words(const Wish& wish, std::string_view colour, std::string_view align) const {
        Json look = theme_.Text(wish.Caption(), kText, colour, align);
        look["takesHits"] = true;
        look["wrap"] = true;
        return Object(wish, std::move(look));
    }

    /// Names and prose speak for themselves; a value has its caption above it.
    Box Text(const Wish& wish, Tight tight) const {
        const bool inRow = tight == Tight::Yes;
        if (IsProse(wish)) {
            return inRow ? Leaf(Words(wish, "text", "left"), {360, 2 * kLine}, {3, 0})
                         : Leaf(Words(wish, "text", "topLeft"), {kDetailsWidth, 4 * kLine}, kBoth);
        }
        // A name keeps its caption as sample text and returns early. A value shows a dash at the
        // bottom and its caption at the top of the same object, which needs 32 + 40 = 72 units of
        // height.
        Json text = Words(wish, "text", IsName(wish) ? "left" : "bottomLeft");
        Set(text, "wrap", false);
        if (IsName(wish)) {
            Set(text, "bold", true);
            return Leaf(std::move(text), {inRow ? 240 : 560.f, kLine}, {2, 0});
        }
        Set(text, "text", "–");
        Stretch(text, Caption(wish, "topLeft"));
        const float width = std::max(inRow ? 170 : 330.f, WidthOf(wish.Caption(), kCaption));
        return Leaf(std::move(text), {width, kCaptionLine + kLine}, kWide);
    }

    /// A box that finds out by itself what it is for.
    Json Placeholder(const Wish& wish) const {
        Json object = Object(wish, theme_.Image("well"));
        Add(object, {{"type", "Placeholder"}, {"empty", theme_.Sprite("well")}, {"button", theme_.Sprite("button")}});
        return object;
    }

    Box Blank(const Wish& wish, Vec2 least, Vec2 grows = {}) const {
        Json object = Placeholder(wish), caption = Caption(wish, "center");
        // Placeholder adds its component last, so back() is that one. The reference needs the
        // caption to be hung below as a child by the name of Label.
        object["components"].back()["caption"] = "ref:./Label";
        Set(caption, "wrap", true);
        Set(caption, "color", theme_.Colour("text"));
        Stretch(object, std::move(caption));
        return Leaf(std::move(object), least, grows);
    }

    /// A node with the text that is named like it.
    Box Labelled(const Wish& wish) const {
        // Widget comes here only with a partner, so front() has one. Prose gets room of its own
        // inside the placeholder, except for a text called "nocontent", which is centred over it
        // like a short label.
        const Wish& text = wish.partners.front();
        if (IsProse(text) && !text.IsCalled({"nocontent", "no content"}))
            return Around(Placeholder(wish), Text(text, Tight::No), {kGap, kGap});
        Json object = Placeholder(wish);
        Stretch(object, Words(text, "text", "center"), {kGap, 0});
        return Leaf(std::move(object), {400, kTap});
    }

    Box Button(const Wish& wish) const {
        const std::string_view colour = Confirms(wish) ? "night" : "text";
        Json button = Object(wish, theme_.Image(Confirms(wish) ? "button_gold" : "button"));
        // A text that belongs to the button keeps its own name and components. Only without one is
        // a fixed label made.
        Json label = wish.partners.empty() ? Object("Label", {theme_.Text(wish.Caption(), kText, colour, "center")})
                                           : Words(wish.partners.front(), colour, "center");
        Set(label, "bold", true);
        // Names such as "buy" or "fight" confirm too, but keep their captions, which say more than
        // OK.
        if (Confirms(wish) && wish.EndsWith({"sure", "ensure", "ok"})) Set(label, "text", "OK");
        if (Cancels(wish)) Set(label, "text", "Cancel");
        Stretch(button, std::move(label), {kGap / 2, 0});
        if (wish.HasA<engine::DropDown>()) Set(button, "label", "ref:./Label");
        return Leaf(std::move(button), {std::max(3 * kTap, WidthOf(wish.Caption(), kText) + 2 * kMargin), kTap});
    }

    Box Switch(const Wish& wish) const {
        constexpr Vec2 kBox{64, 64};
        Json object = Object(wish, theme_.Image("row")), box = Object("Box", {theme_.Image("well")});
        Stretch(box, Object("Check", {theme_.Image("check")}));
        Pin(object, std::move(box), {0, 0.5f}, kBox, {16, 0});
        Stretch(object, Object("Label", {theme_.Text(wish.Caption(), kText, "text", "right")}), {kGap, 0});
        // The path goes by the names given above, so Box and Check can't be renamed alone.
        Set(object, "check", "ref:./Box/Check");
        return Leaf(std::move(object), {kBox.x + WidthOf(wish.Caption(), kText) + 2 * kGap, kTap});
    }

    Box Field(const Wish& wish) const {
        Json field = Object(wish, theme_.Image("well"));
        // Both texts fill the same place: the caption as the placeholder, and an empty one for
        // what is typed in.
        Stretch(field, Caption(wish, "left"), {kGap, 0});
        Stretch(field, Object("Written", {theme_.Text("", kText, "text", "left")}), {kGap, 0});
        Set(field, "placeholder", "ref:./Label");
        Set(field, "label", "ref:./Written");
        return Leaf(std::move(field), {300, kTap}, kWide);
    }

    /// All of its height takes the finger.
    Box Bar(const Wish& wish) const {
        constexpr float kThickness = 24;
        // The bare image covers the whole height of 32 + 40 = 72, while the visible way is only 24
        // high and lies near the bottom, below the caption.
        Json bar = Object(wish, {{"type", "Image"}}), way = Object("Way", {theme_.Image("bar")});
        Stretch(way, Object("Fill", {theme_.Image("bar_fill")}));
        way["rect"] = {{"min", {0, 0}}, {"max", {1, 0}}, {"delta", {0, kThickness}}, {"at", {0, kLine / 2}}};
        bar["children"].push_back(std::move(way));
        Stretch(bar, Caption(wish, "topLeft"));
        for (Json& component : bar["components"])
            if (component["type"] == "Slider") component["fill"] = "ref:./Way/Fill"; // the image has a fill too
        return Leaf(std::move(bar), {400, kCaptionLine + kLine}, {2, 0});
    }

    /// For what draws nothing until the page fills it.
    Box Framed(const Wish& wish, Json object, Vec2 least) const {
        Json frame = Object(wish.name + "_Frame", {theme_.Image("well")});
        // The caption is hung first and the view after it, so that the view covers the caption
        // once it shows something.
        Stretch(frame, Caption(wish, "center"));
        Stretch(frame, std::move(object));
        return Leaf(std::move(frame), least);
    }

    /// It stands on its pivot, and so does a still picture in its place.
    Box Figure(const Wish& wish) const {
        constexpr Vec2 kRoom{320, 360};
        Json frame = Object(wish.name + "_Frame", {theme_.Image("well")});
        // Partners fill the frame behind the figure. The figure is kGap less high than the frame
        // and stands that much above its lower edge, so their tops meet.
        for (const Wish& holder : wish.partners) Stretch(frame, Object(holder));
        Pin(frame, Object(wish), {0.5f, 0}, kRoom - Vec2{0, kGap}, {0, kGap});
        return Leaf(std::move(frame), kRoom);
    }

    /// Whole cells side by side, and at least some lines of them with one cut, which shows that there are more.
    Box Rows(const Wish& wish) const {
        // A ListArea brings a scroll view, so it stays a leaf of its own and its cells are counted
        // without gaps. Other lists become the content of a Window.
        const bool bringsScrollView = wish.HasA<game::ListArea>();
        const game::RowShape rows = wish.rows.value_or(game::RowShape{{640, 160}});
        const float gap = bringsScrollView ? 0 : kRowGap;
        // The last cell has no gap behind it: 3 cells of 200 with a gap of 8 take 3 * 208 - 8 =
        // 616. A wish without a shape counts as one cell of 640 by 160 in a line, which makes the
        // least height 1.5 * 160 = 240.
        const float across =
            static_cast<float>(rows.perLine) * ((rows.horizontal ? rows.cell.y : rows.cell.x) + gap) - gap;
        const Vec2 least = rows.horizontal ? Vec2{std::min(3.5f * rows.cell.x, 1100.f), across}
                                           : Vec2{across, std::min(1.5f * rows.cell.y, 400.f)};
        const Vec2 grows = rows.horizontal ? Vec2{kListGrowth, 0} : Vec2{0, kListGrowth};
        if (bringsScrollView) return Leaf(Object(wish, theme_.Image("well")), least, grows);

        Json content = Object(wish);
        Set(content, "space", {kRowGap, kRowGap});
        // Hangs from the top edge over the full width, so that the content grows downwards.
        content["rect"] = {{"min", {0, 1}}, {"max", {1, 1}}, {"pivot", {0, 1}}};
        return Leaf(Window(std::move(content), theme_.Image("well")), least, grows);
    }

    /// A scroll view that the class doesn't declare.
    static Json Window(Json content, Json look) {
        // The name is copied first because the content is moved into the window at the end, and
        // the scroll view refers to it by that name.
        const std::string name = content["name"];
        Json window =
            Object(name + "_Scroll",
                   {std::move(look), {{"type", "RectMask"}}, {{"type", "ScrollView"}, {"content", "ref:./" + name}}});
        window["children"].push_back(std::move(content));
        return window;
    }

    /// The caption is seen as long as nothing covers it.
    Box Scroller(const Wish& wish) const {
        Json object = Object(wish, theme_.Image("well"));
        Add(object, {{"type", "RectMask"}});
        Stretch(object, Caption(wish, "center"));
        object["children"].push_back(
            {{"name", "Content"}, {"rect", {{"min", {0, 1}}, {"max", {1, 1}}, {"pivot", {0.5, 1}}}}});
        Set(object, "content", "ref:./Content");
        return Leaf(std::move(object), {500, 200}, kBoth);
    }

    // --- Pieces of the kit -------------------------------------------------------------------------------------------

    Box OfKit(Wish wish, float width) const {
        // The first role alone chooses the piece. Further ones matter to TabBar, which makes one
        // tab for each.
        switch (wish.roles.front().kind) {
            case Role::Strip:
                return Strip(wish, width);
            case Role::Tab:
                return TabBar(wish);
            case Role::Unit:
                return Figure(wish);
            case Role::Price: {
                Json tag = Object(wish.name + "_Tag", {theme_.Image("well")});
                for (const Wish& icon : wish.partners) Pin(tag, Object(icon), {0, 0.5f}, {56, 56}, {kRowGap, 0});
                Json amount = Words(wish, "text", "right");
                Set(amount, "bold", true);
                Stretch(tag, std::move(amount), {16, 0});
                return Leaf(std::move(tag), {220, 72});
            }
            case Role::Head: {
                Boxes layers{Leaf(Object(wish), {kPicture, kPicture})};
                // Frames get the size of the head and come after it in the pile.
                for (const Wish& frame : wish.partners) layers.push_back(Leaf(Object(frame), {kPicture, kPicture}));
                return Pile(std::move(layers));
            }
            case Role::Speech: {
                Json bubble = Object(wish, theme_.Image("bubble"));
                // Starts switched off, so that no empty bubble is seen before there is speech.
                bubble["active"] = false;
                for (const Wish& text : wish.partners) Stretch(bubble, Words(text, "ink", "left"), {kMargin, kGap / 2});
                return Leaf(std::move(bubble), {kDetailsWidth, 3 * kLine + kGap}, kWide);
            }
            case Role::Sliding:
                // With its roles left in place, Widget would come straight back here and never
                // end. Without them the wish is drawn by its components, inside a mask.
                wish.roles.clear();
                return Around(Object(wish.name + "_Window", {{{"type", "RectMask"}}}), Widget(wish, width));
            case Role::Backdrop:
                // Page takes backdrops away as grounds, so one that gets here lies deeper than the
                // page itself and is framed like a picture.
                break;
        }
        return Framed(wish, Object(wish), {2 * kPicture, kPicture});
    }

    /// Small views lie side by side and wide ones below each other; what is too many can be scrolled to.
    Box Strip(const Wish& wish, float width) const {
        const auto& role = wish.roles.front();
        // The view is looked at only when no size is given, so a strip needs one of the two.
        const Vec2 view = role.viewSize > 0 ? Vec2{role.viewSize, role.viewSize} : SizeOf(*role.view);
        // Views of 128 lie side by side, and the strip asks for at most 3.5 * (128 + 8) = 476, so
        // that a cut view shows that there are more. Views of 640 by 160 lie below each other,
        // where 3 * (160 + 8) = 504 is limited to 400.
        const bool across = view.x < 400;
        Json content = Object(wish);
        Add(content, {{"type", across ? "HorizontalGroup" : "VerticalGroup"}, {"spacing", kRowGap}});
        Add(content, {{"type", "ContentFitter"}});
        content["rect"] = {{"min", {0, 1}}, {"max", {0, 1}}, {"pivot", {0, 1}}};
        Json window = Window(std::move(content), {{"type", "Image"}, {"takesHits", false}});
        Set(window, "horizontal", across);
        Set(window, "vertical", !across);
        if (across) return Leaf(std::move(window), {std::min(width, 3.5f * (view.x + kRowGap)), view.y}, kWide);
        return Leaf(std::move(window), {view.x, std::min(3 * (view.y + kRowGap), 400.f)}, {0, 1});
    }

    Vec2 SizeOf(const ComponentType& view) const {
        const auto* drawn = content_.Find(kBundle, AssetKind::Template, view.Name()).source;
        const Json object = drawn ? engine::ParseJson(drawn->bytes) : StandIn(view, content_);
        return engine::ValueOf<Vec2>(object.value("/rect/delta"_json_pointer, Json{kPicture, kPicture}));
    }

    /// A bare ToggleGroup doesn't tell how many tabs it wants, and gets three.
    Box TabBar(const Wish& wish) const {
        Boxes tabs;
        for (size_t index = 0; index < (wish.roles.empty() ? 3 : wish.roles.size()); ++index) {
            const auto look = [&](const char* name, const char* sprite, const char* colour) {
                Json object = Object(name, {theme_.Image(sprite)});
                Json label = Object("Label", {theme_.Text(fmt::format("Tab {}", index + 1), kText, colour, "center")});
                Set(label, "bold", true);
                if (!wish.roles.empty())
                    Add(label, {{"type", "LocalizationText"}, {"key", wish.roles[index].labelKey}});
                Stretch(object, std::move(label));
                return object;
            };
            Json tab = Object(fmt::format("Tab{}", index),
                              {{{"type", "CheckToggleGroupItem"}, {"select", "ref:./On"}, {"unSelect", "ref:./Off"}}});
            Stretch(tab, look("Off", "tab", "soft"));
            Stretch(tab, look("On", "tab_on", "night"));
            // back() is the look hung just before, so this has to follow it directly. The tab
            // starts with Off shown.
            tab["children"].back()["active"] = false;
            tabs.push_back(Leaf(std::move(tab), {260, kTap}, kWide));
        }
        return Around(Object(wish), Line(std::move(tabs), 0, kRowGap));
    }

    // Not owned: the content must outlive the maker, which StandIn makes anew for each class.
    const Content& content_;
    Theme theme_;
};

bool IsPage(const ComponentType& type) { return type.Name().starts_with("Page_"); }

/// Pages and parts are looked for by their class names, even those without widgets.
bool NeedsTemplate(const ComponentType& type) {
    return IsPage(type) || type.Name().starts_with("Com_") || !engine::DeclaredViews(type).empty();
}

} // namespace

Json StandIn(const ComponentType& type, const Content& content) {
    const Maker maker(content);
    const Wish wish = Wish::Of(type);
    const auto cell = CellOf(type);
    // The name decides first, so a page never becomes a row even if a list shows it. A class that
    // lists show gets the smallest of their cells, and any other is as large as its widgets need.
    Json object = IsPage(type) ? maker.Page(wish) : cell ? maker.Row(wish, *cell) : maker.Part(wish);
    object["layer"] = "UI";
    return object;
}

void AddStandIns(Content& content) {
    // These are views into the names of the sources, so the content must not change while the set
    // is in use.
    std::set<std::string_view> drawn;
    for (const auto& [bundle, sources] : content.All())
        for (const auto& source : sources)
            if (source.kind == AssetKind::Template) drawn.insert(source.name);
    // Collected here and added only at the end: adding at once could move the sources that the set
    // and StandIn still look at.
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
