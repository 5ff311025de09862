/*
 * Plays through the dialogs, message boxes, toasts, tips and wait masks as a user would, by
 * tapping what is on the screen. Callbacks made by Noting append to done_, so one string shows
 * which answers were given, how often and in what order. Shown runs the player and then reads the
 * texts of a page. The trickier cases open a page from within the answer or hook of another, or
 * ask for something twice.
 */
#include "UITest.h"
#include "engine/ui/Canvas.h"
#include "framework/base/Prompts.h"
#include "startup/GameUtil.h"
#include "startup/scenes/GameSceneManager.h"
#include "startup/update/LocalTextAsset.h"
#include "ui/dialogs/DialogTipsMgr.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/dialogs/Page_DialogTip.h"
#include "ui/dialogs/Page_HurryTemplate.h"
#include "ui/dialogs/Page_NetMask.h"
#include "ui/dialogs/Page_Tips.h"
#include "ui/text/LocalizationText.h"
#include "ui/text/UIT_TextExtend.h"

namespace game {
namespace {

using Texts = std::vector<std::string>;

// Counts its creations, so that a test can tell a tip that is used again from a new one.
class Com_Hint final : public UIBase {
public:
    int created = 0;
    void OnCreate() override { ++created; }
};
ENGINE_COMPONENT(Com_Hint);

class DialogsTest : public UITest {
protected:
    // The callback takes any arguments, so it fits every kind of button. It keeps a pointer to the
    // test and must not be called after it.
    auto Noting(std::string what) {
        return [this, what](auto...) { done_ += what; };
    }
    // A page that cannot be seen gives an empty list, which no test confuses with a shown one.
    Texts Shown(const char* page) {
        player_.Frames();
        return player_.Sees(page) ? player_.Texts(page) : Texts();
    }
    /// Wherever that lands.
    void TapScreen(Vec2 point) { player_.Down(point), player_.Frames(), player_.Up(), player_.Frames(); }

