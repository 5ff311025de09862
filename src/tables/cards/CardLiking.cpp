/*
 * Registers the two liking tables and turns a row's attributes into ProInfo, leaving out
 * BoostAtkEnhance and AtkEnhance.
 */
#include "tables/cards/CardLiking.h"

#include "tables/ProBox.h"

namespace game {

static const bool kCardLikingTables = RegisterTables<CardLikingLevelExpCSVData, CardLikingLevelExpAttributeCSVData>();

CardLikingLevelExpAttributeCSVDataInfo::operator ProInfo() const {
    return NonZeroPros({{pb::MaxHP, MaxHP}, {pb::AP, AP}, {pb::DP, DP}, {pb::Hit, Hit}, {pb::Ev, Ev}});
}

} // namespace game
