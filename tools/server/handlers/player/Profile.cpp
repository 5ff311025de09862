/*
 * Gives the player a profile and starting wealth, and answers requests about stamina and automatic
 * card locking. StartProfile writes a newcomer's defaults and first grants, while AdvanceProfile
 * gives a veteran a higher level and a broad stock of currencies, portraits, frames and badges.
 * Stamina is brought up to date both at login and when the client asks for it.
 */
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "tables/activities/Activities.h"
#include "tables/shop/Recharge.h"
#include "tables/system/Player.h"

namespace server {
namespace {

void StartProfile(Player& player) {
    auto& profile = Profile(player);
    profile.set_sex(pb::SEX_FEMALE);
    profile.set_portrait_id(Setting("DEFAULT_PORTRAIT"));
    profile.set_head_frame(Setting("DEFAULT_FRAME"));
    profile.set_free_rename(true);
    profile.set_assistor_id(1);
    profile.set_mystery_trader(1);
    for (const auto& offer : Rows<FirstRechargeCSVData>()) {
        auto& state = *profile.add_first_recharges();
        state.set_id(offer.ID);
        state.set_status(pb::FIRST_RECHARGE_WAIT);
    }
    // Called for its effect alone. SetAutoLock later writes its flag into the same message.
    player.Get<pb::S2CNotifySetingInit>();

    for (const auto currency : {pb::SPECIAL_EXP, pb::SPECIAL_TALENT, pb::SPECIAL_FRIEND_POINTS})
        SetAmount(player, currency, 0);
    Grant(player,
          Gold(5000).Merge(Gems(300)).AddSpecail(pb::SPECIAL_PHYSICAL, 60).AddSpecail(pb::SPECIAL_EXECUTION, 30));
    // The profile already shows this portrait and frame. Granting them makes the player own what
    // is shown.
    Grant(player, Resource().AddHeadPortrait(profile.portrait_id()).AddHeadFrame(profile.head_frame()));
    Reach(player, pb::PLAYER_TO_LEVEL, {}, 1);
}

void AdvanceProfile(Player& player) {
    auto& profile = Profile(player);
    profile.set_nick_name("Veteran");
    profile.set_sign("The lamps must stay lit.");
    // The new player book counts the opening of its tabs from this time, so it has to be set
    // before FillBook runs.
    profile.set_create_time(Now() - 3 * kDay);
    profile.set_assistor_id(1017);
    RaiseToLevel(player, 15);

    auto wealth = Gold(500'000).Merge(Gems(20'000));
    for (const auto currency :
         {pb::SPECIAL_MAZE, pb::SPECIAL_EXECHANGE, pb::SPECIAL_FRIEND_POINTS, pb::SPECIAL_EXECHANGE_LOW,
          pb::SPECIAL_PAY_MONEY, pb::SPECIAL_GUILD, pb::SPECIAL_WORLD_BOSS, pb::SPECIAL_FORT, pb::SPECIAL_FLOAT_ISLAND})
        wealth.AddSpecail(currency, 3000);
    for (const auto& currency : Rows<ActivityCurrencyCSVData>()) wealth.AddActivityCurrency(currency.ID, 500);
    for (const auto& portrait : Rows<UserHeadPortraitCSVData>()) wealth.AddHeadPortrait(portrait.ID);
    for (const auto& frame : Rows<UserHeadFrameCSVData>()) wealth.AddHeadFrame(frame.ID);
    // Badges are written straight to the profile. The rest is gathered in one Resource and granted
    // together at the end.
    for (const auto& badge : Rows<BadgeCSVData>()) profile.add_badges(badge.ID);
    Grant(player, wealth);
}

void FlushStamina(Player& player, const pb::ReqFlushPhysical&, pb::ResFlushPhysical& response) {
    // Recovery comes first, so that the time in the response is the one that holds after it.
    RecoverStamina(player);
    response.set_next_flush_time(Profile(player).next_physical_time());
}

void SetAutoLock(Player& player, const pb::ReqSetDefaultBindNewCard& request, pb::ResSetDefaultBindNewCard& response) {
    player.Get<pb::S2CNotifySetingInit>().set_bind(request.bind());
    response.set_bind(request.bind());
}

const Feature kProfile([](Rules& rules) {
    // Early, like the veteran's setup below, because other features read the profile when they
    // start, as FillBook does with the creation time.
    rules.Newcomer(StartProfile, Rules::Early);
    rules.Veteran(AdvanceProfile, Rules::Early);
    rules.LogIn(RecoverStamina);
    rules.Answer(FlushStamina);
    rules.Answer(SetAutoLock);
});

} // namespace
} // namespace server
