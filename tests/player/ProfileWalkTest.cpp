/*
 * Plays the pages around the player's profile against the test server, from names, sign-in and
 * gift codes to settings, purchases and the new player book. A test prepares the server's player
 * through EnterCity or OnServer, opens a page, acts on widgets by name and then compares texts,
 * toasts, the client's managers and the requests the server received. Client and server keep
 * separate state, so a change made on the server needs a message or a new login to reach the
 * client.
 */
#include "WalkTest.h"
#include "common/Open.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/device/Device.h"
#include "engine/ui/InputField.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/util/PlayerPreferences.h"
#include "player/Open.h"
#include "player/model/MonthSignManager.h"
#include "player/model/NewPlayerBookManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/assist.pb.h"
#include "proto/dormitory.pb.h"
#include "proto/month_sign.pb.h"
#include "proto/new_player_book.pb.h"
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "server/services/Mailbox.h"

namespace game {
namespace {

class ProfileWalk : public WalkTest {
protected:
    static PlayerDataManager& Me() { return PlayerDataManager::Instance(); }
    static int Gems() { return Me().GetSpecail(pb::SPECIAL_DIAMOND); }
    static PlayerChange With(pb::SpecialID currency, int amount) {
        // Captures by value, because both arguments are gone by the time EnterCity applies the
        // change to the server's player.
        return [=](server::Player& player) { server::SetAmount(player, currency, amount); };
    }

    void Open(void (*open)()) {
        open();
        Settle();
    }
    void OpenSettings() {
        Open(OpenProfile);
        Tap("Btn_Setting");
    }
    /// A widget in one of the rows of the volumes, which have the same names.
    Ref<Node> InSoundRow(size_t row, const char* name) { return player_.All(name).at(row); }
};

TEST_F(ProfileWalk, AnOpenPageShowsWhatAReconnectHasBrought) {
    EnterCity();
    Open(OpenProfile);
    // Changes the server's record without telling the client; the name can reach the open page
    // only with the data sent after the reconnect.
    OnServer().Get<pb::S2CNotifyPlayerInit>().set_nick_name("Lamplighter");
    CutConnection();
    EXPECT_EQ(TextOf("Page_User/Txt_Name"), "Lamplighter");
}

TEST_F(ProfileWalk, CardsThatAreOnlyMaterialDontCountAsCollected) {
    EnterCity();
    Open(OpenProfile);
    EXPECT_TRUE(Sees(Saying("18/20")));
}

TEST_F(ProfileWalk, ANewDayBringsItsGiftToAnOpenCalendar) {
    // Today's reward counts as taken, so opening the calendar brings no gift of its own. Setting
    // the server's day counter back by one day then makes the present a new day, and the toast can
    // only come from that.
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifhMonthSignInit>().set_rewarded(true); });
    Open(OpenMonthSign);
    TakeToasts();
    OnServer().Counter("day") -= server::kDay;
    Settle();
    ExpectToast("MONTH_SIGH_SUCCESS");
}

