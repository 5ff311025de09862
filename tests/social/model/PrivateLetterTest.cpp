/*
 * Loads a small letter table, sends log-in data and later changes to PrivateLetterManager, and
 * checks the letters, status, order and tags that it derives. What the server reports is not
 * always shown at once: a status can wait for an interval, and a follow-up letter for
 * AddLetterData, which stands for opening the page. Each log-in message replaces the earlier
 * state, so a test can start over by sending another.
 */
#include "ModelTest.h"
#include "framework/util/TimeTexts.h"
#include "social/model/PrivateLetterManager.h"
#include "tables/TableTest.h"

namespace game {
namespace {

/// Series 1 begins with letter 11, which is answered by 12 or 13; 14 follows 12 after a wait and leads back to 11. The
/// series 2 to 5 have one letter each, and that of series 2 has a reward.
class LetterModelTest : public ModelTest {
protected:
    static constexpr auto kAnonymous = LetterType::AnonymousLetter;

    LetterModelTest() {
        serverTime.Set([this] { return now_; });
        // The tens digit of the id is the series: 21 belongs to series 2. Columns given in the row
        // are kept, as insert doesn't overwrite.
        const auto letter = [](int id, TestRow row = {}) {
            row.insert({{"ID", std::to_string(id)}, {"SeriesId", std::to_string(id / 10)}, {"Type", "1"}});
            return row;
        };
        Load<PrivateLetterCSVData>({letter(11, {{"ReplyOptions", "12,Yes;13,No"}}),
                                    letter(12, {{"WaitReplayId", "14"}}), letter(13),
                                    letter(14, {{"ReplyOptions", "11,Again"}}), letter(21, {{"Reward", "1,3,20"}}),
                                    letter(31), letter(41), letter(51)});
    }

    static PrivateLetterManager& Model() { return PrivateLetterManager::Instance(); }
    static std::string Series(int id, std::string_view status, std::string_view more = "read: true") {
        return fmt::format("series {{ series_id: {0} first_letter_id: {0}1 status: PRIVATE_LETTER_STATUS_{1} {2} }}",
                           id, status, more);
    }
    static Ints LettersOfFirst() { return Each(Model().GetSeries(1)->Letters, &PrivateLetterCSVDataInfo::ID); }
    static Ints Listed(std::int64_t tagId = 0) {
        Ints ids;
        for (const auto& series : Model().GetLetterList(kAnonymous, tagId)) ids.push_back(series.SeriesId);
        return ids;
    }

