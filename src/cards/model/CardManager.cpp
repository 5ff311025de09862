// The collection, its lists, and what the server tells of it. The rules of growth are in CardGrowthRules.cpp, the pools
// in CardDraw.cpp.
#include "cards/model/CardManager.h"

#include "battle/record/BattleCaches.h"
#include "common/model/Guards.h"
#include "common/model/Screens.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/base/AtStart.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/Bounded.h"
#include "proto/cards.pb.h"
#include "proto/grain_prints.pb.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/Group.h"

namespace game {
namespace {

// Fills two hooks through which other code can read the skin and the progress of a card.
const AtStart kAnswerForCards([] {
    chosenCardSkin.Set([](int cardId) {
        // Reads only the stored likings, so a card without one answers 0 and not its default skin.
        const auto* liking = CardManager::Instance().CardLikings().Find(cardId);
        return liking ? liking->CardSkinId : 0;
    });
    cardProgress.Set([](std::int64_t uid) -> std::optional<CardCache> {
        const auto card = CardManager::Instance().GetCard(uid);
        if (!card) return {};
        return CardCache{uid, card->Level, card->Exp};
    });
});

// Prefers the oldest copy, unless another has a higher fetter level. If the oldest has level 1 and
// another 3, the other is taken; if both have 3, the oldest is. Null when all copies are excluded.
CardPtr FitFettersCard(const CardList& copies, const std::vector<std::int64_t>& exceptCards) {
    CardPtr oldest, highest;
    for (const auto& copy : copies) {
        if (std::ranges::find(exceptCards, copy->Uid) != exceptCards.end()) continue;
        // Strict comparisons keep the earlier copy on a tie. GroupCopies sorts by uid, so the
        // lower uid wins.
        if (!oldest || copy->CreateTime < oldest->CreateTime) oldest = copy;
        if (!highest || copy->FetterLv > highest->FetterLv) highest = copy;
    }
    // Testing one pointer is enough, because the first copy that is not excluded sets both.
    return oldest && oldest->FetterLv < highest->FetterLv ? highest : oldest;
}

/// The slot of a grain print by its number from 0; null, with a line in the log, for a number that is none.
std::int64_t* GrainPrintSlot(Card& card, std::int64_t index) {
    // The whole 64-bit number is tested before it is used as an index, so a bad position from the
    // server cannot reach outside the array.
    if (index >= 0 && index < Card::kGrainPrintSlots) return &card.Gps[index];
    log::Error("Card {} has no slot {} for a grain print", card.Uid, index);
    return nullptr;
}

// Clears both ends of the link, the slot and the CardId of the print. The slot is emptied even
// when the backpack does not have the print.
void EmptySlot(std::int64_t& slot) {
    if (const auto print = BackpackManager::Instance().GetGrainPrint(std::exchange(slot, 0))) print->CardId = 0;
}

Card CardFrom(const pb::MsgCardInfo& info, const CardCSVDataInfo& row) {
    Card card;
    card.Uid = info.uid();
    card.DefId = info.def_id();
    card.Level = Bounded(info.level());
    card.Exp = Bounded(info.exp());
    card.Lock = info.locked();
    card.CreateTime = info.create_time();
    card.FetterLv = Bounded(info.fetters_lv());
    card.BreakLv = Bounded(info.break_lv());
    // The type comes from the table, as the message is not asked for it.
    card.CardType = static_cast<pb::CardType>(row.CardType);
    for (const auto& skill : info.skills()) card.cardSkills.push_back({skill.skill_id(), Bounded(skill.skill_lv())});
    // Boxes count from 0, while the positions in the answers about inlaying count from 1. A box
    // outside the slots is logged and left out.
    for (const auto& box : info.boxs())
        if (auto* slot = GrainPrintSlot(card, box.index())) *slot = box.item_id();
    return card;
}

} // namespace

// --- The collection --------------------------------------------------------------------------------------------------

CardPtr CardManager::GetCard(std::int64_t uid) const {
    const auto found = byUid_.find(uid);
    return found == byUid_.end() ? nullptr : found->second;
}

// The list is a copy in the order of the uids, but its cards are the shared objects of the
// collection.
CardList CardManager::GetCardByDefId(int defId) const { return CopiesOf(defId).all; }

int CardManager::CountOf(int defId) const { return std::ssize(CopiesOf(defId).all); }

// Without exceptions the answer was worked out in advance by ChooseSuppliers; with them the choice
// is made anew.
CardPtr CardManager::GetFitFettersCard(int defId, const std::vector<std::int64_t>& exceptCards) const {
    const Copies& copies = CopiesOf(defId);
    return exceptCards.empty() ? copies.supplier : FitFettersCard(copies.all, exceptCards);
}

// True for a single copy of each normal card: a locked one goes first, then the higher fetter
// level, then the greater power.
bool CardManager::IsMaxFetterCard(const Card& card) const {
    const auto ranksLower = [](const CardPtr& a, const CardPtr& b) {
        // The uids are swapped between the sides, so among otherwise equal copies uid 5 ranks
        // above uid 9. Without this tie-break the answer would depend on the order of the list.
        return std::tuple(a->Lock, a->FetterLv, a->GetPower(), b->Uid) <
               std::tuple(b->Lock, b->FetterLv, b->GetPower(), a->Uid);
    };
    const CardList& copies = CopiesOf(card.DefId).all;
    return card.IsNormal() && !copies.empty() && (*std::ranges::max_element(copies, ranksLower))->Uid == card.Uid;
}

// Counts the other copies that are not locked; the given card does not count, locked or not.
int CardManager::SpareCopiesOf(const Card& card) const {
    return std::ranges::count_if(CopiesOf(card.DefId).all,
                                 [&](const CardPtr& copy) { return copy->Uid != card.Uid && !copy->Lock; });
}

// With 98 cards and a BoxNum of 100, items with a total Num of 2 fit and of 3 do not. An empty
// list fits even when the box is overfull.
bool CardManager::PlaceEnough(const std::vector<LessItem>& items) const {
    std::int64_t count = std::ssize(cards_);
    for (const auto& item : items) count += item.Num;
    return items.empty() || count <= BoxNum;
}

// -1 stands for any card, so the whole collection is searched.
bool CardManager::CheckCardLevel(int card, int level) const {
    return std::ranges::any_of(card == -1 ? cards_ : CopiesOf(card).all,
                               [level](const CardPtr& copy) { return copy->Level >= level; });
}

// --- Likings and skins -----------------------------------------------------------------------------------------------

CardLiking CardManager::GetCardLiking(int cardId) const {
    const auto* row = CardCSVData::Instance().getInfoByID(cardId);
    if (!row) return {.CardId = cardId};
    if (row->CardType != pb::CARD_TYPE_NOMARL) return TempCardLiking(cardId, 0);
    const auto* stored = likings_.Find(cardId);
    return stored ? *stored : CreateCardLiking(cardId, 0, 0, 0, 0);
}

CardLiking CardManager::CreateCardLiking(int cardId, int likingExp, int likingLv, std::int64_t createTime,
                                         int cardSkinId) {
    CardLiking liking{cardId, cardSkinId, likingLv, likingExp, createTime};
    if (const auto* row = CardCSVData::Instance().getInfoByID(cardId)) {
        liking.cardQuality = row->Rank;
        // Skin 0 means that none was chosen, so the default of the row takes its place. Without a
        // row the 0 stays.
        if (cardSkinId == 0) liking.CardSkinId = row->DefaultCardSkinId;
    }
    return liking;
}

// Uses CreateCardLiking only to settle the skin; the other fields keep their defaults.
CardLiking CardManager::TempCardLiking(int cardId, int cardSkinId) {
    return {.CardId = cardId, .CardSkinId = CreateCardLiking(cardId, 0, 0, 0, cardSkinId).CardSkinId};
}

// Returns a copy, empty for a card without skins, and makes no entry in the map.
Ints CardManager::SkinsOf(int cardId) const {
    const auto found = skins_.find(cardId);
    return found == skins_.end() ? Ints() : found->second;
}

bool CardManager::CardHasSkin(int cardId, int skinId) const { return std::ranges::count(SkinsOf(cardId), skinId) > 0; }

// --- Lists -----------------------------------------------------------------------------------------------------------

CardList CardManager::Cards(std::string_view key) { return cards_ = Sorted(cards_, key); }

CardList CardManager::GetNormalCards() const { return Those(&Card::IsNormal); }

CardList CardManager::NormalCards() { return Sorted(GetNormalCards(), "Page_CardList"); }

CardList CardManager::ResolveCardList(std::string_view key) {
    return Sorted(Those([](const Card& card) { return !card.Lock; }), key);
}

CardList CardManager::FetterCardList(std::string_view key) { return Sorted(GetNormalCards(), key); }

CardList CardManager::GroupCards(std::string_view key, const IGroup& group, pb::AtkElement ele) {
    // NONE lets every element through, and position 0 means that the card is not in the group.
    // Config() needs no null test, because AddCard takes no card without a row.
    const auto offered = [&](const Card& card) {
        return card.IsNormal() && (ele == pb::NONE || card.Config()->AtkElement() == ele) &&
               group.PositionOf(card.Uid) == 0;
    };
    return Sorted(Those(offered), key);
}

// Offers what can be used up for the card with this uid: unlocked normal and experience cards,
// without the card itself. The sorted list is then turned round.
CardList CardManager::StrengthenCardsRefresh(std::string_view key, std::int64_t uid, CompareType defaultType) {
    const auto material = [uid](const Card& card) {
        return card.Uid != uid && !card.Lock && (card.IsNormal() || card.CardType == pb::CARD_TYPE_EXP);
    };
    CardList cards = Sorted(Those(material), key, defaultType);
    std::ranges::reverse(cards);
    return cards;
}

CardList CardManager::SkillCardsRefresh(std::string_view key) {
    CardList cards = Sorted(GetNormalCards(), key);
    // Asks for the compare of the same key and turns the sorted list round when Reverse is set.
    if (GetCompare(key, CompareType::CARD_LEVEL_COMPARE, false).Reverse) std::ranges::reverse(cards);
    return cards;
}

// Offers the other copies of the card and all cards of the fetters type. Locked ones stay in the
// list.
CardList CardManager::FettersCardsRefresh(const Card& card) const {
    return Those([&card](const Card& other) {
        return other.Uid != card.Uid && (other.DefId == card.DefId || other.CardType == pb::CARD_TYPE_FETTERS);
    });
}

// --- Red points and the dormitory ------------------------------------------------------------------------------------

bool CardManager::HasCardListRedDot() const { return std::ranges::any_of(cards_, &Card::RedDotInCardList); }

// Lists every card that likes the room, whether or not the player has it. The last field marks the
// one that is unitId, and a unitId of 0 marks none.
std::vector<DefendCard> CardManager::GetDendCard(int roomId, int unitId) const {
    std::vector<DefendCard> candidates;
    for (const auto* row : CardCSVData::Instance().GetRoomLikeByRoomId(roomId))
        candidates.push_back({ExitCard(row->TmplID), GetCardLiking(row->TmplID), unitId != 0 && unitId == row->TmplID});
    // A stable sort keeps equal candidates in the order of the table.
    std::ranges::stable_sort(candidates, [](const auto& a, const auto& b) { return a.CompareTo(b) < 0; });
    return candidates;
}

// Needs a liking card that also has no dormitory room yet, whereas CheckCanDefend does not look at
// rooms.
bool CardManager::HasCardCanDefend(int roomId) const {
    return std::ranges::any_of(CardCSVData::Instance().GetRoomLikeByRoomId(roomId), [this](const auto* row) {
        return ExitCard(row->TmplID) && !DormitoryManager::Instance().GetDormitoryRoomByUnitId(row->TmplID);
    });
}

// Goes by the stored likings, which stay when the last copy of a card is deleted.
bool CardManager::CheckCanDefend(int roomId) const {
    return std::ranges::any_of(CardCSVData::Instance().GetRoomLikeByRoomId(roomId),
                               [this](const auto* row) { return likings_.Contains(row->TmplID); });
}

// --- What the server tells -------------------------------------------------------------------------------------------

CardPtr CardManager::Named(std::int64_t uid) const {
    auto card = GetCard(uid);
    if (!card) log::Error("The server names the card {}, which the player does not have", uid);
    return card;
}

// Replaces the whole state, as the message may come again after a reconnect. Whatever was not
// cleared first would outlive its absence from the new message; only the pools are matched one by
// one, in ReplacePools.
void CardManager::S2CNotifyCardInit_init(const pb::S2CNotifyCardInit& init) {
    cards_.clear();
    byUid_.clear();
    likings_.Clear();
    skins_.clear();
    tempCards_.clear();

    BoxNum = init.box_num();
    for (const auto& info : init.card()) AddCard(info);
    for (const auto& liking : init.liking()) StoreLiking(liking, liking.card_skin_id());
    for (const int skinId : init.card_skins()) AddSkin(skinId);
    for (const auto& waiting : init.temp_backs()) SetTempCard(waiting.card_id(), waiting.num());
    // AddCard does not touch the groups, so until this call they still describe the former
    // collection.
    GroupCopies();

    // These tell their watchers, who may look at the cards.
    ReplacePools(init);
    ExtractRewardCount.SetValue(init.extract_reward_count());
}

// The first copy of a normal card also gets a liking at level 0, so that CheckCanDefend counts it.
// A liking that is already stored is not overwritten.
void CardManager::S2CNotifyAddCard_add(const pb::S2CNotifyAddCard& added) {
    for (const auto& info : added.card())
        if (const auto card = AddCard(info); card && card->IsNormal() && !likings_.Contains(card->DefId))
            likings_[card->DefId] = CreateCardLiking(card->DefId, 0, 0, 0, 0);
    // Grouping once after the loop is enough, since nothing in the loop reads the groups.
    GroupCopies();
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_ADD_CHANGE_UI);
}

