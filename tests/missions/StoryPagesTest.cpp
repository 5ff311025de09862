/*
 * Plays stories on the talk page, both those of the sample table and short scripts written in the
 * tests, and checks what the player sees, what is paid and how each story ends. A callback notes
 * every end in one list, true for a skipped story and false for one read through, so the list
 * shows the number of ends as well as their kind. Text is typed out over time, so a line usually
 * needs two touches, one to complete it and one to go on.
 */
#include "WalkTest.h"
#include "missions/Open.h"
#include "missions/model/StoryManager.h"
#include "missions/stories/Page_TalkRoot.h"
#include "player/model/PlayerDataManager.h"
#include "proto/stories.pb.h"

namespace game {
namespace {

TEST(StoryTextTest, AValueIsNeverReadAsAPlace) {
    // The texts put in are not searched again: the name keeps its "{0}@", and the first value
    // stays "{1}". Only the @ of the script becomes a line break, and {2}, which has no value, is
    // left as it stands.
    EXPECT_EQ(FillStoryText("{name}@{0} {1} {2}", "{0}@", Strings{"{1}", "b"}), "{0}@\n{1} b {2}");
}

class StoryWalk : public WalkTest {
protected:
    /// Plays story 1 of this script, whose lines end with a plain line feed.
    void Play(std::string_view script, StoryContext context = {}) {
        // The loader is given lines divided by a carriage return and a line feed, so the plain
        // line feeds of the script are replaced first.
        LoadStoryData::Instance().LoadScript(Replaced(script, "\n", "\r\n"));
        LoadStoryData::Instance().PlayStory(1, Noting(), std::move(context));
        Wait(0.5);
    }

    // The callback writes into the fixture, so it must not be called after the test has ended.
    LoadStoryData::OnComplete Noting() {
        return [this](bool skipped) { ends_.push_back(skipped); };
    }

    void Touch() { player_.Tap("Page_TalkRoot/Tran_TouchEvent"); }

    /// Takes the left answer of each choice.
    void ReadToTheEnd() {
        // The limit of 80 moves lets a story that goes in circles fail at the check below and not
        // hang the test.
        for (int move = 0; move < 80 && IsOpen("Page_TalkRoot"); ++move) {
            Sees("Tran_Btn1") ? player_.Tap("Tran_Btn1") : Touch();
            Wait(1);
        }
        ExpectClosed("Page_TalkRoot");
    }

    std::vector<bool> ends_;
};

TEST_F(StoryWalk, ANewStoryPaysOnceAndCanBeSeenAgain) {
    EnterCity("ann");
    Gm("pass 10010001");
    Tap("Page_PlayerLevelUp");
    OpenStories();
    TapRow("List_Stories", Saying("II. The Rope Bridge"));
    ExpectToast("UI_STORY_CONDITION_TIP2");

    // Read after the level-up, so that the difference of 10 is the story's reward alone.
    const int gems = PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_DIAMOND);
    TapRow("List_Stories", Saying("I. A Lamp Goes Out"));
    Tap("Page_TalkRoot/Tran_Skipbar");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_DIAMOND), gems + 10);
    EXPECT_FALSE(Sees("Tran_New"));

    TapRow("List_Stories", Saying("I. A Lamp Goes Out"));
    ReadToTheEnd();
    // The second reading sends no request, and so cannot be paid again.
    EXPECT_EQ(Received<pb::ReqReadStory>().size(), 1u);
}

TEST_F(StoryWalk, AStoryThatEndsWithoutAConnectionCountsWhenThePlayerIsBack) {
    EnterCity("ann");
    Gm("pass 10010001");
    Tap("Page_PlayerLevelUp");
    OpenStories();
    TapRow("List_Stories", Saying("I. A Lamp Goes Out"));
    const int drama = StoryCSVData::Instance().Lookup(1)->DramaId;
    // The story reports its place while the connection is down. The reward page can open only if
    // the report is kept and sent after the reconnect.
    NetworkManager::Instance().Disconnect(true);
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_StoryStart, StoryPlace{drama, 1000});
    ExpectPage("Page_TaskReward");
}

