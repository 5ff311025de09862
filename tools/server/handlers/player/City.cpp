/*
 * Handles two things of the city: a gift of stamina that is offered daily, and the news that
 * scrolls across the screen while the fair is running. The gift is a flag in the profile, set by
 * OfferStamina and cleared by ClaimStamina. The news is put together at log-in and withdrawn by
 * EndNews once the fair is over.
 */
#include "proto/marquee.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Calendar.h"

namespace server {
namespace {

constexpr int kStaminaGift = 30, kLanternFair = 3;
constexpr std::int64_t kNewsOfTheFair = 1;

// The offer is a flag and not a count, so days on which the gift wasn't claimed don't add up.
void OfferStamina(Player& player) { Profile(player).set_physical_reward(true); }

void ClaimStamina(Player& player, const pb::ReqReceivePhysicalReward&, pb::ResReceivePhysicalReward& response) {
    Require(Profile(player).physical_reward(), response.HAVE_NONE_REWARD);
    Profile(player).set_physical_reward(false);
    Grant(player, Resource().AddSpecail(pb::SPECIAL_PHYSICAL, kStaminaGift));
    response.set_physcial(kStaminaGift);
}

pb::MsgMarqueeInfo Announcement(pb::MarqueeType type, std::int64_t uid, const std::string& text) {
    pb::MsgMarqueeInfo marquee;
    marquee.set_type(type);
    marquee.set_uid(uid);
    marquee.set_content(text);
    return marquee;
}

/// The news scrolls by a while after the log-in, and then every ten minutes. It doesn't run across the tutorial.
void ScheduleNews(Player& player) {
    constexpr std::int64_t kFirstWait = 2 * kMinute, kTurn = 10 * kMinute, kLeastGap = 0, kShowingsPerTurn = 1;
    auto news =
        Announcement(pb::MARZE_FOREVER, kNewsOfTheFair, "The Lantern Fair is open! Visit the tent on the quay.");
    // The parameters have no names in the message, so their order carries the meaning: the
    // interval, the first showing, the end after a day, the gap and the showings per turn.
    for (const auto param : {kTurn, Now() + kFirstWait, Now() + kDay, kLeastGap, kShowingsPerTurn})
        news.add_params(std::to_string(param));
    auto& all = *player.Get<pb::S2CNotifyMarquee>().mutable_marquees();
    // The list is kept between log-ins, so it is emptied first. Otherwise the news would pile up,
    // or stay after the fair.
    all.Clear();
    if (HasFinishedTutorial(player) && IsRunning(player, kLanternFair)) *all.Add() = news;
}

void EndNews(Player& player) {
    auto& all = *player.Get<pb::S2CNotifyMarquee>().mutable_marquees();
    // An empty list means that there is nothing to withdraw, so the removal is pushed once
    // although this is checked repeatedly.
    if (all.empty() || IsRunning(player, kLanternFair)) return;
    all.Clear();
    player.Push<pb::S2CNotifyRemoveMarquee>().set_uid(kNewsOfTheFair);
}

const Feature kCity([](Rules& rules) {
    using Numbers = const Rules::Numbers&;
    rules.Newcomer(OfferStamina);
    rules.NewDay(OfferStamina);
    rules.LogIn(ScheduleNews);
    rules.Watch(EndNews);
    rules.Answer(ClaimStamina);
    rules.Command("lunch", [](Player& player, Numbers) {
        OfferStamina(player);
        player.Push<pb::S2CNotifyPhyscialReward>();
    });
    rules.Command("announce", [](Player& player, Numbers) {
        *player.Push<pb::S2CNotifyMarquee>().add_marquees() =
            Announcement(pb::MARQUEE_DEFAULT, Now(), "A star has fallen near the harbour. Lamplighters, to the quay!");
    });
});

} // namespace
} // namespace server
