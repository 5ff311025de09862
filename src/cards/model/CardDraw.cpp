// The pools of CardManager, and what a draw from them costs.
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "common/model/Screens.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/Bounded.h"
#include "framework/util/CollectionsTooling.h"
#include "framework/util/TimeTexts.h"
#include "player/model/PlayerDataManager.h"
#include "tables/activities/OpenActivities.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Discrete.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {
namespace {

/// The price in the pool of new players changes after so many draws.
constexpr int kDrawsPerPriceStep = 10;

// An empty item never matches, so the result of FirstItem can be passed without a test. The type
// is compared as well as the id, so an item of another type with the same number does not match.
bool IsSpecial(const std::optional<ResourceItem>& item, pb::SpecialID id) {
    return item && item->Type == pb::RESOURCE_SPECIAL && item->Id == id;
}

/// Speaks of the last way to pay, which is the one that can be bought.
void TellDrawShortage(const DrawCosts& costs) {
    using LocalizationManager::GetFormatLocalString, LocalizationManager::GetLocalString;
    // Without any cost the list stays empty, so the next test covers both a row without costs and
    // a last cost without items.
    const ResourceItems last = costs.empty() ? ResourceItems() : costs.back().ToItem();
    if (last.empty()) return Toast("UI_Resource_Not_Enough");
    // Diamonds get a dialog, whose second button leads to their shop; other resources get only a
    // toast.
    if (IsSpecial(last.back(), pb::SPECIAL_DIAMOND))
        return Page_Dialog::Show(GetLocalString("DIAMOND_NOT_ENOUGH"), GetFormatLocalString("UI_GO_BUY_DIAMOND"),
                                 {{"UI_CANCLE"}, {"UI_COMMON_GO_TO", [](auto) { screens::openDiamondShop(); }, true}});
    // A resource that the tables do not know gets the general text, as there is no name to put
    // into the other.
    const auto info = CsvUtil::GetResourceInfo(last.back().Type, last.back().Id);
    info ? Toast("MONEY_NOT_ENOUGH", info->Name) : Toast("UI_Resource_Not_Enough");
}

} // namespace

// While the check of the model fails, neither waiting cards nor free draws raise the point.
bool CardManager::RedPoint() const {
    if (!ModelManager::Instance().Check(pb::EXTRACT_CARD_MODEL, false)) return false;
    return !tempCards_.empty() || std::ranges::any_of(pools_, [](const auto& pool) { return pool->FreeCount > 0; });
}

// Gives null for a pool that is not held, which callers have to test.
CardPoolPtr CardManager::GetPool(int poolId) const {
    const auto found = std::ranges::find(pools_, poolId, &CardPoolStruct::PoolId);
    return found == pools_.end() ? nullptr : *found;
}

// Sends the request when a free draw is left or at least one of the costs can be paid. Otherwise
// the player is told of the shortage, and neither the action nor the request happens. Nothing is
// deducted here.
void CardManager::ExtractCard(pb::ExtractType type, const SummonCSVDataInfo& summonConf, const Action& action,
                              const CardPoolPtr& pool) const {
    // Each type other than the single draw takes the costs of the ten draws.
    const DrawCosts& costs =
        type == pb::EXTRACT_TYPE_SINGLE ? summonConf.OneConsumesRes() : summonConf.TenConsumesRes();
    // The costs are alternatives, and of each only the first item is checked, at the price after
    // the discount. A cost without items cannot pay.
    const auto affordable = [&](const Resource& cost) {
        const auto item = FirstItem(cost);
        return item &&
               PlayerDataManager::Instance().CheckEnough(item->Type, item->Id, ExtractCardConsume(summonConf, *item));
    };
    const bool free = pool && pool->FreeCount > 0;
    if (!free && std::ranges::none_of(costs, affordable)) return TellDrawShortage(costs);
    // The action may be empty. It runs only once the draw is settled, and before the request goes
    // out.
    if (action) action();
    CardRequestDispatcher::Instance().ReqExtractCard(type, summonConf);
}

// Only the pool of new players has a changing price: with a factor of 0.5 an item with Num 300
// costs 150. Elsewhere Num is the price.
int CardManager::ExtractCardConsume(const SummonCSVDataInfo& summonConf, const ResourceItem& item) const {
    return summonConf.CardPoolType == pb::CARD_POOL_NEW_PLAYER ? Cut(PriceFactor(summonConf) * item.Num) : item.Num;
}

// Compares the price that would be charged with the one in the table, so a factor of 1 counts as
// no discount.
bool CardManager::ExtractDisccount(const SummonCSVDataInfo& summonConf, const ResourceItem& item) const {
    return ExtractCardConsume(summonConf, item) != item.Num;
}

// Gives the factor in tenths, so 0.5 becomes 5. Pools of other types give 0.
int CardManager::ExractCardDiscount(const SummonCSVDataInfo& summonConf) const {
    return summonConf.CardPoolType == pb::CARD_POOL_NEW_PLAYER ? Cut(PriceFactor(summonConf) * 10) : 0;
}

// Looks only at the first item of the first cost, and either size of draw is enough.
bool CardManager::ShowFriendPoint(const SummonCSVDataInfo& summonConf) {
    const auto beginsWithThem = [](const DrawCosts& costs) {
        return !costs.empty() && IsSpecial(FirstItem(costs.front()), pb::SPECIAL_FRIEND_POINTS);
    };
    return beginsWithThem(summonConf.TenConsumesRes()) || beginsWithThem(summonConf.OneConsumesRes());
}

