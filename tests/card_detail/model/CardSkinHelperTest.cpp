/*
 * Checks when a card skin that comes from an activity list entry counts as gone.
 */
#include "ModelTest.h"
#include "card_detail/page/CardSkinHelper.h"
#include "tables/TableTest.h"
#include "tables/activities/Activities.h"

namespace game {
namespace {

using CardSkinHelperTest = ModelTest;

TEST_F(CardSkinHelperTest, ASkinIsGoneOnlyWhenItsEntryIsKnownToBeHidden) {
    constexpr int kActivityListEntry = 3, kHidden = 1, kOfUnknownType = 2, kMissing = 3;
    // Entry 1 has type 1 and the parameter 777, entry 2 has type 99, and 3 has no row. The two
    // doubtful ones must leave the skin in place.
    Load<ActivityViewListCSVData>({{{"ID", "1"}, {"Type", "1"}, {"Params", "777"}}, {{"ID", "2"}, {"Type", "99"}}});
    CardSkinCSVDataInfo skin;
    skin.Source = kActivityListEntry;
    const auto isGone = [&](int entry) {
        skin.SourceParams = std::to_string(entry);
        return CardSkinHelper::GetCardSkinIsUnShelve(skin);
    };
    EXPECT_TRUE(isGone(kHidden));
    EXPECT_FALSE(isGone(kOfUnknownType));
    EXPECT_FALSE(isGone(kMissing));
}

} // namespace
} // namespace game
