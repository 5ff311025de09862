/*
 * Checks the small helpers for texts, numbers, chance, time, stored values, lists and callbacks,
 * mostly by tables of input and expected result. Two families of parsers behave differently:
 * StringUtil turns what it can't read into zero and logs it, MiscUtil throws. The time tests
 * depend on a time zone, a server clock and a text lookup, which their fixture sets first. The
 * test of stored values starts an engine of its own for each run, because it is about what
 * outlasts one.
 */
#include <list>
#include <set>

#include "GameTest.h"
#include "framework/util/Chance.h"
#include "framework/util/CollectionsTooling.h"
#include "framework/util/GeneralUtil.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/PlayerPreferences.h"
#include "framework/util/StringUtil.h"
#include "framework/util/TimeTexts.h"

namespace game {
namespace {

using Ints = std::vector<int>;
using Texts = std::vector<std::string>;

/// Pairs of what came out and what should have.
void ExpectTexts(std::initializer_list<std::pair<std::string, std::string>> cases) {
    // A failure is reported at this line whatever test called it, so the two texts have to show
    // which case it was.
    for (const auto& [got, wanted] : cases) EXPECT_EQ(got, wanted);
}

using StringUtilTest = GameTest;

TEST_F(StringUtilTest, ZeroMeansNothing) {
    // A lone zero counts as empty even with blanks around it, and its lists have no elements.
    // Blanks alone, or a zero written otherwise, do not.
    for (const char* text : {"", "0", " 0\t"}) {
        EXPECT_TRUE(StringUtil::IsEmpty(text));
        EXPECT_TRUE(StringUtil::ToIntArray(text, ',').empty() && StringUtil::ToBools(text, ',').empty());
    }
    for (const char* text : {"00", "0.0", " "}) EXPECT_FALSE(StringUtil::IsEmpty(text)) << text;
}

TEST_F(StringUtilTest, WhatIsNoNumberIsZeroAndOneErrorLine) {
    // The separator at the end yields a fourth, empty cell, which is no number and becomes 0.
    EXPECT_EQ(StringUtil::ToIntArray(" +1,x,-3,", ','), (Ints{1, 0, -3, 0}));
    // The comma in "1,000.5" groups digits and is skipped.
    EXPECT_EQ(StringUtil::ToFloatArray("1e2;{;1,000.5", ';'), (std::vector{100.f, 0.f, 1000.5f}));
    // Too large for 32 bits, so it is treated like a text that is no number.
    EXPECT_EQ(StringUtil::ToInt("3000000000"), 0);
    // One line for each bad cell, in the order of the calls. ToInt by itself words its message a
    // little differently from the arrays.
    EXPECT_EQ(TakeLog(),
              "error: <x> Parse Int Error, Set To 0.\n"
              "error: <> Parse Int Error, Set To 0.\n"
              "error: <{> Parse Float Error, Set To 0.\n"
              "error: <3000000000> Parse Int Error\n");
}

TEST_F(StringUtilTest, CellsBecomeFlagsAndVectors) {
    // "1" and "true" are the texts that give true here; "yes" does not.
    EXPECT_EQ(StringUtil::ToBools("1;true;0;yes", ';'), (std::vector{true, true, false, false}));
    EXPECT_EQ(StringUtil::ToStringArray("a;;", ';'), (Texts{"a", "", ""}));
    // Parts that are missing are zero, and those beyond the size of the vector are ignored.
    EXPECT_EQ(StringUtil::ToVector3("1.5", ','), (Vec3{1.5f, 0, 0}));
    EXPECT_EQ(StringUtil::ToVector2("1,2,3,4,5", ','), (Vec2{1, 2}));
}

TEST_F(StringUtilTest, DecimalsAreCutAsTheyAreWritten) {
    // Digits are cut, not rounded, and cut from the decimal text: 0.29f is really 0.28999999, so
    // cutting the binary value would give 0.28. Zeros at the end go, which turns 100.0 into "100",
    // and so does the minus of a result that is zero. Fewer than no decimals count as none.
    for (const auto& [value, decimals, text] : {std::tuple{12.345f, 2, "12.34"},
                                                {29.5f, 2, "29.5"},
                                                {99.9f, 0, "99"},
                                                {-1.25f, 1, "-1.2"},
                                                {0.29f, 2, "0.29"},
                                                {100.04f, 1, "100"},
                                                {-0.04f, 1, "0"},
                                                {70.5f, -1, "70"},
                                                {0, 3, "0"}})
        EXPECT_EQ(StringUtil::FloatToString(value, decimals), text);
}

TEST_F(StringUtilTest, TextsOfAnyLengthAreJoinedFilledAndCut) {
    const std::string longText(300, 'x');
    // Placeholders take their values in the order in which their names first appear, so the second
    // {EFFECT} gets the 5 again. A pattern of "0" counts as empty. Replacing "a" by "aa" must not
    // look at its own output, or it would never end. SubStr keeps 中 whole, although it is three
    // bytes in UTF-8, and accepts bounds beyond the text.
    ExpectTexts({{StringUtil::Add("Lv.", 12, longText), "Lv.12" + longText},
                 {StringUtil::Format("{EFFECT}/{TRIGGER}/{EFFECT}", 5, "hit"), "5/hit/5"},
                 {StringUtil::Format("0", 1, 2), ""},
                 {Replaced("aaa", "a", "aa"), "aaaaaa"},
                 {StringSetting::SubStr("ab中def", 1, 3), "b中"},
                 {StringSetting::SubStr("abcdef", 4, 9), "ef"},
                 {StringSetting::SubStr("abcdef", 6, 6), ""}});
}

using MiscUtilTest = GameTest;

TEST_F(MiscUtilTest, SplittingDropsOneSeparatorAtTheEndAndRefusesWhatIsNoNumber) {
    // Just one separator at the end is dropped, so "3,," still has an empty second cell, which
    // counts as 0. Unlike in StringUtil, "0" is a list with one zero, while blanks alone give no
    // list.
    for (const auto& [text, numbers] :
         {std::pair{"3,4,", Ints{3, 4}}, {"3,,4", {3, 0, 4}}, {"3,,", {3, 0}}, {"0", {0}}, {"  ", {}}})
        EXPECT_EQ(MiscUtil::ToIntArray(text, ","), numbers) << text;
    EXPECT_EQ(MiscUtil::ToLongArray("3000000000").at(0), 3000000000);
    EXPECT_EQ(MiscUtil::ToArray("a;;", ";"), (Texts{"a", ""}));
    EXPECT_EQ(MiscUtil::ToArray("a\\b|c\\|", MiscUtil::leve6split), (Texts{"a", "b", "c"}));
    // The value is what follows the last separator, or the whole text if there is none: 0.5 + 2.
    EXPECT_EQ(MiscUtil::GetSplitValue("a|b|0.5", '|') + MiscUtil::GetSplitValue("2", '|'), 2.5f);
    // A cell of blanks between two others is refused, although an empty one is zero.
    for (const char* text : {"1,x", "1, ,2", "1.5", "3000000000"})
        EXPECT_THROW(MiscUtil::ToIntArray(text, ","), std::invalid_argument) << text;
}

TEST_F(MiscUtilTest, NumbersAreWrittenForThePlayer) {
    using namespace MiscUtil;
    // The second number is one beyond 2^53 and has no exact double, so its digits must not pass
    // through one. NumberToRoma gives nothing for 0 and 10, which leaves "IV" and "IX". ToDBC
    // moves the wide forms up to ～ (U+FF5E) into ASCII and turns the wide space into a plain one;
    // ｟ is the next character after that range and stays.
    ExpectTexts({{NumFormat("1234567.5"), "1,234,568"},
                 {NumFormat("-9007199254740993"), "-9,007,199,254,740,993"},
                 {NumFormat("0"), "0"},
                 {ToPercent(12.3456, 1), "1,234.6 %"},
                 {ToPercent(-0.5, 2), "-50.00 %"},
                 {ToPercent(0.07f, 0), "7 %"},
                 {NumberToRoma(0) + NumberToRoma(4) + NumberToRoma(9) + NumberToRoma(10), "IVIX"},
                 {EmojiToNum(-10), "<sprite=-><sprite=1><sprite=0>"},
                 {ToDBC("！Ａ１　～｟中"), "!A1 ~｟中"},
                 {GetContentColor("ff0000", "{0}"), "<color=#ff0000>{0}</color>"},
                 {BuildKey(";", 1001, "a", 5), "1001;a;5"}});
    EXPECT_EQ(ParseHexToColor("FF0000"), (Color{1, 0, 0, 1}));
    // A text that is no colour gives a fully transparent black instead of an error.
    EXPECT_EQ(ParseHexToColor("nonsense"), (Color{0, 0, 0, 0}));
}

TEST_F(MiscUtilTest, IdsFollowEachOther) {
    const auto first = MiscUtil::Id1();
    EXPECT_EQ(MiscUtil::Id1(), first + 1);
}

TEST_F(MiscUtilTest, AskingForAFileMakesItsFolder) {
    const auto file = files::Persistent("new/a");
    EXPECT_FALSE(MiscUtil::FileExists(file));
    // The question alone has made the folder, even though its answer was no, so a caller can write
    // the file right away.
    EXPECT_TRUE(is_directory(file.parent_path()));
    files::Write(file, "");
    EXPECT_TRUE(MiscUtil::FileExists(file));
    // A folder can't be made where a file already lies, nor from an empty path.
    EXPECT_FALSE(MiscUtil::CreateDirectory(file) || MiscUtil::CreateDirectory("") || MiscUtil::FileExists("a"));
}

TEST_F(MiscUtilTest, ChanceKeepsToItsBoundsAndOdds) {
    using namespace MiscUtil;
    // A fixed seed makes the counts below the same in each run.
    SeedRandom(1);
    std::set<int> seen;
    int hits = 0;
    for (int i = 0; i < 50000; ++i) {
        // The upper bound is excluded, so -1, 0 and 1 can come.
        seen.insert(RandBetween(-1, 2));
        // Chances are given in parts of 10,000, so 2500 is one in four and 12,500 hits are
        // expected. The tolerance of 400 is about four standard deviations (97 each).
        hits += RandTrue(2500);
        ASSERT_TRUE(RandTrue(10000) && RandomFalse(0));
    }
    EXPECT_EQ(seen, (std::set{-1, 0, 1}));
    EXPECT_NEAR(hits, 12500, 400);
    // An empty range and an empty list give zero instead of failing.
    EXPECT_EQ(RandInt(0) + RandomOf(Ints{}), 0);
}

TEST_F(MiscUtilTest, DrawnNumbersDifferAndRepeatWithTheSeed) {
    using namespace MiscUtil;
    SeedRandom(7);
    // Twenty numbers out of the twenty from 1 to 20: any repetition would make the set smaller.
    const auto drawn = RandomArray(1, 21, 20).value();
    EXPECT_EQ(std::set(drawn.begin(), drawn.end()).size(), 20u);
    SeedRandom(7);
    EXPECT_EQ(RandomArray(1, 21, 20), drawn);
    EXPECT_EQ(RandomArray(3, 3, 0), Ints{});
    // Two numbers are not enough for three draws, and reversed bounds are refused even when
    // nothing is to be drawn. An empty range with nothing to draw is fine, as above.
    EXPECT_FALSE(RandomArray(1, 3, 3) || RandomArray(5, 1, 0));
}

class TimeTextsTest : public GameTest {
protected:
    static constexpr std::int64_t kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;
    /// 2024-07-15 13:00 in UTC; two hours later on the wall, where 1970 began only one hour later.
    static constexpr std::int64_t kNow = 1721048400000;

