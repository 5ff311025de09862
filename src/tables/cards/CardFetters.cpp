#include "tables/cards/CardFetters.h"

namespace game {

static const bool kRegistered = RegisterTables<CardFettersCSVData, CardFettersAttributeCSVData, CardFettersLevelCSVData,
                                               CardFettersQualityAdditionCSVData, CardFettersUpCSVData>();

} // namespace game