void CardManager::S2CNotifyDeleteCard_delete(const pb::S2CNotifyDeleteCard& deleted) {
    // Copied into the type that listeners of the event expect as its payload.
    const std::vector<std::int64_t> uids(deleted.uids().begin(), deleted.uids().end());
    for (const std::int64_t uid : uids) {
        // No notice tells that the grain prints of a lost card are free again.
        if (const auto card = GetCard(uid)) std::ranges::for_each(card->Gps, EmptySlot);
        // Must follow the emptying of the slots, because GetCard finds the card through this map.
        byUid_.erase(uid);
    }
    // The map already lacks the lost cards, so one pass over the list removes them all. A uid that
    // was not held changes nothing.
    std::erase_if(cards_, [this](const CardPtr& card) { return !byUid_.contains(card->Uid); });
    GroupCopies();
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_DELETE_RETURN, uids);
}

void CardManager::S2CNotifyCardLvExpChange_change(const pb::S2CNotifyCardLvExpChange& change) {
    if (const auto card = Named(change.uid())) {
        card->Level = Bounded(change.level());
        card->Exp = Bounded(change.exp());
        Card::PowersChanged();
    }
    // Goes out on the other bus, and even when the card is unknown. It comes after the change, so
    // a listener reads the new level.
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MsgGuideCardLevel, change);
}

