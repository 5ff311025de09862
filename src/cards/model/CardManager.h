#pragma once
#include <deque>
#include <unordered_map>

#include "cards/model/Card.h"
#include "cards/model/CardRecords.h"
#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"

namespace ProtoNetWorkMessage {
enum ExtractType : int;
class MsgCardInfo;
class MsgCardLiking;
class MsgCardPoolStruct;
class ResBatchFetterUp;
class ResCardReset;
class ResInalyGrainPrint;
class ResLockCard;
class ResSetCardSkin;
class ResStrengthenCardSkill;
class ResUnloadGrainPrint;
class S2CNotifyAddCard;
class S2CNotifyAddCardLiking;
class S2CNotifyAddCardPool;
class S2CNotifyAddCardSkin;
class S2CNotifyCardBoxNumChange;
class S2CNotifyCardBreak;
class S2CNotifyCardInit;
class S2CNotifyCardLikingLvExpChange;
class S2CNotifyCardLvExpChange;
class S2CNotifyCardPoolChange;
class S2CNotifyCardPoolExechagePoint;
class S2CNotifyDeleteCard;
class S2CNotifyFettersLvChange;
class S2CNotifyRemoveCardPool;
class S2CNotifyTempCardChange;
} // namespace ProtoNetWorkMessage

namespace game {

class IGroup;
struct CardLevelExpCSVDataInfo;
struct SummonCSVDataInfo;

/// The player's cards with their likings and skins, the pools of the card draw, and the rules of all these. Requests
/// are sent by CardRequestDispatcher; CardEvents.h lists what is posted.
///
/// Every list that a query returns is the caller's own. GetCompare and SetCompare keep how each page sorts its list;
/// to sort a list again, pass that setting to SortCards.
class CardManager final : public DataModel<CardManager>, public SortSettings {
public:
    /// The number of cards that the box takes.
    int BoxNum = 0;
    /// Tells how often the player can take the reward for accumulated draws.
    DataWacher<int> ExtractRewardCount;

    // --- The collection ----------------------------------------------------------------------------------------------
    /// Returns all cards of the player, in the order of the last Cards. New ones follow as they come.
    const CardList& AllCards() const { return cards_; }
    /// Returns null when the player has no card of that uid.
    CardPtr GetCard(std::int64_t uid) const;
    /// An int is the id of a definition: use GetCardByDefId.
    CardPtr GetCard(int defId) const = delete;
    /// These three return all copies of a card, whether the player has one, and their number.
    CardList GetCardByDefId(int defId) const;
    bool ExitCard(int defId) const { return CountOf(defId) > 0; }
    int CountOf(int defId) const;
    /// Returns the copy that fills the fetter slots of other cards: the oldest one, unless another copy has a higher
    /// fetter level.
    CardPtr GetFitFettersCard(int defId, const std::vector<std::int64_t>& exceptCards = {}) const;
    /// Returns whether this is the copy whose fetter level is to be raised, while the others are used up: a locked copy
    /// comes first, then the highest fetter level, then the highest power.
    bool IsMaxFetterCard(const Card& card) const;
    /// Returns the number of its other copies that can be used up for it. Locked ones can't.
    int SpareCopiesOf(const Card& card) const;

    bool IsFull() const { return std::ssize(cards_) >= BoxNum; }
    /// Whether the box can take these cards. No cards always fit.
    bool PlaceEnough(const std::vector<LessItem>& items) const;
    /// Whether a copy of that card, or with -1 of any card, has reached the level.
    bool CheckCardLevel(int card, int level) const;
    const std::vector<TempCard>& TempCards() const { return tempCards_; }

    // --- Likings and skins -------------------------------------------------------------------------------------------
    /// Returns a record at level 0 in the default skin for material, and for a card that the player has never had.
    CardLiking GetCardLiking(int cardId) const;
    /// The likings of all cards that the player has ever had, by the id of the card.
    const OrderedMap<int, CardLiking>& CardLikings() const { return likings_; }
    /// These two make a record and don't store it. The skin 0 is the default skin of the card.
    static CardLiking CreateCardLiking(int cardId, int likingExp, int likingLv, std::int64_t createTime,
                                       int cardSkinId);
    static CardLiking TempCardLiking(int cardId, int cardSkinId);
    /// The ids of the skins that the player owns for a card.
    Ints SkinsOf(int cardId) const;
    bool CardHasSkin(int cardId, int skinId) const;

