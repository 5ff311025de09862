/*
 * Checks the small parts that pages are built from: icons, red points, the sort button, menus,
 * tabs and filters. The fixture opens one bare page, adds a part below one of its named nodes, and
 * reads back sprites, texts and visibility by node name. Many checks use the same widget twice,
 * because a recycled part must drop what its last entry left on it. The last two tests need no
 * page and work out a bubble's place and a fight's cost from plain values.
 */
#include "FakeServer.h"
#include "UITest.h"
#include "common/widgets/Com_LikingMaterial.h"
#include "common/widgets/Com_Menu.h"
#include "common/widgets/ModelTab.h"
#include "common/widgets/Placement.h"
#include "common/widgets/RedPointManger.h"
#include "common/widgets/RewardStrip.h"
#include "common/widgets/SortButton.h"
#include "missions/widgets/Com_MissionPanel.h"
#include "net/login/LoginDataManager.h"
#include "proto/system.pb.h"
#include "roles/Open.h"
#include "roles/bag/KuangGou.h"
#include "roles/model/BackpackManager.h"

namespace game {
namespace {

class Page_Shelf final : public UIBase, public IMenuController {
public:
    // The frame of Box4 has a size and a click target, and that of Box5 has neither. The filter
    // test depends on this difference.
    static constexpr std::string_view kLayout = R"([{"name": "Rewards"}, {"name": "Point"}, {"name": "Tabs"},
        {"name": "Boxes", "children": [
            {"name": "Box4", "children": [{"name": "img_gou"},
                {"name": "img_kuang", "rect": {"delta": [96, 96]}, "components": [{"type": "ClickTarget"}]}]},
            {"name": "Box5", "children": [{"name": "img_gou"}, {"name": "img_kuang"}]}]}])";

    int GetMenuCount() override { return 3; }
    std::string GetMenuValueByIndex(int index) override { return fmt::format("Entry {}", index); }
    void SelectMenu(int index) override { selected.push_back(index); }

    RewardStrip rewards{this, "Rewards"};
    // Records the choices in order, so a choice told twice would show up.
    std::vector<int> selected;
};
ENGINE_COMPONENT(Page_Shelf);

class SharedWidgets : public UITest {
protected:
    SharedWidgets() {
        AddTemplate<Page_Shelf>(Page_Shelf::kLayout);
        page_ = Open<Page_Shelf>();
    }

    template <class Part>
    Ref<Part> Add(std::string_view below = "Rewards") {
        // The part is created below the named node of the open page, so the look-ups by name find
        // its children too.
        return UIManagerEx::Instance().OnCreatUI<Part>(Widget(below));
    }
    Ref<Node> Widget(std::string_view name) const { return page_->Owner().FindBelow(name); }
    // An image without a sprite gives an empty string, so a missing picture can stand in a table
    // of expected names.
    std::string SpriteOf(std::string_view name) const {
        const auto sprite = Widget(name)->Get<Image>()->GetSprite();
        return sprite ? sprite->Name() : "";
    }
    /// Empty for a text that is hidden.
    std::string Shown(std::string_view name) const {
        return Widget(name)->Active() ? Widget(name)->Get<Text>()->GetText() : "";
    }

    Ref<Page_Shelf> page_;
};

TEST_F(SharedWidgets, ARecycledIconShowsOnlyWhatBelongsToItsEntry) {
    // The entries go through the same strip one after another, so their order matters. A single
    // piece of equipment shows "LV.1" and no count; two of the same show "2", and the level has to
    // vanish.
    const struct {
        ResourceItem item;
        std::string picture, frame, count, level;
    } cases[] = {{{pb::RESOURCE_ITEM, 5001, 1}, "scapular", "frame2", "", "LV.1"},
                 {{pb::RESOURCE_ITEM, 5001, 2}, "scapular", "frame2", "2", ""},
                 {{pb::RESOURCE_ITEM, 6001, 1}, "water", "frame3", "", ""},
                 {{pb::RESOURCE_SPECIAL, pb::SPECIAL_DIAMOND, 5}, "gem", "frame5", "5", ""},
                 {{pb::RESOURCE_HEAD_FRAME, 2, 1}, "ring_stars", "frame1", "1", ""},
                 {{pb::RESOURCE_EXPERIENCE, 5001, 1}, "", "frame1", "1", ""}, // no row, and no equipment either
                 {{"art/icons.bundle", "star", 3}, "star", "frame1", "3", ""}};
    for (const auto& [item, picture, frame, count, level] : cases) {
        page_->rewards.Show(ResourceItems{item});
        EXPECT_EQ((Strings{SpriteOf("Img_Item"), SpriteOf("Img_Q"), Shown("Txt_Num"), Shown("Txt_Lv")}),
                  (Strings{picture, frame, count, level}));
        // Among these entries only item 6001 may show this mark, and the entry after it must lose
        // it again.
        EXPECT_EQ(Widget("Tran_GrainPrint")->Active(), item.Id == 6001);
    }
    page_->rewards.Show(Resource().AddCard(1001, 1));
    EXPECT_EQ(SpriteOf("Img_Item"), "pip");
}

