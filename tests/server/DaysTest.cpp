/*
 * Plays one account through a run of days and checks each morning that what is due has come back.
 * Every round first checks and claims the daily things, then fights, takes mails, raises cards,
 * joins contests once the level allows and goes on outings. NextDay then moves the shared clock
 * offset and logs in again, so each round builds on what the earlier ones left behind. Most steps
 * go through Ask, which turns a response type into its request and reports whether it was granted.
 */
#include "proto/arena.pb.h"
#include "proto/arena_lineup.pb.h"
#include "proto/dormitory.pb.h"
#include "proto/float_island.pb.h"
#include "proto/fort.pb.h"
#include "proto/guild.pb.h"
#include "proto/maze.pb.h"
#include "proto/month_sign.pb.h"
#include "proto/sand_table.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/shops.pb.h"
#include "proto/system.pb.h"
#include "proto/tasks.pb.h"
#include "proto/weekly_card.pb.h"
#include "proto/world_boss.pb.h"
#include "server/RealmTest.h"
#include "server/services/Mailbox.h"
#include "server/services/People.h"
#include "tables/activities/ActivityGoods.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/missions/SandTable.h"
#include "tables/shop/Recharge.h"

namespace server {
namespace {

/// Names the fields of a message by which the client counts down to a moment that is over.
std::string TimesThatAreOver(const Message& message) {
    std::string names;
    std::vector<const google::protobuf::FieldDescriptor*> fields;
    const auto& reflection = *message.GetReflection();
    // ListFields yields only fields that are set, so a time that was left out is never reported.
    reflection.ListFields(message, &fields);
    for (const auto* field : fields) {
        const bool repeated = field->is_repeated();
        if (field->cpp_type() == field->CPPTYPE_MESSAGE) {
            for (int i = 0; i < (repeated ? reflection.FieldSize(message, field) : 1); ++i)
                names += TimesThatAreOver(repeated ? reflection.GetRepeatedMessage(message, field, i)
                                                   : reflection.GetMessage(message, field));
        } else if (field->cpp_type() == field->CPPTYPE_INT64 && !repeated) {
            // Matching by ending also covers longer names: next_flush_time counts because it ends
            // in flush_time. Zero and negative times are passed over below, as they name no
            // moment.
            const auto isDeadline = [field](const char* ending) { return field->name().ends_with(ending); };
            const auto time = reflection.GetInt64(message, field);
            if (std::ranges::any_of(std::array{"flush_time", "close_time", "end_time", "reset_time", "next_time"},
                                    isDeadline) &&
                time > 0 && time <= Now())
                names += field->full_name() + " ";
        }
    }
    return names;
}

/// A player who wins, claims, draws, raises and buys, day after day. He never misses one.
class DaysTest : public RealmTest {
protected:
    /// Sends the request to which this is the response, and tells whether it was granted.
    template <class Response>
    bool Ask(const std::string& fields = "") {
        // The response's ID leads to the request's ID and so to an empty message, which the text
        // fields then fill. With no fields given, the request goes out empty.
        const auto request = messages::Make(*messages::FromClient(messages::RequestIdOf(Response::ID)));
        EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(fields, request.get()));
        Send(*request);
        return Last<Response>().result() == Response::SUCCESS;
    }

    /// Comes back a little later on the next day, since what takes a day isn't ready before.
    void NextDay() {
        // Subtracting Now() turns the target moment into a step for the offset. As day_ grows
        // first, the first call lands at 9:01 after midnight and the second at 9:02, a minute
        // later each day.
        timeAhead += NextMidnight() + 9 * kHour + ++day_ * kMinute - Now();
        LogIn();
        realm_->Flush();
    }

    template <class Response>
    bool Win(const std::string& fields) {
        // A refusal ends here, before any result is reported, which lets callers loop until they
        // are refused. True means that the fight was granted; how the reported win was received is
        // not checked.
        if (!Ask<Response>(fields)) return false;
        Send<pb::C2SNotifyBattleResult>(
            fmt::format("fight_id: {} win: true record {{ turn: 3 }}", Last<pb::S2CNotifyPveBattleInit>().fight_id()));
        Send<pb::C2SNotifyRoleNotInFight>();
        return true;
    }

