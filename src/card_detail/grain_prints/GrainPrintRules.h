#pragma once
#include "cards/model/Card.h"
#include "roles/model/Item.h"
#include "tables/ProBox.h"

namespace game {

/// How grain prints grow, and what they give.
namespace GrainPrintRules {

/// What a print of this kind has from its level and its stars.
ProBox MainAttributes(const GrainPrintCSVDataInfo& kind, int level, int star);
/// The first attribute that a box has; PROPERTY_DEFAULT for an empty one.
ProVal FirstAttribute(const ProBox& box);
/// The main attributes of all prints in a card, with or without their second attributes.
ProBox InlaidAttributes(const Card& card, bool withSecond);

/// The highest level with so many stars; 0 when the constants name none, as for a print without stars.
int LevelCap(int star);
/// Returns whether the print has the last level that the tables know.
bool AtMaxLevel(const GrainPrint& print);
/// Neither its last level nor the cap of its stars would stop it at this level.
bool CanPass(const GrainPrint& print, int level);
/// The level to which so much more experience takes it.
int LevelReached(const GrainPrint& print, int addedExp);
/// The experience that these give when they are used up.
int AddedExp(const GrainPrintList& fodder);
int GoldForExp(int addedExp);

} // namespace GrainPrintRules

} // namespace game