void CardManager::S2CNotifyFettersLvChange_change(const pb::S2CNotifyFettersLvChange& change) {
    const auto card = Named(change.uid());
    if (!card) return;
    card->FetterLv = Bounded(change.fetters_lv());
    // The copies in each group stay the same, but their fetter levels decide the supplier. This
    // also reports the change of powers.
    ChooseSuppliers();
}

void CardManager::S2CNotifyCardBreak_change(const pb::S2CNotifyCardBreak& change) {
    if (const auto card = Named(change.uid())) card->BreakLv = Bounded(change.break_lv());
    Card::PowersChanged();
}

void CardManager::S2CNotifyCardBoxNumChange_handler(const pb::S2CNotifyCardBoxNumChange& change) {
    BoxNum = change.box_num();
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_BOX_NUM_CHANGE);
}

// Shows one toast for the whole message, and only when some count has grown, not when waiting
// cards were taken out.
void CardManager::S2CNotifyTempCardChange_handler(const pb::S2CNotifyTempCardChange& change) {
    bool more = false;
    // The |= calls SetTempCard for every entry; a short-circuit || would skip the rest after the
    // first increase.
    for (const auto& waiting : change.temp_card()) more |= SetTempCard(waiting.card_id(), waiting.num());
    if (more) Toast("CARD_BOX_FULL_INTO_TEMP_CARDLIST");
    EventManager::Instance().PostNotification(SharedEventMsg::TEMP_CARD_CHANGE);
}

