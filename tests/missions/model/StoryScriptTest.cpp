/*
 * Follows story scripts from text to playback. A step is parsed into StoryData, turned into an
 * editable record and written back as text; a whole script of `#`-separated lines goes into the
 * LoadStoryData singleton, where GetStory places a cursor on a story and NextStep moves it on.
 * PlayStory asks screens::openStory for a page and reports the end through a callback. The last
 * tests check the sample game's own data. TakeLog hands over what was logged and empties it, so an
 * empty result also proves that nothing was complained about.
 */
#include "ModelTest.h"
#include "common/model/Screens.h"
#include "missions/model/LoadStoryData.h"
#include "missions/model/StoryAuthoring.h"
#include "tables/fights/Stage.h"
#include "tables/missions/SandTable.h"
#include "tables/system/Story.h"

namespace game {
namespace {

TEST(StoryStep, EachFormIsRead) {
    const StoryData talk = ParseStoryStep("note*1*Ada-1;0*Hello");
    EXPECT_EQ(talk.type, StoryStepType::Dialogue);
    EXPECT_EQ(talk.left, (StorySide{.mName = "Ada", .IsHightlight = true}));
    EXPECT_EQ(talk.talk, "Hello");

    // The fourth field changes how the name is read: with a delay present the whole `A-1;B` is the
    // left name, while `Ada-1;0` above was split into sides and a highlight flag. The type isn't
    // counted in paramCount, so name, talk and delay make 3.
    const StoryData delayed = ParseStoryStep("1*A-1;B*Wait*1500");
    EXPECT_EQ(delayed.left.mName, "A-1;B");
    EXPECT_EQ(delayed.paramCount, 3);
    EXPECT_EQ(delayed.mDelayTime, 1500);

    EXPECT_EQ(ParseStoryStep("0*1*harbour*waves").musicName, "waves");
    // A `0` in the third field empties the music name too, although `waves` follows it.
    EXPECT_EQ(ParseStoryStep("0*1*0*waves").musicName, "");
    EXPECT_EQ(ParseStoryStep("3*Yes,4;No,5").right.StoryIndex, 5);

    // The four-part left side sets IsRole and isBack. The three-part `0-bo-1` leaves both false,
    // so its trailing 1 has no effect.
    const StoryData enter = ParseStoryStep("4*0*FadeIn*1-ada-1-1;0-bo-1*LLeft,Left;0*0.5");
    EXPECT_EQ(
        enter.left,
        (StorySide{
            .IsHightlight = true, .picName = "ada", .IsRole = true, .isBack = true, .pos = "LLeft", .posE = "Left"}));
    EXPECT_EQ(enter.right, StorySide{.picName = "bo"});
    EXPECT_EQ(enter.AnimTime, 0.5f);

    // `Sad` comes without a sound, so its ExpressionAudio becomes `0`, not an empty string.
    // roleShackType takes the part after the dash: `0-2` gives `2`, a lone `0` gives `0`.
    const StoryData face = ParseStoryStep("4*1*0-ada;0-bo*Happy-laugh;Sad*0-2;0");
    EXPECT_EQ(
        face.left,
        (StorySide{.picName = "ada", .ExpressionName = "Happy", .ExpressionAudio = "laugh", .roleShackType = "2"}));
    EXPECT_EQ(face.right,
              (StorySide{.picName = "bo", .ExpressionName = "Sad", .ExpressionAudio = "0", .roleShackType = "0"}));
}

TEST(StoryStep, AMalformedOneBecomesAnErrorStep) {
    const std::string syntax = "第7行：语法错误", number = "第7行：请填入正确的数字格式或者检查语法";
    const std::pair<const char*, std::string> cases[]{
        {"", "列表为空"},
        {"a*b", "列表为空"},
        {"8*1", "第7行：该类型语句不存在"},
        {"0*1", syntax},
        {"1*Ada*Hello", syntax},
        {"1*Ada*Hello*soon", number},
        {"2*4*5", syntax},
        {"2*x", number},
        {"3*Yes,4", syntax},
        {"4", syntax},
        {"4*0*FadeIn*0;0*0;0*1", syntax},
        {"5*OutBack*long", number},
    };
    for (const auto& [text, message] : cases) {
        const StoryData step = ParseStoryStep(text, 7);
        EXPECT_TRUE(step.isError) << text;
        EXPECT_EQ(step.errorMessage, message) << text;
    }
}

// The texts use the writer's full spelling, in which an absent part is written as `0`; a shorter
// form that the parser also accepts, such as `0-bo`, wouldn't come back letter for letter.
TEST(StoryWriter, WritesAStepAsItWasRead) {
    for (const std::string text :
         {"0*1*0", "0*0*harbour*0", "0*0*harbour*waves", "1*Ada-0;Bo-1*Hello", "1*0;0*Rain falls.", "2*14",
          "3*Yes,4;No,5", "4*0*FadeIn*1-ada-1-0;0-0*LLeft,Left2;0*0.5*0-1;0",
          "4*0*FadeOut*0-0;0-bo-0-1*0;Right,RRight*2*0;1-2",
          "4*1*0-ada-0-0;0-bo-1-0*Role_Special-0;Pathetic-sob*0-0;1-1", "5*EnterBack*0", "5*OutBack*1.25", "6*0"}) {
        const StoryData step = ParseStoryStep(text);
        EXPECT_EQ(StoryWriter().SaveToTxt(*StoryTool::GetMinStoryByType(&step, step.type), "|"), text + "|");
    }
}

TEST(StoryWriter, AnEditedRecordBecomesAStepWhenItIsSaved) {
    StoryMinStepData step{StoryStepType::Dialogue, ParseStoryStep("1*Ada-1;0*Hello")};
    // The record is a copy made from mStoryData. Edits to it stay invisible in mStoryData until
    // SaveData carries them over.
    step.storyBase = step.GetStroy();
    ControlStoryTxtView shown(std::get<ControlStoryTxt>(*step.storyBase));
    shown.TalkDesc = "Good morning";
    step.storyBase = shown;
    EXPECT_EQ(step.mStoryData.talk, "Hello");
    step.SaveData();
    EXPECT_EQ(step.mStoryData, ParseStoryStep("1*Ada-1;0*Good morning"));

    step.storyBase = Shake{};
    step.SaveData();
    EXPECT_EQ(step.mStoryData.talk, "Good morning") << "a record of another type is not taken over";
}

using StoryScriptTest = ModelTest;

// The second line of dialogue has an empty name and must come back as Ada. The colour tag holds a
// `#`, which also separates the fields of a script line, so the talk has to survive that clash.
TEST_F(StoryScriptTest, AWrittenScriptRepeatsNamesAndKeepsItsColours) {
    const ControlStoryTxt first{.left = {true, true, "Ada"}, .TalkDesc = "<color=#ff0000>Look!</color>"};
    const ControlStoryTxt second{.left = {true, false, ""}, .TalkDesc = "There."};
    auto& stories = LoadStoryData::Instance();
    // mStoryData is left empty here, so the written text can come from the record alone.
    const auto edited = [](StoryStepType type, MinStoryBase record) { return StoryMinStepData{type, {}, record}; };
    stories.LoadScript(StoryWriter().SaveToTxt(
        StoryDataRoot{{{1, false, {{StoryStepType::Shake}}},
                       {2, true, {edited(StoryStepType::Dialogue, first), edited(StoryStepType::Dialogue, second)}}}}));
    EXPECT_EQ(stories.GetStory(2)->talk, first.TalkDesc);
    EXPECT_TRUE(stories.IsOldStory());
    EXPECT_EQ(stories.NextStep()->left.mName, "Ada");
    EXPECT_FALSE(stories.NextStep());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StoryScriptTest, AMalformedLineCostsOnlyItself) {
    auto& stories = LoadStoryData::Instance();
    stories.LoadScript("1#0#6\r\nx#0#6\r\n2#0\r\n\r\n1#1#6|6\r\n3#0#6||6\r\n");
    EXPECT_EQ(std::ranges::count(TakeLog(), '\n'), 4);
    // Story 1 has one step and story 3 has three, the empty one between the bars included, which
    // makes 4. The second line for story 1 would have added its own two, so it doesn't count.
    EXPECT_EQ(stories.StepCount(), 4);
    // The third argument is a step index: 1 is the empty middle step, kept as an error step, and
    // -1 yields no step.
    EXPECT_TRUE(stories.GetStory(3, {}, 1)->isError);
    EXPECT_FALSE(stories.GetStory(3, {}, -1));
}

TEST_F(StoryScriptTest, AStoryOpensThePageWithItsUnitAndAnUnknownOneEndsAtOnce) {
    auto& stories = LoadStoryData::Instance();
    stories.LoadScript("1#0#6");
    int opened = 0;
    screens::openStory.Set([&](const StoryData&, auto done) {
        ++opened;
        done(true);
        return true;
    });
    std::vector<bool> skipped;
    const auto note = [&](bool value) { skipped.push_back(value); };

    stories.PlayStory(1, IAssetInfo{.UnitType = pb::UNIT_TYPE_ROLE, .Name = "Ada", .ID = 8}, note);
    EXPECT_EQ(stories.Context().IsCard, -1);
    EXPECT_EQ(stories.Context().RoleId, 8);
    // Story 2 isn't in the script, so its callback gets false without a page being opened. No unit
    // is passed either, and the name from the previous call stays.
    stories.PlayStory(2, note);
    EXPECT_EQ(stories.UnitName(), "Ada");
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(skipped, (std::vector{true, false}));
}

// Pages are held open by keeping their `done` callbacks, so the test decides when a story ends.
TEST_F(StoryScriptTest, StoriesWaitForTheEndOfTheOneThatPlays) {
    auto& stories = LoadStoryData::Instance();
    stories.LoadScript("1#0#6\r\n2#0#6\r\n3#0#6\r\n4#0#6");
    std::vector<std::function<void(bool)>> open;
    bool opens = true;
    screens::openStory.Set([&](const StoryData&, auto done) {
        if (opens) open.push_back(done);
        return opens;
    });
    std::string ends;
    const auto note = [&](char name) { return [&ends, name](bool) { ends += name; }; };
    stories.PlayStory(1, [&](bool) {
        ends += 'a';
        stories.PlayStory(4, note('d'));
    });
    stories.PlayStory(2, note('b'));
    stories.PlayStory(3, note('c'));
    ASSERT_EQ(open.size(), 1u);
    // Story 4 is requested from the end callback of story 1 but has to queue behind 2 and 3:
    // open[1] belongs to story 2 and open[2] to story 3.
    open[0](true);
    open.at(1)(true);
    EXPECT_EQ(ends, "ab");
    opens = false;
    open.at(2)(true);
    EXPECT_EQ(ends, "abcd") << "a story whose page doesn't open ends at once";

    opens = true;
    stories.PlayStory(1);
    stories.PlayStory(2, note('x'));
    // Abandon drops both the playing story and the queue. Story 3 therefore opens at once and owns
    // open.back(), and `x` is never noted.
    stories.Abandon();
    stories.PlayStory(3, note('e'));
    open.back()(false);
    EXPECT_EQ(ends, "abcde");
}

TEST_F(StoryScriptTest, TheSampleGameHasASoundScriptForEachStory) {
    auto& stories = LoadStoryData::Instance();
    stories.LoadStory();
    // A DramaId without a script gives no step, so the inner loop wouldn't fail; the log check at
    // the end is there for that case.
    for (const auto& row : StoryCSVData::Instance().mDataInfoList())
        for (const StoryData* step = stories.GetStory(row.DramaId); step; step = stories.NextStep())
            EXPECT_EQ(step->errorMessage, "");
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StoryScriptTest, TheMainStoryIsToldAsItsMissionsAreWon) {
    for (const auto* chapter : StoryChapterCSVData::Instance().FindChater(1)) {
        for (const auto* row : StoryCSVData::Instance().FindStoryList(chapter->ChapterId)) {
            // The mission id is the second number of the first parsed entry. The mission's stage
            // must then list exactly these five numbers, with the row's DramaId in third place.
            const auto* mission = SandTableMissionCSVData::Instance().getInfoByID(row->ParamsParser().front().at(1));
            const auto& dramas = StageCSVData::Instance().getInfoByID(mission->StageId)->Dramas();
            EXPECT_TRUE(std::ranges::count(dramas, Ints{8, 0, row->DramaId, 2, 1})) << std::string(row->Name);
        }
    }
}

TEST_F(StoryScriptTest, OnlyASideWithAPictureHasAPlaceInTheSampleGame) {
    auto& stories = LoadStoryData::Instance();
    stories.LoadStory();
    const auto isSound = [](const StorySide& side) { return side.pos.empty() || IsNamed(side.picName); };
    // Going through ids instead of table rows also reaches stories that no row of StoryCSVData
    // mentions, up to id 999.
    for (int id = 1; id < 1000; ++id) {
        const StoryData* step = stories.GetStory(id);
        TakeLog(); // most ids are free
        for (; step; step = stories.NextStep()) EXPECT_TRUE(isSound(step->left) && isSound(step->right)) << id;
    }
}

} // namespace
} // namespace game
