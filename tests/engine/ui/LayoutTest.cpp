/*
 * Builds small trees of nodes, lets a frame or RebuildLayout settle them, and checks the sizes and
 * places that come out. Make and MakeWords create the nodes, With adds a component by its name and
 * returns the node so that calls can be nested, and Places puts the result into one string. Words
 * has a size that follows from its letter count alone, so the expected numbers need no font. Steps
 * take 0 seconds, as the layout needs a frame but no time.
 */
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/ContentFitter.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"

namespace engine {
namespace {

/// Stands in for a text: letters are 10 wide, lines 20 high, and it wraps at the width of its node.
class Words final : public Component, public WantsRoom {
public:
    void SetCount(int count) {
        count_ = count;
        // Without this the layout wouldn't learn of the new wish, and the node would keep its old
        // size.
        Owner().Tell(NodeChange::Content);
    }
    float PreferredWidth() override {
        ++asked;
        if (whenAsked) whenAsked();
        return static_cast<float>(count_) * 10;
    }
    // 100 letters are 1,000 wide, which makes two lines and 40 units at a width of 500, but three
    // lines and 60 units at 400.
    float PreferredHeight() override { return 20 * std::ceil(static_cast<float>(count_) * 10 / Owner().Width()); }

    // Shared by all instances, so a test that counts has to set it back to 0 first.
    static inline int asked = 0;
    std::function<void()> whenAsked;

private:
    int count_ = 0;
};

class LayoutTest : public testing::Test {
protected:
    static Ref<Node> Make(Ref<Node> parent, Vec2 size) {
        const auto node = Node::Create("node", parent);
        node->SetSize(size);
        return node;
    }
    static Ref<Node> MakeWords(Ref<Node> parent, int count, float width = 0) {
        const auto node = Make(parent, {width, 0});
        node->Add<Words>()->SetCount(count);
        // Width 0 asks for a node as wide as its words; another width stays as given, and only the
        // height follows the wrapping.
        node->Add<ContentFitter>()->SetFitsWidth(width == 0);
        return node;
    }
    /// By the names that templates use.
    static Ref<Node> With(Ref<Node> node, std::string_view type, std::string_view values = "{}") {
        const auto component = node->Add(type);
        const Json json = Json::parse(values);
        // Each name has to be a value that the component's type knows, as the result of Find is
        // used right away.
        for (const auto& [name, value] : json.items())
            component->Type().Values().Find(name)->read(*component, value, {});
        return node;
    }
    /// Where the top left corners of the children lie, from that of the parent.
    static std::string Places(const Node& parent) {
        std::string all;
        const Rect outer = parent.LocalRect();
        for (const auto& child : parent.Children()) {
            if (!child->ActiveSelf()) continue;
            const Rect inner = child->LocalRect();
            // A child's position is that of its pivot, so the edges of its own rect are added to
            // it. The y axis points up while the result counts downwards from the parent's top.
            const Vec3 at = child->LocalPosition();
            all += fmt::format("{}{:g},{:g}", all.empty() ? "" : " ", at.x + inner.min.x - outer.min.x,
                               outer.max.y - at.y - inner.max.y);
        }
        return all;
    }

