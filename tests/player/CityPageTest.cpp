/*
 * Plays the city page as a player would: it logs in, taps, drags and waits, then reads the scene,
 * the managers and the requests that the server received. Many tests begin with Arrive, which lets
 * the entry run out; two about the popups of the day enter the game without it. Where play alone
 * would not bring about an event, a test pushes a message from the server or posts the
 * notification itself. The last fixture repeats the walk on a 4:3 screen.
 */
#include "TouchFigure.h"
#include "WalkTest.h"
#include "activities/model/ActivityLimitGiftManager.h"
#include "activities/model/WeeklyCardManager.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "common/model/CommonRewardManager.h"
#include "common/model/PlayerGuideManager.h"
#include "common/widgets/Com_Lithography.h"
#include "engine/draw/Screen.h"
#include "engine/ui/RawImage.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"
#include "player/Open.h"
#include "player/city/AdvertManager.h"
#include "player/city/CVController.h"
#include "player/city/CityPopups.h"
#include "player/city/Page_Advertment.h"
#include "player/model/NewPlayerBookManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/marquee.pb.h"
#include "ui/figures/StoryShake.h"
#include "ui/figures/TouchableFigure.h"

namespace game {
namespace {

class CityWalk : public WalkTest {
protected:
    // The page can't be used before the entry has run, and 4.5 seconds are enough for that.
    void Arrive(const std::string& account = kVeteran) {
        EnterCity(account);
        Wait(4.5);
    }
    void Touch(const char* part) {
        TouchFigure(player_, part);
        Settle();
    }
    /// Counted from the first advert.
    int LitDot() {
        // The dots come last advert first, so the place is counted from the end: of three dots
        // with the last one lit, 3 - 2 - 1 gives 0, the first advert. With no dot lit the result
        // is -1, which matches no advert.
        const auto dots = player_.All("Tran_AdertPoint/Com_AdertPoint");
        const auto lit =
            std::ranges::find_if(dots, [](const auto& dot) { return dot->Find("Img_PointFull")->Active(); });
        return static_cast<int>(dots.end() - lit) - 1;
    }
};

TEST_F(CityWalk, TheAssistantHandsOverTheStaminaAndThenChats) {
    Screen::Get().Resize(1171, 540); // a narrower one doesn't show the provisions
    Arrive();
    const int before = PlayerDataManager::Instance().CurPhysical();
    ASSERT_TRUE(Sees("GO_Reward"));
    Touch("Area_Belly");
    EXPECT_EQ(PlayerDataManager::Instance().CurPhysical(), before + 30);
    EXPECT_FALSE(Sees("GO_Reward"));
    Dismiss("Page_TaskReward");
    Wait(2);
    Touch("Area_Belly");
    Wait(2);
    EXPECT_EQ(TextOf("Txt_phrase"), "I'm deeper than I look.");
    // The second touch only made her chat: there is still the one request from the first.
    EXPECT_EQ(Received<pb::ReqReceivePhysicalReward>().size(), 1u);
    Wait(6);
    Tap("provisions");
    ExpectToast("HAVE_NONE_REWARD");
    EXPECT_FALSE(Sees("Tran_Phrase"));
}

TEST_F(CityWalk, TheAssistantThanksInTheMiddleOfAnyLineButThanks) {
    Arrive();
    Tap("GO_Reward");
    Dismiss("Page_TaskReward");
    const auto figure = player_.WaitFor("Page_MainCity/SkeG_Role")->Get<TouchableFigure>();
    const auto& phrases = DialogueCSVData::Instance();
    const auto* thanks = phrases.randPhrase(DialogType::GIFT_LIKE, pb::UNIT_TYPE_CARD, figure->mAsset->ID);
    // A gift line that is already running counts as thanks and goes on, while a line of another
    // occasion is cut short for the thanks. The flag and the notification are set by hand, so the
    // reward turns up exactly while the figure is speaking.
    for (const auto occasion : {DialogType::GIFT_LIKE, DialogType::HEAD}) {
        Wait(6);
        const auto* line = phrases.randPhrase(occasion, pb::UNIT_TYPE_CARD, 1001);
        figure->Say(*line);
        ASSERT_TRUE(figure->Playing());
        PlayerDataManager::Instance().PhysicalReward = true;
        EventManager::Instance().PostNotification(SharedEventMsg::HasPhyscialReward);
        EXPECT_EQ(figure->Playing(), occasion == DialogType::GIFT_LIKE ? line : thanks);
    }
    Wait(2);
    EXPECT_TRUE(Sees(SayingKey("PHRASE_1017_GIFT_LIKE")));
}

TEST_F(CityWalk, AStillAssistantSpeaksTooAndDoesNotClaimByItself) {
    Arrive();
    MiscUtil::SetInt(SharedGlobalConstants::SETTING_LIVE2D, 0);
    ReturnToCity();
    // Before the tap of each round the server has seen only the claims of earlier rounds, 0 and
    // then 1. So the still figure speaks when the stamina comes, but only the tap on the reward
    // claims it.
    for (size_t gifts = 0; gifts < 2; ++gifts) {
        Wait(6);
        Gm("lunch");
        EXPECT_TRUE(Sees("Tran_Phrase"));
        EXPECT_EQ(Received<pb::ReqReceivePhysicalReward>().size(), gifts);
        Tap("GO_Reward");
        Dismiss("Page_TaskReward");
    }
    TouchFigure(player_, "Up");
    player_.WaitForText("Txt_phrase", "Seaweed. It comes into fashion now and then.");
}

TEST_F(CityWalk, TheTimeUntilTheNextStaminaLiesOverTheOffers) {
    Arrive();
    Tap("Tran_Strength");
    Wait(2);
    EXPECT_TRUE(Sees("Txt_PhysicaTime"));
    EXPECT_GT(player_.WaitFor("Page_MainCity/Tran_Top")->SiblingIndex(),
              player_.WaitFor("Page_MainCity/Offers")->SiblingIndex());
}

TEST_F(CityWalk, TheToolListIgnoresTapsWhileItSlidesAndStaysOpenForTheTutorial) {
    Arrive("ann");
    const auto listX = [] { return FindActive("Tran_HideList")->AnchoredPosition().x; };
    EXPECT_LT(listX(), -600);
    // This tap goes straight to the player, without the settling of the fixture's Tap, so the next
    // one falls into the slide. Were the second tap heard, the list would slide back out and not
    // rest at 0.
    player_.Tap("GO_FuncTool");
    Tap("GO_FuncTool");
    Wait(1);
    EXPECT_EQ(listX(), 0);
    EXPECT_TRUE(Sees("Txt_AnnounceLock"));
    PlayerGuideManager::Instance().OpenToolFlag = true;
    Tap("GO_FuncTool");
    EXPECT_EQ(listX(), 0);
}

TEST_F(CityWalk, TheAdvertsRotateAndFollowSwipes) {
    Arrive();
    // With at least three adverts the last one can't be mistaken for the second. A swipe to the
    // right from advert 0 wraps round to count - 1, which is 2 of 3, and the next turn by itself
    // leads back to 0.
    const int count = static_cast<int>(AdvertManager::GetAdverts().size());
    ASSERT_GE(count, 3);
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_CARD_POOL_CHANGE);
    EXPECT_EQ(LitDot(), 0);
    player_.Drag("Com_Advert/Raw_bg", {80, 0});
    player_.Wait(1.2);
    EXPECT_EQ(LitDot(), count - 1);
    player_.Wait(4);
    EXPECT_EQ(LitDot(), 0);

