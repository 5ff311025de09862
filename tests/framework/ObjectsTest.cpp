/*
 * Checks the helpers that scene code uses to find, show, move, copy and dress nodes, with emphasis
 * on what they do when a target is missing or already destroyed. The fixture builds small trees
 * below one root by path, and the tests pass nodes, components and views to the same helpers to
 * show that each stands for its node. Displaced nodes make visible whether a helper keeps a
 * placement or resets it. Several tests run their steps on one object in sequence, so the order of
 * the cases is part of what is tested.
 */
#include "GameTest.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/objects/OutText.h"
#include "framework/objects/SceneObjects.h"
#include "framework/objects/Util.h"

namespace game {
namespace {

// A component whose views name children of its own node. Both tests that add it make the children
// they use beforehand; a child that is missing, as Img_Icon is in the first, does no harm while
// its view is unused.
class Com_Badge final : public Component {
public:
    View<Node> Tran_Frame{this, "Tran_Frame"};
    View<OutText> TxtO_Name{this, "TxtO_Name"};
    View<Image> Img_Icon{this, "Img_Icon"};
};

class ObjectsTest : public GameTest {
protected:
    /// Makes what is missing of a path below the root.
    Ref<Node> Make(std::string_view path) {
        Ref<Node> node = root_;
        // Goes down one name at a time and reuses a child that exists, so Make("Icon") after
        // Make("Icon/Leaf") returns the same Icon instead of a second one.
        for (const auto name : Split(path, "/")) {
            const auto child = node->Find(name);
            node = child ? child : Node::Create(std::string(name), node);
        }
        return node;
    }
    // Changes position, rotation and scale together, so a helper that resets only one or two of
    // them is caught by OnOrigin.
    static void Displace(Ref<Node> node) {
        node->SetLocalPosition({1, 2, 3});
        node->SetLocalRotation({0, 0, 30});
        node->SetLocalScale(2);
    }
    // Compares exactly, which holds because a reset assigns these values instead of computing
    // them.
    static bool OnOrigin(Ref<Node> node) {
        return node->LocalPosition() == Vec3() && node->LocalRotation() == Vec3() &&
               node->LocalScale() == Vec3{1, 1, 1};
    }

