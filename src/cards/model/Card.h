#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>

#include "cards/model/CompareStruct.h"
#include "cards/model/ProBoxes.h"
#include "tables/cards/Card.h"

namespace game {

struct CardSkill {
    int SkillId = 0, SkillLv = 0;

    bool IsMaxLv() const;
    bool operator==(const CardSkill&) const = default;
};

/// Holds what a grain print counts for attributes.
struct GPBrief {
    int DefId = 0, Level = 0, Star = 0;

    static GPBrief ValueOf(int defId, int level, int star) { return {defId, level, star}; }
    bool operator==(const GPBrief&) const = default;
};

/// The card in one fetter slot of another card.
struct FetterCardInfo {
    int pos = 0, Level = 0, FetterLv = 0;
    /// The card looks this up by itself. Whoever describes the partners of a foreign card leaves it 0.
    int DefId = 0;
};

/// What counts for the attributes of a card besides the card itself. By default, all that the player owns.
struct CardProSources {
    /// The partners of another player's card.
    std::optional<std::vector<FetterCardInfo>> fettercardInfo{};
    /// The uids of own cards that may not serve as partners, because they are about to be used up.
    std::vector<std::int64_t> exceptCards{};
    /// The skins that another player owns for the card.
    std::optional<Ints> CurCardSkinId{};
};

/// One copy of a card. The server sends its levels. Its attributes are worked out here whenever somebody asks for them,
/// so they are never old. A card can be copied, which is the way to preview a change: `Card preview = *card;`.
class Card {
public:
    static constexpr int kGrainPrintSlots = 6;
    /// Stands for the liking level that the player really has with this card.
    static constexpr int kOwnLiking = -1;

    virtual ~Card() = default;

    std::int64_t Uid = 0;
    int DefId = 0;
    /// Exp is all that it has gathered since level 1.
    int Level = 0, Exp = 0;
    std::vector<CardSkill> cardSkills;
    bool Lock = false;
    std::int64_t CreateTime = 0;
    int FetterLv = 0, BreakLv = 0;
    pb::CardType CardType = pb::CARD_TYPE_ALL;
    /// The uids of the grain prints in the positions 1 to 6; 0 is an empty slot.
    std::array<std::int64_t, kGrainPrintSlots> Gps{};

    /// Returns the card's row, which is never null for a card that CardManager holds.
    const CardCSVDataInfo* Config() const { return CardCSVData::Instance().getInfoByID(DefId); }
    bool IsNormal() const { return CardType == pb::CARD_TYPE_NOMARL; }
    /// Returns null when the card has no such skill.
    const CardSkill* FindSkill(int skillId) const;
    /// The grain prints in its slots that the bag knows.
    std::vector<GPBrief> GPS() const;

    // --- Power -------------------------------------------------------------------------------------------------------
    /// The power that Pro gives. Long lists are sorted by it, so it is kept until the next PowersChanged, also by a
    /// copy: for a copy that was changed, call StrengthenPower.
    int GetPower() const;
    /// Must be called after each change of what the attributes of cards stand on: levels, partners, likings, skins,
    /// grain prints and talents.
    static void PowersChanged() { ++changes_; }
    /// The power with other attributes, such as those that a leader has raised. It is never kept.
    static int PowerCalc(const Card& card, const CardProBox& box);
    int StrengthenPower() const { return PowerCalc(*this, Pro()); }

    // --- Caps --------------------------------------------------------------------------------------------------------
    bool IsMaxLv() const;
    /// The highest level of any card.
    static int GetMax();
    bool IsMaxFetterLv() const;
    /// The break-throughs of its element and quality.
    std::span<const CardBreakCSVDataInfo* const> BreakConfigs() const;
    /// The break-through that lifts the cap at its present level; null when there is no cap.
    const CardBreakCSVDataInfo* BreakConfig() const;

    // --- Red points: the feature is open and the player can pay ------------------------------------------------------
    bool CanBreak() const;
    /// Whether a skill can be raised. Only the cards of a team are looked at.
    bool CanSkillUpgrade() const;
    /// Whether a fetter can be raised. Of several copies only the one that carries the fetters counts.
    bool CanFetter() const;
    /// Whether the bag holds a grain print for one of its empty slots.
    bool CanGrainPrint() const;
    /// A normal card for which one of the first three holds.
    bool RedDotInCardList() const;

    /// Returns less than 0 when this card comes first. Normal cards come before material whatever the setting is, and
    /// Reverse turns only the first key round.
    int CompareTo(const Card& other, CompareStruct compare) const;

    // --- Attributes --------------------------------------------------------------------------------------------------
    /// Works out the attributes. A card that is only material has only zeros.
    virtual CardProBox Pro() const;
    /// The bonus on its fetter attributes: 0.05 is 5 %.
    float FettersUp() const { return cardFetterPro(*this, FetterLv).FettersUp; }
    /// Returns the rows that compare the card with what it would be at these levels (see CardProBox::proCalc).
    ProAttributes RefreshPro(int level, int likingLv, bool upall, const CardProSources& sources = {}) const;
    /// Returns the same rows for what its fetters alone give, now and at that fetter level.
    ProAttributes RefreshFettersPro(int fettersLv) const;

    /// All attributes of the card at these levels. All 0 when the tables lack the card or the level.
    static CardProBox ProBoxCalc(const Card& card, int level, int likingLv, const CardProSources& sources = {});

    struct FetterBonus {
        /// The attributes in the unit of the tables, already raised by FettersUp.
        ProBox Pro;
        float FettersUp = 0;
    };
    /// What the card itself at that fetter level and its partners give.
    static FetterBonus cardFetterPro(const Card& card, int fettersLv, const CardProSources& sources = {});
    /// The bonus that the fetter pages show. Unlike FettersUp it leaves out cards at fetter level 0.
    static float FetterUp(const Card& card, int fettersLv);
    /// The share of one partner in it.
    static float FetterUpSingle(const Card* fetterCard);
    /// The step that a fetter slot has reached with a card of that level in it, and the level of its next step. 0 when
    /// there is none, which is also so above the last step.
    static int FetterPositionLevel(int curLevel, int position);
    static int FetterPositionNextLevel(int curLevel, int position);

protected:
    /// The sum of the Power of the skills that count in PowerCalc.
    virtual int TeamSkillPower() const { return SkillPower(cardSkills); }
    static int SkillPower(const std::vector<CardSkill>& skills);

private:
    /// Counts the calls of PowersChanged.
    static inline int changes_ = 0;
    mutable int power_ = 0, powerAsOf_ = -1;
};

using CardPtr = std::shared_ptr<Card>;
using CardList = std::vector<CardPtr>;

/// Sorts the cards by Card::CompareTo. Equal cards keep their order.
void SortCards(CardList& cards, CompareStruct compare);

/// A filter of the page that selects cards to resolve.
using ICardCondition = std::function<bool(const Card&)>;
ICardCondition CardTypeCondition(pb::CardType cardType);
ICardCondition CardRankCondition(pb::Quality quality);
/// Passes the cards that are not at the highest fetter level.
ICardCondition CardMaxFetterCondition();

} // namespace game
