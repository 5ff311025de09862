/*
 * Asks canvases which graphics lie under a point, without drawing anything. The helper Under takes
 * a point counted from the centre of the page and joins the names of what it finds, topmost first,
 * so that one short string shows both the hits and their order. The tests move, turn, mask and
 * fade the nodes and ask again. The last one looks at the order in the DrawList instead, in which
 * canvases of several cameras are sorted.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/draw/DrawList.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

/// A page on a screen where a canvas unit is a pixel; the centre of the screen is the origin of the page.
class CanvasHitTest : public testing::Test {
protected:
    static Ref<Node> Make(const std::string& name, Ref<Node> parent, Vec2 at, Vec2 size) {
        const auto node = Node::Create(name, parent);
        node->SetAnchoredPosition(at);
        node->SetSize(size);
        return node;
    }
    static Ref<Node> MakeImage(const std::string& name, Ref<Node> parent, Vec2 at, Vec2 size) {
        const auto node = Make(name, parent, at, size);
        node->Add<Image>();
        return node;
    }
    std::string Under(float x, float y) const {
        std::string names;
        // A canvas is asked in screen pixels from the lower left corner, so half the design size
        // is added: {0, 0} becomes {1171, 540}.
        for (const auto& graphic : canvas_->Under(Vec2{x, y} + kDesignSize * 0.5f)) names += graphic->Owner().Name();
        return names;
    }

    // Has to stay the first member: the two below create a node and a canvas as they are
    // initialised, and members are initialised in the order they are declared.
    Engine engine_{{.screenWidth = 2342, .screenHeight = 1080, .draw = false}};
    Ref<Node> page_ = Node::Create("page");
    Ref<Canvas> canvas_ = page_->Add<Canvas>();
};

TEST_F(CanvasHitTest, TheTopmostComesFirst) {
    const auto a = MakeImage("a", page_, {0, 0}, {100, 100});
    MakeImage("b", a, {0, 0}, {50, 50});
    MakeImage("c", page_, {40, 0}, {40, 40});
    // At 22 all three overlap: b ends at 25 and c begins at 20. The later sibling c comes before
    // b, and the child b before its parent.
    EXPECT_EQ(Under(22, 0), "cba");
    EXPECT_EQ(Under(-22, 0), "ba");
    EXPECT_EQ(Under(0, 49), "a");
    EXPECT_EQ(Under(0, 51), "");
    a->Get<Image>()->SetTakesHits(false);
    // Taking no hits is a matter of the image alone. Its child b still takes them and, now that a
    // is the last sibling, comes before c.
    a->SetLastSibling();
    EXPECT_EQ(Under(22, 0), "bc");
    a->Child(0)->SetActive(false);
    EXPECT_EQ(Under(22, 0), "c");
}

TEST_F(CanvasHitTest, MasksAndGroupsDecideForAllBelow) {
    // The masks overlap from 0 to 50, which is why 49 is a hit and 51 and -1 are not.
    const auto outer = Make("outer", page_, {0, 0}, {100, 100}), inner = Make("inner", outer, {50, 0}, {100, 100});
    MakeImage("a", inner, {0, 0}, {400, 400});
    const auto mask = outer->Add<RectMask>();
    inner->Add<RectMask>();
    EXPECT_EQ(Under(49, 0), "a");
    EXPECT_EQ(Under(51, 0), "");
    EXPECT_EQ(Under(-1, 0), "");
    mask->SetEnabled(false);
    EXPECT_EQ(Under(51, 0), "a");

    // A canvas with a place of its own in the draw list stays in the masks above it.
    const auto apart = inner->Child(0)->Add<Canvas>();
    // From here on the page's canvas no longer lists the image; it has to be asked for on the
    // canvas apart.
    apart->SetOverridesOrder(true);
    EXPECT_EQ(Under(51, 0), "");
    const auto hits = [&](float x) { return apart->Under(Vec2{x, 0} + kDesignSize * 0.5f).size(); };
    EXPECT_EQ(hits(51), 1u);
    mask->SetEnabled(true);
    EXPECT_EQ(hits(51), 0u);
    EXPECT_EQ(hits(49), 1u);
    const auto group = page_->Add<FadeGroup>();
    group->SetAlpha(0);
    EXPECT_EQ(hits(49), 1u); // transparent things are there for the finger
    // This reaches through the canvas apart too, though the group is on the page.
    group->SetBlocksHits(false);
    EXPECT_EQ(hits(49), 0u);
}

TEST_F(CanvasHitTest, TurnedMirroredAndFlatThings) {
    const auto a = MakeImage("a", page_, {100, 0}, {100, 20});
    // Standing upright it covers 90 to 110 across and -50 to 50 up.
    a->SetLocalRotation({0, 0, 90});
    EXPECT_EQ(Under(100, 45), "a");
    EXPECT_EQ(Under(145, 0), "");
    a->SetLocalRotation({0, 180, 0});
    a->SetPivot({0, 0.5f});
    EXPECT_EQ(Under(55, 0), "a");
    // Mirrored twice, it reaches from its pivot at 100 to the right again. A depth of 0 leaves the
    // transform without an inverse in space, so the hit can't depend on one.
    a->SetLocalScale({-1, 1, 0}); // without depth it is seen all the same
    EXPECT_EQ(Under(145, 0), "a");
    a->SetLocalScale({0, 1, 1});
    EXPECT_EQ(Under(100, 0), "");
    a->SetLocalScale(1);
    a->SetPosition({99999, 99999, 99999});
    EXPECT_EQ(Under(100, 0), "");
}

TEST_F(CanvasHitTest, CamerasShowCanvasesWhole) {
    const auto camera = Node::Create("UICamera")->Add<Camera>();
    camera->SetForUi(true);
    camera->Owner().SetPosition({3, 4, -10});
    page_->SetPosition({3, 4, 0});
    canvas_->SetCamera(camera);
    const auto a = MakeImage("a", page_, {-1171, 540}, {20, 20});
    EXPECT_EQ(Under(-1165, 535), "a");
    EXPECT_EQ(camera->WorldToScreen(a->Position()), (Vec3{0, 1080, 10}));
    // The wanted point is counted from the middle of the image, which stands in the upper left
    // corner of the screen.
    const auto expectLocal = [&](Vec2 screen, Ref<Camera> by, Vec2 wanted) {
        const auto local = ScreenToLocal(*a, screen, by);
        ASSERT_TRUE(local);
        EXPECT_LT((*local - wanted).Length(), 0.01f);
    };
    expectLocal({5, 1080}, camera, {5, 0});
    // Half the pixels for the same canvas: 5 pixels are now 10 units.
    Screen::Get().Resize(1171, 540);
    expectLocal({5, 540}, camera, {10, 0});
    expectLocal({5, 540}, {}, {10, 0}); // no camera: that of the canvas
    EXPECT_EQ(camera->WorldToViewport({3, 4, 0}), (Vec3{0.5f, 0.5f, 10}));
    // Half the canvas is 1171 units of 0.01 in the world, and 3 + 11.71 = 14.71.
    EXPECT_LT((camera->ViewportToWorld({1, 0.5f, 10}) - Vec3{14.71f, 4, 0}).Length(), 1e-4f);

    // The camera now begins at half of 1171 pixels, about 586. The image is made large enough to
    // cover both points, so the viewport alone decides.
    camera->SetViewport({{0.5f, 0}, {1, 1}});
    a->SetSize({9999, 9999});
    EXPECT_EQ(canvas_->Under({600, 200}).size(), 1u);
    EXPECT_EQ(canvas_->Under({500, 200}).size(), 0u); // beside what the camera fills
}

TEST_F(CanvasHitTest, OneListOrdersEverything) {
    const auto near = Node::Create("near")->Add<Camera>(), ui = Node::Create("ui")->Add<Camera>();
    ui->SetDepth(5);
    ui->SetForUi(true);
    // The cases show what weighs more. The camera comes first, by depth, and a canvas without one
    // is last even with order -1. Then the sorting layer counts, so "role" follows in spite of its
    // -7, then the order, and then the distance, the farther one first.
    struct Case {
        const char* name;
        Ref<Camera> camera;
        const char* layer;
        int order;
        float z;
    };
    // In the order in which they are to be drawn, but made the other way round.
    const std::vector<Case> cases{{"far", near, "Default", 0, 2},   {"near", near, "Default", 0, 1},
                                  {"first", near, "Default", 1, 9}, {"second", near, "Default", 1, 9},
                                  {"role", near, "Role", -7, 50},   {"page", ui, "Default", 0, 0},
                                  {"popup", ui, "Default", 100, 0}, {"loading", {}, "Default", -1, 0}};
    // Keeps the fixture's own canvas out of the list.
    page_->SetActive(false);
    // Made in reverse, the canvases can't come out right merely by the order in which they were
    // made.
    for (auto c = cases.rbegin(); c != cases.rend(); ++c) {
        const auto node = Node::Create(c->name);
        node->SetPosition({0, 0, c->z});
        const auto canvas = node->Add<Canvas>();
        canvas->SetCamera(c->camera);
        canvas->SetSortingLayer(c->layer);
        canvas->SetOrder(c->order);
    }
    // It equals "second" in camera, layer, order and distance, so the place among the siblings
    // decides.
    FindActive("first")->SetSiblingIndex(0);
    std::string order, wanted;
    for (const auto& entry : DrawList::Get().OnScreen()) order += entry.what->Owner().Name() + " ";
    for (const auto& c : cases) wanted += std::string(c.name) + " ";
    EXPECT_EQ(order, wanted);
}

} // namespace
} // namespace engine
