#pragma once
#include "roles/bag/KuangGou.h"

namespace game {

/// The check boxes by which the bag picks equipment for a sale.
class Page_ItemSalePanel final : public UIBase {
public:
    /// Ticks the boxes with these names and no others. `confirmed` is called when BackpackManager::Conditions holds the
    /// player's choice.
    void InitData(const std::vector<std::string>& ticked, Action confirmed);

private:
    void OnCreate() override;
    void Confirm();

    View<Node> Tran_RankList{this, "Tran_RankList"}, Tran_LevelList{this, "Tran_LevelList"};
    View<Node> Tran_StrengthenList{this, "Tran_StrengthenList"};
    View<Node> Tran_Selected{this, "Tran_Selected"}, Tran_Close{this, "Tran_Close"};
    KuangGous gous_;
    Action confirmed_;
};

} // namespace game