TEST_F(ProfileWalk, APlayerSignsInBuysStaminaChangesNameAndHeadTurnsTheMusicDownAndLogsOut) {
    EnterCity();
    Tap("Page_MainCity/Tran_MonthSign");
    ExpectToast("MONTH_SIGH_SUCCESS");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(Count("Img_Stamp"), 4);
    Tap("Page_MonthSign/Btn_Close");

    const int stamina = Me().CurPhysical(), stones = Me().GetPhyscialStoneNum();
    Tap("Page_MainCity/Tran_StrengthenAdd");
    EXPECT_TRUE(Sees("Tran_Free"));
    Tap("Tran_Buy");
    ExpectToast("BUY_SUCCESS");
    EXPECT_EQ(TextOf("Txt_owen"), std::to_string(stones + 1));
    EXPECT_EQ(TextOf("Txt_saleprice"), "30");
    Tap("Tran_Use");
    EXPECT_EQ(Me().CurPhysical(), stamina + 60);
    // The reward page may or may not come up here, so it is dismissed only if it is open, before
    // the tap on the close button.
    if (IsOpen("Page_TaskReward")) Dismiss("Page_TaskReward");
    Tap("Tran_CloseBtn");

    server::SetAmount(OnServer(), pb::SPECIAL_DIAMOND, 0); // the first new name is free
    Tap("Page_MainCity/Tran_NameSeting");
    Tap("Btn_EditName");
    Type("Inp_Name", "Lamplighter");
    Tap("Page_EditPlayerName/Btn_Sure");
    Tap(SayingKey("UI_OK"));
    EXPECT_EQ(TextOf("Page_User/Txt_Name"), "Lamplighter");
    EXPECT_FALSE(Sees("Img_RenameRed"));
    Tap("Btn_Head");
    Tap(player_.All("Com_UserHead").at(2));
    Tap("Page_UserHead/Btn_Sure");
    Tap("Page_UserHead/Btn_Close");

    Tap("Btn_Setting");
    Drag(InSoundRow(0, "Sli_Volume"), {-60, 0});
    const float music = GameAudioMgr::Instance().GameBGSoundValue;
    EXPECT_GT(music, 0);
    EXPECT_LT(music, 0.6f);
    Tap("Page_Setting/Btn_LogOut");
    ExpectPage("Page_Login");

    EnterCity();
    // The second login shows what outlasts a logout: name and head come back from the server, the
    // volume from the stored preferences.
    EXPECT_EQ(Me().PlayerName, "Lamplighter");
    EXPECT_EQ(Me().PortraitId, Me().HeadPortraits.at(2));
    EXPECT_EQ(MiscUtil::GetFloat("SETTING_GAME_MUSIC"), music);
    Tap("Page_MainCity/Tran_MonthSign");
    // The calendar was opened in both sessions but one request went out, so a day already signed
    // is not claimed twice.
    EXPECT_EQ(Received<pb::ReqMonthSign>().size(), 1u);
}

TEST_F(ProfileWalk, ARefusedSignInIsTriedAgainAtTheNextOpening) {
    EnterCity();
    Refuse<pb::ReqMonthSign>(pb::ResMonthSign::BACKPACK_NOT_ENOUGH);
    Open(OpenMonthSign);
    ExpectToast("BACKPACK_NOT_ENOUGH");
    // One stamp fewer than the 4 after a successful sign-in. The refusal holds for one request, so
    // the second opening gets the reward.
    EXPECT_EQ(Count("Img_Stamp"), 3);
    Tap("Page_MonthSign/Btn_Close");
    Open(OpenMonthSign);
    EXPECT_TRUE(MonthSignManager::Instance().Reward);
}

TEST_F(ProfileWalk, TheRewardOfADayTellsWhereElseItIsFound) {
    EnterCity();
    Tap("Page_MainCity/Tran_MonthSign");
    Dismiss("Page_TaskReward");
    Tap(player_.All("Img_Stamp").front());
    Tap("Page_ItemTips/Tran_GoFrom");
    EXPECT_TRUE(Sees("Tran_GoList"));
}

TEST_F(ProfileWalk, ALaterNameCostsGemsAndMustPassTheChecks) {
    EnterCity([](server::Player& player) {
        // Without the free rename a name costs 100 gems: 150 leave 50 after the first accepted
        // one, too few for another. The refused names before it cost nothing.
        server::Profile(player).set_free_rename(false);
        server::SetAmount(player, pb::SPECIAL_DIAMOND, 150);
    });
    Open(OpenProfile);
    const std::pair<const char*, const char*> refused[] = {{"", "ui_base_checkStrIsNullOrEmpty"},
                                                           {"a b", "ui_base_input_incorrect"},
                                                           {"MODERATOR", "ui_base_input_incorrect"},
                                                           {"Veteran", "UI_Name_Repeat"}};
    Tap("Btn_EditName");
    for (const auto& [name, toast] : refused) {
        Type("Inp_Name", name);
        Tap("Page_EditPlayerName/Btn_Sure");
        ExpectToast(toast);
    }
    Type("Inp_Name", "Wick");
    Tap("Page_EditPlayerName/Btn_Sure");
    EXPECT_EQ(Gems(), 50);
    Tap("Btn_EditName");
    Tap("Page_EditPlayerName/Btn_Sure");
    ExpectToast("DIAMOND_NOT_ENOUGH");
}

