/*
 * Lists the pieces that a role could wear in one part and sends the player's choice to the server.
 * Show stores the role and part and resets the order; Fill then looks the role up anew, draws the
 * worn piece and asks the bag for candidates in the order of the sort button. Each path to a
 * selection ends in SelectEquip, which redraws the comparison. The role is kept only as a uid, so
 * every user of Wearer must cope with null.
 */
#include "roles/equipment/Page_EquipChange.h"

#include "common/model/Screens.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "framework/base/AtStart.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/FightRoleDispatcher.h"
#include "roles/model/RoleManager.h"
#include "tables/items/Equip.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_EquipBackItem);
ENGINE_COMPONENT(Page_EquipChange);

namespace {

constexpr std::string_view kCandidatesKey = "Page_EquipChange";

// Registers the closing function in a shared hook, so that callers need not know this page's
// class.
const AtStart kConnectEquipChange([] {
    screens::closeEquipChange.Set([] { UIManagerEx::Instance().closeUIInRoot<Page_EquipChange>(); });
});

} // namespace

// The strengthening page sorts its materials by these same keys.
SortKeys EquipSortKeys() {
    return {{pb::CARD_SORT_ATTRIBUTE, CompareType::ITEM_EQUIP_ATTR_COMPARE},
            {pb::CARD_SORT_LEVEL, CompareType::ITEM_EQUIP_LEVEL_COMPARE},
            {pb::CARD_SORT_POWER, CompareType::ITEM_EQUIP_POWER_COMPARE},
            {pb::CARD_SORT_RANK, CompareType::ITEM_EQUIP_RANK_COMPARE},
            {pb::CARD_SORT_TIME, CompareType::ITEM_EQUIP_GETTIME_COMPARE}};
}

void Com_EquipBackItem::Refresh(const Equip& equip, bool select) {
    const auto facts = EquipFacts::Of(equip);
    icon_->Refresh(equip);
    Txt_Name->SetText(facts.name);
    // A piece without a main attribute gets an empty value and icon, so that nothing from an
    // earlier piece stays in the row.
    Txt_Value->SetText(facts.main ? facts.main->value : "");
    ShowSprite(Img_Type, atlas::kKnapsack, facts.main ? facts.main->icon : "");
    Img_Select->SetActive(select);
}

void Page_EquipChange::Show(std::int64_t roleUid, pb::EquipPart part) {
    UIManagerEx::Instance().OpenUI<Page_EquipChange>([=](Page_EquipChange& page) {
        page.roleUid_ = roleUid;
        page.part_ = part;
        page.SortAnew();
    });
}

void Page_EquipChange::OnCreate() {
    candidates_.Bind([this](Com_EquipBackItem& row, const EquipPtr& equip, int index) {
        row.Refresh(*equip, candidates_.IsSelected(index));
    });
    candidates_.OnTap([this](const EquipPtr&, int index) { SelectEquip(index); });
    candidates_.OnTap(&Com_EquipBackItem::Btn_Wear, [this](const EquipPtr& equip) { Wear(*equip); });
}

void Page_EquipChange::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Equip_Replace"});
    // A changed lock only redraws, so the order and selection are not reset as they are after a
    // change of the bag.
    FillAfter({SharedEventMsg::UI_EQUIP_LOCK_STATE_UPDATE});
    WhileOpen(SharedEventMsg::BackpackItemChangeUI, [this] {
        // SortAnew only resets the order and selection, so the list has to be refilled afterwards.
        SortAnew();
        Refill();
    });
}

void Page_EquipChange::Fill() {
    const auto role = Wearer();
    // Without the role there is nothing to compare with, so the page closes.
    if (!role) return Close();
    ShowWorn(*role);
    ShowCandidates(*role);
}

void Page_EquipChange::SortAnew() {
    sort_->Show(EquipSortKeys(), {CompareType::ITEM_EQUIP_ATTR_COMPARE, false}, [this](auto) {
        BackToFirst();
        Fill();
    });
    BackToFirst();
}

void Page_EquipChange::BackToFirst() {
    // Clearing the selection makes ShowCandidates fall back to index 0.
    candidates_.Select({});
    candidates_.ScrollTo(0);
}

void Page_EquipChange::ShowWorn(const Role& role) {
    const auto worn = role.GetEquip(part_);
    Txt_Wearing->SetText(LocalizationManager::GetLocalString(worn ? "UI_EQUIPPED" : "ui_role_equip_not_wear"));
    wearingPanel_->Active(worn != nullptr);
    if (worn) wearingPanel_->Refresh(&role, *worn);
}

void Page_EquipChange::ShowCandidates(const Role& role) {
    auto& bag = BackpackManager::Instance();
    const CompareStruct order = sort_->Order();
    // The order is stored under the page's key before the bag is asked for the list under that
    // same key.
    bag.SetCompare(kCandidatesKey, order.Compare, order.Reverse);
    candidates_.Show(bag.EquipsNotBindRole(kCandidatesKey, part_, role.RoleId, order.Compare), &Item::Uid);
    counter_->Show(candidates_.Records().size());
    SelectEquip(candidates_.SelectedIndex().value_or(0));
}

void Page_EquipChange::SelectEquip(int index) {
    candidates_.SelectAt(index);
    const auto role = Wearer();
    const auto selected = candidates_.SelectedRecord();
    // The comparison is hidden when the role is gone or no candidate is selected, as with an empty
    // list.
    Tran_Center->SetActive(role && selected);
    if (role && selected) selectedPanel_->Compare(role.get(), **selected, role->GetEquip(part_).get());
}

void Page_EquipChange::Wear(const Equip& equip) const {
    const auto role = Wearer();
    if (!role) return;
    // The role's LikingLv is what counts here: with a WearLevel of 20, 19 is refused and 20
    // passes.
    if (role->LikingLv < equip.Config()->WearLevel) return Toast("UI_Role_Level_Not_Enough");
    FightRoleDispatcher::Instance().sendWearEquip(roleUid_, equip.Uid);
}

RolePtr Page_EquipChange::Wearer() const { return RoleManager::Instance().GetRole(roleUid_); }

} // namespace game
