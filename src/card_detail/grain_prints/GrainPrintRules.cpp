/*
 * Computes what grain prints give and how far experience takes them, from the print tables and the
 * constants. The functions hold no state and change no print, so pages can use them for previews
 * as well as for checks. LevelReached walks upwards through CanPass, which joins the end of the
 * level table with the cap that the stars set.
 */
#include "card_detail/grain_prints/GrainPrintRules.h"

#include "tables/cards/GrainPrint.h"
#include "tables/system/Discrete.h"

namespace game::GrainPrintRules {
namespace {

const GrainPrintLevelExpCSVDataInfo* LevelRow(const GrainPrintCSVDataInfo& kind, int level) {
    return GrainPrintLevelExpCSVData::Instance().GetGrainPrintLvExpConf(kind.Quality, kind.Position, level);
}

} // namespace

// Adds the row of the level and the row of the star. A missing row adds nothing.
ProBox MainAttributes(const GrainPrintCSVDataInfo& kind, int level, int star) {
    ProBox box;
    if (const auto* row = LevelRow(kind, level)) box.Merge(row->GetPro());
    const auto& stars = GrainPrintStarLevelAttrCSVData::Instance();
    if (const auto* row = stars.GetGrainPrintStarLvAttrConf(kind.Quality, star, kind.Position))
        box.Merge(row->GetPro());
    return box;
}

ProVal FirstAttribute(const ProBox& box) {
    const auto found = std::ranges::find_if(box.Pros(), [](float value) { return value != 0; });
    if (found == box.Pros().end()) return {};
    // The index in the box is the number of the property: for values 0, 0, 35 the result is
    // property 2 with 35.
    return {static_cast<pb::Property>(found - box.Pros().begin()), *found};
}

ProBox InlaidAttributes(const Card& card, bool withSecond) {
    ProBox sum;
    for (const GPBrief& print : card.GPS()) {
        const auto* kind = GrainPrintCSVData::Instance().Lookup(print.DefId);
        if (!kind) continue;
        if (withSecond) sum.Merge(kind->GetPro());
        // A print whose level has no row is left out here entirely; MainAttributes alone would
        // still add its star row.
        if (LevelRow(*kind, print.Level)) sum.Merge(MainAttributes(*kind, print.Level, print.Star));
    }
    return sum;
}

int LevelCap(int star) {
    const Ints& caps = *DiscreteCSVData::Instance().GRAIN_PRINT_LV_STAR_RELATION;
    // Star 1 is the first entry. With caps of 10, 20 and 30, star 2 gives 20, while stars 0 and 4
    // give 0.
    return star >= 1 && star <= std::ssize(caps) ? caps[star - 1] : 0;
}

bool AtMaxLevel(const GrainPrint& print) {
    return print.Level >= GrainPrintLevelExpCSVData::Instance().GetGrainPrintQualtyLen(print.Quality, print.Position);
}

bool CanPass(const GrainPrint& print, int level) { return !AtMaxLevel(print) && level < LevelCap(print.Star); }

// Rows hold total experience. If levels 4, 5 and 6 begin at 300, 400 and 500, a print of level 3
// with 250 and 200 more has 450 and reaches 5. The walk also ends at the star's cap or at a
// missing row, and experience beyond that doesn't raise the result.
int LevelReached(const GrainPrint& print, int addedExp) {
    int level = print.Level;
    for (; CanPass(print, level); ++level) {
        const auto* next = LevelRow(*print.Config(), level + 1);
        if (!next || std::int64_t{print.Exp} + addedExp < next->Exp) break;
    }
    return level;
}

int AddedExp(const GrainPrintList& fodder) {
    double sum = 0;
    for (const auto& print : fodder) sum += print->Config()->AddExp;
    return Cut(sum);
}

int GoldForExp(int addedExp) {
    // The factor loses its fraction before the multiplication, not after it.
    return Cut(static_cast<double>(addedExp) * Cut(*DiscreteCSVData::Instance().GRAIN_PRINT_LEVEL_UP_PARAM));
}

} // namespace game::GrainPrintRules
