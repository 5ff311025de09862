/*
 * Turns the ticked check boxes into the conditions by which equipment is picked for a sale.
 * OnCreate fills gous_ with the boxes of three kinds, InitData then sets their ticks, and Confirm
 * rewrites the shared BackpackManager::Conditions before it calls the stored callback.
 */
#include "roles/bag/Page_ItemSalePanel.h"

#include "roles/model/BackpackManager.h"

namespace game {

ENGINE_COMPONENT(Page_ItemSalePanel);

namespace {

ItemCondition ConditionOf(const KuangGou& box) {
    // In the order of SaleLevelType and of SaleStrengthenType.
    static const std::vector<Ints> kLevels{{1, 20}, {21, 40}, {41, 60}, {61, 70}, {70}};
    static const std::vector<Ints> kStrengthenings{{0}, {1, 5}, {6, 10}, {11, 15}};
    if (box.Sale == SaleType::SaleRank) return ItemCondition::RankCondition(static_cast<pb::Quality>(box.Type));
    // Box types count from 1 and the table from 0: a level box of type 2 reads kLevels.at(1),
    // which is {21, 40}.
    if (box.Sale == SaleType::SaleLevel) return ItemCondition::LevelCondition(kLevels.at(box.Type - 1));
    return ItemCondition::StrengthenCondition(kStrengthenings.at(box.Type - 1));
}

} // namespace

void Page_ItemSalePanel::InitData(const std::vector<std::string>& ticked, Action confirmed) {
    confirmed_ = std::move(confirmed);
    for (const auto& [name, box] : gous_) box.Gou->SetActive(std::ranges::count(ticked, name) > 0);
}

void Page_ItemSalePanel::OnCreate() {
    createKuangGou(*this, *Tran_RankList, SaleType::SaleRank, gous_);
    createKuangGou(*this, *Tran_LevelList, SaleType::SaleLevel, gous_);
    createKuangGou(*this, *Tran_StrengthenList, SaleType::SaleStrengthen, gous_);
    Tap(Tran_Selected, [this] { Confirm(); });
    Tap(Tran_Close, [this] { Close(); });
}

void Page_ItemSalePanel::Confirm() {
    auto& conditions = BackpackManager::Instance().Conditions;
    conditions.clear();
    for (const auto& [name, box] : gous_)
        if (box.Ticked()) conditions.push_back(ConditionOf(box));
    // The callback is moved out before it runs, so one InitData leads to one call at most.
    if (const auto confirmed = std::exchange(confirmed_, {})) confirmed();
    Close();
}

} // namespace game