void CardManager::S2CNotifyAddCardLiking_handler(const pb::S2CNotifyAddCardLiking& added) {
    // No skin is passed on, so StoreLiking gives the default one.
    for (const auto& liking : added.liking()) StoreLiking(liking, 0);
}

void CardManager::S2CNotifyCardLikingLvExpChange_change(const pb::S2CNotifyCardLikingLvExpChange& change) {
    if (!CardCSVData::Instance().getInfoByID(change.card_id())) return;
    CardLiking liking = GetCardLiking(change.card_id());
    const int level = Bounded(change.level()), exp = Bounded(change.exp());
    // Has to be worked out before the next two lines, while the liking still holds the old level
    // and experience.
    const auto data = LikingChangeData::Between(liking, level, exp);
    liking.LikingLv = level;
    liking.LikingExp = exp;
    // Also makes an entry when GetCardLiking had only built a passing value.
    likings_[liking.CardId] = liking;
    Card::PowersChanged();
    EventManager::Instance().PostNotification(SharedEventMsg::CardChangeUI);
    EventManager::Instance().PostNotification(SharedEventMsg::CardLikingChangeUI, data);
}

// Skins that the table does not know are left out of what the page is given.
void CardManager::S2CNotifyAddCardSkin(const pb::S2CNotifyAddCardSkin& added) {
    Ints skinIds;
    for (const int skinId : added.card_skin_id())
        if (AddSkin(skinId)) skinIds.push_back(skinId);
    screens::showNewSkins(skinIds);
}