TEST_F(SharedWidgets, AnIconShowsTheStateOfAnItemOfTheBag) {
    const auto icon = Add<Com_Item>();
    // The cast is not checked at run time, so the id must be one for which createItem makes an
    // Equip. The same holds for the GrainPrint below.
    const auto equip = std::static_pointer_cast<Equip>(BackpackManager::createItem(1, 5101, 1, 0));
    equip->Level = 4;
    icon->InitItemData(*equip);
    EXPECT_EQ(Shown("Txt_StrengthenLv"), "+4");
    EXPECT_TRUE(Widget("Img_EquipType")->Active());

    const auto print = std::static_pointer_cast<GrainPrint>(BackpackManager::createItem(2, 6001, 1, 0));
    print->Star = 2;
    icon->InitItemData(*print);
    icon->RefreshLock(true);
    // The icon is the one that showed the equipment, so its "+4" and its type must go. The lock
    // stays hidden even though it was just switched on, as this kind of item does not show it.
    EXPECT_FALSE(Widget("Txt_StrengthenLv")->Active() || Widget("Img_EquipType")->Active() ||
                 Widget("Img_Lock")->Active());
    EXPECT_FALSE(Widget("Star3")->Active());
    // Three stars are shown, from Star4 to Star6. With Star at 2, the first two have one picture
    // and the third has the other.
    EXPECT_EQ((Strings{SpriteOf("Star4"), SpriteOf("Star5"), SpriteOf("Star6")}),
              (Strings{"00_wy_star_01", "00_wy_star_01", "00_wy_star_02"}));
}

TEST_F(SharedWidgets, ALongCountFitsIntoItsIconAndTheNextOneIsAsLargeAsBefore) {
    const auto show = [&](int count) {
        page_->rewards.Show(ResourceItems{{pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, count}});
        return Widget("Txt_Num")->Get<Text>();
    };
    const float usual = show(5)->Size();
    const auto label = show(999'999'999);
    // The nine digits must fit into the width of the label. The size is compared afterwards,
    // because a shrunk label would otherwise stay small for the next entry.
    EXPECT_LE(label->PreferredWidth(), label->Owner().Width());
    EXPECT_EQ(show(5)->Size(), usual);
}

TEST_F(SharedWidgets, AMaterialMarksItsCountAndMayBeEmpty) {
    const auto material = Add<Com_LikingMaterial>();
    material->Refresh({pb::RESOURCE_ITEM, 5101, 3}, {.numMark = true, .suitText = true});
    EXPECT_EQ(Shown("Txt_Num"), "x3");
    EXPECT_TRUE(Widget("Tran_suit")->Active());
    // Null stands for an empty place, and the frame and the suit mark of the entry before must go
    // with it.
    material->InitItemData(nullptr);
    EXPECT_FALSE(Widget("Img_Q")->Active() || Widget("Tran_suit")->Active());
}

TEST_F(SharedWidgets, AGrainPrintAmongDropsShowsItsSlotAndStarsExceptInATrial) {
    const auto panel = Add<Com_MissionPanel>();
    for (const bool trial : {false, true}) {
        // The flag turns the look around: without it the drop shows its slot mark and no count,
        // with it the count "1" and no mark.
        panel->Show({.stageId = 3001, .drops = {{pb::RESOURCE_ITEM, 6001, 1}}, .dropLook = {.suitText = trial}});
        EXPECT_EQ(Widget("Tran_GrainPrint")->Active(), !trial);
        EXPECT_EQ(Shown("Txt_Num"), trial ? "1" : "");
    }
}

