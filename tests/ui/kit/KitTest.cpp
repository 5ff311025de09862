/*
 * Opens one page that holds a strip, a head, a speech bubble, a unit picture, a backdrop and a
 * sliding panel, and checks what each shows while the page is used and after it closes. Every part
 * is a member bound to the page and to node names from the layout, so a name changed in one place
 * must change in the other. Much of the checking concerns leftovers: old views, handlers, timers
 * and callbacks that must not outlive what started them.
 */
#include "RecordedPrompts.h"
#include "UITest.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"
#include "proto/mail.pb.h"
#include "startup/scenes/HandBookSceneLoader.h"
#include "tables/roles/Role.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/SlidePanel.h"
#include "ui/kit/Speech.h"
#include "ui/kit/StageBackdrop.h"
#include "ui/kit/Strip.h"
#include "ui/kit/ToastResult.h"
#include "ui/kit/UnitPicture.h"

namespace game {
namespace {

class Com_Chip final : public UIBase {
public:
    std::string word;
};
ENGINE_COMPONENT(Com_Chip);

class Page_Kit final : public UIBase {
public:
    static constexpr std::string_view kLayout = R"([
        {"name": "Chips"}, {"name": "Still"},
        {"name": "Head", "components": [{"type": "Image"}]}, {"name": "Frame", "components": [{"type": "Image"}]},
        {"name": "Bubble", "children": [{"name": "Line", "components": [{"type": "Text"}]}]},
        {"name": "Figure", "components": [{"type": "SkeletonGraphic"}]},
        {"name": "Stage", "components": [{"type": "RawImage"}]},
        {"name": "Panel", "rect": {"delta": [300, 200], "at": [10, 20]}}])";

    Strip<Com_Chip> chips{this, "Chips"};
    PlayerHead head{this, "Head", "Frame"};
    Speech speech{this, "Bubble", "Line", {.stays = 3.5}};
    UnitPicture unit{this, "Figure", "Still"};
    StageBackdrop backdrop{this, "Stage"};
    SlidePanel panel{this, "Panel"};
};
ENGINE_COMPONENT(Page_Kit);

class KitTest : public UITest {
protected:
    KitTest() {
        AddTemplate<Com_Chip>();
        AddTemplate<Page_Kit>(Page_Kit::kLayout);
        page_ = Open<Page_Kit>();
    }

    Ref<Node> Widget(std::string_view name) const { return page_->Owner().FindBelow(name); }
    static std::string SpriteOf(Ref<Node> node) {
        const auto sprite = node->Get<Image>()->GetSprite();
        return sprite ? sprite->Name() : "";
    }

    Ref<Page_Kit> page_;
};

TEST_F(KitTest, AStripShowsExactlyItsRecordsAndUsesItsViewsAgain) {
    // The counts go 3, 1, 0, 2, so the strip has to shrink to nothing and grow again. It ends with
    // three children, the most it needed at once, because spare views are kept inactive and
    // reused.
    for (const std::vector<std::string>& words : {Strings{"a", "b", "c"}, {"d"}, {}, {"e", "f"}}) {
        page_->chips.Show(words, [](Com_Chip& chip, const std::string& word) { chip.word = word; });
        std::vector<std::string> shown;
        for (const auto& chip : Widget("Chips")->GetBelow<Com_Chip>(Node::Which::Active)) shown.push_back(chip->word);
        EXPECT_EQ(shown, words);
        EXPECT_FALSE(page_->chips.At(static_cast<int>(words.size())));
    }
    EXPECT_EQ(Widget("Chips")->ChildCount(), 3);
}

TEST_F(KitTest, ATapOnAStripGivesTheRecordThatItShowsThoughTheModelHasLostIt) {
    std::string tapped;
    const auto fill = [](Com_Chip& chip, const std::string&) {
        // The chip's template is empty, so it gets an Image and a size here for the tap to hit.
        chip.Owner().GetOrAdd<Image>();
        chip.Owner().SetSize({100, 100});
    };
    page_->chips.Show(Strings{"lost"}, fill, [&](const std::string& word) {
        // The strip is emptied before word is read. The reference must therefore stay good until
        // the handler returns, even though its record is no longer shown.
        page_->chips.Show(Strings{}, fill);
        tapped = word;
    });
    player_.Tap("Com_Chip");
    EXPECT_EQ(tapped, "lost");
}

TEST_F(KitTest, ASignalForgetsTheHandlersOfAScopeThatHasEnded) {
    Signal<> signal;
    const auto held = std::make_shared<int>();
    Scope scope;
    for (int opening = 0; opening < 10; ++opening) {
        scope.Listen(signal, [held] {});
        scope.End();
    }
    EXPECT_TRUE(signal.Empty());
    // One count is held here and at most one more may linger. If ended scopes left their handlers
    // behind, ten rounds would bring the count to 11.
    EXPECT_LE(held.use_count(), 2);
}

TEST_F(KitTest, ARefusalThatAPageGetsIsExplained) {
    const RecordedPrompts prompts;
    pb::ResReceiveMail answer;
    // A fresh answer has result 0, which counts as success and raises no toast. Result 1 is looked
    // up in the table, and its text is shown.
    EXPECT_TRUE(ToastResult(answer, {{1, "PHYSICAL_MAX"}}));
    answer.set_result(static_cast<pb::ResReceiveMail::Result>(1));
    EXPECT_FALSE(ToastResult(answer, {{1, "UI_BAG_NOT_ENOUGH"}}));
    EXPECT_EQ(prompts.toasts, Strings{"Your bag is full."});
}

