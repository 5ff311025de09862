#pragma once
#include <string>

#include "proto/float_island.pb.h"
#include "tables/Protocol.h"

/// What the map and the pages show of an island.
namespace game {

/// "None" for an island without a row.
std::string IslandTitle(int fiId);
/// The multiplier of its score, from 1 to 3. It is 1 for an island that the model does not hold.
int IslandMultiplier(int fiId);
/// How many players an ordinary island takes; 0 or less for any number.
int IslandCapacity();
/// The health of a station now, such as "70%".
std::string StationHpText(const pb::MsgFIStation& station);
/// The birth island and the safety zone list no stations. This one shows the player while he stands there.
pb::MsgFIStation OwnIslandStation();

} // namespace game
