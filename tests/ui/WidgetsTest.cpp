/*
 * Plays fingers on tab groups, toggles, a zoomable map and a raw drag, and compares the callbacks,
 * looks and positions that follow. The tab and map fixtures build their nodes partly in member
 * initialisers, so the order of the members is also the order in which the tree grows. The tab
 * tests read one story string that is emptied by each reading, and where only the later steps
 * matter they first throw away what loading told. The map tests read place and scale straight from
 * the map's node.
 */
#include "UITest.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Image.h"
#include "framework/objects/SceneObjects.h"
#include "ui/WidgetTest.h"
#include "ui/widgets/ChapterDrag.h"
#include "ui/widgets/ClickTarget.h"
#include "ui/widgets/Com_Drag.h"
#include "ui/widgets/ToggleGroup.h"
#include "ui/widgets/UIToggleGroup.h"

namespace game {
namespace {

/// Notes what happens to the tabs, as "-0 +2 2! ".
struct TabPage final : Component, IToggleGroupItem {
    bool CheckEnable(ToggleGroupItem& item) override { return !hidden.contains(item.Index()); }
    bool CheckClick(ToggleGroupItem& item) override { return item.Index() != locked; }
    void OnStateChange(bool flag, ToggleGroupItem& item) override {
        story += (flag ? "+" : "-") + std::to_string(item.Index()) + " ";
    }

    std::set<int> hidden;
    int locked = -1;
    std::string story;
};

class TabsTest : public WidgetTest {
protected:
    TabsTest() {
        for (int i = 0; i < 3; ++i) {
            Node& tab = Make<ClickTarget>("Tab" + std::to_string(i), {100, 100}, group_->Owner())->Owner();
            tab.SetAnchoredPosition({200.f * static_cast<float>(i), 0});
            tab.Add<CheckToggleGroupItem>();
        }
    }
    void Load(int select) {
        // Adds the "2! " of the story while OnStateChange adds the signs, so both kinds of call
        // land in one string in the order they happen.
        group_->Load([this](int tab) { page_->story += std::to_string(tab) + "! "; }, select, page_.Get());
    }
    std::string Story() { return std::exchange(page_->story, {}); }