TEST_F(StoryWalk, EverySampleStoryPlaysToItsEnd) {
    EnterCity();
    for (const auto& row : StoryCSVData::Instance().mDataInfoList()) {
        LoadStoryData::Instance().PlayStory(row.DramaId, Noting());
        Wait(1);
        ReadToTheEnd();
    }
    // One false for each row: every story ended, once, and none was skipped.
    EXPECT_EQ(ends_, std::vector(StoryCSVData::Instance().mDataInfoList().size(), false));
}

TEST_F(StoryWalk, TouchesFinishALineAndThenGoOnAndChoicesMayFollowEachOther) {
    EnterCity();
    // A line consists of its id, the mark for an old film and its steps, divided by #; the steps
    // are divided by |, and each begins with its kind. Here kind 1 speaks and kind 3 offers
    // choices with the line each leads to: Right goes to 3, which is itself a choice, and Down
    // goes to 4.
    Play(
        "1#0#1*{name}-1;0*A long line for {0}, which takes seconds to type.|3*Left,2;Right,3\n"
        "2#0#1*0;0*Wrong\n3#0#3*Up,2;Down,4\n4#0#1*0*Bye*1500",
        {.talkParams = {"you"}});
    EXPECT_EQ(TextOf("Txt_Name1"), PlayerDataManager::Instance().PlayerName);
    EXPECT_FALSE(Sees("Txt_Name2"));
    // The first touch completes the text that is still being typed; the second goes on to the
    // choice.
    Touch();
    EXPECT_EQ(TextOf("Txt_Talk"), "A long line for you, which takes seconds to type.");
    Touch();
    Tap(Saying("Right"));
    player_.Tap(Saying("Down"));
    // Nobody touches the last line, so the page has to close by itself.
    ExpectClosed("Page_TalkRoot");
    EXPECT_EQ(ends_, std::vector{false});
}

TEST_F(StoryWalk, OnlyAnOldStoryIsShownLikeAnOldFilm) {
    EnterCity();
    const auto isFilm = [] { return UIManagerEx::Instance().UICamera()->GetPass() != nullptr; };
    Play("1#1#1*0;0*Long ago|2*2\n2#0#1*0;0*Today|2*3\n3#1#1*0;0*Long ago");
    EXPECT_TRUE(isFilm());
    const auto next = [&] {
        Touch();
        Touch();
        Wait(0.1);
    };
    next();
    EXPECT_FALSE(isFilm());
    next();
    EXPECT_TRUE(isFilm());
    next();
    ExpectClosed("Page_TalkRoot");
    // The effect sits on the camera of the whole interface and would stay on the other pages if
    // the end did not remove it.
    EXPECT_FALSE(isFilm());
}

TEST_F(StoryWalk, NothingOfASkippedStoryMovesTheNextWhichItsCallbackStarts) {
    EnterCity();
    auto& stories = LoadStoryData::Instance();
    // Kind 5 moves a black screen for 2 seconds, and the skip comes in the middle of it. The wait
    // of 5 seconds gives leftovers of story 1 time to show on story 2.
    stories.LoadScript("1#0#5*OutBack*2|1*0;0*Unseen\r\n2#0#1*0;0*Second");
    stories.PlayStory(1, [&](bool skipped) {
        ends_.push_back(skipped);
        stories.PlayStory(2, Noting());
    });
    player_.Tap("Tran_Skipbar");
    Wait(5);
    EXPECT_EQ(TextOf("Txt_Talk"), "Second");
    EXPECT_FALSE(Sees("Img_BlackMask"));
    Touch();
    EXPECT_EQ(ends_, (std::vector{true, false}));
}

