/*
 * Turns the island table, the settings and the model's state into what the map and the pages
 * display. Nothing is cached here, so a caller gets the values of the moment and has to call again
 * to see a change.
 */
#include "guild/float_island/IslandLooks.h"

#include <cmath>

#include "guild/model/FloatIslandManager.h"
#include "guild/model/GuildManager.h"
#include "guild/stations/Stations.h"
#include "player/model/PlayerDataManager.h"
#include "tables/contests/FloatIsland.h"
#include "tables/system/Discrete.h"

namespace game {

std::string IslandTitle(int fiId) {
    const auto* row = FloatIslandCSVData::Instance().Lookup(fiId);
    return row ? row->Name.Text() : "None";
}

int IslandMultiplier(int fiId) {
    const auto* island = FloatIslandManager::Instance().GetFloatIsland(fiId);
    // The status itself is returned as the number, so callers can both multiply by it and compare
    // it with the enum's values.
    return island ? island->status() : pb::FI_ONE;
}

int IslandCapacity() { return *DiscreteCSVData::Instance().FLOAT_ISLAND_CAN_STATION_PLAYER_NUM; }

std::string StationHpText(const pb::MsgFIStation& station) {
    const int hp = FloatIslandManager::CalcHpWPercent(station.hp_percent(), station.enter_time());
    // The health is counted in hundredths of a percent and rounded to the nearest whole: 7049
    // becomes "70%" and 7050 becomes "71%".
    return fmt::format("{}%", std::lround(hp / 100.0));
}

// Builds the station from the player's local data, so that it can be shown like one from the
// server. The time of entry is not set and therefore reads as 0 in StationHpText.
pb::MsgFIStation OwnIslandStation() {
    const auto& player = PlayerDataManager::Instance();
    pb::MsgFIStation station;
    station.set_player_id(player.PlayerId);
    station.set_player_name(player.PlayerName);
    station.set_server_name(LoggedInServerName());
    station.set_assitor_id(player.AssistorId);
    station.set_hp_percent(FloatIslandManager::Instance().MyHpPercent());
    // Without a guild, the id and the name keep the defaults of the message.
    if (const auto* guild = GuildManager::Instance().GuildInfo()) {
        station.set_guild_id(guild->uid());
        station.set_guild_name(guild->name());
    }
    return station;
}

} // namespace game
