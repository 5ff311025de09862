// Requests for items. Two made-up members ask each day, and two give at once to what the player asks for.
#include "proto/history.pb.h"
#include "server/handlers/guild/Guilds.h"
#include "tables/items/Item.h"

namespace server {
namespace {

// Caps both the members who ask in StartDonations and those who give in AskForItem. A guild with
// fewer other members present makes do with what it has.
constexpr size_t kMadeUpDonors = 2;

// Ids come from a running counter that emptying the list does not reset, so a request of a new day
// cannot be mistaken for one of the day before. The returned reference points into the kept guild,
// so callers go on changing the stored request.
pb::MsgDonationInfo& AddDonation(Player& player, std::int64_t askerId, int itemId, std::int64_t time) {
    auto& donation = *Membership(player).mutable_mine()->add_donations();
    donation.set_donation_id(++player.Counter("guild.donations"));
    donation.set_player_id(askerId);
    donation.set_item_id(itemId);
    donation.set_time(time);
    donation.set_end_time(time + kDay - kMinute); // a client whose clock is some seconds behind would count 25 hours
    return donation;
}

// Relies on the caller to keep the count within RoomInDonation, as progress is not capped here.
// Reaching the wanted number closes the request, and the change pushed carries the new total, not
// the step.
void AddToDonation(Player& player, pb::MsgDonationInfo& donation, int count) {
    donation.set_progress(donation.progress() + count);
    donation.set_close(donation.progress() >= Setting("GUILD_APPLY_DONATE_NUM"));
    auto& change = player.PushAfter<pb::S2CNotifyDonationChange>();
    change.set_donation_id(donation.donation_id());
    change.set_progress(donation.progress());
    change.set_close(donation.close());
}

int RoomInDonation(const pb::MsgDonationInfo& donation) {
    return Setting("GUILD_APPLY_DONATE_NUM") - donation.progress();
}

// One request a day: the id stored in the membership blocks another until RenewDonations sets it
// back to 0. The request is pushed while still empty, and the gifts follow as records and changes
// of their own.
void AskForItem(Player& player, const pb::ReqApplyDonateItem& request, pb::ResApplyDonateItem& response) {
    OwnGuild(player, response.YOU_NOT_IN_GUILD);
    Require(Row<ItemCSVData>(request.item_id(), response.ITEM_CONF_NOT_EXSIT).Guild, response.ITEM_NOT_CANNOUT_APPLY);
    Require(Holds(player.Get<pb::S2CNotifyHistoryInfo>().item_id(), request.item_id()), response.ITEM_NOT_GET_HISTORY);
    Require(Membership(player).mine_donation_id() <= 0, response.DONATION_COUNT_USED);
    auto& donation = AddDonation(player, Profile(player).player_id(), request.item_id(), Now());
    Membership(player).set_mine_donation_id(donation.donation_id());
    response.set_mine_donation_id(donation.donation_id());
    *player.PushAfter<pb::S2CNotifyApplyDonateItem>().mutable_donations() = donation;

    const auto others = PresentMembers(player);
    // Givers come from the front of the list, while StartDonations takes its askers from the back.
    // If 10 are wanted and one member may give 6, the first gives 6, the second the remaining 4,
    // and the request closes.
    for (size_t i = 0; i < std::min(others.size(), kMadeUpDonors) && !donation.close(); ++i) {
        auto& gift = *donation.add_record();
        gift.set_player_name(others[i].name());
        gift.set_access(others[i].access());
        gift.set_num(std::min(Setting("GUILD_DONATE_ONE_ITEM_NUM"), RoomInDonation(donation)));
        *player.PushAfter<pb::S2CNotifyDonationRecordAdd>().mutable_record() = gift;
        AddToDonation(player, donation, gift.num());
    }
}

// Two limits hold for the player: one for what he gives to a single request, summed over several
// gifts, and one for all his gifts of the day.
void GiveItems(Player& player, const pb::ReqDonateItem& request, pb::ResDonateItem& response) {
    auto* donations = OwnGuild(player, response.YOU_NOT_IN_GUILD).mutable_donations();
    auto& donation =
        Need(Find(donations, &pb::MsgDonationInfo::donation_id, request.donation_id()), response.DONATION_NOT_EXIST);
    Require(donation.player_id() != Profile(player).player_id(), response.CANNOUT_DONATE_SELF);
    Require(!donation.close() && Now() < donation.end_time(), response.DONATION_CLOSED);
    Require(request.num() > 0, response.ITEM_NOT_ENOUGH);
    // The gift is cut to the room left, so the player pays for no more than is credited: offering
    // 5 where 2 are missing costs 2.
    const int count = std::min(request.num(), RoomInDonation(donation));

    auto* gifts = Membership(player).mutable_mine_donate();
    auto* gift = Find(gifts, &pb::MsgMineDonateInfo::donation_id, request.donation_id());
    if (!gift) gift = gifts->Add();
    gift->set_donation_id(request.donation_id());
    gift->set_num(gift->num() + count);
    int total = 0;
    // The list already contains the present gift here, so the sum is the total including it.
    for (const auto& each : *gifts) total += each.num();
    Require(gift->num() <= Setting("GUILD_DONATE_ONE_ITEM_NUM"), response.YOU_DONATE_ITEM_NUM_USE_OVER);
    Require(total <= Setting("GUILD_DONATE_TOTAL_NUM"), response.YOU_DONATE_NUM_USE_OVER);
    Pay(player, Items(donation.item_id(), count), response.ITEM_NOT_ENOUGH);
    *player.PushAfter<pb::S2CNotifyMineDonationChange>().mutable_mine() = *gift;
    AddToDonation(player, donation, count);
}

// Pays out only the difference between progress and what was received before, so the asker can
// collect several times while gifts still come in. With 4 given and 1 received, he gets 3.
void CollectDonated(Player& player, const pb::ReqReceiveDonationReward& request,
                    pb::ResReceiveDonationReward& response) {
    auto* donations = OwnGuild(player, response.YOU_NOT_IN_GUILD).mutable_donations();
    auto* own = Find(donations, &pb::MsgDonationInfo::donation_id, request.donation_id());
    Require(own && own->player_id() == Profile(player).player_id() && own->received() < own->progress(),
            response.DONATE_HAVE_NONE_RECEIVED);
    Grant(player, Items(own->item_id(), own->progress() - own->received()));
    own->set_received(own->progress());
    response.set_received(own->received());
}

// The personal limits are reset even without a guild. Collecting has to come before
// StartDonations, which empties the list and with it any items not yet fetched.
void RenewDonations(Player& player) {
    Membership(player).clear_mine_donate();
    Membership(player).set_mine_donation_id(0);
    if (!Membership(player).has_mine()) return;
    CollectLeftDonations(player);
    StartDonations(player);
}

const Feature kDonations([](Rules& rules) {
    rules.NewDay(RenewDonations);
    rules.Answer(AskForItem);
    rules.Answer(GiveItems);
    rules.Answer(CollectDonated);
});

} // namespace

// Leaves the received counts as they are, so the caller must drop the requests afterwards, or a
// second call would grant the same items again.
void CollectLeftDonations(Player& player) {
    for (const auto& donation : Membership(player).mine().donations())
        if (donation.player_id() == Profile(player).player_id() && donation.received() < donation.progress())
            Grant(player, Items(donation.item_id(), donation.progress() - donation.received()));
}

// Each asker takes the next item that guilds may request, so no two ask for the same one. Of five
// members, the one at index 4 asks first and the one at index 3 second, starting with a progress
// of 1 and 2.
void StartDonations(Player& player) {
    Membership(player).mutable_mine()->clear_donations();
    const auto others = PresentMembers(player);
    size_t askers = 0;
    for (const auto& item : Rows<ItemCSVData>()) {
        if (askers == std::min(others.size(), kMadeUpDonors)) break;
        if (!item.Guild) continue;
        const auto& asker = others[others.size() - ++askers];
        AddDonation(player, asker.player_id(), item.ID, Now() - kHour).set_progress(static_cast<int>(askers));
    }
}

} // namespace server