    // A change in the middle of a slide leaves the first advert at rest.
    player_.WaitUntil("a slide", [&] { return Count("Com_Advert") == 2; });
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_CARD_POOL_CHANGE);
    player_.Wait(1.5);
    EXPECT_EQ(LitDot(), 0);
    EXPECT_EQ(FindActive("Tran_AdertList")->AnchoredPosition().x, 0);
}

TEST_F(CityWalk, ThePopupsOfTheDayComeOneByOneHoweverTheyAreClosed) {
    const auto closeAll = [this] {
        CityPopups::Instance().QueueAll();
        std::vector<std::string> seen;
        // The bound of ten ends the loop even if the popups kept coming or one refused to close;
        // the comparison of the names then fails instead of the test hanging.
        while (pages_.GetTopUI()->Type().Name() != "Page_MainCity" && seen.size() < 10) {
            // The calendar hands over a reward as it opens.
            if (!IsOpen("Page_TaskReward")) seen.push_back(pages_.GetTopUI()->Type().Name());
            Wait(1);
            pages_.GetTopUI()->Close();
            Settle();
        }
        return seen;
    };
    EnterGame();
    const auto seen = closeAll();
    EXPECT_EQ(seen, (Strings{"Page_WeeklyCard", "Page_ActivityLimitGift", "Page_MonthSign", "Page_Advertment1"}));
    EXPECT_TRUE(closeAll().empty());

    // The next log-in begins with new models.
    WeeklyCardManager::Instance().Enter = ActivityLimitGiftManager::Instance().Enter = false;
    // Only these two depend on the flags that were just cleared. The calendar and the advert have
    // been seen today and stay away, although everything is queued again.
    EXPECT_EQ(closeAll(), (Strings{"Page_WeeklyCard", "Page_ActivityLimitGift"}));
}

