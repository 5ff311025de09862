/*
 * Checks the masks that cover the screen, the queue of pop-ups and several helpers for pages. The
 * tests of masks and pop-ups open whole pages, let time pass with player_ and record what the
 * callbacks report, so that both order and moment can be compared. In the queue a request waits
 * until the page before it closes and calls Realse. The tests of helpers put single widgets on
 * canvas_ and read their materials, draw orders or sizes afterwards.
 */
#include "UITest.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Layers.h"
#include "framework/base/Prompts.h"
#include "framework/objects/OutText.h"
#include "startup/GameUtil.h"
#include "ui/WidgetTest.h"
#include "ui/effects/TextEffects.h"
#include "ui/effects/UIEffect.h"
#include "ui/effects/UIGray.h"
#include "ui/masks/Page_BlackMask.h"
#include "ui/masks/Page_backMask.h"
#include "ui/pages/TopPageManager.h"
#include "ui/widgets/UIBGFullScreen.h"
#include "ui/widgets/UIVideoPlayer.h"

namespace game {
namespace {

using MasksTest = UITest;

TEST_F(MasksTest, TheBlackMaskCallsWhileTheScreenIsBlackAndThenCloses) {
    const auto page = Open<Page_BlackMask>();
    const auto mask = page->Owner().Find("Img_Mask")->Get<Image>();
    std::vector<float> alphas;
    // Storing the alpha at the moment of the call shows both that it came once and that the mask
    // was fully black by then. With half a second each way, the call falls between 0.45 and 0.95
    // seconds and the page closes between 0.95 and 1.1.
    page->Play(0.5f, 0.5f, [&] { alphas.push_back(mask->GetColor().a); });
    player_.Wait(0.45);
    EXPECT_TRUE(alphas.empty());
    player_.Wait(0.5);
    EXPECT_EQ(alphas, std::vector{1.f});
    EXPECT_TRUE(IsOpen<Page_BlackMask>());
    player_.Wait(0.15);
    EXPECT_FALSE(IsOpen<Page_BlackMask>());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(MasksTest, TheFadeBeforeARestartIsNotEndedByAnEarlierOne) {
    Open<Page_BlackMask>()->Play(0.1f, 0.2f, {});
    // After 0.2 seconds the first fade is past its black point and on its way out, due to end at
    // about 0.3. If it were left running, its end would close the page under the second fade.
    player_.Wait(0.2);
    bool black = false;
    GameUtil::ports::fadeToBlack(0.3f, [&] { black = true; });
    player_.Wait(1);
    EXPECT_TRUE(black);
    // This fade has no way back: the page stays open and black.
    EXPECT_TRUE(IsOpen<Page_BlackMask>());
}

TEST_F(MasksTest, TheWipeHidesTheTutorialUntilItOpens) {
    const auto page = Open<Page_backMask>();
    std::string story;
    Scope scope;
    scope.Listen(SharedEventMsg::MsgGuideHide, [&] { story += "hide "; });
    scope.Listen(SharedEventMsg::MsgGuideShow, [&] { story += "show "; });
    const auto wipe = page->Owner().FindBelow("SkeG_zc")->Get<SkeletonGraphic>();

    // The page is used again in the second round, which must run just like the first with nothing
    // left over from it.
    for (int round = 0; round < 2; ++round) {
        story.clear();
        page->PlayEnter([&] { story += "covered "; });
        player_.Wait(2);
        EXPECT_TRUE(player_.Sees("Img_Seal"));
        page->PlayOut([&] { story += "done"; });
        EXPECT_EQ(story, "covered hide ");
        // The waits are taken from the lengths of the animations, so they follow when those
        // change. The tutorial returns after "zc02", but "done" comes a little later than the end
        // of "zc03".
        player_.Wait(wipe->Length("zc02") + 0.05);
        EXPECT_EQ(story, "covered hide show ");
        player_.Wait(wipe->Length("zc03"));
        EXPECT_EQ(story, "covered hide show ");
        player_.Wait(0.25);
        EXPECT_EQ(story, "covered hide show done");
        EXPECT_FALSE(player_.Sees("GO_root"));
    }
    EXPECT_EQ(TakeLog(), "");
}

// A pop-up has to report its closing to the queue, or the requests behind it would go on waiting.
// Page_Gift inherits this.
class Page_Advert : public UIBase {
    void OnCloseUI() override {
        UIBase::OnCloseUI();
        TopPageManager::Instance().Realse();
    }
};
class Page_Gift final : public Page_Advert {};
ENGINE_COMPONENT(Page_Advert);
ENGINE_COMPONENT(Page_Gift);

class PopUpsTest : public UITest {
protected:
    PopUpsTest() {
        AddTemplate<Page_Advert>();
        AddTemplate<Page_Gift>();
    }
    template <class T>
    void Queue() {
        // The request runs at once if nothing is ahead of it, otherwise when its turn comes.
        TopPageManager::Instance().Add([this] { pages_.OpenUI<T>(); });
    }
};

TEST_F(PopUpsTest, TheyComeOneByOneAndOneThatIsLockedHoldsNobodyUp) {
    Queue<Page_Advert>();
    // This request opens no page, so no closing will ever report for it. The queue must pass over
    // it by itself, and closing the first advert therefore leads straight to the gift.
    TopPageManager::Instance().Add([] { prompts::toast("Opens at level 5"); });
    Queue<Page_Gift>();
    Queue<Page_Advert>();
    EXPECT_FALSE(IsOpen<Page_Gift>());

    pages_.closeUIInRoot<Page_Advert>();
    EXPECT_TRUE(IsOpen<Page_Gift>());
    EXPECT_FALSE(IsOpen<Page_Advert>());
    pages_.closeUIInRoot<Page_Gift>();
    EXPECT_TRUE(IsOpen<Page_Advert>());
}

TEST_F(PopUpsTest, NoneFollowsThePlayerIntoAnotherScene) {
    Queue<Page_Advert>();
    bool ran = false;
    TopPageManager::Instance().Add([&] { ran = true; });
    // Waiting requests are dropped without being run, and the queue is free again, so the gift
    // opens at once.
    GameUtil::ports::forgetPages();
    EXPECT_FALSE(ran);
    Queue<Page_Gift>();
    EXPECT_TRUE(IsOpen<Page_Gift>());
}

using PageUtilitiesTest = WidgetTest;

TEST_F(PageUtilitiesTest, WhatWasGreyedTwiceRecovers) {
    InstallContent();
    const auto image = Make<Image>("Image");
    const auto figure = Make<SkeletonGraphic>("Figure");
    const auto plain = Make<OutText>("Plain"), glowing = Make<OutText>("Glowing");
    const auto outline = plain->Owner().Add<OutlineEx>();
    const auto glow = std::make_shared<Material>();
    image->SetMaterial(glow);
    glowing->SetMaterial(glow);
    image->Owner().SetActive(false);

    UIGray::SetSceneObjectGraphicGray(canvas_);
    // The second call must not take the grey material for the original one, or recovery would
    // bring back grey.
    UIGray::SetSceneObjectGraphicGray(canvas_);
    for (const auto& graphic : canvas_->GetBelow<Graphic>()) EXPECT_TRUE(graphic->GetMaterial()->Get().grey);
    EXPECT_FALSE(outline->Enabled());

    UIGray::RecoverySceneObject(canvas_);
    EXPECT_TRUE(outline->Enabled());
    // Texts get back the material that they had, whether none or the glow. An image ends with none
    // even if it had one, and a skeleton gets the material of UIGray. The image is switched off
    // here, so hidden widgets are reached as well.
    EXPECT_EQ(plain->GetMaterial(), nullptr);
    EXPECT_EQ(glowing->GetMaterial(), glow);
    EXPECT_EQ(image->GetMaterial(), nullptr);
    EXPECT_EQ(figure->GetMaterial(), UIGray::GetSkegMat());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(PageUtilitiesTest, AnEffectFollowsItsPageAndFadesEachRendererInItsOwnColour) {
    const auto effect = Make<UIEffect>("Effect");
    const auto red = Make<SpriteRenderer>("Red"), white = Make<SpriteRenderer>("White");
    red->SetOrder(2);
    red->OwnMaterial().SetColor("_TintColor", {1, 0, 0, 1});
    // The empty entry in the middle must be skipped without stopping the ones after it.
    effect->rendererOrders = {RendererOrder(red), RendererOrder(), RendererOrder(white)};

    effect->FreshOrder(2000);
    // The order of the page is added to the renderer's own 2, not to the last result: 15000 + 2
    // rather than 17002.
    effect->FreshOrder(15000);
    EXPECT_EQ(red->Order(), 15002);
    effect->DoShaderAlpha(0, 0.2f, "_TintColor");
    player_.Wait(0.3);
    EXPECT_EQ(red->GetMaterial()->Get().tint, (Color{1, 0, 0, 0}));
    EXPECT_EQ(white->GetMaterial()->Get().tint, kWhite.WithAlpha(0));
}

TEST_F(PageUtilitiesTest, ParticlesAreOrderedInStepsAroundThePage) {
    canvas_->Get<Canvas>()->SetOrder(2000);
    const auto parent = Node::Create("Parent", canvas_);
    const auto low = Make<SpriteRenderer>("Low"), high = Make<SpriteRenderer>("High", {}, low->Owner());
    struct Case {
        int layer;
        Ref<Node> parent;
        int lowOrder;
    };
    // Layer 2 puts the lowest renderer at 2000 + 2 * 10 = 2020. Layer -1 puts the highest one just
    // below the page, at 1999, or just below the parent at 2090, so at 2089. Layers 0 and -10
    // change nothing, and only the latter is logged. The distance of 2 between the renderers stays
    // throughout.
    for (const auto& [layer, above, lowOrder] :
         std::vector<Case>{{0, {}, 3}, {-10, {}, 3}, {2, {}, 2020}, {-1, {}, 1997}, {-1, parent, 2087}}) {
        low->SetOrder(3);
        high->SetOrder(5);
        UIManagerEx::setParticleOrder(layer, above, canvas_, low);
        EXPECT_EQ(std::pair(low->Order(), high->Order()), std::pair(lowOrder, lowOrder + 2)) << layer;
    }
    EXPECT_EQ(parent->Get<Canvas>()->Order(), 2090);
    EXPECT_EQ(high->Owner().Layer(), kUiLayer);
    EXPECT_EQ(TakeLog(), "error: 设置的特效层级<-9，不允许\n");
}

TEST_F(PageUtilitiesTest, ABackgroundCoversATablet) {
    Screen::Get().Resize(2000, 1500);
    const auto background = Make<UIBGFullScreen>("Background");
    player_.Frames(2);
    EXPECT_NEAR(background->Owner().Height(), canvas_->Height(), 0.1);
    // The screen is 4 to 3, so a picture that fills its height and keeps its own shape sticks out
    // at the sides.
    EXPECT_NEAR(background->Owner().Width() / background->Owner().Height(), 2342 / 1080., 1e-3);
}

TEST_F(PageUtilitiesTest, NobodyWaitsForAVideoThatIsMissing) {
    const auto video = Make<UIVideoPlayer>("Video");
    bool finished = false;
    video->MediaPlayer()->finished.Add([&] { finished = true; });
    // A missing file must still raise finished, or whoever waits for the end of the video would be
    // stuck. The log names the file.
    video->file = "video/intro.mp4";
    video->Play();
    player_.Frames(3);
    EXPECT_TRUE(finished);
    EXPECT_NE(TakeLog().find("video/intro.mp4"), std::string::npos);
}

} // namespace
} // namespace game
