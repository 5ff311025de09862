/*
 * Registers the tables of card growth, tutorial cards, and the race and job labels.
 */
#include "tables/cards/CardGrowth.h"

namespace game {

static const bool kCardGrowthTables =
    RegisterTables<CardLevelExpCSVData, CardLevelAttributeCSVData, CardBreakCSVData, CardFuncTypeCSVData,
                   CardConstructionCSVData, RaceCSVData, JobCSVData>();

} // namespace game
