/*
 * Turns costs and rewards into changes of the player's state and the pushes that go with them.
 * CanPay checks a cost, and Pay takes it and notes it in the outbox, where BeginFight finds the
 * price of a fight. Grant hands out a reward kind by kind, and GrantAndShow adds the reward
 * window. Paying and granting share ChangeAmount and ChangeMazeItem, with negative counts for
 * costs. ToMessage and ToResource convert between the table form and the message form of a reward.
 */
#include "server/services/Economy.h"

#include "proto/dormitory.pb.h"
#include "proto/maze.pb.h"
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/system/ServerTables.h"

namespace server {
namespace {

// Adds in 64 bits and then clamps, so a large reward stops at the highest int instead of wrapping
// round, and 5 with a change of -8 gives 0.
int CappedSum(int held, int more) {
    return static_cast<int>(std::clamp<std::int64_t>(std::int64_t{held} + more, 0, std::numeric_limits<int>::max()));
}

// Experience and liking for cards, roles and equipment belong to one of these and not to the
// player, so there is no amount to read or change. The check for validity comes first since
// callers cast the id to the enum.
bool IsHeldByPlayer(int currency) {
    constexpr int kOfOthers[] = {pb::SPECIAL_CARD_EXP, pb::SPECIAL_CARD_LIKING, pb::SPECIAL_ROLE_LIKING,
                                 pb::SPECIAL_EQUIP_EXP};
    return pb::SpecialID_IsValid(currency) && std::ranges::count(kOfOthers, currency) == 0;
}

// Ids that the player doesn't hold are passed over silently, so Grant can be given a reward with
// card experience in it.
void ChangeAmount(Player& player, int id, int change) {
    if (!IsHeldByPlayer(id) || change == 0) return;
    const auto currency = static_cast<pb::SpecialID>(id);
    SetAmount(player, currency, CappedSum(Amount(player, currency), change));
}

pb::MsgMarzeItem* FindMazeItem(Player& player, int itemId) {
    return Find(player.Get<pb::S2CNotifyMarzeInit>().mutable_items(), &pb::MsgMarzeItem::item_id, itemId);
}

int MazeItemCount(Player& player, int itemId) {
    const auto* held = FindMazeItem(player, itemId);
    return held ? held->num() : 0;
}

// An item whose count reaches 0 leaves the list, so 3 held and a change of -3 push a removal.
// Otherwise the push is a change for a held item and a creation for a new one. Taking from an item
// that isn't held does nothing.
void ChangeMazeItem(Player& player, int itemId, int change) {
    auto* items = player.Get<pb::S2CNotifyMarzeInit>().mutable_items();
    // The count is worked out before the list changes, since it is read from the same entry.
    const int count = CappedSum(MazeItemCount(player, itemId), change);
    auto* held = FindMazeItem(player, itemId);
    if (held && count == 0) {
        Erase(items, &pb::MsgMarzeItem::item_id, itemId);
        player.Push<pb::S2CNotifyMarzeItemRemove>().add_item_ids(itemId);
    } else if (held) {
        held->set_num(count);
        *player.Push<pb::S2CNotifyMarzeItemChange>().add_items() = *held;
    } else if (count > 0) {
        held = items->Add();
        held->set_item_id(itemId);
        held->set_num(count);
        *player.Push<pb::S2CNotifyMarzeItemCreate>().add_items() = *held;
    }
}

// A memory can be had once. Granting it again changes nothing and pushes nothing.
void AddMemory(Player& player, int experienceId) {
    auto* memories = player.Get<pb::S2CNotifyDormitoryTaskInit>().mutable_exps();
    if (Find(memories, &pb::MsgExperience::exp_id, experienceId)) return;
    auto& memory = *memories->Add();
    memory.set_exp_id(experienceId);
    *player.Push<pb::S2CNotifyAddExperience>().add_exp() = memory;
}

// Looks have no amount: the count of a skin is ignored, and portraits and frames are pushed only
// when AddOnce reports them as added.
void GrantLooks(Player& player, const Resource& reward) {
    for (const auto [skinId, count] : reward.cardSkins) AddSkin(player, skinId);
    for (const int id : reward.headPortriats)
        if (AddOnce(Profile(player).mutable_head_portrait_id(), id))
            player.Push<pb::S2CNotifyAddHeadPortrait>().add_head_portrait_id(id);
    for (const int id : reward.headFrames)
        if (AddOnce(Profile(player).mutable_head_frames(), id))
            player.Push<pb::S2CNotifyAddHeadFrame>().add_head_frame(id);
}

} // namespace

bool CanPay(Player& player, const std::optional<Resource>& cost) {
    if (!cost) return true;
    const auto covers = [](const Resource::Counted& wanted, const auto& held) {
        return std::ranges::all_of(wanted,
                                   [&](LessItem part) { return part.Num >= 0 && held(part.ItemId) >= part.Num; });
    };
    // A currency that isn't held by the player counts as 0, so any cost above 0 in it can't be
    // paid.
    const auto amount = [&](int id) { return IsHeldByPlayer(id) ? Amount(player, static_cast<pb::SpecialID>(id)) : 0; };
    // Pay has no step that takes cards or roles, so a cost that names them is turned down here.
    return cost->cards.empty() && cost->roles.empty() && covers(cost->speicals, amount) &&
           covers(cost->items, [&](int id) { return ItemCount(player, id); }) &&
           covers(cost->activityCurrency, [&](int id) { return ActivityAmount(player, id); }) &&
           covers(cost->marzeItems, [&](int id) { return MazeItemCount(player, id); });
}

void Pay(Player& player, const std::optional<Resource>& cost, int code) {
    if (!cost) return;
    // Stamina has to be brought up to date before the check, or a player could be refused for
    // stamina that has already come back.
    RecoverStamina(player);
    // The whole cost is checked before any part is taken, so a refusal leaves no half-paid cost
    // behind.
    Require(CanPay(player, cost), code);
    for (const auto [id, count] : cost->speicals) {
        ChangeAmount(player, id, -count);
        Report(player, pb::SPECIAL_RESOURCE_CONSUME, {id}, count);
    }
    for (const auto [id, count] : cost->items) TakeItemsOfKind(player, id, count);
    for (const auto [id, count] : cost->activityCurrency)
        SetActivityAmount(player, id, ActivityAmount(player, id) - count);
    for (const auto [id, count] : cost->marzeItems) ChangeMazeItem(player, id, -count);
    // The costs of one request add up here. BeginFight saves the sum as what DropFight gives back.
    player.outbox.paid.Merge(cost);
}

pb::MsgReward Grant(Player& player, const std::optional<Resource>& reward) {
    if (!reward) return {};
    for (const auto [id, count] : reward->items) AddItems(player, id, count);
    for (const auto [id, count] : reward->cards) AddCards(player, id, count);
    // A role has no count to add up, so the number in the reward isn't used.
    for (const auto [id, count] : reward->roles) AddRole(player, id);
    for (const auto [id, count] : reward->marzeItems) ChangeMazeItem(player, id, count);
    for (const auto [id, count] : reward->activityCurrency) {
        SetActivityAmount(player, id, CappedSum(ActivityAmount(player, id), count));
        Report(player, pb::COLLECT_ACTIVITY_CURRENCY_HISTORY, {id}, count);
    }
    for (const int id : reward->expericens) AddMemory(player, id);
    GrantLooks(player, *reward);
    for (const auto [id, count] : reward->speicals) {
        // Experience for cards passes through without effect here, but it stays in the returned
        // message. AwardWin reads it from the reward and trains the team with it.
        ChangeAmount(player, id, count);
        Report(player, pb::GET_RESOURCE, {pb::RESOURCE_SPECIAL, id}, count);
    }
    // This tells what the reward holds, not what has changed: an amount that was capped still
    // appears in full.
    return ToMessage(reward);
}

void GrantAndShow(Player& player, const std::optional<Resource>& reward) {
    if (!reward || reward->Empty()) return;
    // New kinds must be picked before Grant, while the player's state still shows which ones were
    // missing.
    Ints newKinds;
    for (const auto [id, count] : reward->cards)
        if (!FindLiking(player, id) && Row<CardCSVData>(id).CardType == pb::CARD_TYPE_NOMARL) newKinds.push_back(id);
    const auto granted = Grant(player, reward);
    *player.PushAfter<pb::S2CNotifyCommonReward>().mutable_reward() = granted;

    pb::S2CNotifyCardRecruitList recruits;
    for (const int id : newKinds) {
        const auto* card = FindCardOfKind(player, id);
        // A granted card that isn't found among the player's cards is not presented.
        if (!card) continue;
        auto& recruit = *recruits.add_infos();
        recruit.set_uid(card->uid());
        recruit.set_card_id(id);
        recruit.set_new_data(true);
    }
    if (recruits.infos_size() > 0) player.PushAfter<pb::S2CNotifyCardRecruitList>() = recruits;
}

Resource RollDrop(Player& player, int dropId) {
    const auto* drop = FindRow<DropCSVData>(dropId);
    if (!drop) return {};
    auto loot = MiscUtil::ParseResource(drop->Fixed).value_or(Resource());
    const auto others = MiscUtil::ParseOrderResource(drop->RandomDrop);
    // Without others there is nothing to choose from, and Roll must not be asked for an index into
    // an empty list.
    if (others.empty()) return loot;
    // The rolled number is used as an index, so with three others it has to be 0, 1 or 2. Just one
    // of them joins the fixed part.
    const auto& chosen = others[player.Roll(static_cast<int>(others.size()))];
    return loot.Add(chosen.Type, chosen.Id, chosen.Num);
}

pb::MsgReward ToMessage(const std::optional<Resource>& reward) {
    pb::MsgReward message;
    if (!reward) return message;
    const auto add = [](auto* list, int count) -> auto& {
        auto& entry = *list->Add();
        entry.set_num(count);
        return entry;
    };
    // Ids outside the enum are left out, since the message field takes only its values.
    for (const auto [id, count] : reward->speicals)
        if (pb::SpecialID_IsValid(id)) add(message.mutable_specials(), count).set_id(static_cast<pb::SpecialID>(id));
    for (const auto [id, count] : reward->cards) add(message.mutable_cards(), count).set_card_id(id);
    for (const auto [id, count] : reward->items) add(message.mutable_items(), count).set_item_id(id);
    for (const auto [id, count] : reward->roles) add(message.mutable_roles(), count).set_role_id(id);
    for (const auto [id, count] : reward->activityCurrency)
        add(message.mutable_activity_currency(), count).set_currency_id(id);
    for (const auto [id, count] : reward->marzeItems) add(message.mutable_marze_items(), count).set_item_id(id);
    for (const auto [id, count] : reward->cardSkins) message.add_card_skins(id);
    for (const int id : reward->headPortriats) message.add_head_portriat(id);
    for (const int id : reward->headFrames) message.add_head_frame(id);
    for (const int id : reward->expericens) message.add_experience(id);
    return message;
}

// DropFight needs this way back from a message, because the price of a fight is saved as one.
Resource ToResource(const pb::MsgReward& reward) {
    auto resource = Resource::Parse(reward);
    for (const int id : reward.head_portriat()) resource.AddHeadPortrait(id);
    for (const int id : reward.head_frame()) resource.AddHeadFrame(id);
    for (const int id : reward.experience()) resource.AddExperience(id);
    return resource;
}

} // namespace server
