/*
 * Fills the card box in one of two ways: with a few starting cards for a newcomer, or with a
 * nearly full and raised collection for a veteran. Level, break level and liking of the veteran's
 * cards follow from the rank of the card.
 */
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"

namespace server {
namespace {

void StartCollection(Player& player) {
    CardBox(player).set_box_num(100);
    for (const int id : {1001, 1002, 1003, 1004}) AddCards(player, id);
}

/// All cards but two, which are left to be drawn. The rarer a card, the further it is raised.
void AdvanceCollection(Player& player) {
    constexpr int kNotOwned[] = {1012, 1020};
    for (const auto* kind : CardCSVData::Instance().GetNomalCard()) {
        if (std::ranges::count(kNotOwned, kind->TmplID) > 0) continue;
        if (!FindCardOfKind(player, kind->TmplID)) AddCards(player, kind->TmplID);
        auto& card = *FindCardOfKind(player, kind->TmplID);
        // Rank 3 gives level 8 and rank 5 gives level 12, unless the level table ends earlier.
        const int level = std::min(2 + 2 * kind->Rank, Rows<CardLevelExpCSVData>().back().Level);
        while (LevelCap(card) < level) card.set_break_lv(card.break_lv() + 1);
        // The loop above has already raised the level cap to the target, so the experience for
        // that level fits under it.
        AddCardExp(player, card, ExpForLevel(card, level));
        // An owned card must have a liking entry by now, since the pointer is used without a test.
        AddCardLiking(player, *FindLiking(player, kind->TmplID), 40 * kind->Rank);
    }
    // Spare copies and material.
    Grant(player,
          Resource().AddCard(1001, 3).AddCard(1005, 2).AddCard(1013, 1).AddCard(1017, 1).AddCard(1091, 8).AddCard(1092,
                                                                                                                  3));
}

const Feature kCollection([](Rules& rules) {
    rules.Newcomer(StartCollection, Rules::Early);
    rules.Veteran(AdvanceCollection, Rules::Early);
});

} // namespace
} // namespace server