TEST_F(CityWalk, TheNextPopupWaitsWhileARewardStillRises) {
    EnterGame();
    CityPopups::Instance().QueueAll();
    ExpectPage("Page_WeeklyCard");
    RewardTipsManager::Instance().tips({pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 1});
    player_.Tap("Page_WeeklyCard/GO_Close");
    player_.Frames(2);
    EXPECT_TRUE(IsOpen("Page_RewardTips"));
    ExpectPage("Page_ActivityLimitGift");
}

TEST_F(CityWalk, ATapThatWasMeantForTheCityDoesNotCloseAPopup) {
    Arrive();
    CityPopups::Instance().muted = false;
    CityPopups::Instance().QueueAll();
    player_.Frames();
    // The finger goes down a frame after the queueing and comes up a frame later. The popup must
    // not take such a press as a tap on its surroundings, so it has to be open still after a
    // second.
    player_.Down(Vec2{20, 20});
    player_.Frames();
    player_.Up();
    Wait(1);
    EXPECT_TRUE(IsOpen("Page_WeeklyCard"));
}

TEST_F(CityWalk, TheSecondStyleOfThePoolAdvertLeadsToTheDraw) {
    Arrive();
    const auto pool = CardManager::Instance().FindActivityAdvertPool();
    ASSERT_TRUE(pool);
    const auto* row = SummonCSVData::Instance().getInfoByID(pool->PoolId);
    pages_.OpenUI<Page_Advertment2>([row](auto& page) { page.InitData(*row); });
    Settle();
    Tap("Page_Advertment2/GO_Jump");
    ExpectPage("Page_ExtractCard");
}

TEST_F(CityWalk, TheServerIsAskedForADayOfTheBookThatHasCome) {
    Arrive("ann");
    auto& book = OnServer().Get<pb::S2CNotifyNewPlayerBookInit>();
    const auto locked = std::ranges::find_if(*book.mutable_taps(), [](const auto& tab) { return tab.open_time() > 0; });
    ASSERT_NE(locked, book.mutable_taps()->end());
    const int day = locked->tap_id();
    // An opening time of 1 is long past, so the pushed book turns this locked day into one whose
    // time has come. The client then has to ask the server exactly once.
    locked->set_open_time(1);
    Push(book);
    Wait(3);
    EXPECT_TRUE(NewPlayerBookManager::Instance().GetTap(day)->IsOpen());
    EXPECT_EQ(Received<pb::ReqNewPlayerBookTapCheck>().size(), 1u);
}

