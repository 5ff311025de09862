#pragma once
#include "common/widgets/SortButton.h"
#include "roles/bag/BagCounter.h"
#include "roles/model/Role.h"
#include "roles/widgets/Com_Equip.h"
#include "roles/widgets/Com_EquipPanel.h"
#include "ui/kit/RowList.h"

namespace game {

/// The keys by which the lists of the equipment pages are sorted. The first is the attribute.
SortKeys EquipSortKeys();

/// A piece that could be put on.
class Com_EquipBackItem final : public UIBase {
public:
    void Refresh(const Equip& equip, bool select);

    View<Node> Btn_Wear{this, "Btn_Wear"};

private:
    View<Com_Equip> icon_{this, "Equip"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Value{this, "Txt_Value"};
    View<Image> Img_Type{this, "Img_Type"};
    View<Node> Img_Select{this, "Img_Select"};
};

/// Lets the player choose what a role wears in one part, and compares each candidate with the piece that it wears now.
class Page_EquipChange final : public UIBase {
public:
    static void Show(std::int64_t roleUid, pb::EquipPart part);

private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    /// Returns to the first order and the first candidate, at each opening and when the bag has changed.
    void SortAnew();
    void BackToFirst();
    void ShowWorn(const Role& role);
    void ShowCandidates(const Role& role);
    void SelectEquip(int index);
    void Wear(const Equip& equip) const;
    RolePtr Wearer() const;

    View<Com_EquipPanel> wearingPanel_{this, "Wearing"}, selectedPanel_{this, "Selected"};
    View<Text> Txt_Wearing{this, "Txt_Wearing"};
    View<Node> Tran_Center{this, "Tran_Center"};
    View<SortButton> sort_{this, "Sort"};
    View<BagCounter> counter_{this, "Tran_CardCap"};
    RowList<Com_EquipBackItem, EquipPtr> candidates_{this, "List_Equips", {.cell = {596, 166}}};
    std::int64_t roleUid_ = 0;
    pb::EquipPart part_ = pb::EQUIP_PART_DEFAULT;
};

} // namespace game