TEST_F(ProfileWalk, SignatureSexFrameAndIdAreAtHand) {
    EnterCity();
    Open(OpenProfile);
    Tap("Btn_EditSign");
    // Tags, a placeholder and an ampersand must come back exactly as typed, neither rendered,
    // formatted nor escaped.
    Type("Inp_Sign", "<b>{0}</b> & more");
    Tap("Page_EditSign/Btn_Sure");
    EXPECT_EQ(TextOf("Txt_Sign"), "<b>{0}</b> & more");

    Tap("Btn_Man");
    // The second tap repeats the choice already made and must not send another request.
    Tap("Btn_Man");
    EXPECT_TRUE(Sees("Img_ManMark") && !Sees("Img_WomanMark"));
    EXPECT_EQ(Received<pb::ReqModifySex>().size(), 1u);
    Tap("Btn_Copy");
    EXPECT_EQ(Device::Get().Clipboard(), std::to_string(Me().PlayerId));

    Tap("Btn_Head");
    Tap(player_.All("Com_UserHead").at(1));
    // Leaves the heads without confirming, so the button below applies the frame alone.
    Tap("Page_UserHead/Tab1");
    Tap(player_.All("Com_UserHead").at(1));
    Tap("Page_UserHead/Btn_Sure");
    EXPECT_EQ(Me().HeadFrame, 2);
    EXPECT_EQ(Me().PortraitId, 1) << "a pick that was not confirmed is dropped";
}

TEST_F(ProfileWalk, WhoseLentCardIsGoneCanLendOthers) {
    // Puts an id into the lent list for which the player has no card; the page must still let
    // another be chosen and saved.
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifyAssistFightInit>().add_card_uid(987654); });
    Open(OpenAssistCards);
    Tap(player_.WaitFor("Page_SetAssistFight/Tran_Group")->Child(0));
    Tap("GO_Save");
    ExpectToast("ui_setAssistFight_success");
}

TEST_F(ProfileWalk, AGiftCodeIsGoodOnce) {
    EnterCity();
    Open(OpenProfile);
    Tap("Btn_ActiveCode");
    const int mails = server::Mailbox(OnServer()).mails_size();
    const auto redeem = [this](const char* code) {
        Type("Inp_Code", code);
        Tap("Page_ActiveCode/Btn_Sure");
    };
    redeem("0");
    EXPECT_TRUE(Received<pb::ReqActiveCodeSign>().empty());
    // The refusal is used up by the first entry of the list. The code stays unspent, so the third
    // entry succeeds in another letter case, and the fourth then finds it used. Four tries thus
    // bring a single mail.
    Refuse<pb::ReqActiveCodeSign>(1);
    const std::pair<const char*, const char*> tries[] = {{"LANTERN", "UI_ACTIVE_CODE_USE_SIGN_INVALID"},
                                                         {"a&b=c", "UI_ACTIVE_CODE_USE_INVALID_GIFT"},
                                                         {"Lantern", "UI_ACTIVE_CODE_USE_SUCCESS"},
                                                         {"LANTERN", "UI_ACTIVE_CODE_USE_CODE_USED"}};
    for (const auto& [code, toast] : tries) {
        redeem(code);
        ExpectToast(toast);
    }
    EXPECT_EQ(server::Mailbox(OnServer()).mails_size(), mails + 1);
}

