/*
 * Plays the mailbox and the private letters as a player would, by tapping widgets found by name or
 * text, and checks what the pages show, which requests reached the server and what the server or
 * PrivateLetterManager holds afterwards. A test that needs other data edits the message stored in
 * OnServer() and then brings it to the client with Push or CutConnection. EnterCity has to come
 * first, since the mailbox is opened from the main city.
 */
#include "WalkTest.h"
#include "proto/letters.pb.h"
#include "server/Handler.h"
#include "server/services/Mailbox.h"
#include "social/Open.h"
#include "social/mail/Com_LetterReader.h"

namespace game {
namespace {

class MailWalk : public WalkTest {
protected:
    void OpenMailbox() {
        Tap("Page_MainCity/Tran_Mail");
        ExpectPage("Page_Mail");
    }
};

TEST_F(MailWalk, MailsAreReadAndClaimed) {
    EnterCity();
    OpenMailbox();
    TapRow("Tran_MailList", Saying("Welcome to the harbour"));
    EXPECT_TRUE(Received<pb::ReqMailRead>().empty());
    const int gold = server::Amount(OnServer(), pb::SPECIAL_GOLD);

    // The title must be shown as it stands, tags and placeholder included, since its row is looked
    // up by the raw text. Its arrival must not replace the mail that is open.
    server::SendMail(OnServer(), "<b>{0}@</b>", std::string(500, 'W'));
    Settle();
    EXPECT_EQ(TextOf("Txt_contentName"), "Welcome to the harbour");
    TapRow("Tran_MailList", Saying("<b>{0}@</b>"));
    EXPECT_EQ(Received<pb::ReqMailRead>().size(), 1u);
    EXPECT_FALSE(Sees("Btn_ReceiveAttenment"));

    // Claiming takes the gift but leaves the mails, so the count reads 2 of 100 although no mail
    // is open any more.
    Tap("Btn_ReceiveAll");
    ExpectPage("Page_TaskReward");
    EXPECT_EQ(server::Amount(OnServer(), pb::SPECIAL_GOLD), gold + 1000);
    EXPECT_EQ(TextOf("Txt_MailNum"), "2/100");
    EXPECT_TRUE(Sees("Tran_nocontent"));
    EXPECT_FALSE(Sees("Btn_ReceiveAll"));
}

TEST_F(MailWalk, ClaimAllSendsNothingWhenTheSumDoesNotFit) {
    EnterCity([](server::Player& player) {
        // Each mail carries two thirds of what still fits below the cap. With room for 90 each
        // brings 60: one fits, both (120) don't, and after Lunch the remaining 30 are too few for
        // Dinner.
        const int room = server::Setting("DEFAULT_PHYSICS_MAX_UP") - server::Amount(player, pb::SPECIAL_PHYSICAL);
        for (const auto* title : {"Lunch", "Dinner"})
            server::SendMail(player, title, "Enjoy", server::Currency(pb::SPECIAL_PHYSICAL, room * 2 / 3));
    });
    OpenMailbox();
    Tap("Btn_ReceiveAll");
    ExpectToast("PHYSICAL_MAX");
    EXPECT_TRUE(Received<pb::ReqReceiveMail>().empty());
    TapRow("Tran_MailList", Saying("Lunch"));
    Tap("Btn_ReceiveAttenment");
    EXPECT_EQ(Received<pb::ReqReceiveMail>().at(0).mail_ids_size(), 1);
    Dismiss("Page_TaskReward");
    TapRow("Tran_MailList", Saying("Dinner"));
    Tap("Btn_ReceiveAttenment");
    ExpectToast("PHYSICAL_MAX");
    // The count stays at 1 because the client turns Dinner down before a request is sent.
    EXPECT_EQ(Received<pb::ReqReceiveMail>().size(), 1u);
}

TEST_F(MailWalk, AnOpenMailboxShowsWhatAReconnectBrings) {
    EnterCity();
    OpenMailbox();
    TapRow("Tran_MailList", Saying("Welcome to the harbour"));
    OnServer().Get<pb::S2CNotifyMailInit>().clear_mails();
    CutConnection();
    EXPECT_EQ(TextOf("Page_Mail/Txt_MailNum"), "0/100");
    EXPECT_TRUE(Sees("Tran_nocontent"));
    EXPECT_FALSE(Sees("Img_MailNum"));
}

TEST_F(MailWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(30, [this] { OpenMailbox(); });
}

// A blank after a Latin letter or a comma stays ordinary, so a line can break there. A leading
// blank, or one after a Chinese character, becomes two no-break spaces: the 2 blanks of the second
// text turn into 4.
TEST(LetterText, OnlyBlanksAfterLatinWordsCanBreakALine) {
    EXPECT_EQ(LetterText("Dear {name}, hello", "A B"), "Dear A B, hello");
    EXPECT_EQ(LetterText(" 你 好", ""), "\u00A0\u00A0你\u00A0\u00A0好");
}

class LetterWalk : public WalkTest {
protected:
    void OpenLetters() {
        OpenPrivateLetters();
        ExpectPage("Page_PrivateLetter");
    }
    // Without a button the row itself is tapped, otherwise the named widget inside that row.
    void TapSeries(const std::string& title, std::string_view button = {}) {
        TapRow("Tran_SyllabusParent", Saying(title), button);
    }
    void NameTag(const std::string& name) {
        Type("Inp_Input", name);
        Tap("Tran_ChangeBtn");
    }
    // Looks the series up at each call, so a check sees the state after the latest step. Series 1
    // must exist, as the pointer is dereferenced unchecked.
    static const PrivateLetterData& Lantern() { return *PrivateLetterManager::Instance().GetSeries(1); }
};

TEST_F(LetterWalk, ALetterIsAnsweredAndItsAnswerBringsAGift) {
    EnterCity();
    OpenLetters();
    TapSeries("A Note in a Lantern");
    EXPECT_TRUE(Lantern().IsRead);
    Tap("Tran_SureBtn1");
    ExpectToast("ui_private_letter_reply_tips");
    Tap(Saying("Not yet."));
    Tap("Tran_SureBtn1");
    EXPECT_EQ(Lantern().Letters.size(), 2u);
    EXPECT_LT(server::Now() - Lantern().Time, server::kMinute) << "it has been written just now";
    TapSeries("A Note in a Lantern");
    EXPECT_TRUE(Sees(Saying("Not yet, but I will look for it tonight.")));

    // The follow-up letter with the gift joins the series when the page is opened again, so a tap
    // on the row alone would not show it.
    OpenLetters();
    TapSeries("A Note in a Lantern");
    EXPECT_TRUE(Sees("GO_Awardbg"));
    Drag("Tran_GridRoot", {200, 0});
    EXPECT_TRUE(Sees("Img_Readbg"));
    Drag("Tran_GridRoot", {200, 0});
    // There is no letter before the first, so this third drag changes nothing. Counting the
    // letters, the drags go 3, 2, 1, 1 and then back over 2 to 3, where the gift can be tapped.
    Drag("Tran_GridRoot", {200, 0});
    EXPECT_EQ(TextOf("Txt_Checked_Desc1"), "Not yet.");
    Drag("Tran_GridRoot", {-200, 0});
    Drag("Tran_GridRoot", {-200, 0});
    const int gems = server::Amount(OnServer(), pb::SPECIAL_DIAMOND);
    Tap("GO_Awardbg");
    EXPECT_EQ(server::Amount(OnServer(), pb::SPECIAL_DIAMOND), gems + 20);
}

TEST_F(LetterWalk, ASeriesStaysMarkedUntilItsAnswerIsShown) {
    constexpr int kRiddle = 3;
    const auto isRead = [] { return PrivateLetterManager::Instance().GetSeries(kRiddle)->IsRead; };
    EnterCity();
    auto& letters = OnServer().Get<pb::S2CNotifyPrivateLetterInit>();
    // Without series 1 and 4 the page opens with the riddle, so its reply can be tapped below
    // without choosing its row first.
    for (const int series : {1, 4})
        server::Erase(letters.mutable_series(), &pb::MsgPrivateLetterSeries::series_id, series);
    Push(letters);
    OpenLetters();
    Tap(Saying("The tide."));
    Tap("Tran_SureBtn1");
    EXPECT_FALSE(isRead()) << "the answer is there, but not shown yet";
    TapSeries("A Riddle in a Bottle");
    EXPECT_FALSE(isRead()) << "he has looked at his own reply";
    OpenLetters();
    TapSeries("A Riddle in a Bottle");
    EXPECT_TRUE(isRead());
}

TEST_F(LetterWalk, AnAnswerThatAReconnectShowsCanBeRead) {
    constexpr int kRiddle = 3;
    EnterCity();
    OpenLetters();
    TapSeries("A Riddle in a Bottle");
    Tap(Saying("The tide."));
    Tap("Tran_SureBtn1");
    // The page is not opened again here: the reconnect itself has to bring the answer into the
    // series.
    CutConnection();
    TapSeries("A Riddle in a Bottle");
    EXPECT_TRUE(Sees(Saying("Right! And here is what it brought in this morning.")));
    EXPECT_TRUE(PrivateLetterManager::Instance().GetSeries(kRiddle)->IsRead);
}

TEST_F(LetterWalk, AReplyIsChosenAnewForEachLetter) {
    EnterCity();
    OpenLetters();
    TapSeries("A Note in a Lantern");
    Tap(Saying("Every night."));
    TapSeries("A Riddle in a Bottle");
    Tap("Tran_SureBtn1");
    ExpectToast("ui_private_letter_reply_tips");
}

TEST_F(LetterWalk, TheLastUnreadLetterStaysInSightWhileItIsRead) {
    EnterCity();
    auto& letters = OnServer().Get<pb::S2CNotifyPrivateLetterInit>();
    for (const int series : {3, 4})
        server::Erase(letters.mutable_series(), &pb::MsgPrivateLetterSeries::series_id, series);
    Push(letters);
    OpenLetters();
    // From here on the count covers unread series only. Reading the lantern brings it to 0, yet
    // the letter being read must not vanish with it.
    Tap("Tran_SelectBg");
    TapSeries("A Note in a Lantern");
    EXPECT_EQ(TextOf("Txt_LetterNum"), "Letters: 0");
    EXPECT_TRUE(Sees(Saying("Every night.")));
}

TEST_F(LetterWalk, SeriesAreFiledUnderTags) {
    EnterCity();
    OpenLetters();
    Tap("Btn_AddTag");
    EXPECT_TRUE(Sees("Img_Adding"));
    NameTag("Lights");
    EXPECT_FALSE(Sees("Img_Adding"));
    // The second "Lights" is refused without a request and the input stays open, which is why
    // "Other" can be typed without another tap on the button.
    Tap("Btn_AddTag");
    NameTag("Lights");
    EXPECT_EQ(Received<pb::ReqAddPrivateLetterTag>().size(), 1u);
    ExpectToast("标签名已被使用，请输入其它的");
    NameTag("Other");
    // Names are cut after five letters: "Lights" has six and is shortened, "Other" just fits.
    EXPECT_EQ(TextsOf("Tran_Tags"), (std::vector<std::string>{"Light...", "Other"}));

    // The first round cancels and the second confirms. The check at the top of the second round
    // proves that the cancelled choice was dropped; the count under the tag proves that the
    // confirmed one was kept.
    for (const auto* ending : {"Tran_CancleBtn", "Tran_SureBtn"}) {
        EXPECT_EQ(Lantern().TagId, 0);
        Tap("Tran_EditorBtn");
        TapSeries("A Note in a Lantern", "Drop_Dropdown");
        Tap(Saying("Lights"));
        Tap(ending);
    }
    Tap(Saying("Light..."));
    EXPECT_EQ(TextOf("Txt_LetterNum"), "Letters: 1");

    Tap("Btn_EditTags");
    Tap(Saying("Light..."));
    NameTag("Lamps");
    EXPECT_EQ(PrivateLetterManager::Instance().TagOf(Lantern()).TagName, "Lamps");
    Tap("Btn_EditTags");
    TapRow("Scro_Rect", Saying("Lamps"), "Img_Close");
    Tap("Tran_ChangeBtn");
    EXPECT_EQ(TextOf("Txt_LetterNum"), "Letters: 3");
}

TEST_F(LetterWalk, APickedTagThatIsGoneIsNotSent) {
    EnterCity();
    OpenLetters();
    const auto deleteTag = [this] {
        TapRow("Scro_Rect", Saying("Lamps"), "Img_Close");
        Tap("Tran_ChangeBtn");
    };
    const auto loseTag = [this] {
        OnServer().Get<pb::S2CNotifyPrivateLetterInit>().clear_tags();
        CutConnection();
    };
    for (const Action& lose : {Action(deleteTag), Action(loseTag)}) {
        // The tag is made anew in each round because the round before has lost it.
        Tap("Btn_AddTag");
        NameTag("Lamps");
        Tap("Tran_EditorBtn");
        TapSeries("A Note in a Lantern", "Drop_Dropdown");
        Tap(Saying("Lamps"));
        lose();
        Tap("Tran_SureBtn");
        // Confirming still sends an update, but one without the lost tag.
        EXPECT_EQ(Received<pb::ReqUpdatePrivateLetterTag>().back().tag_size(), 0);
    }
}

TEST_F(LetterWalk, AllLettersAreShownWhenTheChosenTagIsGone) {
    EnterCity();
    OpenLetters();
    Tap("Btn_AddTag");
    NameTag("Lamps");
    TapRow("Scro_Rect", Saying("Lamps"));
    EXPECT_FALSE(Sees(Saying("A Note in a Lantern")));
    OnServer().Get<pb::S2CNotifyPrivateLetterInit>().clear_tags();
    CutConnection();
    EXPECT_TRUE(Sees(Saying("A Note in a Lantern")));
    EXPECT_TRUE(Sees("Img_AllSelected"));
}

TEST_F(LetterWalk, AHeadIsChosenAndASeriesWithAGiftAsksTwice) {
    EnterCity();
    OpenLetters();
    TapSeries("A Note in a Lantern", "Tran_ChangeIcon");
    Tap(player_.All("Tran_HeadList/Img_head").at(3));
    Tap("Tran_Sure");
    ExpectClosed("Page_ChangeLetterHead");
    EXPECT_NE(Lantern().HeadIconId, 0);

    Tap("Tran_ClearBtn");
    Tap("Btn_AddTag");
    ExpectToast("ui_private_Clean_Letter");
    TapSeries("Left on the Doorstep");
    Tap("Tran_QuitBtn"); // which keeps it
    Tap("Tran_ClearBtn");
    Tap("Tran_DeleteBtn");
    // Quitting has dropped the earlier choice, so there is nothing to delete.
    ExpectToast("ui_private_letter_delete_tips");
    TapSeries("Left on the Doorstep");
    Tap("Tran_DeleteBtn");
    Tap(SayingKey("ui_private_letter_delete"));
    // The first confirmation only leads to a second one; the request waits for that.
    EXPECT_TRUE(Received<pb::ReqDeletePrivateLetterSeries>().empty());
    Tap(SayingKey("ui_private_letter_sure"));
    EXPECT_EQ(TextOf("Txt_LetterNum"), "Letters: 2");
    EXPECT_TRUE(Sees("Tran_QuitBtn"));
}

TEST_F(LetterWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(50, [this] { OpenLetters(); });
}

} // namespace
} // namespace game
