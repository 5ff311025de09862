#include "proto/marquee.pb.h"
#include "server/Handler.h"

namespace server {
namespace {

constexpr int kStaminaGift = 30;

void OfferStamina(Player& player) { Profile(player).set_physical_reward(true); }

void ClaimStamina(Player& player, const pb::ReqReceivePhysicalReward&, pb::ResReceivePhysicalReward& response) {
    Require(Profile(player).physical_reward(), response.HAVE_NONE_REWARD);
    Profile(player).set_physical_reward(false);
    Grant(player, Resource().AddSpecail(pb::SPECIAL_PHYSICAL, kStaminaGift));
    response.set_physcial(kStaminaGift);
}

pb::MsgMarqueeInfo& Announce(Player& player, pb::MarqueeType type, std::int64_t uid, const std::string& text) {
    auto& marquee = *player.Push<pb::S2CNotifyMarquee>().add_marquees();
    marquee.set_type(type);
    marquee.set_uid(uid);
    marquee.set_content(text);
    return marquee;
}

/// It scrolls by a while after the log-in, and then every ten minutes.
void ScheduleNews(Player& player) {
    constexpr std::int64_t kFirstWait = 120'000, kTurn = 600'000, kLeastGap = 0, kShowingsPerTurn = 1;
    auto& news = Announce(player, pb::MARZE_FOREVER, 1, "The Lantern Fair is open! Visit the tent on the quay.");
    for (const auto param : {kTurn, Now() + kFirstWait, Now() + kDay, kLeastGap, kShowingsPerTurn})
        news.add_params(std::to_string(param));
}

const Feature kCity([](Rules& rules) {
    using Numbers = const Rules::Numbers&;
    rules.Newcomer(OfferStamina);
    rules.NewDay(OfferStamina);
    rules.LogIn(ScheduleNews);
    rules.Answer(ClaimStamina);
    rules.Command("lunch", [](Player& player, Numbers) {
        OfferStamina(player);
        player.Push<pb::S2CNotifyPhyscialReward>();
    });
    rules.Command("announce", [](Player& player, Numbers) {
        Announce(player, pb::MARQUEE_DEFAULT, Now(), "A star has fallen near the harbour. Lamplighters, to the quay!");
    });
});

} // namespace
} // namespace server
