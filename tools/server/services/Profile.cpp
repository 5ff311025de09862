/*
 * Keeps currencies, level, stamina and tutorial progress in the player's records and pushes
 * changes of currency. SetAmount is the centre: after storing a new total it lets experience raise
 * the level and lets stamina start or stop its timer. RaiseToLevel and RecoverStamina therefore go
 * through it rather than write the record themselves.
 */
#include "server/services/Profile.h"

#include "proto/guide.pb.h"
#include "server/Handler.h"
#include "tables/system/Player.h"
#include "tables/system/Tutorial.h"

namespace server {
namespace {

int StaminaLimit(Player& player) { return Row<PlayerLevelExpCSVData>(Level(player)).PhyscalLimit; }
// At least one minute, as RecoverStamina divides by it.
std::int64_t StaminaPeriod() { return std::max(Setting("DEFAULT_PHYSICAL_RECOVER_TIME"), 1) * kMinute; }

/// The next point has a time while some are missing, and -1 otherwise.
void TimeStamina(Player& player) {
    auto& profile = Profile(player);
    const bool missing = Amount(player, pb::SPECIAL_PHYSICAL) < StaminaLimit(player);
    // A timer that already runs is left alone, so spending more stamina doesn't put off the next
    // point.
    if (missing == (profile.next_physical_time() != -1)) return;
    profile.set_next_physical_time(missing ? Now() + StaminaPeriod() : -1);
    player.Push<pb::S2CNotifyPhysicalTimeChange>().set_next_flush_time(profile.next_physical_time());
}

// Experience is a running total that levels don't use up. If levels 2, 3 and 4 take 100, 250 and
// 500, a total of 300 leads from level 1 straight to 3, with both rewards merged into one grant.
void RaiseEarnedLevels(Player& player) {
    const int before = Level(player);
    Resource reward;
    while (const auto* next = FindRow<PlayerLevelExpCSVData>(Level(player) + 1)) {
        if (Amount(player, pb::SPECIAL_EXP) < next->Exp) break;
        Profile(player).set_level(next->Level);
        reward.Merge(next->Award());
    }
    if (Level(player) == before) return;
    Grant(player, reward);
    player.Push<pb::S2CNotifyPlayerLevelChange>().set_level(Level(player));
    // The new level may have a higher stamina limit, so a full player may now be missing some.
    TimeStamina(player);
    Reach(player, pb::PLAYER_TO_LEVEL, {}, Level(player));
}

} // namespace

int Amount(Player& player, pb::SpecialID currency) {
    const auto* held = Find(Profile(player).mutable_specials(), &pb::MsgSpecailStruct::type, currency);
    return held ? held->num() : 0;
}

// The amount is the new total, not a difference. It is stored before the follow-ups below, since
// they read it back.
void SetAmount(Player& player, pb::SpecialID currency, int amount) {
    auto& profile = Profile(player);
    auto* held = Find(profile.mutable_specials(), &pb::MsgSpecailStruct::type, currency);
    if (!held) held = profile.add_specials();
    held->set_type(currency);
    held->set_num(amount);
    *player.Push<pb::S2CNotifyPlayerSpecailChange>().add_currencies() = *held;

    if (currency == pb::SPECIAL_EXP) RaiseEarnedLevels(player);
    if (currency == pb::SPECIAL_PHYSICAL) TimeStamina(player);
}

int ActivityAmount(Player& player, int currencyId) {
    const auto* held =
        Find(Profile(player).mutable_currency(), &pb::MsgActivityCurrencyStruct::currency_id, currencyId);
    return held ? held->num() : 0;
}

void SetActivityAmount(Player& player, int currencyId, int amount) {
    auto* held = Find(Profile(player).mutable_currency(), &pb::MsgActivityCurrencyStruct::currency_id, currencyId);
    if (!held) held = Profile(player).add_currency();
    held->set_currency_id(currencyId);
    held->set_num(amount);
    auto& push = player.Push<pb::S2CNotifyActivityCurrencyChange>();
    push.set_currency_id(currencyId);
    push.set_num(amount);
}

void RaiseToLevel(Player& player, int level) {
    // A level beyond the table counts as its last one.
    const auto* row = FindRow<PlayerLevelExpCSVData>(std::min(level, Rows<PlayerLevelExpCSVData>().back().Level));
    if (row && row->Exp > Amount(player, pb::SPECIAL_EXP)) SetAmount(player, pb::SPECIAL_EXP, row->Exp);
}

void RecoverStamina(Player& player) {
    auto& profile = Profile(player);
    const auto now = Now(), due = profile.next_physical_time();
    if (due == -1 || now < due) return;
    // If a point was due at 10:00, the period is 5 minutes and it is now 10:12, then 12 / 5 + 1 =
    // 3 periods have passed and the next is due at 10:15.
    const auto periods = (now - due) / StaminaPeriod() + 1;
    // Must come before SetAmount, which sets the time to -1 if stamina is full again.
    profile.set_next_physical_time(due + periods * StaminaPeriod());

    // Stamina above the limit is kept: 130 held with a limit of 100 stays 130.
    const int held = Amount(player, pb::SPECIAL_PHYSICAL), most = std::max(held, StaminaLimit(player));
    const auto recovered = held + periods * Setting("DEFAULT_PHYSICAL_RECOVER_NUM");
    SetAmount(player, pb::SPECIAL_PHYSICAL, static_cast<int>(std::min<std::int64_t>(recovered, most)));
}

void FinishTutorial(Player& player) {
    auto* done = player.Get<pb::S2CNotifyPlayerGuideInit>().mutable_guides();
    // Only head steps are recorded, and HasFinishedTutorial asks for just those.
    for (const auto& step : Rows<PlayerGuideCSVData>())
        if (step.Head) AddOnce(done, step.ID);
}

bool HasFinishedTutorial(Player& player) {
    const auto& done = player.Get<pb::S2CNotifyPlayerGuideInit>().guides();
    return std::ranges::all_of(Rows<PlayerGuideCSVData>(),
                               [&](const auto& step) { return !step.Head || std::ranges::count(done, step.ID) > 0; });
}

} // namespace server