    // The interval is 60,000 ms, so a series without a time, which counts as 0, is just past it.
    // One with time 1 has waited 59,999 ms and needs one more. The clock reads this field, so a
    // test moves time by changing it.
    std::int64_t now_ = 60'000;
};

TEST_F(LetterModelTest, TheStatusOfTheLogInHoldsOnceTheIntervalHasPassed) {
    server_.Send<pb::S2CNotifyPrivateLetterInit>(Series(1, "CAN_REPLY", "read: true time: 1") + "letter_id: 11");
    EXPECT_EQ(Model().CheckLetterRealStatus(*Model().GetSeries(1)), pb::PRIVATE_LETTER_STATUS_WAIT);
    EXPECT_FALSE(Model().UnReadLetter());
    ++now_;
    EXPECT_EQ(Model().CheckLetterRealStatus(*Model().GetSeries(1)), pb::PRIVATE_LETTER_STATUS_CAN_REPLY);
    EXPECT_TRUE(Model().UnReadLetter());
}

TEST_F(LetterModelTest, AFollowUpShowsWhenThePageIsOpenedAgainEvenIfItArrivesLater) {
    for (const bool arrivesBefore : {true, false}) {
        server_.Send<pb::S2CNotifyPrivateLetterInit>(Series(1, "CAN_REPLY") + "letter_id: 11");
        server_.Send<pb::S2CNotifyAddPrivateLetter>("letter_id: 12");
        server_.Send<pb::S2CNotifyPrivateLetterSeriesChange>(Series(1, "COMPLETE"));
        if (arrivesBefore) server_.Send<pb::S2CNotifyAddPrivateLetter>("letter_id: 14");
        EXPECT_EQ(LettersOfFirst(), (Ints{11, 12}));
        // The server already says COMPLETE, but the series stays at WAIT until its follow-up 14
        // can be shown.
        EXPECT_EQ(Model().GetSeries(1)->LetterStatus, pb::PRIVATE_LETTER_STATUS_WAIT);

        Model().AddLetterData();
        // Once AddLetterData has run, a late follow-up is taken in on arrival. Its option leads to
        // 11, which the series already has, so the chain ends there.
        if (!arrivesBefore) server_.Send<pb::S2CNotifyAddPrivateLetter>("letter_id: 14");
        EXPECT_EQ(LettersOfFirst(), (Ints{11, 12, 14})) << "and the way back to 11 is not taken";
        EXPECT_EQ(Model().GetSeries(1)->LetterStatus, pb::PRIVATE_LETTER_STATUS_COMPLETE);
    }
}

TEST_F(LetterModelTest, SeriesThatNeedThePlayerComeFirst) {
    // Unread series come first, then those with an uncollected reward, those that can be answered
    // and, among the rest, the later time. So 2 stands second while its reward waits and last once
    // it is collected. Series 6 has no letter and is not listed.
    const auto all = Series(1, "WAIT") + Series(2, "WAIT") + Series(3, "WAIT", "read: false") + Series(4, "CAN_REPLY") +
                     Series(5, "WAIT", "read: true time: 5") + Series(6, "WAIT") + "letter_id: [11, 21, 31, 41, 51]";
    server_.Send<pb::S2CNotifyPrivateLetterInit>(all + "rewarded: 21");
    EXPECT_EQ(Listed(), (Ints{3, 4, 5, 1, 2}));
    server_.Send<pb::S2CNotifyPrivateLetterInit>(all);
    EXPECT_EQ(Listed(), (Ints{3, 2, 4, 5, 1}));
    server_.Send<pb::ResReceivePrivateLetterReward>("letter_id: 21");
    EXPECT_EQ(Listed(), (Ints{3, 4, 5, 1, 2}));
    server_.Send<pb::ResDeletePrivateLetterSeries>("series_id: 3 cleared_series_id: [3, 4]");
    EXPECT_EQ(Listed(), (Ints{5, 1, 2}));
}

TEST_F(LetterModelTest, ASeriesShowsItsTagAsTheListHasIt) {
    const auto tagName = [] { return Model().TagOf(*Model().GetSeries(1)).TagName; };
    server_.Send<pb::S2CNotifyPrivateLetterInit>(Series(1, "WAIT") + Series(2, "WAIT") + "letter_id: [11, 21]");
    server_.Send<pb::ResAddPrivateLetterTag>(R"(tag { tag_id: 7 tag_name: "Old" tag_type: 1 })");
    // A tag belongs to a letter type. Series 2 gets the same id under type 2 and must not appear
    // in the list for type 1.
    server_.Send<pb::S2CNotifyPrivateLetterSeriesTagChange>(
        "tag { series_id: 1 tag_id: 7 tag_type: 1 } tag { series_id: 2 tag_id: 7 tag_type: 2 }");
    EXPECT_EQ(Listed(7), Ints{1});
    // The series refers to its tag by id, so a new name shows at once and a deleted tag reads as
    // "No tag".
    server_.Send<pb::ResEditTagName>(R"(tag { tag_id: 7 tag_name: "New" tag_type: 1 })");
    EXPECT_EQ(tagName(), "New");
    server_.Send<pb::ResDeletePrivateLetterTag>("tag_id: 7 type: 1");
    EXPECT_EQ(tagName(), "No tag");
}

} // namespace
} // namespace game
