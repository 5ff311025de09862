/*
 * Checks how the View members of a component find the nodes and components they name below its
 * owner. MakePage builds a small tree, and the tests read the views, move or destroy what they
 * point to, and look at the log. A view tests as false when its widget is missing, yet it can
 * still be used.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/ui/Image.h"
#include "engine/ui/View.h"

namespace engine {
namespace {

class ViewPart final : public Component {
public:
    View<Image> Img_icon{this, "Img_icon"};
};

// Marks its node as the owner of the widgets below it, which a plain name search from above does
// not enter.
class ViewRow final : public Component, public OwnsWidgets {};

class ViewPage final : public Component {
public:
    View<Node> Tran_Sure{this, "Tran_Sure"};
    View<Image> Img_icon{this, "Img_icon"}, Img_deep{this, "Bg/Com_Part/Img_icon"};
    View<ViewPart> Com_Part{this, "Com_Part"};

    // Uses a view at once, so the widgets have to exist before the page component is added.
    void OnWake() override { Img_icon->SetFill(0.5f); }
};

class ViewTest : public testing::Test {
protected:
    /// A page with the part below "Bg", and below it the icon.
    Ref<ViewPage> MakePage() {
        const auto page = Node::Create("page"), ground = Node::Create("Bg", page),
                   part = Node::Create("Com_Part", ground);
        Node::Create("Img_icon", part)->Add<Image>();
        part->Add<ViewPart>();
        return page->Add<ViewPage>();
    }

    Engine engine_{{.draw = false}};
};

TEST_F(ViewTest, FindsWidgetsAnywhereBelow) {
    const auto page = MakePage();
    const auto icon = page->Owner().Find("Bg/Com_Part/Img_icon")->Get<Image>();
    EXPECT_EQ(Ref<Image>(page->Img_icon), icon);
    EXPECT_EQ(Ref<Graphic>(page->Img_deep), icon);
    EXPECT_EQ(Ref<Image>(page->Com_Part->Img_icon), icon);
    EXPECT_EQ(icon->Fill(), 0.5f);
    EXPECT_TRUE(page->Img_icon);
}

TEST_F(ViewTest, APathLeadsThroughWhatATemplatePutsBetweenItsSteps) {
    const auto page = MakePage();
    // The icon now lies at Bg/Frame/Com_Part/Img_icon, but the declared path does not name Frame.
    page->Owner().Find("Bg/Com_Part")->SetParent(Node::Create("Frame", page->Owner().Find("Bg")));
    EXPECT_TRUE(page->Img_deep);
}

TEST_F(ViewTest, TheWidgetsOfARowAreFoundOnlyByAPathThroughIt) {
    const auto page = Node::Create("page"), row = Node::Create("Row", page);
    row->Add<ViewRow>();
    const auto ofRow = Node::Create("Txt_sender", row);
    const auto ofPage = Node::Create("Txt_sender", Node::Create("Details", page));
    // The row comes first in the tree, so a search that entered it would return the wrong node.
    EXPECT_EQ(FindView(page, "Txt_sender"), ofPage);
    EXPECT_EQ(FindView(page, "Row/Txt_sender"), ofRow);
}

TEST_F(ViewTest, AMissingWidgetTakesEverythingAndIsLoggedOnce) {
    const log::Capture lines;
    const auto page = MakePage(), other = MakePage();
    EXPECT_FALSE(page->Tran_Sure);
    page->Tran_Sure->SetActive(false);
    EXPECT_FALSE(page->Tran_Sure->ActiveSelf()); // it keeps what it was told
    // Each page has its own substitute for the missing node, so what one is told does not show in
    // the other.
    EXPECT_TRUE(other->Tran_Sure->ActiveSelf());
    // The substitute is not hung into the page, which still has Bg as its single child.
    EXPECT_EQ(page->Owner().ChildCount(), 1);
    // Two pages lack the node, but one line is logged for both.
    EXPECT_EQ(lines.Text(), "warning: the template of ViewPage has no Node Tran_Sure\n");

    // A widget that was destroyed is missing from then on.
    Destroy(Ref<Node>(page->Com_Part->Owner()));
    // The icon went with the part above it. Using its view is harmless and logs the second
    // warning.
    page->Img_icon->SetFill(1);
    EXPECT_FALSE(page->Img_icon);
    EXPECT_EQ(lines.Count(log::Level::Warning), 2);

    const Ref<Node> empty = page->Tran_Sure;
    Destroy(Ref<Node>(page->Owner()));
    engine_.Step(0.01);
    // The substitute ends with its page.
    EXPECT_FALSE(empty);
}

TEST(DeclaredViews, AreListedWithoutATemplate) {
    const auto views = DeclaredViews(ComponentType::Of<ViewPage>());
    ASSERT_EQ(views.size(), 4u);
    EXPECT_EQ(views[0].name, "Tran_Sure");
    // A Node is not a component, so its entry has no component type.
    EXPECT_EQ(views[0].type, nullptr);
    EXPECT_EQ(views[2].type, &ComponentType::Of<Image>());
    EXPECT_EQ(views[3].name, "Com_Part");
}

} // namespace
} // namespace engine