TEST_F(CityWalk, AnnouncementsScrollOneAfterAnotherAndTheBandCloses) {
    Arrive();
    pb::S2CNotifyMarquee push;
    for (const auto* text : {"<b>First {0}", "Second"}) {
        auto& marquee = *push.add_marquees();
        // The new entry is already counted here, so the two get the uids 11 and 12.
        marquee.set_uid(10 + push.marquees_size()), marquee.set_type(pb::MARQUEE_DEFAULT), marquee.set_content(text);
    }
    server_.Game().Push(push);
    player_.Wait(4.8);
    EXPECT_EQ(FindActive("Page_Marquue")->FindBelow("Txt_content")->Get<Text>()->GetText(), "<b>First {0}");
    player_.Wait(4.8);
    EXPECT_EQ(FindActive("Page_Marquue")->FindBelow("Txt_content")->Get<Text>()->GetText(), "Second");
    player_.Wait(0.8);
    EXPECT_FALSE(IsOpen("Page_Marquue"));
}

TEST_F(CityWalk, TheNewsCoverNothingOfTheCityAndTheMaps) {
    Arrive();
    pb::S2CNotifyMarquee push;
    push.add_marquees()->set_type(pb::MARQUEE_DEFAULT);
    push.mutable_marquees(0)->set_content("The Lantern Fair is open! Visit the tent on the quay.");
    const auto covers = [this](const char* widget) {
        const auto news = player_.WaitFor("Page_Marquue/Img_bg")->WorldCorners();
        const auto other = player_.WaitFor(widget)->WorldCorners();
        // Two rectangles overlap when each begins before the other ends, both across and upwards.
        // Corner 0 is taken as the lower end and corner 2 as the upper; edges that merely touch
        // don't count as covering.
        return news[0].x < other[2].x && other[0].x < news[2].x && news[0].y < other[2].y && other[0].y < news[2].y;
    };
    const std::pair<pb::ModelType, const char*> kBesides[]{{pb::MODEL_TYPE_DEFAULT, "Tran_FirstRecharge"},
                                                           {pb::MODEL_TYPE_DEFAULT, "Tran_NameSeting"},
                                                           {pb::SAND_TABLE_MODEL, "Img_CurrChapter"},
                                                           {pb::FLOAT_ISLAND, "GO_RefreshTime"}};
    for (const auto& [page, widget] : kBesides) {
        JumpTo(page);
        Settle();
        server_.Game().Push(push);
        player_.Wait(2);
        EXPECT_FALSE(covers(widget)) << widget;
        // The band must have gone before the next round pushes the same news on another page.
        player_.Wait(20);
    }
}

TEST_F(CityWalk, ANewLevelIsAnnouncedWithWhatItOpens) {
    Arrive("ann");
    Gm("level 3");
    ExpectPage("Page_PlayerLevelUp");
    EXPECT_EQ(TextOf("Txt_LvUpVal"), "LV.3");
    EXPECT_EQ(TextOf("Txt_PhysicalLimit1"), "64");
    EXPECT_TRUE(Sees("Tran_FuncUnlock"));
    EXPECT_EQ(TextOf("Txt_PlayerLv"), "Lv.3");
    Tap("Page_PlayerLevelUp");
    // Level 5 gets its own page, closed here, so that the page checked below speaks for level 6
    // alone.
    Gm("level 5");
    Tap("Page_PlayerLevelUp");
    Gm("level 6");
    ExpectPage("Page_PlayerLevelUp");
    EXPECT_FALSE(Sees("Tran_FuncUnlock"));
}

TEST_F(CityWalk, ADragMovesTheArtAndATapClosesIt) {
    Arrive();
    OpenRoleArt(1);
    Settle();
    Drag("Page_Lithography/Raw_bg", {100, 0});
    EXPECT_GT(FindActive("Tran_Content")->AnchoredPosition().x, 0);
    Tap("Page_Lithography/Raw_bg");
    ExpectClosed("Page_Lithography");
    OpenDrawnCardArt(1017);
    Settle();
    EXPECT_TRUE(Sees("Img_Lithography"));
    EXPECT_EQ(FindActive("Tran_Content")->AnchoredPosition().x, 0);
}

