/*
 * Registers the tables of the card fetters: partners, slot bonuses, levels and their effects.
 */
#include "tables/cards/CardFetters.h"

namespace game {

static const bool kCardFettersTables =
    RegisterTables<CardFettersCSVData, CardFettersAttributeCSVData, CardFettersLevelCSVData,
                   CardFettersQualityAdditionCSVData, CardFettersUpCSVData>();

} // namespace game
