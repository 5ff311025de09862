/*
 * Draws the equipment slots of a role and opens the fitting popup when one is tapped. OnCreate
 * finds the slot views and binds their taps; Refresh draws each slot and notes the role's uid, by
 * which ClickEquipPart looks the role up again.
 */
#include "roles/equipment/Com_EquipPart.h"

#include "common/widgets/Pictures.h"
#include "framework/objects/Util.h"
#include "roles/equipment/Com_EquipInfoPanel.h"
#include "roles/equipment/Page_EquipChange.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/RoleManager.h"
#include "tables/items/Equip.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_EquipSlot);
ENGINE_COMPONENT(Com_EquipPart);

namespace {

constexpr std::array kSlotLabels{"UI_Equip_Scapular",    "UI_Equip_Helmet", "UI_Equip_Necklace", "UI_Equip_Belt",
                                 "UI_Equip_Breastplate", "UI_Equip_Ring",   "UI_Equip_Glove",    "UI_Equip_Legguards",
                                 "UI_Equip_Boots",       "UI_Equip_wuqi"};

pb::EquipPart PartOfSlot(std::size_t index) { return static_cast<pb::EquipPart>(index + 1); }

bool BagHasSpare(pb::EquipPart part) { return !BackpackManager::Instance().GetEquipBuyPart(part).empty(); }

} // namespace

void Com_EquipSlot::Refresh(pb::EquipPart part, const Equip* worn) {
    // Parts count from 1 and labels from 0: slot 0 is part 1 and reads label 0. A part outside 1
    // to 10 makes at() throw.
    Txt_Part->SetText(LocalizationManager::GetLocalString(kSlotLabels.at(part - 1)));
    equip_->Active(worn != nullptr);
    // A worn piece ends the method early, so the bag is searched for a spare only when the slot is
    // empty.
    if (worn) {
        equip_->Refresh(*worn, true);
        Util::SetActive(Img_Plus, false);
        return;
    }
    ShowPlus(Img_Plus, BagHasSpare(part));
    if (const auto* row = EquipPartCSVData::Instance().Lookup(part))
        ShowSprite(Img_Part, row->Bundle, row->DarkLightAsset);
}

void Com_EquipPart::Refresh(const Role& role) {
    roleUid_ = role.Uid;
    for (std::size_t index = 0; index < slots_.size(); ++index) {
        const auto part = PartOfSlot(index);
        // Parts is indexed by the part itself, not by the slot's index, and gives the uid of the
        // item worn there.
        const auto item = BackpackManager::Instance().GetItem(role.Parts[part]);
        const auto* worn = item ? item->As<Equip>() : nullptr;
        // An item that is not equipment is logged and leaves worn null, so its slot is drawn as
        // empty.
        if (item && !worn) log::Error("equip part item is equip");
        slots_[index]->Refresh(part, worn);
    }
}

void Com_EquipPart::OnCreate() {
    slots_ = FindChild<Com_EquipSlot>();
    // Views beyond the ten labels are dropped: 12 leave 10, while 8 stay 8. Without the cut, an
    // eleventh slot would ask for a label that does not exist.
    slots_.resize(std::min(slots_.size(), kSlotLabels.size()));
    for (std::size_t index = 0; index < slots_.size(); ++index)
        Tap(slots_[index], [this, index] { ClickEquipPart(PartOfSlot(index)); });
}

void Com_EquipPart::ClickEquipPart(pb::EquipPart part) const {
    const auto role = RoleManager::Instance().GetRole(roleUid_);
    if (!role) return;
    // The worn piece comes first, even when the bag holds a spare; the change page opens directly
    // only from an empty slot.
    if (const auto worn = role->GetEquip(part))
        Com_EquipInfoPanel::Show(worn->Uid, Com_EquipInfoPanel::Mode::Role);
    else if (BagHasSpare(part))
        Page_EquipChange::Show(roleUid_, part);
    else
        Toast("ui_equip_none_wear");
}

} // namespace game