TEST_F(SharedWidgets, ARedPointFollowsItsLatestEventsUntilItsPageCloses) {
    const auto post = [](std::string_view event) { EventManager::Instance().PostNotification(event); };
    const auto point = Widget("Point");
    bool due = false;
    RedPointManger::Instance().InitUI(point);
    RedPointManger::Instance().Put(point, [] { ADD_FAILURE() << "it was replaced"; }, {"A", "C"});
    // Takes the place of the rule put before. That one listened to A and C, so afterwards C must
    // reach nobody, and A must reach only the new rule.
    WatchRedPoint(page_->WhileOpen(), point, [&] { return due; }, {"A", "B"});
    EXPECT_FALSE(point->ActiveSelf());
    due = true;
    post("C");
    EXPECT_FALSE(point->ActiveSelf());
    post("A");
    EXPECT_TRUE(point->ActiveSelf());

    page_->Close();
    // A rule still at work would now hide the point on B. It stays visible, which shows that
    // closing the page ended the watch.
    due = false;
    post("B");
    EXPECT_TRUE(point->ActiveSelf());
}

TEST_F(SharedWidgets, RedPointsAreRefreshedOnceWhenTheServerHasToldSomething) {
    FakeServer server;
    server.Connect();
    // The message needs a receiver but has nothing to do here; it only makes the server speak.
    NetworkManager::Instance().RegistDispatcher<pb::S2CNotifyHeatBeat>([](const auto&) {});
    auto& points = RedPointManger::Instance();
    int refreshed = 0;
    // One rule that throws must not keep the others from running; its error goes to the log.
    points.Put(Widget("Rewards"), [] { throw std::runtime_error("a broken point"); });
    points.Put(Widget("Point"), [&] {
        ++refreshed;
        // Released in the middle of a pass, the rule for Tabs must not run any more, not even in
        // that same pass.
        points.Release(Widget("Tabs"));
    });
    points.Put(Widget("Tabs"), [] { ADD_FAILURE() << "it was released"; });
    const auto tell = [&] { server.Send<pb::S2CNotifyHeatBeat>(); };
    tell();
    EXPECT_EQ(refreshed, 1);
    ExpectError("a broken point");
    points.Release(Widget("Rewards"));
    engine_.Step(0.1);
    EXPECT_EQ(refreshed, 1) << "the server was silent";

    auto& login = LoginDataManager::Instance();
    // While a login is under way the points wait. The two messages are not lost, but together they
    // cause one refresh after EndLogin, from 1 to 2.
    login.WatchLogin();
    tell();
    tell();
    EXPECT_EQ(refreshed, 1) << "the records are incomplete";
    login.EndLogin();
    engine_.Step(0.1);
    EXPECT_EQ(refreshed, 2);

    // The node is destroyed without a release, and its rule must not be called again.
    Destroy(Widget("Point"));
    engine_.Step(0.1);
    tell();
    EXPECT_EQ(refreshed, 2);
}

TEST_F(SharedWidgets, TheSortButtonShowsTheOrderAndWhetherItsPanelIsOpen) {
    using enum CompareType;
    std::vector<CompareStruct> orders;
    const auto button = Add<SortButton>();
    button->SetCaption("UI_USER_ASSIST_RANK_LEVEL");
    button->Show(CardSortKeys(), {CARD_LEVEL_COMPARE, true}, [&](CompareStruct order) { orders.push_back(order); });
    EXPECT_EQ(Shown("Txt_Sort"), "Sort");
    // A sign is turned over by a negative height. The sort sign is turned while the flag of the
    // order is true, and the triangle while the panel is closed.
    const auto turned = [this](std::string_view sign) { return Widget(sign)->LocalScale().y < 0; };
    EXPECT_TRUE(turned("Img_Sort") && turned("Img_Triangle"));
    player_.Tap("SortButton");
    player_.Wait(0.5);
    EXPECT_FALSE(turned("Img_Triangle"));
    // The first tap chooses the new key with the flag at true, and the second tap on the same key
    // reverses it.
    for (int twice = 0; twice < 2; ++twice)
        player_.Tap(Widget("Txt_Sort")->Root()->FindBelow("Tran_SortList")->Child(4));
    EXPECT_EQ(orders, (std::vector<CompareStruct>{{CARD_POWER_COMPARE, true}, {CARD_POWER_COMPARE, false}}));
    EXPECT_EQ(Shown("Txt_Sort"), SortKeyName(pb::CARD_SORT_POWER));
    EXPECT_FALSE(turned("Img_Sort"));
    player_.Tap("Shade");
    player_.Wait(0.5);
    EXPECT_TRUE(turned("Img_Triangle"));
}

