#pragma once
#include <map>
#include <string>

#include "ui/pages/UIBase.h"

namespace game {

/// The groups of the filter with which equipment is picked for a sale, and the boxes of each.
enum class SaleType { SaleRank, SaleLevel, SaleStrengthen };
enum class SaleRankType { SaleRank_Normal = 1, SaleRank_Gaoji, SaleRank_Xiyou, SaleRank_Hero, SaleRank_Chuansuo };
enum class SaleLevelType { SaleLevel1_20 = 1, SaleLevel21_40, SaleLevel41_60, SaleLevel61_70, SaleLevel70 };
enum class SaleStrengthenType { Strengthen0 = 1, SaleLevel1_5, SaleLevel6_10, SaleLevel11_15 };

/// One check box of that filter: its row, its tick and the box that the player taps.
struct KuangGou {
    Ref<Node> Parent, Gou, Kuang;
    SaleType Sale{};
    /// The value of a member of the group's enumeration.
    int Type = 0;

    bool Ticked() const { return Gou->ActiveSelf(); }
};
/// The check boxes by the names of their rows.
using KuangGous = std::map<std::string, KuangGou>;

/// Adds a check box for each child of the list, and lets a tap on it flip its tick. A child's name ends in the value
/// that it stands for, and it has the nodes "img_kuang" and "img_gou". Any other child is logged and skipped.
void createKuangGou(UIBase& panel, Node& list, SaleType group, KuangGous& gous);

} // namespace game
