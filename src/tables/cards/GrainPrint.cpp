/*
 * Registers the four tables of grain prints and describes a print as an item, whose DefId is the
 * print's own ID and whose stack is always 1.
 */
#include "tables/cards/GrainPrint.h"

namespace game {

static const bool kGrainPrintTables = RegisterTables<GrainPrintCSVData, GrainPrintLevelExpCSVData,
                                                     GrainPrintStarLevelCSVData, GrainPrintStarLevelAttrCSVData>();

GrainPrintCSVDataInfo::operator ItemInfo() const {
    ItemInfo item{
        {.Type = pb::RESOURCE_ITEM, .Quality = Quality, .Bundle = BundlePic, .Asset = Pic, .Name = Name, .Desc = Desc}};
    item.DefId = ID;
    item.StackNum = 1;
    item.ItemType = pb::ITEM_CARD_INLAY;
    return item;
}

} // namespace game
