#include "proto/fort.pb.h"
#include "server/Handler.h"
#include "tables/contests/GuildFight.h"

namespace server {
namespace {

void OpenForts(Player& player) {
    auto& forts = player.Get<pb::S2CNotifyFortInit>();
    forts.set_open(true);
    for (const auto& row : Rows<FortCSVData>()) {
        auto& fort = *forts.add_forts();
        fort.set_fort_id(row.ID);
        fort.set_status(pb::FORT_ONE);
    }
}

const Feature kForts([](Rules& rules) {
    rules.Newcomer(OpenForts);
    rules.LogIn([](Player& player) { player.Get<pb::S2CNotifyFortInit>().set_close_time(NextMidnight() + kDay); });
});

} // namespace
} // namespace server
