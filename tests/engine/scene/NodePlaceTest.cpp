/*
 * Checks how a node's anchors, pivot, size delta, anchored position, rotation and scale give its
 * size and its place in the world, and how writing a derived value changes the stored ones. Make
 * builds a node from such stored values, and an empty parent makes it a root. The tests then
 * change an ancestor, or write a place, and read the results back through the chain of parents.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/scene/Node.h"

namespace engine {

// For readable failures.
void PrintTo(const Vec2& v, std::ostream* out) { *out << "(" << v.x << ", " << v.y << ")"; }
// GoogleTest finds PrintTo through the namespace of the argument's type, so both stand outside the
// unnamed namespace below.
void PrintTo(const Vec3& v, std::ostream* out) { *out << "(" << v.x << ", " << v.y << ", " << v.z << ")"; }

namespace {

class NodePlaceTest : public testing::Test {
protected:
    static Ref<Node> Make(Ref<Node> parent, Vec2 anchorMin, Vec2 anchorMax, Vec2 pivot, Vec2 delta, Vec2 at = {}) {
        const auto node = Node::Create("node", parent);
        node->SetAnchors(anchorMin, anchorMax);
        node->SetPivot(pivot);
        node->SetSizeDelta(delta);
        node->SetAnchoredPosition(at);
        return node;
    }
    static void ExpectNear(Vec3 value, Vec3 wanted) {
        EXPECT_NEAR(value.x, wanted.x, 1e-3);
        EXPECT_NEAR(value.y, wanted.y, 1e-3);
        EXPECT_NEAR(value.z, wanted.z, 1e-3);
    }

    Engine engine_{{.draw = false}};
};

TEST_F(NodePlaceTest, RectanglesHangInTheirParents) {
    const auto parent = Make({}, {.5, .5}, {.5, .5}, {.5, .5}, {600, 400});
    // The anchors span the parent's width, which gives 1 * 600 + 0 = 600, and coincide in height,
    // which leaves the 900 of the delta. The pivot hangs on the top edge, 200 above the parent's
    // centre.
    const auto content = Make(parent, {0, 1}, {1, 1}, {.5, 1}, {0, 900});
    EXPECT_EQ(content->Size(), (Vec2{600, 900}));
    EXPECT_EQ(content->LocalPosition(), (Vec3{0, 200}));
    // The content's pivot is at its top, so the row's lower edge at -50 and its height of 50 bring
    // both upper left corners together.
    const auto row = Make(content, {0, 1}, {0, 1}, {0, 0}, {100, 50}, {0, -50});
    EXPECT_EQ(row->LocalPosition(), (Vec3{-300, -50}));
    EXPECT_EQ(row->WorldCorners()[1], content->WorldCorners()[1]);

    content->SetAnchoredPosition({0, 100});
    EXPECT_EQ(row->WorldCorners()[1], (Vec3{-300, 300}));
    // The parent grows about its centre: its left edge goes from -300 to -400 and takes the row
    // along.
    parent->SetSize({800, 400});
    EXPECT_EQ(content->Size(), (Vec2{800, 900}));
    EXPECT_EQ(row->Position(), (Vec3{-400, 250}));
}

TEST_F(NodePlaceTest, WritingDerivedValuesSolvesForTheStoredOnes) {
    const auto parent = Make({}, {}, {}, {.5, .5}, {600, 400});
    const auto node = Make(parent, {0, 0}, {1, 1}, {.25, .5}, {-20, -40}, {5, 6});
    node->SetSize({300, 100});
    // The delta is the size less the span of the anchors: 300 - 600 and 100 - 400.
    EXPECT_EQ(node->SizeDelta(), (Vec2{-300, -300}));
    const Vec2 max = node->OffsetMax();
    // The opposite corner must stay, so delta and position both change. Across, it lies at 5 - 300
    // * 0.75 = -220 before and after.
    node->SetOffsetMin({10, 20});
    EXPECT_EQ(node->OffsetMin(), (Vec2{10, 20}));
    EXPECT_EQ(node->OffsetMax(), max);
    node->FillParent();
    EXPECT_EQ(node->Size(), (Vec2{600, 400}));
    EXPECT_EQ(node->OffsetMax(), (Vec2{0, 0}));

    // Anchors and pivot keep delta and position: the rectangle jumps.
    node->SetAnchors({0, 0}, {0, 0});
    EXPECT_EQ(node->Size(), (Vec2{0, 0}));
    EXPECT_EQ(node->LocalPosition(), (Vec3{-300, -200}));
}

TEST_F(NodePlaceTest, AWrittenPlaceReadsBackUnchanged) {
    const auto parent = Make({}, {}, {}, {.3f, .7f}, {617, 401}, {13.7f, -99.1f});
    parent->SetLocalScale({0.01f, 0.013f, 1});
    parent->SetLocalRotation({0, 0, 33});
    const auto node = Make(parent, {0.1f, 0.2f}, {.7f, 1}, {.9f, .1f}, {10, 10});
    for (const Vec3 place : {Vec3{1234.567f, -0.1f, 3}, Vec3{99999, 99999, 99999}, Vec3{1e-3f, 7.77f, 0}}) {
        node->SetPosition(place);
        EXPECT_EQ(node->Position(), place);
        node->SetLocalPosition(place);
        EXPECT_EQ(node->LocalPosition(), place);
    }
    // Turns beyond a full circle read back as written, not reduced to 90 and 0.
    node->SetLocalRotation({0, 450, -720});
    EXPECT_EQ(node->LocalRotation(), (Vec3{0, 450, -720}));
}

TEST_F(NodePlaceTest, ReparentingKeepsTheWorldOrTheValues) {
    const auto from = Make({}, {}, {}, {.5, .5}, {100, 100}, {10, 20});
    from->SetLocalScale(2);
    const auto to = Make({}, {}, {}, {0, 0}, {300, 300}, {-50, 0});
    to->SetLocalRotation({0, 0, 90});
    const auto node = Make(from, {0, 0}, {1, 1}, {.5, .5}, {0, 0}, {1, 2});
    node->SetParent(to);
    // The scale of the old parent counts for the position: 10 + 2 * 1 and 20 + 2 * 2.
    ExpectNear(node->Position(), {12, 24});
    ExpectNear(node->Rotation(), {0, 0, 0});
    ExpectNear(node->WorldScale(), {2, 2, 2});
    node->SetAnchoredPosition({1, 2});
    // Here the numbers stay and the world place may change. The delta is still zero, so the node
    // is as large as its parent again.
    node->SetParent(from, Node::Keep::Local);
    EXPECT_EQ(node->AnchoredPosition(), (Vec2{1, 2}));
    EXPECT_EQ(node->Size(), (Vec2{100, 100}));

    to->SetLocalRotation({0, 60, 0});
    const auto face = Node::Create("face", to);
    face->SetParent({});
    ExpectNear(face->LocalRotation(), {0, 60, 0});
    ExpectNear(face->LocalScale(), {1, 1, 1});
}

TEST_F(NodePlaceTest, MirroredAndFlatThingsStaySound) {
    const auto parent = Node::Create("parent");
    const auto node = Node::Create("node", parent);
    node->SetLocalPosition({3, 1});
    parent->SetLocalRotation({0, 180, 0});
    EXPECT_EQ(node->Position(), (Vec3{-3, 1, 0}));
    parent->SetLocalRotation({});
    parent->SetLocalScale({-1, 1, 1});
    EXPECT_EQ(node->Position(), (Vec3{-3, 1, 0}));
    EXPECT_EQ(parent->VectorToWorld({1, 1}), (Vec3{-1, 1, 0}));
    // Pictures are scaled to no depth: whoever follows them or hangs on them needs the way back.
    parent->SetLocalScale({-2, 2, 0});
    // A depth of zero cannot be divided out, so the way back gives 0 there and still undoes the -2
    // and the 2.
    EXPECT_EQ(node->PointFromWorld(node->PointToWorld({7, 5})), (Vec3{7, 5, 0}));
    node->SetPosition({4, 6});
    EXPECT_EQ(node->LocalPosition(), (Vec3{-2, 3, 0}));
    parent->SetLocalScale({0, 0, 0});
    node->SetPosition({5, 5});
    EXPECT_EQ(node->PointFromWorld({7, 7}), Vec3{});
    // Not a number must not stay in the scale, which reads as zero, as it did before this call.
    parent->SetLocalScale(std::nanf(""));
    EXPECT_EQ(parent->LocalScale(), Vec3{});
}

} // namespace
} // namespace engine