TEST_F(ProfileWalk, EachChannelGetsItsOwnVolumeBackAndClearingRestoresTheDefaults) {
    EnterCity();
    OpenSettings();
    const auto& audio = GameAudioMgr::Instance();
    Tap(InSoundRow(0, "Sli_Volume"));
    const float music = audio.GameBGSoundValue;
    EXPECT_NEAR(music, 0.5f, 0.1f);
    Tap(InSoundRow(0, "Btn_Mute"));
    Tap(InSoundRow(2, "Btn_Mute"));
    EXPECT_TRUE(audio.GameBGSoundSlience && audio.GameCvSlience);
    Tap(InSoundRow(0, "Btn_Mute"));
    EXPECT_EQ(audio.GameBGSoundValue, music);

    // Dragging far to the left mutes the channel. Unlike the mute button above, this leaves no
    // earlier volume to restore, so unmuting goes to 1.
    Drag(InSoundRow(0, "Sli_Volume"), {-500, 0});
    EXPECT_TRUE(audio.GameBGSoundSlience);
    Tap(InSoundRow(0, "Btn_Mute"));
    EXPECT_EQ(audio.GameBGSoundValue, 1);

    Tap("Page_Setting/Tab1");
    // Three taps but two requests: the second tap repeats the first choice and is not sent.
    for (const char* button : {"Btn_Choice1", "Btn_Choice1", "Btn_Choice2"}) Tap(player_.All(button).at(2));
    const auto sent = Received<pb::ReqSetDefaultBindNewCard>();
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_TRUE(sent[0].bind() && !sent[1].bind());

    Tap("Btn_ClearCache");
    EXPECT_EQ(Count("Img_Select1"), 4) << "the server still leaves new cards unlocked";
    EXPECT_FALSE(audio.GameCvSlience);
}

TEST_F(ProfileWalk, GoldIsBoughtInBatchesAsFarAsGemsAndTheDayAllow) {
    EnterCity(With(pb::SPECIAL_DIAMOND, 35));
    const int gold = Me().GetSpecail(pb::SPECIAL_GOLD);
    Open(OpenGoldBuy);
    Type("Inp_Count", "abc");
    EXPECT_EQ(TextOf("Txt_gold"), "2000");
    Type("Inp_Count", "5");
    // The offer takes 30 of the 35 gems and a further batch is out of reach, hence the toast. The
    // purchase then leaves 35 - 30 = 5 gems.
    EXPECT_EQ(TextOf("Txt_diamond"), "30");
    Tap("Tran_add");
    ExpectToast("DIAMOND_NOT_ENOUGH");
    Tap("Tran_Sure");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(Me().GetSpecail(pb::SPECIAL_GOLD), gold + 5800);
    EXPECT_EQ(Gems(), 5);
    EXPECT_EQ(TextOf("Txt_nowcount"), "3");

    pb::S2CNotifyBuyGoldCountChange left;
    // Both counts have no price row of their own and must still show a price, but with 0 left the
    // purchase itself is refused.
    for (const int count : {9, 0}) {
        left.set_left_buy_gold_count(count);
        Push(left);
        EXPECT_EQ(TextOf("Txt_diamond"), "10") << "with more purchases than rows, and with none";
    }
    Tap("Tran_Sure");
    ExpectToast("LEFT_BUY_COUNT_NOT_ENOUGH");
}

TEST_F(ProfileWalk, ActionPointsAreBoughtUpToTheirCap) {
    EnterCity(With(pb::SPECIAL_EXECUTION, 75));
    Open(OpenExecutionBuy);
    // The 99 is cut to an offer of 30 points. 75 + 30 = 105 is over the cap and refused; one step
    // down gives 20, and 75 + 20 = 95 passes.
    Type("Inp_Count", "99");
    EXPECT_EQ(TextOf("Txt_Execution"), "30");
    Tap("Tran_Sure");
    ExpectToast("UNABLE_TO_BUY");
    Tap("Tran_sub");
    Tap("Tran_Sure");
    ExpectToast("BUY_SUCCESS");
    EXPECT_EQ(Me().GetSpecail(pb::SPECIAL_EXECUTION), 95);
    EXPECT_EQ(TextOf("Txt_diamond"), "60");

    DormitoryManager::Instance().SetUseExecutionCount(3);
    Type("Inp_Count", "4");
    ExpectToast("UI_EXECUTION_CHANGE_COUNT_NOT_ENOUGH");
    EXPECT_EQ(player_.WaitFor("Inp_Count")->Get<InputField>()->GetText(), "4");
}