TEST_F(CityWalk, PagesShareOneViewerUntilTheLastOfThemIsGone) {
    Arrive();
    OpenRoleArt(1);
    const auto city = pages_.GetContextByName("Page_MainCity")->page, art = pages_.GetTopUI();
    Com_Lithography::Handle first(city.Get()), second(art.Get());
    const IAssetInfo role = *RoleCSVData::Instance().getInfoByID(1);
    first.Fresh(city, role, {});
    second.Fresh(art, role, {});
    const auto viewer = first.Viewer();
    ASSERT_TRUE(viewer && viewer == second.Viewer());
    art->Close();
    // Both pages ask again after one of them was closed. The closed page asks last and must still
    // not get the viewer, which has to hang below the city.
    first.Fresh(city, role, {});
    second.Fresh(art, role, {});
    EXPECT_EQ(viewer->Owner().Parent().Get(), &city->Owner()) << "a closed page can't take it";

    // Both handles stay in scope to the end of the test, so it is the end of a page's life that
    // gives up its share. The viewer survives the first of the two and goes with the second.
    art->WhileAlive().End();
    player_.Frames();
    EXPECT_TRUE(viewer);
    city->WhileAlive().End();
    player_.Frames();
    EXPECT_FALSE(viewer);
}

TEST_F(CityWalk, AVoiceNeverRepeatsItsLineAndWaitsForItsEnd) {
    Arrive();
    const auto voice = Node::Create("Speaker")->Add<CVController>();
    for (int line = 0, last = 0; line < 7; ++line) {
        voice->Play();
        // The exchange hands back the line of the round before and keeps the new one in last. In
        // the first round it is compared with 0. The second Play comes while the voice is still
        // speaking and must change nothing; the three seconds at the end let the line run out.
        EXPECT_NE(std::exchange(last, voice->LastLine()), voice->LastLine());
        voice->Play();
        EXPECT_EQ(voice->LastLine(), last);
        player_.Wait(3);
    }
}

TEST_F(CityWalk, ShakesInARowEndWhereTheyBegan) {
    Arrive();
    const auto shake = Node::Create("Ground")->Add<StoryShake>();
    const Vec3 rest{1, 2, 0};
    shake->Owner().SetLocalPosition(rest);
    std::optional<Vec3> atTheEnd;
    shake->Shake();
    player_.Frames(5);
    EXPECT_NE(shake->Owner().LocalPosition(), rest);
    // The second shake begins while the first has the node out of place. If it took that place for
    // its start, it would end there and not at rest. An end that was never called leaves the
    // optional empty, which fails the comparison too.
    shake->Shake([&] { atTheEnd = shake->Owner().LocalPosition(); });
    player_.Wait(2);
    EXPECT_EQ(atTheEnd, rest);
}

TEST_F(CityWalk, TheRestlessPlayerFindsNothing) {
    Arrive();
    Roam(60);
}

class SquareCityWalk : public WalkTest {
protected:
    SquareCityWalk() : WalkTest({.screenWidth = 960, .screenHeight = 720, .draw = false}) {}
};

TEST_F(SquareCityWalk, AllBuildingsCanBeTapped) {
    EnterCity("ann");
    Wait(4.5);
    for (const auto* building : {"dormitoryimg", "guildimg", "activityimg"}) {
        Tap(building);
        Wait(2); // a map opens behind a wipe
        // A locked building answers with a toast and an open one leads away from the city, so
        // either proves that the tap arrived.
        EXPECT_TRUE(!TakeToasts().empty() || !IsOpen("Page_MainCity")) << building;
    }
}

TEST_F(SquareCityWalk, TheAssistantLeavesTheSignOfTheDormitoryFree) {
    EnterCity("ann");
    Wait(4.5);
    // The figure is drawn by the camera of the pages and the sign by that of the scene, so their
    // heights can only be compared as points on the screen.
    const Vec3 feet = Thing("Assistant/SkeG_Role").Find().at(0)->Position();
    const Vec3 sign = Thing("dormitoryimg/dormitoryname").Find().at(0)->Position();
    EXPECT_GT(pages_.UICamera()->WorldToScreen(feet).y, Camera::Main()->WorldToScreen(sign).y);
}

} // namespace
} // namespace game