    Engine engine_{{.draw = false}};
};

TEST_F(LayoutTest, GroupsPlaceTheirChildren) {
    // Padding goes left, top, right, bottom. In the second case 50 + 10 + 60 = 120 is centered in
    // the 380 right of the padding and starts at 20 + 130 = 150; a height of 20 within 190 starts
    // at 4 + 85 = 89. In the third, 500 units aligned to the right of 400 start at -100. A grid
    // centers a child in its cell without resizing it: 50 by 90 in the cell at 0,60 begins at
    // 20,40.
    const struct {
        std::string_view type, values;
        std::vector<Vec2> children;
        std::string_view places;
    } cases[] = {
        {"HorizontalGroup", "{}", {{50, 20}, {60, 40}, {70, 10}}, "0,0 50,0 110,0"},
        {"HorizontalGroup",
         R"({"spacing": 10, "padding": [20, 4, 0, 6], "alignment": "center"})",
         {{50, 20}, {60, 40}},
         "150,89 210,79"},
        {"HorizontalGroup", R"({"alignment": "bottomRight"})", {{300, 20}, {200, 40}}, "-100,180 200,160"},
        {"VerticalGroup",
         R"({"spacing": -5, "padding": [0, 8, 0, 0]})",
         {{50, 20}, {60, 40}, {70, 10}},
         "0,8 0,23 0,58"},
        {"VerticalGroup", R"({"spacing": 5, "alignment": "bottomRight"})", {{50, 20}, {60, 40}}, "350,135 340,160"},
        {"VerticalGroup", R"({"padding": [9, 9, 9, 9]})", {}, ""},
        {"GridGroup",
         R"({"cell": [90, 50], "spacing": [20, 10], "columns": 2})",
         {{90, 50}, {90, 50}, {50, 90}},
         "0,0 110,0 20,40"},
        // 400 wide: four cells of 85 with gaps of 20 fit exactly.
        {"GridGroup", R"({"cell": [85, 50], "spacing": [20, 0]})", std::vector<Vec2>(5, {85, 50}),
         "0,0 105,0 210,0 315,0 0,50"},
        // A strip of pages that shows the last one.
        {"GridGroup", R"({"cell": [400, 200], "spacing": [50, 0], "lines": 1, "alignment": "topRight"})",
         std::vector<Vec2>(3, {400, 200}), "-900,0 -450,0 0,0"},
        {"GridGroup", R"({"cell": [10, 10], "lines": 2})", std::vector<Vec2>(5, {10, 10}), "0,0 10,0 20,0 0,10 10,10"},
    };
    for (const auto& [type, values, children, places] : cases) {
        const auto group = With(Make({}, {400, 200}), type, values);
        // Uneven pivots of group and children must make no difference to the places.
        group->SetPivot({0.3f, 0.9f});
        for (const Vec2 size : children) Make(group, size)->SetPivot({0, 0.25f});
        // Inactive and first in line, so it would shift all the others if it were given room.
        const auto hidden = Make(group, {77, 77});
        hidden->SetFirstSibling();
        hidden->SetActive(false);
        engine_.Step(0);
        EXPECT_EQ(Places(*group), places) << type << values;
    }
}

TEST_F(LayoutTest, StretchedChildrenKeepHanging) {
    const auto panel = With(With(Make({}, {400, 200}), "VerticalGroup", R"({"padding": [10, 10, 10, 10]})"),
                            "ContentFitter", R"({"width": false})");
    const auto background = Make(panel, {});
    background->FillParent();
    Make(panel, {100, 30});
    const auto line = Make(panel, {-20, 40});
    // Stretched across but not down, so the group still gives it a place in the column: 10 + 30 +
    // 40 + 10 = 90. The background is stretched both ways and takes no part.
    line->SetAnchors({0, 1}, {1, 1});
    engine_.Step(0);
    EXPECT_EQ(panel->Size(), (Vec2{400, 90}));
    EXPECT_EQ(Places(*panel), "0,0 10,10 10,40");
    panel->SetWidth(300);
    EXPECT_EQ(line->Width(), 280);
}

TEST_F(LayoutTest, EveryChangeIsSettledOncePerFrame) {
    const auto row = With(With(Make({}, {1, 1}), "HorizontalGroup", R"({"spacing": 5})"), "ContentFitter");
    const auto name = MakeWords(row, 4), badge = Make(row, {30, 30});
    engine_.Step(0);
    const auto settled = [&] { return fmt::format("{:g}x{:g}: {}", row->Width(), row->Height(), Places(*row)); };
    EXPECT_EQ(settled(), "75x30: 0,0 45,0");

    const auto other = Make({}, {500, 100});
    // The cases build on each other, each starting from the tree that the last one left. The first
    // makes the name 100 wide: 100 + 5 + 30 = 135.
    const struct {
        std::function<void()> change;
        std::string_view result;
    } cases[] = {
        {[&] { name->Get<Words>()->SetCount(10); }, "135x30: 0,0 105,0"},
        {[&] { badge->SetFirstSibling(); }, "135x30: 0,0 35,0"},
        {[&] { name->SetActive(false); }, "30x30: 0,0"},
        {[&] { name->SetActive(true); }, "135x30: 0,0 35,0"},
        {[&] { badge->SetSize({50, 10}); }, "155x20: 0,0 55,0"},
        {[&] { badge->SetParent(other); }, "100x20: 0,0"},
        {[&] {
             badge->SetParent(row, Node::Keep::Local);
             badge->ResetPlace();
         },
         "155x20: 0,0 105,0"},
        {[&] { Destroy(name); }, "50x10: 0,0"},
        {[&] { badge->Add<LayoutElement>()->SetPreferredHeight(120); }, "50x120: 0,0"},
        {[&] { row->Get<HorizontalGroup>()->SetPadding({1, 2, 3, 4}); }, "54x126: 1,2"},
    };
    for (const auto& [change, result] : cases) {
        const std::string before = fmt::format("{:g}x{:g}", row->Width(), row->Height());
        change();
        // Only the size is compared, since Places leaves out a child as soon as it is hidden.
        EXPECT_EQ(settled().substr(0, before.size()), before) << "too early, before " << result;
        engine_.Step(0);
        EXPECT_EQ(settled(), result);
    }
}

TEST_F(LayoutTest, NothingIsMeasuredWhenNothingChanged) {
    const auto page = With(Make({}, {400, 2000}), "VerticalGroup");
    for (int i = 0; i < 20; ++i) {
        const auto row = With(With(Make(page, {}), "HorizontalGroup"), "ContentFitter");
        MakeWords(row, i);
        MakeWords(row, 100, 200);
    }
    engine_.Step(0);
    Words::asked = 0;
    page->SetLocalPosition({3, 3}); // moving is no reason either
    engine_.Step(0);
    engine_.Step(0);
    EXPECT_EQ(Words::asked, 0);
    page->Child(7)->Child(0)->Get<Words>()->SetCount(3);
    engine_.Step(0);
    // One of forty texts has changed, and only that one is asked again.
    EXPECT_EQ(Words::asked, 1);
}

TEST_F(LayoutTest, ARebuildSettlesASubtreeAtOnce) {
    // A notice: a title, and a text below it that a tap shows.
    const auto list = With(With(Make({}, {600, 10}), "VerticalGroup"), "ContentFitter", R"({"width": false})");
    const auto notice = With(With(Make(list, {600, 10}), "VerticalGroup"), "ContentFitter", R"({"width": false})");
    Make(notice, {600, 50});
    const auto body = MakeWords(notice, 100, 500), next = Make(list, {600, 70});
    list->SetActive(false); // also where nobody sees it yet
    body->SetActive(false);
    RebuildLayout(list);
    EXPECT_EQ(list->Height(), 120);

    body->SetActive(true);
    RebuildLayout(notice);
    EXPECT_EQ(body->Height(), 40);
    EXPECT_EQ(notice->Height(), 90);
    EXPECT_EQ(list->Height(), 120); // not what lies above
    RebuildLayout(list);
    // The notice is 90 high by now, so 90 + 70 = 160, and next moves down to 90.
    EXPECT_EQ(list->Height(), 160);
    EXPECT_EQ(Places(*list), "0,0 0,90");

    // No size changes here, yet the rebuild puts the child back into its place.
    next->SetLocalPosition({});
    RebuildLayout(list);
    EXPECT_EQ(Places(*list), "0,0 0,90");
    RebuildLayout({});
}

TEST_F(LayoutTest, ANewScreenSizeReachesWhatIsStretched) {
    const auto root = Make({}, {400, 300});
    const auto panel = Make(root, {});
    panel->FillParent();
    const auto text = MakeWords(panel, 100, 400), grid = With(Make(panel, {}), "GridGroup", R"({"cell": [100, 10]})");
    text->SetAnchors({0, 1}, {1, 1});
    text->SetSizeDelta({0, 0});
    grid->FillParent();
    for (int i = 0; i < 5; ++i) Make(grid, {100, 10});
    const auto picture = Make(root, {200, 100});
    picture->Add<AspectFitter>()->SetCoversParent(true);
    engine_.Step(0);
    EXPECT_EQ(text->Height(), 60);
    EXPECT_EQ(Places(*grid), "0,0 100,0 200,0 300,0 0,10");
    // The picture is 2 to 1 and has to cover 400 by 300, so the height decides: 600 by 300. At
    // 1000 by 300 the width does, which gives 1000 by 500.
    EXPECT_EQ(picture->Size(), (Vec2{600, 300}));

    root->SetSize({1000, 300});
    engine_.Step(0);
    EXPECT_EQ(text->Height(), 20);
    EXPECT_EQ(Places(*grid), "0,0 100,0 200,0 300,0 400,0");
    EXPECT_EQ(picture->Size(), (Vec2{1000, 500}));
    EXPECT_EQ(picture->LocalPosition(), Vec3{});
}

TEST_F(LayoutTest, WishesMayFailAndDestroy) {
    const log::Capture lines;
    const auto row = With(Make({}, {400, 100}), "HorizontalGroup");
    MakeWords(row, 4)->Get<Words>()->whenAsked = [] { throw std::runtime_error("no font"); };
    const auto second = MakeWords(row, 5);
    second->Get<Words>()->whenAsked = [&] { Destroy(second); };
    MakeWords(row, 6);
    MakeWords(row, 7);
    engine_.Step(0);
    // The failed text keeps its width of 0, the destroyed one is gone, and the last comes after
    // the 60 units of six letters.
    EXPECT_EQ(Places(*row), "0,0 0,0 60,0");
    EXPECT_EQ(lines.Text(), "exception: node: no font\n");
}

} // namespace
} // namespace engine