// The answer names only the skin, and the skin's row leads to the card. Without a stored liking
// nothing is changed and no event is posted.
void CardManager::ResSetCardSkin(const pb::ResSetCardSkin& answer) {
    const auto* skin = CardSkinCSVData::Instance().getInfoByID(answer.card_skin_id());
    auto* liking = skin ? likings_.Find(skin->CardId) : nullptr;
    if (!liking) return;
    liking->CardSkinId = skin->ID;
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_CHANGE_SKIN_UI);
}

// Replaces the entry of a skill that the card already has; a new skill is never added here. The
// event carries the skill at its new level.
void CardManager::SkillLevelUp(const pb::ResStrengthenCardSkill& answer) {
    const auto card = Named(answer.uid());
    if (!card) return;
    const CardSkill raised{answer.card().skill_id(), Bounded(answer.card().skill_lv())};
    const auto skill = std::ranges::find(card->cardSkills, raised.SkillId, &CardSkill::SkillId);
    if (skill == card->cardSkills.end()) return log::Error("Card {} has no skill {}", card->Uid, raised.SkillId);
    *skill = raised;
    Card::PowersChanged();
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_SKILL_LEVEL_UP_SUCCESS_RESULT, raised);
}

void CardManager::LockCard(const pb::ResLockCard& answer) {
    const CardPtr card = Named(answer.uid());
    if (!card) return;
    // The suppliers need no new choice, as FitFettersCard does not look at locks.
    card->Lock = answer.locked();
    EventManager::Instance().PostNotification(SharedEventMsg::CardLockMsgResult, card);
}

void CardManager::BatchFetterUp(const pb::ResBatchFetterUp& answer) {
    // The card_id of an entry is a uid, as Named looks it up by that. The suppliers are chosen
    // once, after all levels are in.
    for (const auto& raised : answer.fetters())
        if (const auto card = Named(raised.card_id())) card->FetterLv = Bounded(raised.fetter_lv());
    ChooseSuppliers();
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_BATCH_FETTER_UP_RETURN);
}

// Puts level, experience, break level and skills back to the start. Fetter level and grain prints
// stay, so the groups and suppliers remain right.
void CardManager::CardReset(const pb::ResCardReset& answer) {
    const auto card = Named(answer.uid());
    if (!card) return;
    card->Level = 1;
    card->Exp = card->BreakLv = 0;
    for (auto& skill : card->cardSkills) skill.SkillLv = 1;
    Card::PowersChanged();
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_RESET_RETURN, card->Uid);
}

void CardManager::InlayGrainPrint(const pb::ResInalyGrainPrint& answer) {
    const auto card = Named(answer.card_uid());
    const auto print = BackpackManager::Instance().GetGrainPrint(answer.item_uid());
    // Position 1 is slot 0. The subtraction is made in 64 bits, so position 0 becomes -1 and is
    // refused instead of wrapping round.
    auto* slot = card && print ? GrainPrintSlot(*card, answer.position() - std::int64_t{1}) : nullptr;
    if (!slot) return;
    // A print can sit in one place only, so it is first taken out of the card that held it, which
    // may be this same card.
    if (const auto previous = GetCard(print->CardId)) std::ranges::replace(previous->Gps, print->Uid, 0);
    // Frees the print that was in the slot, and so has to come before the slot is overwritten.
    // Setting CardId must come later still, or this call could clear it again.
    EmptySlot(*slot);
    *slot = print->Uid;
    print->CardId = card->Uid;
    Card::PowersChanged();
    EventManager::Instance().PostNotification(SharedEventMsg::GRAIN_PRINT_INLAY);
}

