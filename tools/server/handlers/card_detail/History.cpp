/*
 * Remembers which units and items the player has had, and the level, fetter level and gifts
 * reached by each unit. It is fed by deeds alone: WriteHistory picks the field by the deed's type,
 * stores it and pushes the change.
 */
#include "proto/history.pb.h"
#include "server/Handler.h"

namespace server {
namespace {

// A unit not yet known is created at level 1 and pushed at once, so the client hears of it before
// the change that the caller pushes next.
pb::MsgHistoryUnit& HistoryOf(Player& player, int unitId) {
    auto* units = player.Get<pb::S2CNotifyHistoryInfo>().mutable_units();
    if (auto* known = Find(units, &pb::MsgHistoryUnit::unit_id, unitId)) return *known;
    auto& unit = *units->Add();
    unit.set_unit_id(unitId);
    unit.set_level(1);
    *player.Push<pb::S2CNotifyHistoryUnitAdd>().add_units() = unit;
    return unit;
}

/// Levels, fetter levels and gifts are reported with the table id of the card or role as their subject.
void WriteHistory(Player& player, const Deed& deed) {
    if (deed.subjects.empty()) return;
    const int id = deed.subjects.back();
    // The total comes from the tally for the same type and subjects, and is set and not added, so
    // the stored value follows the tally.
    const auto total = [&] { return Tally(player, deed.type, deed.subjects); };
    if (deed.type == pb::GET_UNIT) {
        HistoryOf(player, id);
    } else if (deed.type == pb::COLLECT_ITEM) {
        if (AddOnce(player.Get<pb::S2CNotifyHistoryInfo>().mutable_item_id(), id))
            player.Push<pb::S2CNotifyHistoryItemAdd>().set_item_id(id);
    } else if (deed.type == pb::CARD_LEVEL_HISTORY) {
        HistoryOf(player, id).set_level(total());
        auto& push = player.Push<pb::S2CNotifyHistoryUnitLevelChange>();
        push.set_unit_id(id);
        push.set_level(total());
    } else if (deed.type == pb::CARD_FETTER_HISTORY) {
        HistoryOf(player, id).set_fetter_lv(total());
        auto& push = player.Push<pb::S2CNotifyHistoryUnitFetterLvChange>();
        push.set_unit_id(id);
        push.set_fetter_lv(total());
    } else if (deed.type == pb::GIVE_GIFT_COUNT) {
        HistoryOf(player, id).set_gift_count(total());
        auto& push = player.Push<pb::S2CNotifyHistoryUnitGiftCountChange>();
        push.set_unit_id(id);
        push.set_gift_count(total());
    }
}

const Feature kHistory([](Rules& rules) { rules.Observe(WriteHistory); });

} // namespace
} // namespace server
