/*
 * Checks that the old ranking stays on the page while the new one is on its way: the plain
 * player_.Tap returns before the answer, and Settle then lets it arrive.
 */
#include "WalkTest.h"

namespace game {
namespace {

using RanksWalk = WalkTest;

TEST_F(RanksWalk, ARankingStaysUntilTheNextOneHasCome) {
    EnterCity();
    Tap("Page_MainCity/Tran_Ranks");
    const auto power = TextOf("Podium/Txt_Label");
    Tap("Page_Rank/GO_Rank");
    const auto rows = TextsOf("Page_Rank/List_Card");
    EXPECT_GT(rows.size(), 1u);
    Tap("Page_Rank/Tran_Rank");
    player_.Tap("Tran_RankList/1"); // doesn't wait for the answer
    EXPECT_EQ(TextsOf("Page_Rank/List_Card"), rows);

    Settle();
    Tap("Page_Rank/Tran_back");
    EXPECT_NE(TextOf("Podium/Txt_Label"), power) << "the podium is that of the chosen kind";
}

} // namespace
} // namespace game