    std::string done_;
};

TEST_F(DialogsTest, ADialogShowsExactlyItsOwnTextsAndButtons) {
    Page_Dialog::Show("Leave", "Sure?", CancelAndOk(Noting("lost")), "It is final.");
    EXPECT_EQ(Shown("Page_Dialog"), (Texts{"Leave", "Sure?", "It is final.", "Cancel", "OK"}));
    // The first dialog is still open. Its texts and its callback must give way to the new ones,
    // and its extra line must vanish.
    Page_Dialog::Show("Three", "Which?", {{"UI_OK"}, {"UI_BASIC_HINT"}, {"UI_CANCLE"}});
    EXPECT_EQ(Shown("Page_Dialog"), (Texts{"Three", "Which?", "OK", "Notice", "Cancel"}));
    player_.Tap(Saying("Notice"));
    EXPECT_FALSE(IsOpen<Page_Dialog>());

    Page_Dialog::Show("One", "Done.", {{"UI_OK", Noting("lost")}});
    EXPECT_EQ(Shown("Page_Dialog"), (Texts{"One", "Done.", "OK"}));
    player_.Tap("Tran_CloseBtn");
    EXPECT_FALSE(IsOpen<Page_Dialog>());
    // The first dialog was replaced, the second had no callbacks, and the close button of the
    // third is not an answer.
    EXPECT_EQ(done_, "");
}

TEST_F(DialogsTest, AnAnswerMayAskTheNextQuestion) {
    // Show replaces the buttons while the callback of one is running. If that destroyed the
    // callback, mark would be gone when it is read afterwards. Forty characters are too many for
    // the usual buffer inside a string, so they lie on the heap, where such a mistake is easier to
    // notice.
    const auto askAgain = [this, mark = std::string(40, '!')](auto) {
        Page_Dialog::Show("Second", "Really?", {{"UI_OK", Noting("yes")}});
        done_ += mark.back();
    };
    Page_Dialog::Show("First", "Sure?", {{"UI_OK", askAgain}});
    player_.Frames();
    player_.Tap(Saying("OK"));
    EXPECT_EQ(Shown("Page_Dialog"), (Texts{"Second", "Really?", "OK"}));
    player_.Look();
    player_.Tap(Saying("OK"));
    EXPECT_EQ(done_, "!yes");
}

TEST_F(DialogsTest, TheMessageBoxLiesAboveTheWaitMaskAndIsAnsweredOnce) {
    prompts::messageBox("Connect again?", Noting("sure "), Noting("cancel "));
    // The mask is put up after the box, yet the box must stay above it, or its buttons could not
    // be tapped.
    prompts::waitMask(true);
    const auto box = pages_.GetUI<Page_DialogTip>();
    EXPECT_EQ(Shown("Page_DialogTip"), (Texts{"Connect again?", "OK", "Cancel"}));
    EXPECT_EQ(player_.WaitFor("sure")->AnchoredPosition(), Vec2(-300, 100));
    player_.Tap("cancle");
    // The box has been answered by the tap, so calling its handlers again must add nothing.
    box->OnClickCancle(), box->OnClickSure();
    EXPECT_EQ(done_, "cancel ");

    // Without a second callback there is no Cancel, and OK moves from -300 to the middle. Its
    // answer opens the same page again, which must not be closed along with the first question.
    prompts::messageBox("Failed.", [this] { Page_DialogTip::Show("Quit?", Noting("quit "), true); }, {});
    EXPECT_EQ(Shown("Page_DialogTip"), (Texts{"Failed.", "OK"}));
    EXPECT_EQ(player_.WaitFor("sure")->AnchoredPosition(), Vec2(0, 100));
    player_.Tap("sure");
    player_.Tap("cancle");
    EXPECT_FALSE(IsOpen<Page_DialogTip>());
    EXPECT_EQ(done_, "cancel ");
}

TEST_F(DialogsTest, TheWaitMaskKeepsTouchesOffAndDoesNotCount) {
    Page_Dialog::Show("Buy", "Sure?", {{"UI_OK", Noting("bought")}});
    player_.Frames();
    const Vec2 button = player_.PointOf(Saying("OK"));
    // Taking away a mask that is not there must not count against the ones that follow.
    prompts::waitMask(false);
    // Two requests are undone by a single false below: the mask is on or off and keeps no count.
    prompts::waitMask(true), prompts::waitMask(true);
    const auto mask = pages_.GetUI<Page_NetMask>();
    // The tap goes to a point on the screen, so the mask gets it if it lies above the button.
    TapScreen(button);
    EXPECT_EQ(done_, "");
    prompts::waitMask(false);
    TapScreen(button);
    EXPECT_EQ(done_, "bought");

    GameUtil::ports::forgetPages();
    EXPECT_TRUE(mask);
}

TEST_F(DialogsTest, AWaitThatBeginsAndEndsInsideAHookLeavesNoMask) {
    // The hook runs while the page is being opened, so the mask is asked for and withdrawn before
    // that is done.
    Open<Page_Dialog>([](auto&) { prompts::waitMask(true), prompts::waitMask(false); });
    EXPECT_FALSE(IsOpen<Page_NetMask>());
}

TEST_F(DialogsTest, EachToastHasItsOwnTimeAndAFourthPushesTheOldestOut) {
    prompts::toast("one");
    player_.Wait(1.2);
    // After 1.2 seconds a toast is fading. The three new ones are still at full strength after
    // 0.9, so each keeps its own time.
    EXPECT_LT(player_.WaitFor("Com_HurryTemplate")->Get<FadeGroup>()->Alpha(), 1);
    for (const char* text : {"two", "three", "four"}) prompts::toast(text);
    player_.Wait(0.9);
    EXPECT_EQ(Shown("Page_HurryTemplate"), (Texts{"two", "three", "four"}));
    for (const auto& row : player_.All("Com_HurryTemplate")) EXPECT_EQ(row->Get<FadeGroup>()->Alpha(), 1);
    player_.Wait(0.75);
    // The last three are 1.65 seconds old now. With no toast left, the page closes itself.
    EXPECT_FALSE(IsOpen<Page_HurryTemplate>());

    prompts::toast("again");
    // Once the pages are forgotten, the next toast must build a new page and not write "again" or
    // itself onto the old one.
    GameUtil::ports::forgetPages();
    prompts::toast("elsewhere");
    EXPECT_EQ(Shown("Page_HurryTemplate"), Texts{"elsewhere"});
}

TEST_F(DialogsTest, NoToastForAMissingTextOrInAFightWithoutInterface) {
    // A key without a text shows nothing at all, not even the key.
    prompts::toast("#NO_SUCH_KEY#");
    battleHidesUI.Set([] { return true; });
    prompts::toast("hidden");
    EXPECT_FALSE(IsOpen<Page_HurryTemplate>());
}

TEST_F(DialogsTest, ATipClosesByATapBesideItUnlessItsCallerDoesThat) {
    AddTemplate<Com_Hint>();
    Ref<Com_Hint> hint;
    const auto show = [&](bool handleClose, bool raycast) {
        // The type of tips is deduced, so the word template is needed to call LoadTip with an
        // explicit type.
        Open<Page_Tips>([&](auto& tips) {
            hint = tips.template LoadTip<Com_Hint>(true);
            tips.setTipsContent({300, 0}, {10, 20}, {400, 200}, handleClose, Noting("tap "), raycast);
        });
        player_.Look();
        // The point is near the corner of the screen, beside the tip.
        TapScreen({5, 5});
    };
    show(true, false);
    // Without raycast the page does not notice the tap.
    EXPECT_EQ(done_, "");
    show(true, true);
    // With handleClose the tap is only reported and the page stays open; closing it is up to the
    // caller.
    EXPECT_TRUE(IsOpen<Page_Tips>() && hint->IsOpen());
    EXPECT_EQ(hint->Owner().Parent()->Size(), Vec2(400, 200));
    EXPECT_EQ(hint->Owner().LocalPosition(), Vec3(10, 20, 0));
    const auto first = hint;
    show(false, true);
    // Here the page closes itself and takes the tip with it, and the tap is reported as well.
    EXPECT_FALSE(IsOpen<Page_Tips>() || hint->IsOpen() || hint->Owner().Active());
    EXPECT_EQ(done_, "tap tap ");
    EXPECT_EQ(hint, first);
    EXPECT_EQ(hint->created, 1);
}

TEST_F(DialogsTest, AShortageLeadsToWhereItIsSold) {
    auto& tips = DialogTipsMgr::Instance();
    openGoldBuy.Set(Noting("gold ")), openRechargeShop.Set(Noting("recharge "));
    tips.ResNotEnough(pb::SPECIAL_GOLD);
    // There is nowhere to go from the login scene, so an error is logged and no question is asked.
    EXPECT_EQ(TakeLog(), "error: Cant Jump. _mSceneType = Login\n");
    EXPECT_FALSE(IsOpen<Page_Dialog>());

    auto& scenes = GameSceneManager::Instance();
    scenes.Load(std::make_shared<SceneLoader>(eGameSceneType::MainCity, "", ""));
    // Load has already switched the scene type to the city. Stopping the routines keeps the scene
    // itself from being loaded.
    scenes.StopRoutines(); // the loader is all that is asked
    // Cancel comes first and must not lead anywhere: "gold " is noted once for the two rounds.
    for (const char* answer : {"Cancel", "OK"}) {
        tips.ResNotEnough(pb::SPECIAL_GOLD);
        EXPECT_EQ(Shown("Page_Dialog"), (Texts{"Notice", "You need more Gold.\nGo and get some now?", "Cancel", "OK"}));
        player_.Tap(Saying(answer));
    }
    for (const auto special : {pb::SPECIAL_DIAMOND, pb::SPECIAL_PAY_MONEY, pb::SPECIAL_EXP}) tips.JumpShop(special);
    EXPECT_EQ(done_, "gold recharge recharge ");
    EXPECT_EQ(TakeLog(), "error: Not Implemented. SpecialID = SPECIAL_EXP\n");
}

TEST_F(DialogsTest, TextsOfWidgetsComeFromTheirKeys) {
    const auto text = Node::Create("Label")->Add<Text>();
    LocalizationManager::SetFormatTextDesc(text, "UI_BASIC_ENOUGH_DESC", 3);
    // The "@" stays as it is here, whereas the dialog about a shortage shows a line break in its
    // place.
    EXPECT_EQ(text->GetText(), "You need more 3.@Go and get some now?");
    LocalizationManager::SetFormatTextDesc(text, "UI_TIME_DAY_HOUR", 3);
    // A placeholder without a value is left standing as written.
    EXPECT_EQ(text->GetText(), "3d {1}h");
    LocalizationManager::SetTextDesc({}, "NO_SUCH_KEY");

    LocalTextAsset::Instance().LoadData("#\n#\n#\n+,UI_OK,Early\n");
    // An empty key leaves the text alone. The same key gives "OK" from the table, or "Early" from
    // the local texts when beforeUpdate is set.
    for (const auto& [key, early, shown] :
         {std::tuple{"", false, "3d {1}h"}, {"UI_OK", false, "OK"}, {"UI_OK", true, "Early"}}) {
        const auto fixed = text->Owner().Add<LocalizationText>();
        fixed->key = key, fixed->beforeUpdate = early;
        player_.Frames();
        EXPECT_EQ(text->GetText(), shown);
    }
}

TEST_F(DialogsTest, ASpacedTextGrowsFromItsMiddleAndAsksForTheRoom) {
    const auto text = Node::Create("Label", pages_.UICanvasRoot())->Add<UIT_TextExtend>();
    text->Owner().SetSize({400, 100});
    text->SetAlign(Align::Center);
    // The empty tags have no letters of their own and must not be counted when the text is spread.
    text->SetText("abc<b></b>");
    const Mesh plain = text->GetMesh();
    const float width = text->PreferredWidth();
    text->SetCharacterSpacing(10);
    // A letter has four vertices, so its first one is at 4 * letter. With a spacing of 10 the
    // three letters move by -10, 0 and 10, which keeps the middle in place.
    for (int letter = 0; letter < 3; ++letter)
        EXPECT_NEAR(text->GetMesh().Vertices()[4 * letter].position.x - plain.Vertices()[4 * letter].position.x,
                    10 * (letter - 1), 0.001);
    // Three letters have two gaps of 10 between them, hence 20.
    EXPECT_FLOAT_EQ(text->PreferredWidth(), width + 20);
}

} // namespace
} // namespace game
