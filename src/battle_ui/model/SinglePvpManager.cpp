/*
 * Holds the player's arena data, keeps it up to date from server messages, and computes the power
 * of the line-up. Handlers store what has come before they post an event or open a screen, so that
 * whoever reacts finds the new data. PlacedCards turns the uids in GroupLines into cards,
 * RefreshPower computes their powers into a cache, and CardPower and CalculateTotalPower only read
 * that cache. Rankings are matched to their requests by order, through a queue that ReqBCRankList
 * fills and ResBCRankList empties.
 */
#include "battle_ui/model/SinglePvpManager.h"

#include "battle/BattleDataBorad.h"
#include "battle_ui/model/SinglePvpDataBord.h"
#include "battle_ui/model/SinglePvpDispatcher.h"
#include "cards/model/CardManager.h"
#include "common/model/ModelManager.h"
#include "common/model/Screens.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/RoleManager.h"
#include "shop/model/TalentManager.h"

namespace game {
namespace {

/// Unlike in a team, each card of the arena gets the leader's DP and MaxHP too.
int ArenaPowerOf(const Card& card, const RoleProBox& leader, const ProBox& talents) {
    // The percentages count in ten-thousandths: 6000 from the leader and 4000 from the talents
    // make a factor of 2.
    const auto factor = [&](pb::Property percent) { return 1 + (leader.Get(percent) + talents.Get(percent)) / 10000; };
    CardProBox box = Card::ProBoxCalc(card, card.Level, CardManager::Instance().GetCardLiking(card.DefId).LikingLv);
    box.Merge(leader);
    box.Set(pb::AP, box.Get(pb::AP) * factor(pb::APP));
    // The leader's share is added before the factor: 300 in the box and 100 from the leader become
    // 800 at a factor of 2.
    box.Set(pb::DP, (box.Get(pb::DP) + leader.Get(pb::DP)) * factor(pb::DPP));
    box.Set(pb::MaxHP, (box.Get(pb::MaxHP) + leader.Get(pb::MaxHP)) * factor(pb::HPP));
    return Card::PowerCalc(card, box);
}

void SortNewestFirst(SinglePvpManager::Players& records) {
    std::ranges::stable_sort(records, std::greater(), &pb::MsgBCPlayer::time);
}

bool CheckArenaSlot(int lane, int slot) {
    const bool valid = lane >= 0 && lane < SinglePvpManager::kLanes && slot >= 0 && slot < SinglePvpManager::kSlots;
    if (!valid) log::Error("The arena's line-up has no slot {} in lane {}", slot, lane);
    return valid;
}

} // namespace

void SinglePvpManager::AskForRivals() {
    // An empty list is asked for even if it isn't old yet. Otherwise the rivals at hand serve
    // again.
    if (JiaoZhanPlayers.empty() || rivalsFresh_.IsOld()) return SinglePvpDispatcher::ReqBCBuyFightPlayers();
    rivalsFresh_.Answered();
}

int SinglePvpManager::CardCount() const { return static_cast<int>(PlacedCards().size()); }

std::vector<std::shared_ptr<Card>> SinglePvpManager::GetCanSelectCard() const {
    const auto placed = PlacedCards();
    auto cards = CardManager::Instance().GetNormalCards();
    // Cards are compared by pointer, which relies on GetNormalCards and GetCard handing out the
    // same objects.
    std::erase_if(cards, [&](const auto& card) { return std::ranges::count(placed, card) > 0; });
    return cards;
}

// Without a leader the cards are computed with an empty box. Clearing the cache first drops cards
// that have left the line-up.
void SinglePvpManager::RefreshPower() {
    ProBox unusedPercents;
    const RolePtr role = RoleManager::Instance().GetRole(RoleId);
    const RoleProBox leader = role ? Role::FightPro(*role, unusedPercents) : RoleProBox();
    cardPowers_.clear();
    for (const CardPtr& card : PlacedCards())
        cardPowers_[card->Uid] = ArenaPowerOf(*card, leader, TalentManager::Instance().PercentPro);
}

int SinglePvpManager::CardPower(std::int64_t uid) const { return cardPowers_.contains(uid) ? cardPowers_.at(uid) : 0; }

int SinglePvpManager::CalculateTotalPower() const {
    int total = 0;
    for (const auto& [uid, power] : cardPowers_) total = ClampedSum(total, power);
    return total;
}

void SinglePvpManager::ReqBCRankList(pb::BCRankType rankType) {
    // The handler takes the type of an answer from this queue, so answers must come in the order
    // of the requests.
    askedRankings_.push_back(rankType);
    SinglePvpDispatcher::ReqBCRankList(rankType);
}

// None means that no ranking of this type has come yet, while an empty list is a ranking without
// players.
std::optional<SinglePvpManager::Players> SinglePvpManager::GetPlayersByRankType(pb::BCRankType rankType) const {
    if (!rankings_.contains(rankType)) return {};
    return rankings_.at(rankType);
}

// Others get the highest power seen in any ranking so far, or the one in the message if they were
// in none.
int SinglePvpManager::BCRankPower(const pb::MsgBCPlayer& player) const {
    if (player.uid() == PlayerDataManager::Instance().PlayerId) return CalculateTotalPower();
    return playerMaxPower_.contains(player.uid()) ? playerMaxPower_.at(player.uid()) : player.power();
}

void SinglePvpManager::S2CNotifyBCInit(const pb::S2CNotifyBCInit& push) {
    // This begins a connection. What was asked on the last one is never answered, and fights may have been missed.
    askedRankings_.clear();
    Record.reset();
    ExpireLists();
    BCInfo = push;
    RefreshPower();
}

void SinglePvpManager::S2CNotifyBCRecordAdd(const pb::S2CNotifyBCRecordAdd& push) {
    // Without the fetched list, one added record would pass for the whole of it.
    if (!Record) return;
    Record->push_back(push.player());
    SortNewestFirst(*Record);
}

void SinglePvpManager::S2CNotifyBCChange(const pb::S2CNotifyBCChange& push) {
    BCInfo.set_chanlenge_count(push.chanlenge_count());
    BCInfo.set_buy_count(push.buy_count());
    EventManager::Instance().PostNotification(SharedEventMsg::SINGLE_PVP_INFO_UPDATE);
}

void SinglePvpManager::S2CNotifyBCSeasonChange(const pb::S2CNotifyBCSeasonChange& push) {
    BCInfo.set_score(push.score());
    BCInfo.set_season(push.season());
    ExpireLists();
    EventManager::Instance().PostNotification(SharedEventMsg::SINGLE_PVP_INFO_UPDATE);
}

void SinglePvpManager::ResBCBuyFightPlayers(const pb::ResBCBuyFightPlayers& answer) {
    JiaoZhanPlayers.assign(answer.players().begin(), answer.players().end());
    rivalsFresh_.Answered();
    EventManager::Instance().PostNotification(SharedEventMsg::SINGLE_PVP_JIAOZHAN_PLAYER_RES);
}

void SinglePvpManager::ResBCRankList(const pb::ResBCRankList& answer) {
    if (askedRankings_.empty()) return log::Error("An arena ranking has come that was not asked for");
    const pb::BCRankType type = askedRankings_.front();
    // Taken off before the result is tested: a refused request left in front would give its type
    // to the next answer.
    askedRankings_.pop_front();
    if (answer.result() != pb::ResBCRankList::SUCCESS) return;

    ranksFresh_.Answered(type);
    rankings_[type].assign(answer.players().begin(), answer.players().end());
    for (const auto& player : answer.players()) {
        // After 5000, a ranking with 4200 leaves 5000, and one with 5600 raises it.
        int& highest = playerMaxPower_.try_emplace(player.uid(), player.power()).first->second;
        highest = std::max(highest, player.power());
    }
    EventManager::Instance().PostNotification(SharedEventMsg::SINGLE_PVP_RANK_RES, type);
}

void SinglePvpManager::ResBCFightRecords(const pb::ResBCFightRecords& answer) {
    Record.emplace(answer.players().begin(), answer.players().end());
    SortNewestFirst(*Record);
    EventManager::Instance().PostNotification(SharedEventMsg::SINGLE_PVP_RECORD_RES);
}

void SinglePvpManager::S2CNotifySinglePvpGroupInit(const pb::S2CNotifySinglePvpGroupInit& push) {
    RoleId = push.role_id();
    GroupLines = {};
    std::set<int> named;
    for (const auto& line : push.lines()) {
        // If a lane is named twice, the first line counts. A bad lane or slot ends its line after
        // one logged error.
        if (!named.insert(line.index()).second) continue;
        for (int slot = 0; slot < line.card_id_size() && CheckArenaSlot(line.index(), slot); ++slot)
            GroupLines[line.index()][slot] = line.card_id(slot);
    }
}

void SinglePvpManager::ResSetSinglePvpGroupLine(const pb::ResSetSinglePvpGroupLine& answer) {
    if (!CheckArenaSlot(answer.line_index(), answer.index())) return;
    GroupLines[answer.line_index()][answer.index()] = answer.card_id();
    RefreshPower();
    EventManager::Instance().PostNotification(SharedEventMsg::SINGLE_PVP_LINE_CARD_UPDATE);
}

void SinglePvpManager::ResSetSinglePvpRole(const pb::ResSetSinglePvpRole& answer) {
    RoleId = answer.role_id();
    RefreshPower();
    EventManager::Instance().PostNotification(SharedEventMsg::SINGLE_PVP_ROLE_UPDATE);
}

void SinglePvpManager::S2CNotifySinglePvpBattle(const pb::S2CNotifySinglePvpBattle& push) {
    BattleInfo = push;
    switch (push.type()) {
        case pb::SP_FLOAT_ISLAND:
            break;
        case pb::SP_FORT:
            screens::openSinglePvpOver();
            break;
        case pb::SP_BATTLE_CLOUD:
            ExpireLists();
            ModelManager::Instance().FightSource = pb::BATTLE_CLOUD;
            // The replay shows this data, so it is parsed before the scene opens.
            SinglePvpDataBord::Instance().ParseServerData(push);
            screens::enterArenaReplay();
            // A defeat leaves the rank as it was.
            if (push.win() && push.has_balance()) BCInfo.set_rank(push.balance().local_rank());
            break;
        default:
            log::Error("A fight of the unknown type {} has come from the server", push.type());
    }
}

// Marks the lists as old without emptying them, so they can still be read until new ones come.
void SinglePvpManager::ExpireLists() {
    rivalsFresh_.Expire();
    ranksFresh_.Expire();
}

// Uids for which CardManager has no card are skipped, so the count can be below the number of
// filled slots. The order is by lane, then by slot.
std::vector<CardPtr> SinglePvpManager::PlacedCards() const {
    std::vector<CardPtr> cards;
    for (const Lane& lane : GroupLines)
        for (const std::int64_t uid : lane)
            if (const CardPtr card = CardManager::Instance().GetCard(uid)) cards.push_back(card);
    return cards;
}

} // namespace game