TEST_F(ProfileWalk, ATaskOfTheBookEarnsAChipThatUncoversAChunk) {
    EnterCity("ann", server::FinishTutorial);
    server::Report(OnServer(), pb::STRENGTHEN_CARD_COUNT);
    Settle();
    Open(OpenNewPlayerBook);
    Tap("Day2");
    EXPECT_EQ(TakeToasts().size(), 1u) << "a locked day tells its time";
    Tap("Chunk1");
    ExpectToast("NEW_PLAYER_BOOK_NOT_ENOUGH");
    // Tapped before the task is claimed, the reward is not exchanged and no request goes out.
    Tap("Com_NewPlayerBookReward");
    EXPECT_TRUE(Received<pb::ReqExchangeNewPlayerChip>().empty());

    Tap("Btn_Claim");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(Count("Btn_Claim"), 0);
    // Claiming the task is not enough: the chip arrives when the reward row is tapped, so this try
    // still fails. With one chip in hand the second puzzle stays locked, and spending it on the
    // first uncovers one of four chunks, leaving 3 covers.
    Tap("Chunk1");
    ExpectToast("NEW_PLAYER_BOOK_NOT_ENOUGH");
    Tap(player_.All("Com_NewPlayerBookReward").at(0));
    Wait(3);
    EXPECT_EQ(TextOf("Txt_Chips"), "1");
    Tap("Puzzle2");
    Tap("Chunk1");
    ExpectToast("NEW_PLAYER_BOOK_LOCK");
    Tap("Puzzle1");
    Tap("Chunk2");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(Count("Img_Cover"), 3);
}

TEST_F(ProfileWalk, AWholePuzzleOpensTheNextAndAClosedBookStaysShut) {
    // Four chips fill the first puzzle, and the fifth proves that the second can really be played,
    // not just that its lock is gone.
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifyNewPlayerBookInit>().set_chips(5); });
    Open(OpenNewPlayerBook);
    for (const char* chunk : {"Chunk1", "Chunk2", "Chunk3", "Chunk4"}) {
        Tap(chunk);
        Dismiss("Page_TaskReward");
    }
    EXPECT_FALSE(Sees("Puzzle2/Img_Lock"));
    Tap("Puzzle2");
    Tap("Chunk1");
    Dismiss("Page_TaskReward");

    // With -1 here the book counts as closed, so opening it reports an error and leaves the player
    // in the city.
    NewPlayerBookManager::Instance().ClostTime = -1;
    Open(OpenNewPlayerBook);
    ExpectError("NewPlayerBook is closed!");
    ExpectPage("Page_MainCity");
}

TEST_F(ProfileWalk, ADevelopmentBuildTypesGameMasterCommands) {
    EnterCity();
    Tap("Btn_Gm");
    Wait(2); // long enough for the checks of the page
    Type("Inp_Gm", "gems 7");
    const int gems = Gems();
    Tap("Btn_Send");
    EXPECT_EQ(Gems(), gems + 7);
}

TEST_F(ProfileWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    void (*const ways[])() = {OpenProfile, OpenNewPlayerBook, OpenMonthSign,
                              OpenGoldBuy, OpenPhysicalBuy,   OpenExecutionBuy};
    // Moves on with each call from Roam, so the six openers take turns: 0 to 5, then 0 again.
    size_t next = 0;
    Roam(120, [&] { Open(ways[next++ % std::size(ways)]); });
}

} // namespace

} // namespace game