    Ref<TabPage> page_ = canvas_->Add<TabPage>();
    Ref<ToggleGroup> group_ = Make<ToggleGroup>("Tabs");
};

TEST_F(TabsTest, TheFirstSelectionIsATabThatIsThere) {
    struct Case {
        std::set<int> hidden;
        int wanted, selected;
    };
    // A wish past the end is cut to the last tab that is there: 5 gives 2, or 1 when 0 and 2 are
    // hidden.
    for (const auto& [hidden, wanted, selected] :
         std::vector<Case>{{{}, 5, 2}, {{}, 2, 2}, {{0, 2}, 5, 1}, {{}, -1, -1}, {{0, 1, 2}, 1, -1}}) {
        // A tab hidden by one case stays inactive, and an inactive tab takes no part in the next
        // Load. Without this line the fourth case would miss tabs 0 and 2.
        for (const auto& tab : group_->Owner().Children()) tab->SetActive(true);
        page_->hidden = hidden;
        Load(wanted);
        EXPECT_EQ(group_->Select(), selected);
        // Loading tells each tab that it is off. If one gets selected, tab 0 is told off again
        // before the chosen tab goes on and the callback runs.
        EXPECT_EQ(Story(), "-0 -1 -2 " + (selected < 0 ? "" : Format("-0 +{0} {0}! ", selected)));
        EXPECT_EQ(player_.Sees("Tab2"), !hidden.contains(2));
    }

    // The last case left all three tabs inactive and nothing wakes them here, so neither Load nor
    // Fresh has anything to tell.
    Load(0); // now without any tab
    group_->Fresh();
    EXPECT_EQ(Story(), "");
    EXPECT_FALSE(group_->SelectItem());
}

TEST_F(TabsTest, ATapSelectsUnlessThePageRefuses) {
    page_->locked = 2;
    Load(0);
    Story();
    for (const char* tab : {"Tab0", "Tab2", "Tab1", "Tab1"}) player_.Tap(tab);
    EXPECT_EQ(Story(), "-0 +1 1! ");
    group_->Fresh();
    // The bare Fresh only repeats the callback. Fresh(7) is cut to tab 2 and selects it although
    // it is locked, since CheckClick holds back taps and not calls from code.
    group_->Fresh(7);
    EXPECT_EQ(Story(), "1! -1 +2 2! ");
}

TEST_F(TabsTest, AfterAResetNoTwoTabsLookSelected) {
    Load(2);
    Story();
    group_->SetDefault();
    EXPECT_EQ(Story(), "");
    // SetDefault told the tabs nothing, so tab 2 still looks selected. The group has to remember
    // that and send -2 before +0.
    group_->SetSelect(0);
    EXPECT_EQ(Story(), "-2 +0 0! ");
}

using TabLooksTest = UITest;

class Page_Tabs final : public UIBase {};
ENGINE_COMPONENT(Page_Tabs);

TEST_F(TabLooksTest, TabsOfATemplateSwitchTheirOwnLooks) {
    AddTemplate<Page_Tabs>(R"([{"name": "Tabs", "components": [{"type": "ToggleGroup"}], "children": [
        {"name": "Check", "rect": {"delta": [100, 100]}, "components": [{"type": "ClickTarget"},
            {"type": "CheckToggleGroupItem", "select": "ref:./On", "unSelect": "ref:./Off", "lockNode": "ref:./Lock"}],
         "children": [{"name": "On"}, {"name": "Off"}, {"name": "Lock"}]},
        {"name": "Common", "rect": {"at": [300, 0]}, "components": [{"type": "Image"},
            {"type": "CommonToggleGroupItem", "btn": "ref:./Btn", "selectedName": "ref:./On", "normalName": "ref:./Off"}],
         "children": [{"name": "On"}, {"name": "Off"},
                      {"name": "Btn", "rect": {"delta": [100, 100]}, "components": [{"type": "ClickTarget"}]}]}]}])");
    const auto tabs = Open<Page_Tabs>()->Owner().Find("Tabs");
    const auto looks = [&] {
        std::string shown;
        for (const char* part : {"Check/On", "Check/Off", "Check/Lock", "Common/On", "Common/Off"})
            if (tabs->Find(part)->ActiveSelf()) shown += part + std::string(" ");
        return shown + (tabs->Find("Common")->Get<Image>()->Enabled() ? "lit" : "dark");
    };
    tabs->Get<ToggleGroup>()->Load({}, 0);
    EXPECT_EQ(looks(), "Check/On Common/Off dark");
    player_.Tap("Btn");
    EXPECT_EQ(looks(), "Check/Off Common/On lit");
}

TEST_F(WidgetTest, AGroupOfTogglesTellsThePlaceOfTheOneThatWentOn) {
    const auto row = Node::Create("Row", canvas_);
    // The toggles get their group and check marks while the row is inactive, so they are fully
    // wired when it wakes.
    row->SetActive(false);
    const auto group = row->Add<UIToggleGroup>();
    Node::Create("Title", row);
    const auto first = Make<Toggle>("First", {}, row), second = Make<Toggle>("Second", {}, row);
    for (const auto& toggle : {first, second}) {
        toggle->SetGroup(group);
        toggle->SetCheck(Make<ClickTarget>("Check", {}, toggle->Owner()));
    }
    row->SetActive(true);
    std::vector<int> told;
    group->OnChange.Add([&](int sibling, auto) { told.push_back(sibling); });

    // Place 0 is the title, the second 2 changes nothing and 9 lies past the last child, so only 1
    // and 2 are told.
    for (const int sibling : {0, 1, 2, 2, 9}) group->Select(sibling);
    EXPECT_FALSE(first->Check()->Owner().ActiveSelf());
    // An enabled group keeps its last lit toggle on. Once disabled it lets go, and selecting then
    // tells nothing.
    second->SetOn(false);
    EXPECT_EQ(group->Active(), second);
    group->SetEnabled(false);
    second->SetOn(false);
    EXPECT_FALSE(second->IsOn());
    group->Select(1);
    EXPECT_EQ(told, (std::vector{1, 2}));
}