TEST_F(StoryWalk, TheFirstBackgroundIsThereWithThePage) {
    EnterCity();
    auto& stories = LoadStoryData::Instance();
    // Does without Play, whose wait would hide a background that comes late.
    stories.LoadScript("1#0#0*0*camp|1*0;0*Here");
    stories.PlayStory(1);
    EXPECT_TRUE(Sees("Page_TalkRoot/Raw_bg"));
}

TEST_F(StoryWalk, AMissingBackgroundTakesTheOldOneAway) {
    EnterCity();
    // Kind 0 sets the background. The name of the third step has no picture, so the old one must
    // go and an error be logged.
    Play("1#0#0*0*camp|1*0;0*Here|0*0*nowhere|1*0;0*Gone");
    EXPECT_TRUE(Sees("Page_TalkRoot/Raw_bg"));
    Touch();
    Touch();
    Wait(0.5);
    EXPECT_FALSE(Sees("Page_TalkRoot/Raw_bg"));
    ExpectError("nowhere");
}

TEST_F(StoryWalk, SpeakersWhoHaveFadedOutAreSeenAgainWithANewExpressionOrPicture) {
    EnterCity();
    // Kind 4 places the speakers. The first step fades both out; the second gives the left one a
    // new expression and the right one a new picture, and either change has to make its speaker
    // visible again.
    Play(
        "1#0#4*0*FadeOut*0-cinder_SkeletonData-1-0;0-pip-1-0*Left,Left2;Right,Right2*0.1|1*0;0*Gone|"
        "4*1*0-cinder_SkeletonData-1-0;0-cinder-1-0*happy-0;happy-0*0-0;0-0|1*0;0*Back");
    const auto alphaOf = [](std::string_view actor) {
        return FindActive(actor)->FindBelow("Tran_Body")->Get<FadeGroup>()->Alpha();
    };
    // Neither value can be negative, so a sum of 0 means that both are hidden.
    EXPECT_EQ(alphaOf("Left_Actor") + alphaOf("Right_Actor"), 0);
    Touch();
    Touch();
    EXPECT_EQ(alphaOf("Left_Actor"), 1);
    EXPECT_EQ(alphaOf("Right_Actor"), 1);
}

TEST_F(StoryWalk, BrokenStoriesEnd) {
    EnterCity();
    for (const auto& [script, error] : {std::pair{"1#0#2*2\n2#0#0*0*black|2*1", "circle"}, {"1#0#2*9", "id : 9"}}) {
        Play(script);
        ExpectClosed("Page_TalkRoot");
        ExpectError(error);
    }
    EXPECT_EQ(ends_, std::vector(2, false));
}

TEST_F(StoryWalk, ABlackScreenOfAnUnknownKindStaysUntilThePlayerSkips) {
    EnterCity();
    Play("1#0#0*0*camp|5*Sideways*0|1*0;0*Unseen");
    ExpectError("Sideways");
    // Neither a touch nor time leads past the step with the unknown kind; the skip is the one way
    // out and is noted as such.
    Touch();
    Wait(3);
    EXPECT_FALSE(Sees("Page_TalkRoot/Txt_Talk"));
    Tap("Page_TalkRoot/Tran_Skipbar");
    EXPECT_EQ(ends_, std::vector{true});
}

TEST_F(StoryWalk, TheRestlessPlayerFindsNothingInTheCollection) {
    EnterCity();
    // The usual account has already read story 1, so the tests of a new story enter as another
    // player.
    EXPECT_EQ(StoryManager::Instance().GetStory(1)->Status, pb::STORY_STATUS_COMPLETE);
    OpenStories(EStoryType::Card);
    Settle();
    EXPECT_TRUE(Sees(Saying("Unlocked: 1/1")));
    Tap(SayingKey("STORY_TYPE_4"));
    EXPECT_TRUE(Sees(SayingKey("UI_STORY_NO_CHAPTER")));
    Roam(40, [] { OpenStories(); });
}

} // namespace
} // namespace game