// Goes through all the alternative costs of both draws, whereas ShowFriendPoint stops at the
// first.
bool CardManager::ShowExtractTicket(const SummonCSVDataInfo& summonConf) {
    const auto isTicket = [](const Resource& cost) {
        return cost.FindItem(pb::RESOURCE_ITEM, *DiscreteCSVData::Instance().EXTRACT_TICKET_ID) != nullptr;
    };
    return std::ranges::any_of(summonConf.OneConsumesRes(), isTicket) ||
           std::ranges::any_of(summonConf.TenConsumesRes(), isTicket);
}

// Tells that the held counters are out of date: the table grants free draws, none is left here,
// and the time of the next has come. With NextFreeTime 1000 this is false at 999 and true at 1000.
bool CardManager::CheckOneExtractPoolOutData(const SummonCSVDataInfo& summonConf) const {
    const auto pool = GetPool(summonConf.ID);
    return summonConf.FreeCount > 0 && pool && pool->FreeCount < 1 && pool->NextFreeTime <= MiscUtil::CurrentTimestap();
}

// Goes over the rows of the table, not the open pools; a row without an open pool fails the check
// for want of a pool.
bool CardManager::CheckExtractPoolOutData() const {
    return SummonCSVData::Instance().Find([this](const auto& row) { return CheckOneExtractPoolOutData(row); });
}

// Gives out each listed pool once, in the order of pools_, and null when the list is used up.
CardPoolPtr CardManager::FindActivityAdvertPool() {
    // No list at all means that it was not built yet, while an empty one means that all were given
    // out. Testing for emptiness instead would advertise the same pools again.
    if (!needPost_) {
        needPost_.emplace();
        for (const auto& pool : pools_) {
            const auto* row = SummonCSVData::Instance().getInfoByID(pool->PoolId);
            if (row && row->ActivityId != 0 && isActivityOpen(row->ActivityId) && !row->AdvertParams().empty())
                needPost_->push_back(pool->PoolId);
        }
    }
    // A pool may have closed since.
    while (!needPost_->empty())
        if (auto pool = GetPool(CollectionsTooling::DeleteFirst(*needPost_))) return pool;
    return nullptr;
}

// Posts no event. Watchers hear only of the two observed values that UpdateCardPool sets.
void CardManager::S2CNotifyCardPoolChange_change(const pb::S2CNotifyCardPoolChange& change) {
    for (const auto& pool : change.pools()) AddCardPool(pool);
}

// The event follows the last pool, so a listener finds the whole message applied.
void CardManager::S2CNotifyAddCardPool_handler(const pb::S2CNotifyAddCardPool& added) {
    for (const auto& pool : added.pools()) AddCardPool(pool);
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_CARD_POOL_CHANGE);
}

void CardManager::S2CNotifyRemoveCardPool_handler(const pb::S2CNotifyRemoveCardPool& removed) {
    // GetPool gives null for an unknown id. No held pool is null, so nothing is erased, and the
    // message ends in the log without an event.
    if (std::erase(pools_, GetPool(removed.pool_id())) == 0)
        return log::Error("S2CNotifyRemoveCardPool Error : {}", removed.pool_id());
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_CARD_POOL_CHANGE);
}

void CardManager::S2CNotifyCardPoolExechagePoint_handler(const pb::S2CNotifyCardPoolExechagePoint& change) {
    if (const auto pool = GetPool(change.pool_id())) pool->ExechagePoint.SetValue(change.exechage_point());
}

// Serves new and held pools alike. A new one is made only when the table has a row for it;
// otherwise UpdateCardPool finds nothing to update.
void CardManager::AddCardPool(const pb::MsgCardPoolStruct& pool) {
    if (!GetPool(pool.pool_id()) && SummonCSVData::Instance().getInfoByID(pool.pool_id())) {
        const auto& added = pools_.emplace_back(std::make_shared<CardPoolStruct>());
        added->PoolId = pool.pool_id();
        // Set here only for a new pool. For a held one UpdateCardPool leaves it alone and
        // ReplacePools writes it.
        added->CloseTime = pool.close_time();
    }
    UpdateCardPool(pool);
}

void CardManager::UpdateCardPool(const pb::MsgCardPoolStruct& pool) {
    const auto held = GetPool(pool.pool_id());
    if (!held) return;
    held->ExtractCount = pool.extract_count();
    held->TotalExtract = pool.total_extract();
    held->FreeCount = pool.free_count();
    held->NextFreeTime = pool.next_free_time();
    held->FirstSSR = pool.first_ssr();
    // The observed values come last, so a watcher that they wake reads the new plain counters.
    held->ExtractAccumulate.SetValue(Bounded(pool.extract_accumulate()));
    held->ExechagePoint.SetValue(pool.exechage_point());
}

void CardManager::ReplacePools(const pb::S2CNotifyCardInit& init) {
    // Those that are still open keep their objects, which a page may be watching across a reconnect.
    std::erase_if(pools_, [&init](const CardPoolPtr& held) {
        return std::ranges::count(init.structs(), held->PoolId, &pb::MsgCardPoolStruct::pool_id) == 0;
    });
    for (const auto& pool : init.structs()) {
        if (const auto held = GetPool(pool.pool_id())) held->CloseTime = pool.close_time();
        AddCardPool(pool);
    }
}

// Whole steps of ten draws choose the factor: totals 0 to 9 take the first, 10 to 19 the second.
// The clamp keeps later draws on the last one, so with three factors a total of 35 gives step 3
// and takes index 2. The table needs at least one factor.
double CardManager::PriceFactor(const SummonCSVDataInfo& summonConf) const {
    const auto& factors = DiscreteCSVData::NEW_PLAYER_POOL_DISCOUNT;
    const auto pool = GetPool(summonConf.ID);
    return pool ? factors[std::clamp<int>(pool->TotalExtract / kDrawsPerPriceStep, 0, factors.size() - 1)] : 0;
}

} // namespace game
