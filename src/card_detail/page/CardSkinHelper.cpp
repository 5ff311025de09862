/*
 * Decides from a skin's table row whether its source still offers it, which text names that source
 * and which page a tap leads to. Source picks the branch, and SourceParams holds the numbers that
 * the branch needs. The tap asks GetCardSkinIsUnShelve first, and so does the text when its caller
 * wants to know of a sold-out skin. Nothing is stored here, so each call asks the managers anew.
 */
#include "card_detail/page/CardSkinHelper.h"

#include "activities/Open.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/ActivityviewModle.h"
#include "player/Open.h"
#include "player/model/NewPlayerBookManager.h"
#include "shop/Open.h"
#include "shop/model/ShopManager.h"
#include "ui/kit/Toast.h"

namespace game::CardSkinHelper {
namespace {

/// The values of the column Source.
enum Source { kShop = 1, kActivity, kActivityListEntry, kNewPlayerBook };

/// One of the numbers in SourceParams; 0 when it is missing.
int SourceParam(const CardSkinCSVDataInfo& skin, size_t index) {
    const Ints params = *Cell<Ints>(skin.SourceParams);
    return index < params.size() ? params[index] : 0;
}

const ActivityViewListCSVDataInfo* SourceEntry(const CardSkinCSVDataInfo& skin) {
    return ActivityViewListCSVData::Instance().getInfoByID(SourceParam(skin, 0));
}

} // namespace

bool GetCardSkinIsUnShelve(const CardSkinCSVDataInfo& skin) {
    switch (skin.Source) {
        case kShop:
            return !ShopManager::Instance().SellsCardSkin(skin.ID);
        case kActivity:
            return !ActivityManager::Instance().Open(SourceParam(skin, 0));
        case kActivityListEntry: {
            const auto* entry = SourceEntry(skin);
            // An entry that is missing from the table or has no checks counts as still on offer.
            // Only a check that fails takes the skin off.
            return entry && ActivityviewModle::HasChecks(*entry) && !ActivityviewModle::Check(*entry);
        }
        case kNewPlayerBook:
            return !NewPlayerBookManager::Instance().IsOpen();
        default:
            return false;
    }
}

std::string GetSkinSourceString(const CardSkinCSVDataInfo& skin, bool isUnShelve) {
    if (isUnShelve && GetCardSkinIsUnShelve(skin)) return LocalizationManager::GetLocalString("CARDSKIN_SOLDOUT");
    // A Source outside 1 to 4, such as 0 or 5, has no name. The skin tab hides its button when it
    // gets this empty text.
    if (skin.Source < kShop || skin.Source > kNewPlayerBook) return {};
    return LocalizationManager::GetLocalString(skin.Source == kShop ? "CARDSKIN_SHOP" : "CARDSKIN_ACTIVITY");
}

void OnCardSkinSource(const CardSkinCSVDataInfo& skin) {
    if (GetCardSkinIsUnShelve(skin))
        return Toast(skin.Source == kShop ? "CARDSKIN_SHOP_OVER" : "CARDSKIN_ACTIVITY_OVER");
    switch (skin.Source) {
        case kShop:
            return OpenSkinShop();
        case kActivity:
            return OpenMapActivity(SourceParam(skin, 0), SourceParam(skin, 1));
        case kActivityListEntry:
            if (const auto* entry = SourceEntry(skin)) OpenActivityEntryById(entry->ID);
            return;
        case kNewPlayerBook:
            return OpenNewPlayerBook();
    }
}

} // namespace game::CardSkinHelper