    // --- Lists. Those with a key are sorted as its setting says, by default by level ---------------------------------
    /// Returns all cards, and leaves the collection itself in this order: the card page leafs through it as the list
    /// does.
    CardList Cards(std::string_view key);
    CardList GetNormalCards() const;
    /// Returns the normal cards, sorted as the card list is.
    CardList NormalCards();
    /// Returns all cards that are not locked.
    CardList ResolveCardList(std::string_view key);
    /// Returns the normal cards.
    CardList FetterCardList(std::string_view key);
    /// Returns the normal cards of that element (NONE is any) that don't stand in the team.
    CardList GroupCards(std::string_view key, const IGroup& group, pb::AtkElement ele = pb::NONE);
    /// Returns what can be fed to the card: other normal and experience cards that are not locked. The sorted list is
    /// reversed, so the least valuable cards come first.
    CardList StrengthenCardsRefresh(std::string_view key, std::int64_t uid, CompareType defaultType);
    /// Returns the normal cards. With Reverse in the setting, the sorted list is reversed as well.
    CardList SkillCardsRefresh(std::string_view key);
    /// Returns what can raise the fetter level of the card, in no order: its other copies and the fetter cards.
    CardList FettersCardsRefresh(const Card& card) const;

    // --- Rules of growth ---------------------------------------------------------------------------------------------
    /// All the experience that a card of the quality needs for the level of the row. Qualities go from 1 to 5; any
    /// other throws std::out_of_range.
    static int needExp(const CardLevelExpCSVDataInfo& config, int rank);
    /// Returns the level that the card reaches with so much more experience. It stops at a cap that it has not broken.
    static int CanLevelUp(const Card& card, int exp);
    static int CanLevelUpWithoutBreakLimit(const Card& card, int exp);
    /// Returns the level that a card with this experience reaches, counted from level 1.
    static int CanLevelUp(int cardId, int nowExp, int exp, int breakLv);
    /// Returns the level to which the card's own experience takes it once the cap at its present level is broken.
    static int BreakUpLevel(const Card& card);
    /// Returns whether the card stands at a cap that can be broken.
    static bool needBreak(const Card& card);
    static bool MaxBreakLv(const Card& card);
    /// Returns the liking level that the card reaches with so many more points.
    int CanLikingLevelUp(int cardId, int liking) const;
    /// A normal card of quality 4 or more, and a card that has been raised in any way: the player is asked before
    /// either is fed to another.
    static bool UpperQuality(const CardCSVDataInfo& cardConf);
    static bool Train(const Card& card);

    /// What a skill does, with its chance. Both values are in per cent.
    struct SkillEffect {
        float effect = 0;
        int triggerRate = 0;
        /// These write the two values like "12.5%" and "30%".
        std::string EffectText() const;
        std::string TriggerText() const;
    };
    /// Returns the effect of a skill or of its boosted variant, with the card's fetter bonus. Without a card it is that
    /// of level 1. A skill that the card lacks has no effect.
    static SkillEffect GetCardSkillEffect(const Card* card, int skillId);

    // --- Red points and the dormitory --------------------------------------------------------------------------------
    bool HasCardListRedDot() const;
    /// Whether the card draw has a red point: it is open, and a draw is free or cards wait outside the box.
    bool RedPoint() const;
    /// The cards that like the room, in the order of DefendCard. `unitId` is the one that guards it, or 0.
    std::vector<DefendCard> GetDendCard(int roomId, int unitId) const;
    /// The player owns one of them that guards no room.
    bool HasCardCanDefend(int roomId) const;
    /// The player has ever had one of them.
    bool CheckCanDefend(int roomId) const;

    // --- The card draw -----------------------------------------------------------------------------------------------
    /// The open pools in the order in which they were announced. Their objects are updated in place.
    const std::vector<CardPoolPtr>& PoolsList() const { return pools_; }
    CardPoolPtr GetPool(int poolId) const;
    /// Runs `action` and asks for the draw, when it is free in `pool` or one of its costs can be paid. Otherwise the
    /// player is told what is short. Without `pool` no draw is free.
    void ExtractCard(pb::ExtractType type, const SummonCSVDataInfo& summonConf, const Action& action = {},
                     const CardPoolPtr& pool = {}) const;
    /// What is paid now of one cost of the pool, and whether that is less than the table says.
    int ExtractCardConsume(const SummonCSVDataInfo& summonConf, const ResourceItem& item) const;
    bool ExtractDisccount(const SummonCSVDataInfo& summonConf, const ResourceItem& item) const;
    /// The share of the price in tenths that the pool of new players costs now; 0 for other pools.
    int ExractCardDiscount(const SummonCSVDataInfo& summonConf) const;
    /// Which currency the top bar shows for the pool.
    static bool ShowFriendPoint(const SummonCSVDataInfo& summonConf);
    static bool ShowExtractTicket(const SummonCSVDataInfo& summonConf);
    /// A free draw is due in that pool, or in any, so it is time for CardRequestDispatcher::ReqExtractCardInfo.
    bool CheckOneExtractPoolOutData(const SummonCSVDataInfo& summonConf) const;
    bool CheckExtractPoolOutData() const;
    /// The next pool that the city advertises, or null. Each has its turn once after a log-in.
    CardPoolPtr FindActivityAdvertPool();