/// A map of 2000 by 1000 behind a border of 1000 by 600, on a screen of half the design size.
class MapTest : public WidgetTest {
protected:
    MapTest() {
        // At half the design size one pixel of finger travel is two canvas units, so a drag of 50
        // moves the map by 100.
        Screen::Get().Resize(1171, 540);
        const auto camera = Node::Create("UICamera")->Add<Camera>();
        camera->SetForUi(true);
        canvas_->SetLayerBelow(kUiLayer);
        canvas_->Get<Canvas>()->SetCamera(camera);
        uiCamera.Set([=] { return camera; });
        tutorialStopsSceneTouch.Set([this] { return blocked_; });

        Make<ClickTarget>("Ground", {2000, 1000}, node_);
        Make<ClickTarget>("Enlarge")->Owner().SetAnchoredPosition({800, 100});
        Make<ClickTarget>("Narrow")->Owner().SetAnchoredPosition({800, -100});
        map_->Init(canvas_->Find("Enlarge"), canvas_->Find("Narrow"), slider_);
        player_.Frames();
    }
    float Scale() const { return node_->LocalScale().x; }
    std::pair<long, long> Place() const {
        return {std::lround(node_->AnchoredPosition().x), std::lround(node_->AnchoredPosition().y)};
    }
    /// Two fingers, so many pixels apart.
    void Spread(float distance) {
        player_.Move(kMiddle + Vec2{distance, 0}, 1);
        player_.Frames();
    }

    static constexpr Vec2 kMiddle{585, 270};
    bool blocked_ = false;
    // The border is made first, as an argument, and the map becomes its child. node_ reads map_
    // and must stay declared after it.
    Ref<ChapterDrag> map_ = Make<ChapterDrag>("Map", {2000, 1000}, Make<RectMask>("Border", {1000, 600})->Owner());
    Ref<Node> node_ = map_->Owner();
    Ref<Slider> slider_ = Make<Slider>("Zoom");
};

TEST_F(MapTest, ItFollowsAFingerThatCameDownOnItAndNeverBaresTheBorder) {
    player_.Drag("Ground", {50, -20});
    EXPECT_EQ(Place(), std::pair(100L, -40L));
    // This finger comes down on the button and travels 800 units left until it is over the map,
    // which must not move.
    player_.Drag("Enlarge", {-400, 0});
    EXPECT_EQ(Place(), std::pair(100L, -40L));

    blocked_ = true;
    player_.Drag("Ground", {50, 0});
    player_.Frames();
    EXPECT_EQ(Place(), std::pair(100L, -40L));
    blocked_ = false;
    // This asks for 800 by 500 units more, but the map may shift only by half of what it has over
    // the border: (2000 - 1000) / 2 = 500 and (1000 - 600) / 2 = 200.
    player_.Drag("Ground", {400, 250});
    EXPECT_EQ(Place(), std::pair(500L, 200L));
}

TEST_F(MapTest, SliderAndButtonsZoomBetweenFullSizeAndJustCovering) {
    // Covering the border takes the larger of 1000 / 2000 and 600 / 1000, so 0.6. The slider runs
    // from scale 1 at value 0 down to 0.6 at value 1, with 0.8 halfway.
    slider_->SetValue(0.5f);
    EXPECT_FLOAT_EQ(Scale(), 0.8f);
    // Centring a point moves the map by the negative of that point times the scale: 100 * -0.8 =
    // -80 and -50 * -0.8 = 40.
    map_->FreshPosition({100, -50});
    EXPECT_EQ(Place(), std::pair(-80L, 40L));

    player_.Tap("Narrow");
    EXPECT_EQ(slider_->Value(), 1);
    player_.Drag("Ground", {50, 0});
    EXPECT_EQ(Place(), std::pair(0L, 0L));

    chapterMapFocus.Set([] { return Vec2{900, 100}; });
    player_.Tap("Enlarge");
    EXPECT_EQ(slider_->Value(), 0);
    EXPECT_EQ(Place(), std::pair(-500L, -100L));
}

TEST_F(MapTest, ItStillCoversABorderThatHasGrown) {
    player_.Drag("Ground", {400, 250});
    // The larger border leaves room for only 100 by 50 either way, so the map is pulled back from
    // 500, 200 without a touch.
    node_->Parent()->SetSize({1800, 900});
    player_.Frames(2);
    EXPECT_EQ(Place(), std::pair(100L, 50L));
    player_.Tap("Narrow");
    EXPECT_FLOAT_EQ(Scale(), 0.9f);
}

