/*
 * Shows one owned piece in a popup and starts the actions on it. Only the uid and the mode are
 * stored; Fill and the buttons fetch the piece anew through Piece, and a Fill that no longer finds
 * it closes the popup. The actions send requests or open other pages, and the events registered in
 * Init refresh or close the panel afterwards.
 */
#include "roles/equipment/Com_EquipInfoPanel.h"

#include "roles/Open.h"
#include "roles/equipment/Page_EquipChange.h"
#include "roles/equipment/Page_EquipStrengthen.h"
#include "roles/model/BackpackDispatcher.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/FightRoleDispatcher.h"
#include "roles/model/RoleManager.h"
#include "roles/widgets/CardArt.h"
#include "tables/items/Equip.h"
#include "tables/roles/Role.h"
#include "ui/dialogs/Page_Tips.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_EquipInfoPanel);

namespace {

/// The key of the first reason against selling the piece; null when it can be sold.
const char* SaleObstacle(const Equip* equip) {
    // Null comes first because the later tests read the piece. The order also picks the message: a
    // piece that is both bound and worn gives UI_NotSell_IsBinding.
    if (!equip) return "UI_ITEM_SALE_NONE";
    if (!equip->CanSale) return "UI_EQUIP_CAN_NOT_RESOLVE";
    if (equip->Bind.Value()) return "UI_NotSell_IsBinding";
    return equip->RoleId != 0 ? "UI_NotSell_IsEquipWear" : nullptr;
}

pb::EquipPart PartOf(const Equip& equip) { return static_cast<pb::EquipPart>(equip.Config()->EquipPart); }

void CloseEquipInfo() { UIManagerEx::Instance().closeUIInRoot<Page_Tips>(); }

} // namespace

void Com_EquipInfoPanel::Show(std::int64_t equipUid, Mode mode) {
    UIManagerEx::Instance().OpenUI<Page_Tips>([=](Page_Tips& tips) {
        if (const auto panel = tips.LoadTip<Com_EquipInfoPanel>(false)) panel->Init(equipUid, mode);
        tips.setTipsContent({}, {}, {1, 1});
    });
}

void Com_EquipInfoPanel::OnCreate() {
    // Without a handler of its own, a tap on the panel would reach the page around it, which closes.
    Tap(this, kSilent, [] {});
    TapWithPiece(Btn_Switch, true, [](const Equip& equip) { Page_EquipChange::Show(equip.RoleId, PartOf(equip)); });
    TapWithPiece(Btn_Unload, true, [](const Equip& equip) {
        FightRoleDispatcher::Instance().sendUnloadEquip(equip.RoleId, PartOf(equip));
    });
    TapWithPiece(Btn_Strengthen, true, [](const Equip& equip) { Page_EquipStrengthen::Show(equip.Uid); });
    TapWithPiece(Btn_Lock, false, [](const Equip& equip) { FightRoleDispatcher::Instance().sendLockEquip(equip); });
    Tap(Btn_Sell, [this] { AskToSell(); });
}

void Com_EquipInfoPanel::Init(std::int64_t equipUid, Mode mode) {
    equipUid_ = equipUid;
    mode_ = mode;
    // A tap on Btn_Lock only sends a request. Img_Locked follows Bind at the refill tied to this
    // event.
    FillAfter({SharedEventMsg::UI_EQUIP_LOCK_STATE_UPDATE});
    WhileOpen(SharedEventMsg::UNLOAD_ROLE_EQUIP_RETURN, CloseEquipInfo);
}

void Com_EquipInfoPanel::Fill() {
    const auto equip = Piece();
    if (!equip) return CloseEquipInfo();
    const auto role = RoleManager::Instance().GetRole(equip->RoleId);
    equipPanel_->Refresh(role.get(), *equip);
    Img_Locked->SetActive(equip->Bind.Value());
    for (const auto* button : {&Btn_Switch, &Btn_Unload, &Btn_Strengthen}) ShowGray(*button, mode_ == Mode::Bag);
    ShowGray(Btn_Sell, SaleObstacle(equip.get()) != nullptr);

    // A role without a row in the role table counts as no wearer, so Txt_NoRole is shown for it as
    // well.
    const auto* wearer = role ? RoleCSVData::Instance().getInfoByID(role->RoleId) : nullptr;
    Tran_Wearer->SetActive(wearer != nullptr);
    Txt_NoRole->SetActive(!wearer);
    if (!wearer) return;
    Txt_RoleName->SetText(wearer->Name);
    CardArt::ShowPortrait(Img_Head, role.get());
}

void Com_EquipInfoPanel::TapWithPiece(Ref<Node> button, bool roleModeOnly, std::function<void(const Equip&)> action) {
    // Mode and piece are read at the tap and not at the binding, so the action gets the piece that
    // Init last named. If that piece is gone, the tap does nothing.
    Tap(button, [=, this] {
        if (roleModeOnly && mode_ != Mode::Role) return;
        if (const auto equip = Piece()) action(*equip);
    });
}

void Com_EquipInfoPanel::AskToSell() {
    const auto equip = Piece();
    // Fill grays Btn_Sell by the same function, so the look and the answer follow one rule. It is
    // asked again here because the piece may have changed since the last fill.
    if (const char* obstacle = SaleObstacle(equip.get())) return Toast(obstacle);
    using LocalizationManager::GetLocalString;
    ConfirmSale(GetLocalString("UI_EuipSell_Title"), GetLocalString("UI_EuipSell_Desc"),
                [equip, sold = Action(WhileOpen().Guard(CloseEquipInfo))] {
                    // The question holds the piece it was asked about, not the uid, so a later
                    // Init for another piece does not change what is sold.
                    BackpackDispatcher::Instance().SendSaleItem({equip}, sold);
                });
}

EquipPtr Com_EquipInfoPanel::Piece() const { return BackpackManager::Instance().GetEquip(equipUid_); }

} // namespace game
