/*
 * Turns the children of a list node into filter check boxes, whose state lives only in the active
 * flag of the tick node.
 */
#include "roles/bag/KuangGou.h"

namespace game {

namespace {

int LastBoxOf(SaleType group) {
    if (group == SaleType::SaleRank) return static_cast<int>(SaleRankType::SaleRank_Chuansuo);
    if (group == SaleType::SaleLevel) return static_cast<int>(SaleLevelType::SaleLevel70);
    return static_cast<int>(SaleStrengthenType::SaleLevel11_15);
}

} // namespace

void createKuangGou(UIBase& panel, Node& list, SaleType group, KuangGous& gous) {
    for (const auto& row : list.Children()) {
        const std::string& name = row->Name();
        // Only the last character counts: a name ending in "3" gives 3, while a letter or an empty
        // name falls outside the range checked below.
        const KuangGou box{row, row->FindBelow("img_gou"), row->FindBelow("img_kuang"), group,
                           name.empty() ? 0 : name.back() - '0'};
        if (!box.Gou || !box.Kuang || box.Type < 1 || box.Type > LastBoxOf(group)) {
            log::Error("{} is no check box of the sale filter", row->Path());
            continue;
        }
        panel.Tap(box.Kuang, kPlain, [box] { box.Gou->SetActive(!box.Ticked()); });
        gous[name] = box;
    }
}

} // namespace game
