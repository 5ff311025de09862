#include "proto/activity_gifts.pb.h"
#include "proto/activity_limit_gift.pb.h"
#include "proto/activity_shop.pb.h"
#include "proto/weekly_card.pb.h"
#include "server/Handler.h"
#include "tables/activities/ActivityGoods.h"

namespace server {
namespace {

void StartOffers(Player& player) {
    for (const auto& row : Rows<ActivityResourceGiveCSVData>())
        player.Get<pb::S2CNotifyActivityResourceGives>().add_gives()->set_activity_id(row.ActivityId);

    auto* gifts = player.Get<pb::S2CNotifhLimitGiftInfo>().mutable_infos();
    for (const auto& row : Rows<ActivityLimitGiftCSVData>())
        if (!Find(gifts, &pb::MsgLimitGiftInfo::activity_id, row.ActivityId))
            gifts->Add()->set_activity_id(row.ActivityId);

    auto* shops = player.Get<pb::S2CNotifyActivityShopInfo>().mutable_shops();
    for (const auto& row : Rows<ActivityShopGoodsCSVData>()) {
        auto* shop = Find(shops, &pb::MsgActivityShopInfo::activity_id, row.ActivityId);
        if (!shop) shop = shops->Add();
        shop->set_activity_id(row.ActivityId);
        shop->add_goods()->set_goods_id(row.ID);
    }
    player.Get<pb::S2CNotifyWeeklyCard>();
}

void HoldWeeklyCard(Player& player) {
    auto& card = *player.Get<pb::S2CNotifyWeeklyCard>().add_infos();
    card.set_func_id(Rows<ActivityWeeklyCardCSVData>().front().FuncId);
    card.set_day(2);
}

const Feature kOffers([](Rules& rules) {
    rules.Newcomer(StartOffers);
    rules.Veteran(HoldWeeklyCard);
});

} // namespace
} // namespace server