// Uses the same positions from 1 as InlayGrainPrint. EmptySlot frees the print together with the
// slot.
void CardManager::UnInlayGrainPrint(const pb::ResUnloadGrainPrint& answer) {
    const auto card = Named(answer.card_uid());
    auto* slot = card ? GrainPrintSlot(*card, answer.position() - std::int64_t{1}) : nullptr;
    if (!slot) return;
    EmptySlot(*slot);
    Card::PowersChanged();
    EventManager::Instance().PostNotification(SharedEventMsg::GRAIN_PRINT_UNINLAY);
}

// An unknown id gives a shared empty group, so callers can go through it without a test. The
// reference to a real group lasts only until GroupCopies clears the map.
const CardManager::Copies& CardManager::CopiesOf(int defId) const {
    static const Copies kNone;
    const auto found = byDefId_.find(defId);
    return found == byDefId_.end() ? kNone : found->second;
}

// Adds a card or overwrites the held one with the same uid; the object stays the same, so pointers
// held elsewhere see the new values. Callers must call GroupCopies afterwards. Null when the table
// has no such card.
CardPtr CardManager::AddCard(const pb::MsgCardInfo& info) {
    const auto* row = CardCSVData::Instance().getInfoByID(info.def_id());
    if (!row) return nullptr;
    // A new uid gets a null entry, which the next line fills with the object that cards_ shares.
    CardPtr& held = byUid_[info.uid()];
    if (!held) held = cards_.emplace_back(std::make_shared<Card>());
    *held = CardFrom(info, *row);
    return held;
}

// Tells whether the table knows the skin, not whether it is new. A skin that is already held is
// not added twice.
bool CardManager::AddSkin(int skinId) {
    const auto* skin = CardSkinCSVData::Instance().getInfoByID(skinId);
    if (skin && !CardHasSkin(skin->CardId, skinId)) skins_[skin->CardId].push_back(skinId);
    Card::PowersChanged();
    return skin;
}

void CardManager::StoreLiking(const pb::MsgCardLiking& liking, int skinId) {
    if (!CardCSVData::Instance().getInfoByID(liking.card_id())) return;
    // A skin missing from the table is treated as none chosen, so CreateCardLiking puts in the
    // default.
    if (skinId != 0 && !CardSkinCSVData::Instance().getInfoByID(skinId)) skinId = 0;
    likings_[liking.card_id()] = CreateCardLiking(liking.card_id(), Bounded(liking.liking_exp()),
                                                  Bounded(liking.liking_lv()), liking.create_time(), skinId);
    Card::PowersChanged();
}

// Tells whether more of the card are waiting than before, which decides the toast of the caller.
bool CardManager::SetTempCard(int cardId, int num) {
    auto held = std::ranges::find(tempCards_, cardId, &TempCard::CardId);
    // Comes before the look into the table, so an entry can be removed whatever the table says.
    if (num <= 0) {
        if (held != tempCards_.end()) tempCards_.erase(held);
        return false;
    }
    if (!CardCSVData::Instance().getInfoByID(cardId)) return false;
    // A new entry starts from 0, so any number that gets here counts as an increase.
    if (held == tempCards_.end()) held = tempCards_.insert(held, {cardId, 0});
    // The exchange gives the old number: from 2 to 5 is true, from 5 to 2 is false.
    return std::exchange(held->Num, num) < num;
}

// Has to run after each change in which cards are held, since the counts, copies and suppliers are
// all read from these groups.
void CardManager::GroupCopies() {
    byDefId_.clear();
    for (const auto& card : cards_) byDefId_[card->DefId].all.push_back(card);
    // Which of two equal copies is chosen must not depend on how the collection was last sorted.
    for (auto& [defId, copies] : byDefId_) std::ranges::sort(copies.all, {}, &Card::Uid);
    ChooseSuppliers();
}

// Has to run after every change of a fetter level, because GetFitFettersCard returns the stored
// choice.
void CardManager::ChooseSuppliers() {
    for (auto& [defId, copies] : byDefId_) copies.supplier = FitFettersCard(copies.all, {});
    Card::PowersChanged();
}

// Keeps the order of cards_ and shares its cards, so only the list is new.
CardList CardManager::Those(const ICardCondition& fits) const {
    CardList cards;
    std::ranges::copy_if(cards_, std::back_inserter(cards), [&fits](const CardPtr& card) { return fits(*card); });
    return cards;
}

// Works on its own copy of the list; the order of the caller's list changes only if the result is
// assigned back.
CardList CardManager::Sorted(CardList cards, std::string_view key, CompareType defaultType) {
    SortCards(cards, GetCompare(key, defaultType, false));
    return cards;
}

} // namespace game