TEST_F(SharedWidgets, AMenuTellsOfEachNewChoiceOnce) {
    Add<Com_Menu>()->Init(*page_);
    player_.Tap("Tran_Menu");
    player_.Wait(0.1);
    for (int twice = 0; twice < 2; ++twice) player_.Tap(Widget("Tran_Content")->Child(2));
    // Init itself chooses entry 0. The two taps on entry 2 add a single 2, since the second one
    // changes nothing.
    EXPECT_EQ(page_->selected, (Ints{0, 2}));
    EXPECT_EQ(Shown("Txt_MenuValue"), "Entry 2");
}

TEST_F(SharedWidgets, ALockedDifficultyIsNotSelected) {
    Add<ModelTab>("Tabs");
    // The second tab of the group stays locked, as nothing here unlocks it. Index 0, the first
    // tab, is chosen before the tap and must remain so.
    const auto hard = Add<ModelTab>("Tabs");
    const auto tabs = Widget("Tabs")->Add<ToggleGroup>();
    tabs->Load([](int) {}, 0);
    tabs->OnPageOpen();
    player_.Tap(Ref<Node>(hard->Owner()));
    EXPECT_EQ(tabs->Select(), 0);
    EXPECT_TRUE(hard->Owner().FindBelow("LockNode")->Active());
}

TEST_F(SharedWidgets, TheSaleFilterSkipsABoxThatItsGroupLacks) {
    KuangGous boxes;
    createKuangGou(*page_, *Widget("Boxes"), SaleType::SaleStrengthen, boxes);
    ExpectError("Box5");
    // The test stops here when the number is wrong, because at("Box4") below would throw without
    // that box.
    ASSERT_EQ(boxes.size(), 1u);
    player_.Tap("Box4/img_kuang");
    EXPECT_FALSE(boxes.at("Box4").Ticked());
}

TEST(BubblePosition, LinesUpWithItsIconAndStaysOnTheScreen) {
    const struct {
        // Half of the icon is 50 and half of the bubble 400 by 150. At -800 both left edges are at
        // -850, and at 800 both right edges at 850. The icon at height 300 ends at 250 and the
        // bubble begins 12 below, so its centre is 250 - 12 - 150 = 88. At -400 it goes above
        // instead. In the last case the screen ends at -1171, and the bubble keeps 12 from it:
        // -1171 + 12 + 400 = -759.
        Vec2 icon, bubble;
    } cases[] = {
        {{-800, 300}, {-450, 88}}, {{800, 300}, {450, 88}}, {{-800, -400}, {-450, -188}}, {{-1171, 300}, {-759, 88}}};
    for (const auto& [icon, bubble] : cases)
        EXPECT_EQ(BubblePosition({icon, {100, 100}}, {800, 300}, {2342, 1080}), bubble);
}

TEST(FightEntry, CostsTheStaminaOfItsMissionUnlessItSaysOtherwise) {
    // Only the stamina counts towards the cost: of 50 gold and 6 stamina, 6 remains.
    const Imission mission{.consumes = Resource().AddSpecail(pb::SPECIAL_GOLD, 50).AddSpecail(pb::SPECIAL_PHYSICAL, 6)};
    EXPECT_EQ(FightEntry().Cost(), 0);
    EXPECT_EQ((FightEntry{.mission = mission}.Cost()), 6);
    // A cost of 0 that is given differs from none given, and it overrides the 6 of the mission.
    EXPECT_EQ((FightEntry{.mission = mission, .cost = 0}.Cost()), 0);
}

} // namespace
} // namespace game
