/*
 * Sends protobuf text to the mail and rank models and checks what they keep, when a read callback
 * runs and how long a ranking counts as fresh.
 */
#include "ModelTest.h"
#include "framework/util/TimeTexts.h"
#include "proto/friends.pb.h"
#include "social/model/MailManager.h"
#include "social/model/MailRequestDispatcher.h"
#include "social/model/RankManager.h"

namespace game {
namespace {

using MailModelTest = ModelTest;
using RankModelTest = ModelTest;

TEST_F(MailModelTest, ABodyIsFilledAsFarAsItsPlaceholdersFit) {
    // The one local text fills {0}; {1} has no value and stays, as do the lone brace and the
    // doubled ones. An attachment counts by its presence, even when empty.
    server_.Send<pb::S2CNotifyMailInit>(R"(
        mails { mail_id: 1 content: "{0} {1} {" local: "ui_private_letter_no_tag" attement {} }
        mails { mail_id: 2 content: "{{0}}" })");
    const auto& box = MailManager::Instance();
    EXPECT_EQ(box.GetMail(1)->Content, "No tag {1} {");
    EXPECT_EQ(box.GetMail(2)->Content, "{{0}}");
    EXPECT_TRUE(box.GetMail(1)->Attenment);
    EXPECT_FALSE(box.GetMail(2)->Attenment);
}

TEST_F(MailModelTest, EachMailThatIsSentLiesInTheBoxUntilItIsRemoved) {
    server_.Send<pb::S2CNotifyMailInit>("mails { mail_id: 9 }");
    // A second message adds to the box instead of replacing it. Of 9, 1 and 2 the removal takes 2
    // and ignores the unknown 8, which leaves two.
    server_.Send<pb::S2CNotifyMailInit>("mails { mail_id: 1 }");
    server_.Send<pb::S2CNotifyAddMail>("mails { mail_id: 2 } mails { mail_id: 2 }");
    server_.Send<pb::S2CNotifyRemoveMail>("mail_id: [8, 2]");
    EXPECT_EQ(MailManager::Instance().MailRedTipsNum(), 2);
}

TEST_F(MailModelTest, TheLatestCallbackRunsOnceAtASuccessfulRead) {
    server_.Send<pb::S2CNotifyMailInit>("mails { mail_id: 1 }");
    std::string calls;
    MailRequestDispatcher::Instance().SendMailRead(1, [&] { calls += 'a'; });
    // Replaces the callback above, so 'a' never runs. The failed answer leaves 'b' waiting for the
    // next success.
    MailRequestDispatcher::Instance().SendMailRead(2, [&] { calls += 'b'; });
    server_.Send<pb::ResMailRead>("result: 1 mail_id: 1");
    EXPECT_EQ(calls, "");
    server_.Send<pb::ResMailRead>("mail_id: 2");
    server_.Send<pb::ResMailRead>("mail_id: 1");
    EXPECT_EQ(calls, "b");
    EXPECT_EQ(MailManager::Instance().MailRedTipsNum(), 0);
}

TEST_F(RankModelTest, AListIsFreshForTwoMinutesAndNoLongerThanTheConnection) {
    std::int64_t now = 1000;
    serverTime.Set([&] { return now; });
    const auto& ranks = RankManager::Instance();
    server_.Send<pb::ResRankList>("ranks { player_id: 2 }");
    EXPECT_EQ(ranks.GetRanks(pb::LEVEL).size(), 1u);
    EXPECT_TRUE(ranks.GetRanks(pb::POWER).empty() && ranks.IsOld(pb::POWER));
    // Exactly 120,000 ms still counts as fresh; one more makes the list old.
    now += 120'000;
    EXPECT_FALSE(ranks.IsOld(pb::LEVEL));
    ++now;
    EXPECT_TRUE(ranks.IsOld(pb::LEVEL));

    server_.Send<pb::ResRankList>("ranks { player_id: 2 }");
    EXPECT_FALSE(ranks.IsOld(pb::LEVEL));
    // The friend list comes with a log-in and ends the freshness at once.
    server_.Send<pb::S2CNotifyFriendInit>("");
    EXPECT_TRUE(ranks.IsOld(pb::LEVEL));
    serverTime.Set({});
}

} // namespace
} // namespace game