TEST_F(KitTest, AnUnknownHeadIsTheDefaultOne) {
    // Another head and frame go first, so the defaults checked below must have been put there by
    // the second call.
    page_->head.Show(2, 2);
    page_->head.Show(999, 0);
    EXPECT_EQ(SpriteOf(Widget("Head")), "head_fox");
    EXPECT_EQ(SpriteOf(Widget("Frame")), "ring_plain");
}

TEST_F(KitTest, ANewLineIsNotHiddenByTheTimeOfTheOneBefore) {
    const auto line = Widget("Line")->Get<Text>();
    page_->speech.Say("Hello");
    player_.Wait(2.5);
    // The bubble stays 3.5 seconds from the latest Say. The time of "Hello" would run out 1 second
    // after this call, so a timer left running would hide the new line early. The checks fall 3.3
    // and 3.7 seconds after it, on either side of its own end.
    page_->speech.Say("Twenty characters...");
    EXPECT_EQ(line->GetText(), "");
    player_.Wait(1);
    // Ten of twenty characters after one second means a tenth of a second for each.
    EXPECT_NEAR(line->TypedPart(), 0.5, 0.1);
    player_.Wait(2.3);
    EXPECT_TRUE(Widget("Bubble")->Active());
    player_.Wait(0.4);
    EXPECT_FALSE(Widget("Bubble")->Active());

    page_->speech.Say("Goodbye");
    page_->Close();
    EXPECT_FALSE(Widget("Bubble")->Active());
}

TEST_F(KitTest, AUnitMovesUnlessThePlayerPrefersStillPictures) {
    StoreBundle("still.bundle", {{AssetKind::Template, "Static_wren", "{}"}});
    // A copy, so pointing it at the test bundle leaves the table row as it was.
    IAssetInfo role = *RoleCSVData::Instance().getInfoByID(1);
    role.BundleExtractLith = "still.bundle";
    role.ExtractLith = "wren";
    int acts = 0;
    page_->unit.Show(role);
    // The next act replaces this one, whose callback must then not run. The 10 would show in the
    // sum if it did.
    page_->unit.Act("attack", [&] { acts += 10; });
    page_->unit.Act("attack", [&] { ++acts; });
    player_.Wait(3);
    EXPECT_EQ(acts, 1);

    MiscUtil::SetInt(SharedGlobalConstants::SETTING_LIVE2D, 2);
    page_->unit.Show(role);
    page_->unit.Show(role);
    EXPECT_EQ(Widget("Still")->ChildCount(), 1);
    EXPECT_FALSE(Widget("Figure")->Active());
    // A still picture has no motion to wait for, so the callback has run by the time Act returns.
    page_->unit.Act("attack", [&] { ++acts; });
    EXPECT_EQ(acts, 2);
    page_->Close();
    EXPECT_EQ(Widget("Still")->ChildCount(), 0);
}

TEST_F(KitTest, ABackdropGivesAllBackWithItsPage) {
    StoreBundle("scene/stage_bay.bundle", {{AssetKind::Template, "Stage_Bay", "{}"}});
    page_->backdrop.Show("Stage_Bay");
    const auto scenery = page_->backdrop.Scenery();
    const auto viewer = scenery->GetInParents<HandBookSceneLoader>();
    EXPECT_EQ(Widget("Stage")->Get<RawImage>()->GetTexture(), viewer->SceneCamera()->Target());
    // Asking for the stage already on show keeps its scenery, so the reference taken above stays
    // alive.
    page_->backdrop.Show("Stage_Bay");
    EXPECT_TRUE(scenery);

    page_->Close();
    EXPECT_FALSE(scenery);
    // Closing destroys the scenery but only puts its viewer to sleep, so the viewer can still be
    // asked here.
    EXPECT_FALSE(viewer->Owner().Active());
    EXPECT_FALSE(Widget("Stage")->Get<RawImage>()->GetTexture());
}

TEST_F(KitTest, APanelIgnoresTapsWhileItSlidesAndIsNeverLeftHalfWay) {
    auto& panel = page_->panel;
    // Folded means moved up by the panel's own height: 20 + 200 = 220.
    panel.JumpTo(false);
    EXPECT_EQ(Widget("Panel")->AnchoredPosition(), (Vec2{10, 220}));
    panel.Toggle();
    // Toggle has begun to open the panel, so this call is ignored and the panel ends up open.
    panel.Fold();
    player_.Wait(0.6);
    EXPECT_EQ(Widget("Panel")->AnchoredPosition(), (Vec2{10, 20}));

    // The page closes 0.2 seconds into this slide. The panel must then be at its goal, and the
    // callback, which fails the test, must not run.
    panel.SlideTo(false, [] { ADD_FAILURE(); });
    player_.Wait(0.2);
    page_->Close();
    player_.Wait(1);
    EXPECT_EQ(Widget("Panel")->AnchoredPosition(), (Vec2{10, 220}));
}

} // namespace
} // namespace game