TEST_F(MapTest, ItKeepsThePlayersFigureInViewWhenTheBorderChanges) {
    chapterMapFocus.Set([] { return Vec2{500, -100}; });
    node_->Parent()->SetSize({800, 600});
    player_.Frames(2);
    EXPECT_EQ(Place(), std::pair(-500L, 100L));
}

TEST_F(MapTest, OneThatIsLowerThanTheScreenIsEnlargedUntilItCoversIt) {
    node_->SetSize({2000, 480});
    map_->Init(canvas_->Find("Enlarge"), canvas_->Find("Narrow"), slider_);
    player_.Drag("Ground", {50, 0});
    EXPECT_EQ(Place(), std::pair(100L, 0L));
    // A height of 480 needs 600 / 480 = 1.25 to cover the border, so here the smallest scale is
    // above 1. The map is then 2500 by 600, with 750 of room sideways and none up or down.
    player_.Tap("Narrow");
    EXPECT_FLOAT_EQ(Scale(), 1.25f);
    player_.Drag("Ground", {50, 0});
    EXPECT_EQ(Place(), std::pair(100L, 0L)) << "its sides still lie beyond the border";
    player_.Drag("Ground", {400, 50});
    EXPECT_EQ(Place(), std::pair(750L, 0L));
    map_->InitNoScale();
    EXPECT_FLOAT_EQ(Scale(), 1.25f);
}

TEST_F(MapTest, APinchBeginsWithoutAJump) {
    map_->SetScale(0.7f);
    player_.Down(kMiddle, 0);
    // Both fingers start on one point, so the first spread has a distance of 0 behind it and no
    // ratio to zoom by. It only sets the 100 that the next one is measured against.
    player_.Down(kMiddle, 1);
    player_.Frames(2);
    Spread(100);
    EXPECT_FLOAT_EQ(Scale(), 0.7f) << "no distance to compare with";
    Spread(110);
    // Growing from 100 to 110 is a tenth, yet the scale rises by three tenths: 0.7 * 1.3 = 0.91.
    // The slider follows to (1 - 0.91) / 0.4 = 0.225.
    EXPECT_NEAR(Scale(), 0.91f, 1e-4);
    EXPECT_NEAR(slider_->Value(), 0.225f, 1e-3);

    blocked_ = true;
    // A spread made while touches are stopped must not zoom, nor be caught up on once they are
    // allowed again.
    Spread(300);
    blocked_ = false;
    player_.Frames();
    EXPECT_NEAR(Scale(), 0.91f, 1e-4);
    Spread(30);
    EXPECT_FLOAT_EQ(Scale(), 0.6f);
}

TEST_F(MapTest, TheNamedCornerComesIntoTheBorder) {
    map_->InitNoScale();
    const auto border = node_->Parent();
    for (const auto& [alignment, corner] :
         {std::pair{Align::BottomLeft, 0}, {Align::TopLeft, 1}, {Align::TopRight, 2}}) {
        map_->LocateSpriteAlignmentPos(alignment);
        EXPECT_NEAR((node_->WorldCorners()[corner] - border->WorldCorners()[corner]).Length(), 0, 1e-3) << corner;
    }
    EXPECT_TRUE(map_->CheckCanDrag());
    node_->SetSize(border->Size());
    EXPECT_FALSE(map_->CheckCanDrag());
}

TEST_F(WidgetTest, ARawDragBeginsAnewWithEachFinger) {
    const auto drag = Make<Com_Drag>("Drag");
    std::vector<float> ways;
    bool allowed = true;
    drag->OnDragAction = [&](Vec2 way) { ways.push_back(way.x); };
    drag->OnCheckEnable = [&] { return allowed; };
    const auto swipe = [&](float from) {
        player_.Down(Vec2{from, 100});
        player_.Frames(2);
        player_.MoveBy({30, 0});
        player_.Frames(2);
        player_.Up();
        player_.Frames();
    };
    // Each allowed swipe reports 0 as its finger starts and then 30. A position kept from the
    // first finger would show as a leap when the second lands 600 pixels away. The third is
    // refused and reports nothing.
    swipe(100);
    swipe(700);
    allowed = false;
    swipe(100);
    EXPECT_EQ(ways, (std::vector<float>{0, 30, 0, 30}));
}

} // namespace
} // namespace game