    // --- What the server tells. An entry that names something unknown is logged and skipped --------------------------
    /// GetCard for a uid that the server has named, which is logged when it is unknown.
    CardPtr Named(std::int64_t uid) const;
    void S2CNotifyCardInit_init(const pb::S2CNotifyCardInit& init);
    void S2CNotifyAddCard_add(const pb::S2CNotifyAddCard& added);
    void S2CNotifyDeleteCard_delete(const pb::S2CNotifyDeleteCard& deleted);
    void S2CNotifyCardLvExpChange_change(const pb::S2CNotifyCardLvExpChange& change);
    void S2CNotifyFettersLvChange_change(const pb::S2CNotifyFettersLvChange& change);
    void S2CNotifyCardBreak_change(const pb::S2CNotifyCardBreak& change);
    void S2CNotifyCardBoxNumChange_handler(const pb::S2CNotifyCardBoxNumChange& change);
    void S2CNotifyTempCardChange_handler(const pb::S2CNotifyTempCardChange& change);
    void S2CNotifyAddCardLiking_handler(const pb::S2CNotifyAddCardLiking& added);
    void S2CNotifyCardLikingLvExpChange_change(const pb::S2CNotifyCardLikingLvExpChange& change);
    void S2CNotifyAddCardSkin(const pb::S2CNotifyAddCardSkin& added);
    // These are for answers that tell of success.
    void ResSetCardSkin(const pb::ResSetCardSkin& answer);
    void SkillLevelUp(const pb::ResStrengthenCardSkill& answer);
    void LockCard(const pb::ResLockCard& answer);
    void BatchFetterUp(const pb::ResBatchFetterUp& answer);
    void CardReset(const pb::ResCardReset& answer);
    void InlayGrainPrint(const pb::ResInalyGrainPrint& answer);
    void UnInlayGrainPrint(const pb::ResUnloadGrainPrint& answer);

    void S2CNotifyCardPoolChange_change(const pb::S2CNotifyCardPoolChange& change);
    void S2CNotifyAddCardPool_handler(const pb::S2CNotifyAddCardPool& added);
    void S2CNotifyRemoveCardPool_handler(const pb::S2CNotifyRemoveCardPool& removed);
    void S2CNotifyCardPoolExechagePoint_handler(const pb::S2CNotifyCardPoolExechagePoint& change);
    /// These two update a pool that is held, but not its CloseTime. Only the first adds a new pool.
    void AddCardPool(const pb::MsgCardPoolStruct& pool);
    void UpdateCardPool(const pb::MsgCardPoolStruct& pool);

private:
    /// The copies of one card, with the choice of GetFitFettersCard among them.
    struct Copies {
        CardList all;
        CardPtr supplier;
    };

    const Copies& CopiesOf(int defId) const;
    // These two give null and false for what the tables don't know.
    CardPtr AddCard(const pb::MsgCardInfo& info);
    bool AddSkin(int skinId);
    void StoreLiking(const pb::MsgCardLiking& liking, int skinId);
    /// Whether more copies wait than before.
    bool SetTempCard(int cardId, int num);
    void GroupCopies();
    void ChooseSuppliers();
    void ReplacePools(const pb::S2CNotifyCardInit& init);
    /// Returns the price factor of the pool of new players, or 0 while that is not open.
    double PriceFactor(const SummonCSVDataInfo& summonConf) const;
    CardList Those(const ICardCondition& fits) const;
    CardList Sorted(CardList cards, std::string_view key, CompareType defaultType = CompareType::CARD_LEVEL_COMPARE);

    CardList cards_;
    std::unordered_map<std::int64_t, CardPtr> byUid_;
    std::unordered_map<int, Copies> byDefId_;
    OrderedMap<int, CardLiking> likings_;
    std::unordered_map<int, Ints> skins_;
    std::vector<TempCard> tempCards_;
    std::vector<CardPoolPtr> pools_;
    /// The ids of the pools that are still to be advertised; none until the city first asks.
    std::optional<std::deque<int>> needPost_;
};

} // namespace game