    TimeTextsTest() {
        // In this POSIX notation the sign is reversed: CET-1 is one hour ahead of UTC. Summer time
        // runs from the last Sunday in March to the last Sunday in October.
        SetTimeZone("CET-1CEST,M3.5.0,M10.5.0/3");
        serverTime.Set([] { return kNow; });
        // Returns the key followed by its values, so the expected texts show which wording was
        // chosen and with which numbers.
        formatLocalText.Set([](std::string_view key, std::span<const FormatValue> values) {
            std::string text(key);
            for (const auto& value : values) text += " " + ToText(value);
            return text;
        });
    }
    // Sets the zone back, so that it doesn't outlast the test.
    ~TimeTextsTest() override { SetTimeZone({}); }
};

TEST_F(TimeTextsTest, DatesUseTheOffsetOfTheirOwnTimeAndTwentyFourHours) {
    using namespace MiscUtil;
    // Offsets belong to the time shown, not to now: January is one hour ahead of UTC, hence 14:00.
    // 107 days on is 30 October, already winter time, yet the start of that month is still in
    // summer time and must be midnight there. TimeToDate leaves the date out until a full day has
    // passed, and for times in the future.
    ExpectTexts({{TimestampToString(kNow, TIME_FORMAT2), "2024-07-15 15:00"},
                 {TimestampToString(kNow + 9 * kHour, TIME_FORMAT3), "00:00:00"},
                 {TimestampToString(kNow + 180 * kDay, TIME_FORMAT4), "2025/01/11/14:00"},
                 {TimestampToString(GetMonthStart(kNow + 107 * kDay), TIME_FORMAT2), "2024-10-01 00:00"},
                 {TimeToDate(kNow, kNow - kDay + kMinute), "15:01:00"},
                 {TimeToDate(kNow, kNow - kDay), "2024/07/14 15:00:00"},
                 {TimeToDate(kNow, kNow + 3 * kDay), "15:00:00"}});
    EXPECT_EQ(GetTimestamp(TimestampToUnixDateTime(kNow + 7)), kNow + 7);
}

TEST_F(TimeTextsTest, DayNumbersTurnInUtcButTheSameDayIsThatOfTheWall) {
    // Midnight on the wall is 22:00 in UTC, and midnight in UTC is 02:00 on the wall, so each of
    // the two moments turns the day for just one of the functions.
    const auto onTheWall = kNow + 9 * kHour, inUtc = kNow + 11 * kHour;
    EXPECT_EQ(MiscUtil::GetDaysBetween(onTheWall - 1, onTheWall), 0);
    EXPECT_EQ(MiscUtil::GetDaysBetween(inUtc - 1, inUtc), 1);
    EXPECT_FALSE(MiscUtil::SameDay(onTheWall - 1, onTheWall));
    EXPECT_TRUE(MiscUtil::SameDay(inUtc - 1, inUtc));
}

TEST_F(TimeTextsTest, SpansAreToldInTheUnitsThatSuitThem) {
    using namespace MiscUtil;
    // The extra 999 milliseconds show that seconds are cut, not rounded: 4.999 is told as 4.
    constexpr auto kMinutes = 3 * kMinute + 4999, kHours = 2 * kHour + kMinutes, kDays = kDay + kHours;
    // Format 1 leaves the day out and shows the remaining hours, and a format that is not known
    // gives an empty text. A negative span counts as zero in TimeToString2 but keeps its sign in
    // buildTimeString.
    ExpectTexts({{TimeLeftToString(kDays, 1), "02:03:04"},
                 {TimeLeftToString(kDays, 2), "UI_TIME_DAY_HOUR 1 02"},
                 {TimeLeftToString(kDays, 7), "UI_TIME_MINUTES_SECOND 03 04"},
                 {TimeLeftToString(kDays, 8), ""},
                 {TimeToString(kDays), "UI_TIME_Before_DAY 1"},
                 {TimeToString(kHours), "ui_Time_Before_Hour 2"},
                 {TimeToString(kMinutes), "UI_TIME_Before_Miniutes_seconds 3 4"},
                 {TimeToString1(kDays), "UI_TIME_Before_DAY 1"},
                 {TimeToString1(kHours), "UI_TIME_Before_Hour_Miniutes 2 3"},
                 {TimeToString1(kMinutes), "UI_TIME_Before_Miniutes 3"},
                 {TimeToString2(kDays), "UI_TIME_DAY_LATER 1"},
                 {TimeToString2(kHours), "UI_TIME_HOUR_LATER 2"},
                 {TimeToString2(kMinutes), "UI_TIME_MIN_LATER 3"},
                 {TimeToString2(-5), "UI_TIME_SECOND_LATER 0"},
                 {buildTimeString(-5), "-5"}});
}

TEST_F(TimeTextsTest, CountDownsRunByTheServerAndEndAtZero) {
    using namespace MiscUtil;
    // One millisecond below a full unit already takes the next smaller wording. The smallest
    // possible end time must give zero, although subtracting the current time from it would
    // overflow.
    ExpectTexts({{timeLeft(kNow + kDay), "UI_TIME_DAY_HOUR_MINUES 1 00 00"},
                 {timeLeft2(kNow + kDay), "UI_TIME_DAY 1"},
                 {timeLeft2(kNow + kDay - 1), "UI_TIME_HOUR_MINIUTES 23 59"},
                 {timeLeft(kNow + kHour - 1), "UI_TIME_MINUTES_SECOND 59 59"},
                 {timeLeft(std::numeric_limits<std::int64_t>::min()), "UI_TIME_MINUTES_SECOND 00 00"}});
}

TEST(PlayerPreferencesTest, EachPlayerFindsHisOwnValuesInTheNextRun) {
    using namespace MiscUtil;
    // Lives longer than the engines started below, so what one run leaves behind can be found by
    // the next.
    const TestFolder folder;
    const auto run = [](std::int64_t player, const Action& play) {
        Engine engine{{.draw = false}};
        currentPlayerId.Set([player] { return player; });
        play();
    };
    run(12, [] { SetInt("AUTO", 1), SetFloat("MUSIC", 0.5f), SetString("TEAM", "a"), RemoveLocalData("TEAM"); });
    run(34, [] {
        // The player's id is appended to the name, which keeps the values of several players apart
        // in one store.
        EXPECT_EQ(GetKey("AUTO"), "AUTO34");
        EXPECT_EQ(GetInt("AUTO", -1), -1);
    });
    run(12,
        [] { EXPECT_EQ(Format("{0} {1} {2}", GetInt("AUTO"), GetFloat("MUSIC"), GetString("TEAM", "-")), "1 0.5 -"); });
    // Clearing is not limited to the player who asks: afterwards the values of player 12 are gone
    // too.
    run(34, ClearLocalData);
    run(12, [] { EXPECT_FALSE(HasKey("AUTO")); });
}

TEST(CollectionsToolingTest, EndsOfEmptyListsAreDefaultsAndOnlyPutReplaces) {
    using namespace CollectionsTooling;
    std::list list{1, 2, 3};
    // The braces fix the order from left to right: 1 and 3 are taken off the ends, then 2, and the
    // last two calls meet an empty list and give 0.
    EXPECT_EQ((Ints{DeleteFirst(list), FindLast(list), DeleteLast(list), DeleteLast(list), DeleteFirst(list),
                    FindFirst(list)}),
              (Ints{1, 3, 3, 2, 0, 0}));
    std::map<std::string, int> map;
    Put(map, "a", 1), Put(map, "a", 2), PutIfAbsent(map, "b", 1), PutIfAbsent(map, "b", 2);
    EXPECT_EQ(map, (std::map<std::string, int>{{"a", 2}, {"b", 1}}));
}

TEST(GeneralUtilTest, ACallbackForOnceRunsOnceEvenWhenItLeadsToItself) {
    int sum = 0;
    std::function<void(int)> add = [&](int more) { sum += more; };
    GeneralUtil::Invoke(add, false, 1);
    // A constant callback can't be emptied, so asking for a single run leaves it in place.
    GeneralUtil::Invoke(std::as_const(add), true, 10);
    ASSERT_TRUE(add);
    // The callback has to be emptied before it runs. Then the inner call finds nothing and the sum
    // is 1 + 10 + 100; emptied afterwards, it would call itself without end.
    add = [&](int more) { sum += more, GeneralUtil::Invoke(add, true, more); };
    GeneralUtil::Invoke(add, true, 100);
    EXPECT_EQ(sum, 111);
}

TEST(GeneralUtilTest, ACallbackKeepsWhatItRemembersBetweenItsCalls) {
    int seen = 0;
    // The counter lives in the callback itself. If Invoke ran a copy, each call would start from
    // zero and seen would stay 1.
    std::function<void()> count = [&seen, calls = 0]() mutable { seen = ++calls; };
    GeneralUtil::Invoke(count);
    GeneralUtil::Invoke(count);
    EXPECT_EQ(seen, 2);
}

TEST(GeneralUtilTest, AssertionsPassOnlyWhatIsThere) {
    // Assert hands its argument on, here a pointer that can only be moved, so it can wrap an
    // expression.
    EXPECT_EQ(*GeneralUtil::Assert(std::make_unique<int>(3)), 3);
    EXPECT_NO_THROW(GeneralUtil::Assert(true, "fine"));
    EXPECT_THROW(GeneralUtil::Assert(Ref<Node>()), std::logic_error);
    EXPECT_THROW(GeneralUtil::Assert(5), std::logic_error);
}

TEST(GeneralUtilTest, PathsAreTakenApart) {
    using namespace GeneralUtil;
    // Blanks around the path are dropped, and the extension begins at the first dot, not the last.
    ExpectTexts({{GetDirectoryFromFileName(" /a/b/c.txt "), "/a/b"},
                 {GetFileName(" /a/b/c.txt "), "c.txt"},
                 {RemoveFileNameExtension("a.b.c"), "a"}});
    // Case is ignored, but two empty texts do not count as equal.
    EXPECT_TRUE(IsStringEqual("aB", "Ab") && !IsStringEqual("", ""));
}

} // namespace
} // namespace game
