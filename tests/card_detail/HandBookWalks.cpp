/*
 * Walks through the handbook from the main city: a test opens the hub, chooses a book, and looks
 * at what a newcomer or the veteran finds there. The books differ in what they keep, such as a
 * filter that stays or a record that is closed again, so several tests leave a page and come back.
 * The rounding of the collected share is checked on its own.
 */
#include "WalkTest.h"
#include "card_detail/handbook/Page_HandBookEquip.h"
#include "proto/handbook.pb.h"

namespace game {
namespace {

class HandBookWalk : public WalkTest {
protected:
    void OpenHub() {
        // The entry may be folded away. The tool button is tapped only then, since on a return to
        // the city the entry can still be in sight.
        if (!Sees("Page_MainCity/Tran_HandBook")) Tap("Page_MainCity/GO_FuncTool");
        Tap("Page_MainCity/Tran_HandBook");
    }
    // The account decides what is unlocked: by default it is the veteran, while "ann" starts with
    // empty books.
    void OpenBook(const std::string& book, const std::string& account = kVeteran) {
        EnterCity(account);
        OpenHub();
        Tap("Page_HandBookMain/" + book);
    }
};

TEST(CollectedPercent, RoundsHalvesToTheEvenNeighbour) {
    // 25 of 200 is 12.5 and becomes 12, while 27 of 200 is 13.5 and becomes 14. An empty
    // collection counts as 0 and is not divided.
    EXPECT_EQ(CollectedPercent(25, 200), 12);
    EXPECT_EQ(CollectedPercent(27, 200), 14);
    EXPECT_EQ(CollectedPercent(0, 0), 0);
}

TEST_F(HandBookWalk, ACollectionFillsWhileItIsShownAndIsRewardedOnce) {
    OpenBook("Tran_Equip", "ann");
    EXPECT_EQ(TextOf("Txt_Progress"), "0%");
    Tap("Tran_Grid/Equip");
    ExpectToast("UI_HANDBOOK_EQUIP_NO");
    // Too early for the reward, so this tap must not send a request.
    Tap("Img_AwardIcon");
    for (int piece = 5001; piece <= 5010; ++piece) Gm(fmt::format("item {} 1", piece));
    // The gifts open pages of their own above the book, which has gone on counting beneath them.
    // Ten pieces make half of it.
    pages_.CloseAllSuperPositionUI();
    EXPECT_EQ(TextOf("Txt_Progress"), "50%");
    Tap("Tran_Grid/Equip");
    Tap("Page_HandBookEquipTip");
    Tap("Img_AwardIcon");
    Dismiss("Page_TaskReward");
    EXPECT_TRUE(Sees("Tran_Reward"));
    Tap("Img_AwardIcon");
    // The award was tapped three times: before it was earned, when it was due, and after it was
    // taken. Only the second tap may reach the server.
    EXPECT_EQ(Received<pb::ReqReceiveHandBookEquipReward>().size(), 1u);
}

TEST_F(HandBookWalk, ALeaderHasAVoiceARecordAndStories) {
    OpenBook("Tran_Partner");
    Tap(SayingKey("ROLE_1"));
    Tap("Tran_Tabs/Tab1");
    player_.Tap(SayingKey("UNIT_VOICE_GREETING"));
    // Started while the first voice is still playing. It takes over, so only one line is marked as
    // in use.
    player_.Tap(SayingKey("UNIT_VOICE_CHEER"));
    EXPECT_EQ(Count("Img_InUse"), 1);
    player_.WaitUntilGone("Img_InUse");
    Tap("Tran_Tabs/Tab2");
    Tap("Com_HandBook_UnitInfo_Record");
    EXPECT_TRUE(Sees(SayingKey("UNIT_RECORD_3_DESC")));
    Tap("Tran_Experience");
    ExpectPage("Page_Story");
    Tap("Page_Story/Tran_back");
    EXPECT_TRUE(Sees(SayingKey("UNIT_RECORD_3_DESC"))) << "the tab and the record are as the player has left them";
    Tap("Page_HandBook_UnitInfo/Tran_back");
    // Coming back from a story keeps tab and record, but closing the page and opening it again
    // starts from the photo with the records closed.
    Tap(SayingKey("ROLE_1"));
    EXPECT_TRUE(Sees("Page_HandBook_UnitInfo/Img_Photo"));
    Tap("Tran_Tabs/Tab2");
    EXPECT_FALSE(Sees(SayingKey("UNIT_RECORD_3_DESC")));
}

TEST_F(HandBookWalk, ANewcomerSeesWhatIsLockedAndTheFilterStays) {
    OpenBook("Tran_Partner", "ann");
    Tap(SayingKey("ROLE_2"));
    ExpectToast("UI_HANDBOOK_PARTNER_NO_ROLE");
    Tap("Tran_Toggle/Tab1");
    Tap("Tran_Filter/Tran_Menu");
    Tap(Saying("Rare"));
    Tap("Tran_Filter/Tran_Mask");
    Tap("Page_HandBookPartner/Tran_back");
    // The book is opened a second time and still shows only the four cards that match the filter.
    Tap("Tran_Partner");
    EXPECT_EQ(Count("Com_HandBookPartner_Card"), 4);
    Tap(SayingKey("CARD_1009"));
    EXPECT_EQ(TextOf("txtContent"), "???");
    Tap("Tran_Tabs/Tab1");
    Tap("Com_HandBook_UnitInfo_Voice");
    // A locked voice is not played. The tap shows the condition for unlocking it instead.
    EXPECT_EQ(Count("Img_InUse"), 0);
    EXPECT_TRUE(TextOf("Txt_LockCondition").starts_with("Meet "));
}

TEST_F(HandBookWalk, CreaturesAndSightsAreShown) {
    OpenBook("Tran_Species");
    Tap(SayingKey("ENEMY_2001"));
    EXPECT_TRUE(Sees("Page_HandBookSpeciesTip/SkeG_Card"));
    Tap("Page_HandBookSpeciesTip/GO_Close");
    Tap("Page_HandBookSpecies/Tran_back");
    Tap("Tran_Travel");
    Tap(SayingKey("TRAVEL_1"));
    Tap("Page_HandBookTravelTip/Tran_back");
    Tap("Tran_Toggle/Tab1");
    Tap(SayingKey("TRAVEL_11"));
    // The sight is a stage loaded outside the page, so it has to be gone again once the page is
    // closed.
    EXPECT_EQ(Thing("HandBookSceneLoader/Stage_Meadow").Find().size(), 1u);
    Tap("Page_HandBookTravelTip/Tran_back");
    EXPECT_TRUE(Thing("Stage_Meadow").Find().empty());
}

TEST_F(HandBookWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    // Starts from the hub and not from a single book, so the walk can wander into all of them.
    Roam(80, [this] { OpenHub(); });
}

} // namespace
} // namespace game