    // Has to run before the other steps of the day, because the stamina and the counts are
    // compared with their full values and fighting would lower them.
    void ExpectWhatIsDue() {
        for (const auto* push : ann_.LogInPushes()) EXPECT_EQ(TimesThatAreOver(*push), "");
        EXPECT_GE(Amount(ann_, pb::SPECIAL_EXECUTION), Setting("DEFAULT_ACTION_POINT_LIMIT"));
        EXPECT_EQ(ann_.Get<pb::S2CNotifyBCInit>().chanlenge_count(), Setting("RECOVER_CHANLLENGE_MAX_COUNT"));
        EXPECT_EQ(ann_.Get<pb::S2CNotifyMarzeInit>().count(), Setting("MARZE_EXPLORE_RESET_COUNT"));
        EXPECT_TRUE(Ask<pb::ResReceivePhysicalReward>());
        EXPECT_TRUE(Ask<pb::ResMonthSign>());
        EXPECT_TRUE(Ask<pb::ResReceiveTaskReward>("task_id: 101")) << "for the log-in";
        EXPECT_TRUE(Ask<pb::ResBuyShopGoods>("goods { goods_id: 101 num: 5 }")) << "all that there is for a day";
        // Read just before the draw, so that gems from the claims above can't hide a price. More
        // gems afterwards are fine, fewer are not.
        const int gems = Amount(ann_, pb::SPECIAL_DIAMOND);
        EXPECT_TRUE(Ask<pb::ResExtractCard>("pool_id: 1 type: EXTRACT_TYPE_SINGLE"));
        EXPECT_GE(Amount(ann_, pb::SPECIAL_DIAMOND), gems) << "the first draw is free";
        ClaimWeeklyCard();
    }

    /// Buys the card again when it has paid for a week.
    void ClaimWeeklyCard() {
        const auto& offer = Rows<ActivityWeeklyCardCSVData>().front();
        auto* cards = ann_.Get<pb::S2CNotifyWeeklyCard>().mutable_infos();
        if (!Find(cards, &pb::MsgWeeklyInfo::func_id, offer.FuncId)) {
            Grant(ann_, Currency(pb::SPECIAL_PAY_MONEY, static_cast<int>(offer.MoneyNum)));
            EXPECT_TRUE(Ask<pb::ResBuyShopMallGoods>(fmt::format("goods_id: {}", offer.ID)));
        }
        // Looked up anew because a purchase just above adds its entry to this same list. The day
        // on the card then picks the row to claim.
        const int day = Find(cards, &pb::MsgWeeklyInfo::func_id, offer.FuncId)->day();
        const auto* row = WeeklyCardCSVData::Instance().Find(
            [&](const auto& one) { return one.FuncId == offer.FuncId && one.Day == day; });
        // Leaves only this helper, before the row is used; the test itself goes on with the day.
        ASSERT_TRUE(row) << day;
        EXPECT_TRUE(Ask<pb::ResReceiveWeekly>(fmt::format("func_id: {} id: {}", offer.FuncId, row->ID)));
    }

    /// Fights for as long as the stamina lasts, and always the newest mission for which the level is high enough.
    void PlayMissions() {
        int newest = 0;
        // The choice is made again before every fight, since a win may raise the level or add
        // missions. The last mission in the list that passes the level check is taken, and the
        // first refusal ends the loop.
        do {
            for (const auto& mission : ann_.Get<pb::S2CNotifySandTableInit>().missions())
                if (Row<SandTableMissionCSVData>(mission.mission_id()).UnlockLevel <= Level(ann_))
                    newest = mission.mission_id();
        } while (Win<pb::ResEnterFightSandTable>(fmt::format("mission_id: {} group_id: 1", newest)));
    }

    /// Keeps one card of each kind, and feeds the others to the first.
    void RaiseCards() {
        // insert() reports false for a kind that was seen before. With kinds 1001, 1002, 1001,
        // only the third card becomes fodder. The card at index 0 is always the first of its kind,
        // so it is never fed to itself.
        std::set<int> kinds;
        std::string fodder;
        for (const auto& card : CardBox(ann_).card())
            if (!kinds.insert(card.def_id()).second) fodder += fmt::format(" materials: {}", card.uid());
        const auto first = fmt::format("uid: {}", CardBox(ann_).card(0).uid());
        // Neither answer is checked, so a day without spare cards or without the means for a
        // break-through doesn't fail the test.
        Ask<pb::ResStrengthenCard>(first + fodder);
        Ask<pb::ResBreakCard>(first);
    }

