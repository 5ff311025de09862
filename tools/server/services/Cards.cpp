/*
 * Keeps the player's cards together with what hangs on them: one liking record for each kind met,
 * the skins, and the cards that wait because the box is full. New cards pass through AddCards,
 * which splits them between the box and the waiting list and makes the liking record when a kind
 * is new. Experience and liking are kept as totals, and the levels are derived from them by the
 * tables. Callers hand in records of this player, which are changed in place.
 */
#include "server/services/Cards.h"

#include "proto/maze.pb.h"
#include "proto/skin_shop.pb.h"
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"
#include "tables/cards/CardLiking.h"
#include "tables/shop/SkinShop.h"

namespace server {
namespace {

// Adds a liking record without looking for an old one, so the caller must have made sure that the
// kind is new.
void MeetKind(Player& player, const CardCSVDataInfo& kind) {
    auto& liking = *CardBox(player).add_liking();
    liking.set_card_id(kind.TmplID);
    liking.set_card_skin_id(kind.DefaultCardSkinId);
    liking.set_create_time(Now());
    AddSkin(player, kind.DefaultCardSkinId);
    *player.Push<pb::S2CNotifyAddCardLiking>().add_liking() = liking;
}

void PutBesideBox(Player& player, int cardId, int count) {
    auto* waiting = Find(CardBox(player).mutable_temp_backs(), &pb::MsgTempCard::card_id, cardId);
    if (!waiting) waiting = CardBox(player).add_temp_backs();
    waiting->set_card_id(cardId);
    // Each kind has one waiting record that adds up, and the client is sent its new total, not the
    // difference.
    waiting->set_num(waiting->num() + count);
    *player.PushOnce<pb::S2CNotifyTempCardChange>().add_temp_card() = *waiting;
}

} // namespace

pb::MsgCardInfo* FindCard(Player& player, std::int64_t uid) {
    return Find(CardBox(player).mutable_card(), &pb::MsgCardInfo::uid, uid);
}

pb::MsgCardInfo* FindCardOfKind(Player& player, int cardId) {
    return Find(CardBox(player).mutable_card(), &pb::MsgCardInfo::def_id, cardId);
}

pb::MsgCardLiking* FindLiking(Player& player, int cardId) {
    return Find(CardBox(player).mutable_liking(), &pb::MsgCardLiking::card_id, cardId);
}

// The box can hold more cards than its size allows; the room is then 0, not negative.
int CardBoxRoom(Player& player) { return std::max(CardBox(player).box_num() - CardBox(player).card_size(), 0); }

pb::MsgCardInfo NewCard(int cardId) {
    pb::MsgCardInfo card;
    card.set_def_id(cardId);
    card.set_level(1);
    card.set_create_time(Now());
    for (const int skillId : Row<CardCSVData>(cardId).SkillIds()) {
        if (skillId <= 0) continue;
        auto& skill = *card.add_skills();
        skill.set_skill_id(skillId);
        skill.set_skill_lv(1);
    }
    return card;
}

std::vector<std::int64_t> AddCards(Player& player, int cardId, int count) {
    const auto& kind = Row<CardCSVData>(cardId);
    const int fitting = std::min(count, CardBoxRoom(player));
    // With room for 3 out of 5 cards, 2 are put aside and 3 uids are returned. Those put aside
    // have no uid yet, make no liking record and are not reported as a deed.
    if (fitting < count) PutBesideBox(player, cardId, count - fitting);
    if (fitting <= 0) return {};

    // Cards that only serve as material are nobody whom the player could get to know.
    const bool isNew = kind.CardType == pb::CARD_TYPE_NOMARL && !FindLiking(player, cardId);
    // Decided before MeetKind, which adds the very record that tells a new kind from a known one.
    // Only the first card of the batch is locked.
    const bool locked = isNew && player.Get<pb::S2CNotifySetingInit>().bind();
    if (isNew) MeetKind(player, kind);
    std::vector<std::int64_t> uids;
    auto& push = player.Push<pb::S2CNotifyAddCard>();
    for (int i = 0; i < fitting; ++i) {
        auto& card = *CardBox(player).add_card() = NewCard(cardId);
        card.set_uid(uids.emplace_back(player.NewUid()));
        card.set_locked(locked && i == 0);
        *push.add_card() = card;
    }
    Report(player, pb::GET_UNIT, {pb::UNIT_TYPE_CARD, cardId}, fitting);
    return uids;
}

// Clears what points to the card before the card itself goes. The uid is passed by value, so it
// still holds when the record that it came from is erased.
void RemoveCard(Player& player, std::int64_t uid) {
    for (auto& team : *Teams(player).mutable_group()) {
        if (!Find(team.mutable_card_id(), &pb::MsgCardIndex::card_id, uid)) continue;
        Erase(team.mutable_card_id(), &pb::MsgCardIndex::card_id, uid);
        *player.Push<pb::S2CNotifyGroupChange>().add_group() = team;
    }
    // These teams keep a 0 in the place of the card, so the others don't move up. The teams above
    // drop the entry instead.
    for (auto& team : *player.Get<pb::S2CNotifyMarzeInit>().mutable_group()) {
        const auto place = std::ranges::find(*team.mutable_card_uids(), uid);
        if (place == team.mutable_card_uids()->end()) continue;
        *place = 0;
        *player.Push<pb::S2CNotifyMarzeGroupInfoChange>().add_info() = team;
    }
    for (auto& item : *Bag(player).mutable_info()) {
        if (!item.has_grainprint() || item.grainprint().card_id() != uid) continue;
        item.mutable_grainprint()->set_card_id(0);
        PushItem(player, item);
    }
    Erase(CardBox(player).mutable_card(), &pb::MsgCardInfo::uid, uid);
    player.Push<pb::S2CNotifyDeleteCard>().add_uids(uid);
}

void AddSkin(Player& player, int skinId) {
    // A skin that the player already has stops here, so it is neither pushed nor marked again.
    if (!AddOnce(CardBox(player).mutable_card_skins(), skinId)) return;
    player.Push<pb::S2CNotifyAddCardSkin>().add_card_skin_id(skinId);
    // Wherever it comes from, the skin shop has nothing left to sell.
    for (auto& goods : *player.Get<pb::S2CNotifyCardSkinShopInit>().mutable_goods()) {
        if (Row<CardSkinShopCSVData>(goods.goods_id()).CardSkinId != skinId) continue;
        goods.set_buy(true);
        *player.Push<pb::S2CNotifyCardSkinGoodsChange>().mutable_goods() = goods;
    }
}

bool OwnsSkin(Player& player, int skinId) { return Holds(CardBox(player).card_skins(), skinId); }

int LevelCap(const pb::MsgCardInfo& card) {
    const auto& kind = Row<CardCSVData>(card.def_id());
    if (kind.CardType != pb::CARD_TYPE_NOMARL) return 1;
    // Looks for the row of the next break-through: a card at break level 2 may rise to the
    // MaxLevel of row 3. After the last one there is no such row, and the end of the experience
    // table is the cap.
    for (const auto& row : Rows<CardBreakCSVData>())
        if (row.Element == kind.AtkElement() && row.Rank == kind.Rank && row.BreakLevel == card.break_lv() + 1)
            return row.MaxLevel;
    return Rows<CardLevelExpCSVData>().back().Level;
}

int ExpForLevel(const pb::MsgCardInfo& card, int level) {
    const auto& row = Row<CardLevelExpCSVData>(level);
    const std::array byRank{row.Rank1, row.Rank2, row.Rank3, row.Rank4, row.Rank5};
    // The rank picks the column. Rank 0 reads the first, and ranks above 5 read the fifth.
    return byRank[std::clamp<size_t>(Row<CardCSVData>(card.def_id()).Rank, 1, byRank.size()) - 1];
}

void AddCardExp(Player& player, pb::MsgCardInfo& card, int exp) {
    const int cap = LevelCap(card), before = card.level();
    // If the cap needs 1000 in all and the card has 900, a gain of 300 adds only 100. The outer
    // bound of 0 keeps a card that is already past the cap's total from losing experience.
    card.set_exp(card.exp() + std::max(std::min(exp, ExpForLevel(card, cap) - card.exp()), 0));
    while (card.level() < cap && card.exp() >= ExpForLevel(card, card.level() + 1)) card.set_level(card.level() + 1);

    auto& push = player.Push<pb::S2CNotifyCardLvExpChange>();
    push.set_uid(card.uid());
    push.set_level(card.level());
    push.set_exp(card.exp());
    Report(player, pb::CARD_LEVEL_UP, {card.def_id()}, card.level() - before);
    // Counted by kind, not by card: if the best so far is 30, another card of the kind that gets
    // to 20 reports nothing.
    Reach(player, pb::CARD_LEVEL_HISTORY, {card.def_id()}, card.level());
}

void AddCardLiking(Player& player, pb::MsgCardLiking& liking, int points) {
    const auto levels = Rows<CardLikingLevelExpCSVData>();
    const int before = liking.liking_lv();
    liking.set_liking_exp(std::clamp(liking.liking_exp() + points, 0, levels.back().Exp));
    // The last row that the total reaches wins, so the rows must be in ascending order.
    for (const auto& row : levels)
        if (row.Exp <= liking.liking_exp()) liking.set_liking_lv(row.Level);

    auto& push = player.Push<pb::S2CNotifyCardLikingLvExpChange>();
    push.set_card_id(liking.card_id());
    push.set_level(liking.liking_lv());
    push.set_exp(liking.liking_exp());
    // A rise from level 2 to 5 grants the rewards of 3, 4 and 5. Levels without a row give none.
    for (int level = before + 1; level <= liking.liking_lv(); ++level)
        if (const auto* row = FindRow<CardLikingLevelExpAttributeCSVData>(CompositeKey(liking.card_id(), level)))
            Grant(player, row->Award());
    Reach(player, pb::UNIT_LIKING_TO_LEVEL, {pb::UNIT_TYPE_CARD, liking.card_id()}, liking.liking_lv());
}

} // namespace server