    Ref<Node> root_ = Node::Create("Root");
};

TEST_F(ObjectsTest, ComponentsAndViewsStandForTheirNodes) {
    const auto frame = Make("Tran_Frame"), name = Make("TxtO_Name");
    const auto text = name->Add<OutText>();
    const auto badge = root_->Add<Com_Badge>();

    Util::SetActive(badge->Tran_Frame, false);
    Util::SetActive(badge->TxtO_Name, false);
    EXPECT_FALSE(frame->ActiveSelf() || name->ActiveSelf());
    // Showing a component switches its node on, whereas SetEnabled touches only the component;
    // hence the node is active below while the text is not enabled.
    Util::SetActive(text, true);
    Util::SetEnabled(badge->TxtO_Name, false);
    EXPECT_TRUE(name->ActiveSelf() && !text->Enabled());
    EXPECT_TRUE(Util::CheckParent(text, badge.Get()));
    // The badge sits on the root itself, and a node does not count as its own parent.
    EXPECT_FALSE(Util::CheckParent(*badge, *root_));
    EXPECT_EQ(Util::GetTransformPath(text), "Root/TxtO_Name");
}

TEST_F(ObjectsTest, WhatIsGoneIsLeftAlone) {
    // Keeps a reference to a component whose node is destroyed on the next line; the calls that
    // follow get this dead reference.
    const auto gone = Make("Gone")->Add<Text>();
    Destroy(root_->Child(0));

    Util::SetActive(gone, true);
    Util::SetEnabled(gone, true);
    Util::SetLayer(gone, kUiLayer);
    Util::SetParent(gone, root_);
    MiscUtil::Reset(gone);
    MiscUtil::AlphaWithChild(gone, 0);
    EXPECT_FALSE(Util::GetComponent<Image>(gone));
    EXPECT_FALSE(Util::CheckParent(root_, gone));
    EXPECT_EQ(Util::GetTransformPath(gone), "");
    // Must come before AddComponent, the one call here that reports the missing target.
    EXPECT_EQ(TakeLog(), "");
    EXPECT_FALSE(MiscUtil::AddComponent<Image>(gone));
    EXPECT_EQ(TakeLog(), "error: Can not Add component because bindTarget is nil\n");
}

TEST_F(ObjectsTest, ANodeTakesThePlaceAndLayerOfItsNewParent) {
    const auto leaf = Make("Icon/Leaf"), icon = Make("Icon"), slot = Make("Slot");
    slot->SetLayer(kUiLayer);
    Displace(slot);
    Displace(icon);
    Util::SetParent(icon, slot);
    EXPECT_EQ(icon->Parent(), slot);
    EXPECT_TRUE(OnOrigin(icon));
    // The layer reaches the children of the moved node too, and below it stays when the node
    // leaves its parent.
    EXPECT_EQ(leaf->Layer(), kUiLayer);

    Util::SetParent(icon, nullptr);
    EXPECT_FALSE(icon->Parent());
    EXPECT_EQ(leaf->Layer(), kUiLayer);
}

TEST_F(ObjectsTest, StepsOfPathsAndIndexesLeadToANode) {
    Make("Content/A");
    const auto item = Make("Content/B/Item");
    // Steps may be names, paths or indexes counted from 0, so "1" under Content is B. Neither "x"
    // nor "-1" spoils the search, but "2" is past the two children and gives nothing. "Item" alone
    // is not found, because it is no direct child of the root.
    const std::pair<std::vector<std::string>, Ref<Node>> cases[] = {
        {{}, root_},
        {{"Content", "1", "Item"}, item},
        {{"Content/B", "x", "Item", "-1"}, item},
        {{"Content", "2", "Item"}, {}}, // and not the "Item" of the whole scene
        {{"Item"}, {}},
    };
    for (const auto& [steps, found] : cases) EXPECT_EQ(Util::Find(root_, steps), found) << steps.size();
    // Without a start node the path begins at the top of the scene, and the index 0 then picks the
    // first child of B.
    EXPECT_EQ(Util::Find(nullptr, "Root/Content/B", 0), item);
    EXPECT_EQ(MiscUtil::FindObjectByName("Item", root_), item);
    // The search looks at any depth below the start but does not count the start itself; without a
    // start it covers the scene, roots included.
    EXPECT_FALSE(MiscUtil::FindObjectByName("Root", root_));
    EXPECT_EQ(MiscUtil::FindObjectByName("Root"), root_);
}

TEST_F(ObjectsTest, AComponentIsAddedOnceUnlessAskedForAgain) {
    // Nothing was added before, so this call has to create the image; the count of 2 at the end
    // proves that it did.
    const auto image = Util::GetComponent<Image>(root_);
    EXPECT_EQ(Util::GetComponent<Image>(root_), image);
    EXPECT_EQ(MiscUtil::AddComponent<Image>(root_), image);
    MiscUtil::AddComponent<Image>(root_, true);
    EXPECT_EQ(root_->GetAll<Image>().size(), 2u);
}

TEST_F(ObjectsTest, ACopyStandsWhereItsOriginalDoesOrOnItsParent) {
    const auto original = Make("Original"), parent = Make("Parent");
    Displace(original);
    parent->SetLocalPosition({5, 0, 0});
    // The copy keeps its place in the world: 1 - 5 gives -4 for x, while y and z are unchanged.
    // With true it is reset onto the parent instead.
    EXPECT_EQ(MiscUtil::CloneAsChild(original, parent, false)->LocalPosition(), (Vec3{-4, 2, 3}));
    EXPECT_TRUE(OnOrigin(MiscUtil::CloneAsChild(original, parent, true)));
    EXPECT_EQ(parent->ChildCount(), 2);
}

TEST_F(ObjectsTest, NoNameLeavesASpriteAndAWrongOneTakesItAway) {
    // One pixel at 0.125 pixels per unit makes a native size of 1 / 0.125 = 8, the size expected
    // of the image below.
    const auto coin =
        std::make_shared<Sprite>(Sprite::White()->GetTexture(), Rect{{0, 0}, {1, 1}}, Vec2(), Vec4(), 0.125f);
    AssetLoadManager::CacheAsset("icons.bundle", "coin", coin);
    const auto image = Make("Img_Icon")->Add<Image>();
    const auto renderer = root_->Add<SpriteRenderer>();
    const auto badge = root_->Add<Com_Badge>();
    // Run in order on the same two targets: "0" and "" must keep the coin of the first step, and
    // only the unknown name clears it. The size stays at 8 by 8 throughout.
    const std::pair<const char*, std::shared_ptr<Sprite>> steps[] = {
        {"coin", coin}, {"0", coin}, {"", coin}, {"lost", {}}};
    for (const auto& [name, shown] : steps) {
        Util::SetSprite(badge->Img_Icon, "icons.bundle", name, true);
        Util::SetSprite(renderer, "icons.bundle", name);
        EXPECT_EQ(image->GetSprite(), shown) << name;
        EXPECT_EQ(renderer->GetSprite(), shown) << name;
        EXPECT_EQ(image->Owner().Size(), (Vec2{8, 8})) << name;
    }

    const auto raw = root_->Add<RawImage>();
    raw->SetTexture(coin->GetTexture());
    // Differs from SetSprite: here empty names do take the picture away.
    Util::SetTexture(raw, "", "", true);
    EXPECT_FALSE(raw->GetTexture());
}

TEST_F(ObjectsTest, OpacityReachesHiddenImagesAndTextsAndKeepsTheirColours) {
    const auto image = root_->Add<Image>();
    const auto text = Make("Hidden/Label")->Add<OutText>();
    text->SetColor({1, 0, 0, 1});
    // Hidden after the label is made, to show that the opacity also reaches nodes that are not
    // active.
    Make("Hidden")->SetActive(false);
    MiscUtil::AlphaWithChild(root_, 0.5f);
    EXPECT_EQ(image->GetColor().a, 0.5f);
    EXPECT_EQ(text->GetColor(), (Color{1, 0, 0, 0.5f}));
}

TEST_F(ObjectsTest, APointOfTheWorldIsFoundInARectangle) {
    const auto camera = Node::Create("UICamera")->Add<Camera>();
    camera->SetForUi(true);
    root_->Add<Canvas>()->SetCamera(camera);
    const auto panel = Make("Panel"), icon = Make("Icon");
    panel->SetAnchoredPosition({100, 0});
    icon->SetAnchoredPosition({130, -40});
    // The conversion gets its camera through this hook, so it has to be set before the first call.
    uiCamera.Set([camera] { return camera; });

    // The icon lies 130 - 100 = 30 to the right of the panel and 40 below it; the tolerance allows
    // for the way through the camera and back.
    const Vec2 local = MiscUtil::WorldPointToLocalPointInRectangle(icon->Position(), panel);
    EXPECT_NEAR(local.x, 30, 0.01);
    EXPECT_NEAR(local.y, -40, 0.01);
    // A scale of 0 squeezes the rectangle into a point, so no local point can be computed; the
    // answer is then zero together with an error.
    panel->SetLocalScale(0);
    EXPECT_EQ(MiscUtil::WorldPointToLocalPointInRectangle(icon->Position(), panel), Vec2());
    EXPECT_EQ(TakeLog(), "error: Change is failed\n");
}

TEST_F(ObjectsTest, ATextIsMeasuredOnOneLineInTheSizeOfItsWidget) {
    const auto widget = root_->Add<Text>();
    // Narrower than the text, so a measurement that wrapped the two words would come out too
    // small.
    root_->SetSize({10, 10});
    widget->SetSize(48);
    widget->SetText("two words");
    EXPECT_NEAR(Util::GetTextWidth(widget, "two words"), widget->PreferredWidth(), 1);
}

TEST(GrainPrintSlotTest, OnlyKnownSlotsHaveARotation) {
    EXPECT_EQ(MiscUtil::GrainPirntRatation(4), (Vec3{0, 0, -90}));
    // 7 and -1 lie outside the known slots on either side and must throw instead of giving some
    // rotation.
    EXPECT_THROW(MiscUtil::GrainPirntRatation(7), std::out_of_range);
    EXPECT_THROW(MiscUtil::GrainPirntRatation(-1), std::out_of_range);
}

} // namespace
} // namespace game