    void ClaimMails() {
        std::string ids;
        for (const auto& mail : Mailbox(ann_).mails())
            if (mail.has_attement()) ids += fmt::format("mail_ids: {} ", mail.mail_id());
        // Sent even when no mail has an attachment, and expected to succeed with an empty list
        // too.
        EXPECT_TRUE(Ask<pb::ResReceiveMail>(ids));
    }

    void JoinGuildAndArena() {
        EXPECT_TRUE(Ask<pb::ResDirectEnterGuild>("uid: 502"));
        EXPECT_TRUE(Ask<pb::ResSetSinglePvpRole>(fmt::format("role_id: {}", Roles(ann_).role(0).uid())));
        for (int place = 0; const auto& card : CardBox(ann_).card())
            place += Ask<pb::ResSetSinglePvpGroupLine>(
                fmt::format("line_index: {} index: {} card_id: {}", place % 3, place / 3, card.uid()));
    }

    void TakePartInContests() {
        // Being in a guild stands for the arena's setup as well, so both are done once, on the
        // first day that gets here.
        if (!ann_.Get<pb::S2CNotifyGuildInfoInit>().has_mine()) JoinGuildAndArena();
        while (Ask<pb::ResBCEnterFight>(fmt::format("uid: {}", MadeUpPeople().back().id))) continue;
        // Refusals are let pass from here on, as a contest may be closed on a given day. The coins
        // counted at the end of the test show whether each has paid.
        Ask<pb::ResEnterFort>("fort_id: 2");
        Ask<pb::ResEnterFI>("fi_id: 2");
        Ask<pb::ResGuildFightSignUp>();
        for (const auto& fort : ann_.Get<pb::S2CNotifyGuildInfoInit>().mine().fight().fort())
            Win<pb::ResEnterGuildFight>(fmt::format("mission_id: {} group_id: 1", fort.mission_id()));
        Win<pb::ResEnterWorldBoss>("group_id: 1");
    }

    // Ends only with a refusal, so the server's own limit on outings is what stops it.
    void GoOnOutings() {
        while (Ask<pb::ResDormitoryDate>("unit_id: 1001")) continue;
    }

    // Bound once, while NextDay drops what LogIn returns: the test relies on later log-ins giving
    // the same object.
    Player& ann_ = LogIn();
    // Counts the days that are over, and also sets the minute at which the next one begins.
    int day_ = 0;
};

TEST_F(DaysTest, WhatIsDueIsThereEachDay) {
    const char* const days = std::getenv("DAYS");
    FinishTutorial(ann_);
    // NextDay also runs after the last round. With the default of 8, the rounds see day_ from 0 to
    // 7, and the checks below the loop look at the morning after, when day_ is 8.
    for (const int last = days ? std::stoi(days) : 8; day_ < last; NextDay()) {
        SCOPED_TRACE(fmt::format("day {}", day_ + 1));
        ExpectWhatIsDue();
        PlayMissions();
        ClaimMails();
        RaiseCards();
        if (Level(ann_) >= 5) TakePartInContests();
        GoOnOutings();
    }
    // Each of these must have been earned at least once and not wholly spent, which also requires
    // that the player got far enough to enter the contests.
    for (const auto coins :
         {pb::SPECIAL_GUILD, pb::SPECIAL_WORLD_BOSS, pb::SPECIAL_FORT, pb::SPECIAL_FLOAT_ISLAND, pb::SPECIAL_EXECHANGE})
        EXPECT_GT(Amount(ann_, coins), 0) << pb::SpecialID_Name(coins);
    EXPECT_EQ(ann_.Get<pb::S2CNotifyDormitoryTaskInit>().rooms_size(), std::ssize(Rows<DormitoryRoomCSVData>()));
}

} // namespace
} // namespace server
