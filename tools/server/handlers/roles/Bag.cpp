#include "server/Handler.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"

namespace server {
namespace {

void StartBag(Player& player) {
    // One ticket pays for the draw of the tutorial, and ten for a first draw of ten.
    constexpr int kTicket = 141, kFirstTickets = 11;
    Bag(player).set_box_num(200);
    Grant(player, Items(101, 5).AddItem(111, 2).AddItem(kTicket, kFirstTickets));
}

void FillBag(Player& player) {
    for (const auto& item : Rows<ItemCSVData>()) AddItems(player, item.ID, item.CanUse ? 5 : 60);
    for (const auto& piece : Rows<EquipCSVData>()) AddItems(player, piece.ID, piece.SuitId == 0 ? 2 : 1);
    for (const auto& print : Rows<GrainPrintCSVData>()) AddItems(player, print.ID, 3);
}

const Feature kBag([](Rules& rules) {
    rules.Newcomer(StartBag, Rules::Early);
    rules.Veteran(FillBag, Rules::Early);
});

} // namespace
} // namespace server
