// How the attributes of a Card are put together from the tables.
#include "cards/model/CardManager.h"
#include "shop/model/TalentManager.h"
#include "tables/cards/CardFetters.h"
#include "tables/cards/CardGrowth.h"
#include "tables/cards/CardLiking.h"
#include "tables/cards/GrainPrint.h"

namespace game {
namespace {

/// The fetter slot in which the card itself stands.
constexpr int kOwnFetterSlot = 0;

// Finds who stands in the card's fetter slots, from one of two places. If the sources name
// partners, only those count, and even an empty list means none. Otherwise the player's own
// collection fills each slot of the card's table rows.
std::vector<FetterCardInfo> PartnersOf(const Card& card, const CardProSources& sources) {
    const auto& fetters = CardFettersCSVData::Instance();
    std::vector<FetterCardInfo> partners;
    const auto add = [&partners](const FetterCardInfo& partner) {
        // The first partner for a position wins, and slot 0 is refused because FilledSlots puts
        // the card itself there. Without this a doubled position would count twice.
        const bool taken = std::ranges::find(partners, partner.pos, &FetterCardInfo::pos) != partners.end();
        if (partner.pos != kOwnFetterSlot && !taken) partners.push_back(partner);
    };
    if (sources.fettercardInfo) {
        for (const auto& told : *sources.fettercardInfo) {
            // A told partner brings only its position and levels, so the slot's row supplies its
            // DefId. An unknown position is logged and skipped, and the others still count.
            if (const auto* slot = fetters.Lookup(CompositeKey(card.DefId, told.pos)))
                add({told.pos, told.Level, told.FetterLv, slot->FettersCardId});
            else
                log::Error("csv data is error! id{}", card.DefId);
        }
        return partners;
    }
    // exceptCards matters only on this path, since told partners are not taken from the player's
    // collection.
    for (const auto* slot : fetters.GetFetters(card.DefId))
        if (const auto copy = CardManager::Instance().GetFitFettersCard(slot->FettersCardId, sources.exceptCards))
            add({slot->Position, copy->Level, copy->FetterLv, copy->DefId});
    return partners;
}

/// A fetter slot that is filled, with the rows that tell what it gives.
struct FilledSlot {
    const CardFettersAttributeCSVDataInfo* step;
    const CardFettersLevelCSVDataInfo* fetterLevel;
    // Needed to find the rank of the card in the slot, which decides its share of the bonus.
    int defId;
};

/// The partners, and last the card itself at that fetter level. Those for which the tables have no step or no fetter
/// level give nothing, and are left out.
std::vector<FilledSlot> FilledSlots(const Card& card, int fettersLv, const CardProSources& sources) {
    const auto& levels = CardFettersLevelCSVData::Instance();
    auto cards = PartnersOf(card, sources);
    // A fetter level that the table lacks falls back to the card's own, so a preview one level
    // past the last shows the present figures instead of dropping the slot.
    cards.push_back({kOwnFetterSlot, card.Level, levels.Lookup(fettersLv) ? fettersLv : card.FetterLv, card.DefId});

    std::vector<FilledSlot> slots;
    for (const auto& [position, level, fetterLv, defId] : cards) {
        // The table has rows only for the steps, so the level is first brought down to the step it
        // has reached. With steps at 20 and 40, a partner at level 25 uses the row of 20.
        const auto* step = CardFettersAttributeCSVData::Instance().Lookup(
            CompositeKey(position, Card::FetterPositionLevel(level, position)));
        const auto* fetterLevel = levels.Lookup(fetterLv);
        if (step && fetterLevel) slots.push_back({step, fetterLevel, defId});
    }
    return slots;
}

// The share depends on the rank and fetter level of the card in the slot. A missing card or row
// gives 0, so the sum simply goes on.
float QualityAddition(int defId, int fetterLv) {
    const auto* card = CardCSVData::Instance().Lookup(defId);
    if (!card) return 0;
    const auto* row = CardFettersQualityAdditionCSVData::Instance().Lookup(CompositeKey(card->Rank, fetterLv));
    return row ? row->AllPercent : 0;
}

struct GrainPrintBoxes {
    ProBox base, level, star;
};

// Sums the basic, level and star attributes of the inlaid prints in separate boxes. The tables
// build on each other: without a level row, a print still gives its basic attributes, but its
// stars are not looked up.
GrainPrintBoxes GrainPrintPro(const Card& card) {
    GrainPrintBoxes boxes;
    for (const GPBrief& print : card.GPS()) {
        const auto* row = GrainPrintCSVData::Instance().getInfoByID(print.DefId);
        if (!row) continue;
        boxes.base.Merge(row->GetPro());
        const auto* level =
            GrainPrintLevelExpCSVData::Instance().GetGrainPrintLvExpConf(row->Quality, row->Position, print.Level);
        if (!level) continue;
        boxes.level.Merge(level->GetPro());
        const auto& stars = GrainPrintStarLevelAttrCSVData::Instance();
        // The star comes before the position here, while the level lookup takes the position
        // first. Both are plain numbers, so a swap would go unnoticed.
        if (const auto* star = stars.GetGrainPrintStarLvAttrConf(row->Quality, print.Star, row->Position))
            boxes.star.Merge(star->GetPro());
    }
    return boxes;
}

// Goes by the break level that the card has reached, whereas Card::BreakConfig goes by its level
// and finds the next one to pay for.
const CardBreakCSVDataInfo* ReachedBreak(const Card& card) {
    const auto breaks = card.BreakConfigs();
    const auto found = std::ranges::find(breaks, card.BreakLv, &CardBreakCSVDataInfo::BreakLevel);
    return found == breaks.end() ? nullptr : *found;
}

// Adds up the rows in a fixed order. A missing level or card row is logged and gives an all-zero
// box, without even fetters or talents. Only level and liking can be chosen by the caller; the
// break level and the level multiplier are read from the card.
CardProBox AssemblePro(const Card& card, int level, int likingLv, const CardProSources& sources,
                       const ProBox& fetters) {
    const auto* levelRow = CardLevelAttributeCSVData::Instance().Lookup(CompositeKey(card.DefId, level));
    if (!levelRow) {
        log::Error("CardLevelAttributeCSVDataInfo not exsit, id=, {}, lv =, {}", card.DefId, level);
        return {};
    }
    const auto* row = CardCSVData::Instance().Lookup(card.DefId);
    if (!row) {
        log::Error("CardCSVDataInfo not exsit, id={}", card.DefId);
        return {};
    }
    const auto& cards = CardManager::Instance();
    // -1 is replaced by the player's own liking level before any row is looked up. A borrowed card
    // passes its lender's level instead.
    if (likingLv == Card::kOwnLiking) likingLv = cards.GetCardLiking(card.DefId).LikingLv;
    const auto* breakRow = ReachedBreak(card);

    CardProBox box;
    // This row must go in first, because the multiplier works on what the box holds by then.
    // Liking, break and skin rows put in earlier would be multiplied too.
    box.ValueOf(levelRow);
    // The fetter level multiplies only what the level gives.
    if (card.FetterLv >= 1)
        box.ValueOf(CardFettersUpCSVData::Instance().Lookup(CompositeKey(card.DefId, card.FetterLv)));
    box.ValueOf(CardLikingLevelExpAttributeCSVData::Instance().Lookup(CompositeKey(card.DefId, likingLv)));
    box.ValueOf(breakRow);
    // Every owned skin counts, not just the one worn. A given list replaces the player's skins
    // entirely, even if it is empty.
    for (const int skinId : sources.CurCardSkinId ? *sources.CurCardSkinId : cards.SkinsOf(card.DefId))
        box.ValueOf(CardSkinCSVData::Instance().GetCurSkinAttribute(skinId));
    // A break-through counts twice; the figures in the tables are made for that.
    box.ValueOf(breakRow);
    box.Add(pb::NerfResist, row->NerfResist);

    const auto prints = GrainPrintPro(card);
    // The talents are the player's own, also for a borrowed card.
    box.Merge({prints.base, prints.level, prints.star, fetters, TalentManager::Instance().CardBox});
    return box;
}

} // namespace

// The type is tested only here. ProBoxCalc does not look at it, so direct callers get figures for
// any card that has rows.
CardProBox Card::Pro() const { return IsNormal() ? ProBoxCalc(*this, Level, kOwnLiking) : CardProBox(); }

ProAttributes Card::RefreshPro(int level, int likingLv, bool upall, const CardProSources& sources) const {
    // The sources go to both steps, since they say whose partners and skins count.
    return ProBoxCalc(*this, level, likingLv, sources).ToView(*this, upall, sources);
}

ProAttributes Card::RefreshFettersPro(int fettersLv) const {
    CardProBox box;
    box.Merge({cardFetterPro(*this, fettersLv).Pro});
    return box.ToFettersView(*this);
}

CardProBox Card::ProBoxCalc(const Card& card, int level, int likingLv, const CardProSources& sources) {
    // The own fetter slot uses the level stored in the card, not the level argument. To preview a
    // change of the stored levels, change a copy of the card.
    return AssemblePro(card, level, likingLv, sources, cardFetterPro(card, card.FetterLv, sources).Pro);
}

// Each slot's step is scaled by its own fetter level and added up, while the shares are summed on
// the side. Shares of 0.02 and 0.03 make a FettersUp of 0.05, which is then applied once to the
// whole sum.
Card::FetterBonus Card::cardFetterPro(const Card& card, int fettersLv, const CardProSources& sources) {
    FetterBonus bonus;
    for (const auto& [step, fetterLevel, defId] : FilledSlots(card, fettersLv, sources)) {
        // This is a copy because mul changes the box in place, and the table's row is shared by
        // all cards.
        ProBox given = *step->Attribute;
        given.mul(fetterLevel->AttributePercent);
        bonus.Pro.Merge(given);
        bonus.FettersUp += QualityAddition(defId, fetterLevel->Level);
    }
    // This has to wait until the loop is done, since every slot's share raises the attributes of
    // all slots.
    bonus.Pro.mul(bonus.FettersUp);
    return bonus;
}

float Card::FetterUp(const Card& card, int fettersLv) {
    float sum = 0;
    // Empty sources mean the player's own partners and no exceptions.
    for (const auto& slot : FilledSlots(card, fettersLv, {}))
        if (slot.fetterLevel->Level != 0) sum += QualityAddition(slot.defId, slot.fetterLevel->Level);
    return sum;
}

float Card::FetterUpSingle(const Card* fetterCard) {
    if (fetterCard) return QualityAddition(fetterCard->DefId, fetterCard->FetterLv);
    log::Error("parm:fetterCard is null");
    return 0;
}

int Card::FetterPositionLevel(int curLevel, int position) {
    const auto& steps = CardFettersAttributeCSVData::Instance().OfPosition(position);
    // Needs the steps in ascending order. With steps at 1, 20 and 40, upper_bound for 25 finds 40,
    // and the one before it is 20.
    const auto next = std::ranges::upper_bound(steps, curLevel, {}, &CardFettersAttributeCSVDataInfo::Level);
    // Level 40 still gives 40, but 41 gives 0. The first test also covers an empty list, so it
    // must stand before the call of back().
    return next == steps.begin() || curLevel > steps.back()->Level ? 0 : next[-1]->Level;
}

int Card::FetterPositionNextLevel(int curLevel, int position) {
    const auto& steps = CardFettersAttributeCSVData::Instance().OfPosition(position);
    const auto next = std::ranges::upper_bound(steps, curLevel, {}, &CardFettersAttributeCSVDataInfo::Level);
    // With the same steps, level 25 gives 40 and level 40 gives 0. A level below the first step
    // gives 0 as well.
    return next == steps.begin() || next == steps.end() ? 0 : (*next)->Level;
}

} // namespace game
