#include "tables/contests/WorldBoss.h"

#include "proto/world_boss.pb.h"
#include "server/Handler.h"

namespace server {
namespace {

void OpenWorldBoss(Player& player) {
    auto& boss = player.Get<pb::S2CNotifyWorldBossInit>();
    boss.set_mission_id(Rows<WorldBossMissionCSVData>().front().ID);
    boss.set_status(pb::MISSION_STATUS_OPEN);
    boss.set_open(true);
    boss.set_system_open(true);
}

const Feature kWorldBoss([](Rules& rules) { rules.Newcomer(OpenWorldBoss); });

} // namespace
} // namespace server
