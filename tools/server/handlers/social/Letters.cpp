#include "proto/letters.pb.h"
#include "server/Handler.h"
#include "tables/system/PrivateLetter.h"

namespace server {
namespace {

void DeliverFirstLetters(Player& player) {
    auto& letters = player.Get<pb::S2CNotifyPrivateLetterInit>();
    for (const auto& row : Rows<PrivateLetterCSVData>()) {
        if (!row.First || !Condition(row.ConditionType, row.Params).Met(player)) continue;
        if (!AddOnce(letters.mutable_letter_id(), row.ID)) continue;
        auto& series = *letters.add_series();
        series.set_series_id(row.SeriesId);
        series.set_unit_id(row.UnitId);
        series.set_first_letter_id(row.ID);
        series.set_time(Now());
        series.set_status(row.ReplyOptions->empty() ? pb::PRIVATE_LETTER_STATUS_COMPLETE
                                                    : pb::PRIVATE_LETTER_STATUS_CAN_REPLY);
    }
}

const Feature kLetters([](Rules& rules) { rules.LogIn(DeliverFirstLetters); });

} // namespace
} // namespace server
