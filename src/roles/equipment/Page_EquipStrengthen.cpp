/*
 * Lets the player put materials into boxes, previews the level they would give, and sends them
 * off. Fill is the centre: it trims the boxes to what the bag still holds, lists what is left
 * over, and recomputes preview_, on which the price, the experience bar and Place depend. Every
 * change to the boxes must therefore be followed by Fill. The boxes are local until onStrengthen
 * sends their contents.
 */
#include "roles/equipment/Page_EquipStrengthen.h"

#include "common/model/Guards.h"
#include "common/widgets/TopBar.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/util/MiscUtil.h"
#include "net/RequestFailed.h"
#include "proto/equipment.pb.h"
#include "roles/equipment/Page_EquipChange.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/FightRoleDispatcher.h"
#include "roles/model/RoleManager.h"

namespace game {

ENGINE_COMPONENT(Com_MaterialItem);
ENGINE_COMPONENT(Com_StrengthenEquip);
ENGINE_COMPONENT(Page_EquipStrengthen);

namespace {

constexpr std::string_view kMaterialsKey = "Page_EquipStrengthen";
// Both the list and the sort button get this as their default, so they agree before the player has
// chosen an order.
constexpr auto kFirstMaterialOrder = CompareType::ITEM_EQUIP_LEVEL_COMPARE;
constexpr float kStrengthenVolume = 0.15f;

ItemList MaterialsInBag() {
    return BackpackManager::Instance().StrengthenMaterials(kMaterialsKey, kFirstMaterialOrder);
}

} // namespace

void Com_MaterialItem::Refresh(const ItemPtr& item) {
    icon_->InitItemData(*item);
    Txt_Name->SetText(item->ItemInfo().value_or(ItemInfo()).Name);
    Txt_Exp->SetText(std::to_string(MaterialExp(item->DefId)));
}

void Com_StrengthenEquip::Refresh(const MaterialBoxes::Box& box) {
    icon_->Active(!box.Uids.empty());
    // The box's DefId may be left from an earlier kind when it is empty, so it is read only while
    // there are units.
    if (!box.Uids.empty()) icon_->Refresh({pb::RESOURCE_ITEM, box.DefId, static_cast<int>(box.Uids.size())});
}

void Page_EquipStrengthen::Show(std::int64_t equipUid) {
    UIManagerEx::Instance().OpenUI<Page_EquipStrengthen>([=](Page_EquipStrengthen& page) {
        page.equipUid_ = equipUid;
        // Units placed for the previous piece must not carry over to this one.
        page.boxes_.Clear();
    });
}

void Page_EquipStrengthen::OnCreate() {
    materials_.Bind(&Com_MaterialItem::Refresh);
    materials_.OnTap([this](const ItemPtr& stack) { Place(*stack); });
    Tap(Btn_Batch, [this] { onBatch(); });
    Tap(Btn_Strengthen, [this] { onStrengthen(); });
}

void Page_EquipStrengthen::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Equip_Strengthen"});
    using namespace SharedEventMsg;
    // These events keep the placed units; Fill drops just those that the bag no longer holds.
    FillAfter({BackpackItemChangeUI, UI_EQUIP_LOCK_STATE_UPDATE, EQUIP_STRENGTHEN_RETURN});
    const auto emptyBoxes = [this] {
        boxes_.Clear();
        Fill();
    };
    WhileOpen(RefreshEquipLevelExp, emptyBoxes);
    WhileOpen(kAnswerLost, [emptyBoxes](const Event& lost) {
        // The piece may be stronger already, and the next tap would use up as many materials again.
        if (lost.Data<LostRequests>().contains(pb::ReqEquipStrengthen::ID)) emptyBoxes();
    });
    const auto order = BackpackManager::Instance().GetCompare(kMaterialsKey, kFirstMaterialOrder, false);
    sort_->Show(EquipSortKeys(), order, [this](CompareStruct chosen) {
        // The order is stored with the bag first, because Fill reads the list in the order kept
        // under this key.
        BackpackManager::Instance().SetCompare(kMaterialsKey, chosen.Compare, chosen.Reverse);
        materials_.ScrollTo(0);
        Fill();
    });
    materials_.ScrollTo(0);
}

void Page_EquipStrengthen::Fill() {
    const auto equip = Piece();
    if (!equip) return Close();
    auto stacks = MaterialsInBag();
    // Trimming comes before the list, the boxes and the preview are drawn, so that none of them
    // counts a unit that is gone.
    boxes_.KeepWithin(stacks);
    // A stack whose units all lie in boxes disappears from the list, and returns when one is taken
    // back.
    materials_.Show(boxes_.Remaining(std::move(stacks)));
    counter_->Show(materials_.Records().size());
    boxViews_.Show(boxes_.Boxes(), &Com_StrengthenEquip::Refresh, [this](const MaterialBoxes::Box&, int index) {
        boxes_.TakeBack(index);
        Fill();
    });
    ShowPreview(*equip);
}

void Page_EquipStrengthen::ShowPreview(const Equip& equip) {
    // Place reads the stored result on the next tap, and ShowExperience reads it below.
    preview_ = NextEquipLevel(*equip.Config(), equip.Level, equip.Exp, boxes_.Exp());
    cost_.Show(pb::SPECIAL_GOLD, preview_.gold);
    equipPanel_->Preview(RoleManager::Instance().GetRole(equip.RoleId).get(), equip, preview_.level);
    // The level is raised on a copy, so the real piece keeps its own.
    Equip raised(equip);
    raised.Level = preview_.level;
    strengthenEquip_->Refresh(raised);
    ShowExperience(equip);
}

// Exp in the rows is a running total. With rows at 100 and 300, a piece at 150 and boxes worth 80,
// the text shows 130/200 and the bar stands at 0.65.
void Page_EquipStrengthen::ShowExperience(const Equip& equip) {
    const auto* current = EquipLevelRow(*equip.Config(), equip.Level);
    const auto* next = EquipLevelRow(*equip.Config(), equip.Level + 1);
    // At the top level the bar is full; when a row is missing for another reason, it is empty and
    // without text.
    if (preview_.top || !current || !next) {
        Txt_Exp->SetText(preview_.top ? "Max" : "");
        Sli_Exp->SetValue(preview_.top ? 1 : 0);
        return;
    }
    // Both count from the level that the piece really has, so a preview that passes it shows more than the whole.
    const std::int64_t gathered = boxes_.Exp() + equip.Exp - current->Exp, span = next->Exp - current->Exp;
    Txt_Exp->SetText(fmt::format("{}  {}/{}", LocalizationManager::GetLocalString("ui_equip_exp"),
                                 MiscUtil::NumFormat(std::to_string(gathered)),
                                 MiscUtil::NumFormat(std::to_string(span))));
    // The test of span also keeps the division from meeting zero.
    Sli_Exp->SetValue(gathered >= span || span <= 0 ? 1 : static_cast<float>(gathered) / static_cast<float>(span));
}

void Page_EquipStrengthen::Place(const Item& stack) {
    using Guards::Need;
    // The preview already includes the placed units, so a further one is refused as soon as they
    // reach the top. That check comes first, so nothing is placed then.
    if (Need(!preview_.top, "UI_Equip_Max_Level") && Need(boxes_.Place(stack), "UI_Strengthen_Material_Len_Limit"))
        Fill();
}

void Page_EquipStrengthen::onBatch() {
    const auto equip = Piece();
    if (!equip) return;
    if (equip->Level >= equip->Config()->UpLevel) return Toast("UI_Equip_Max_Level");
    const auto* next = EquipLevelRow(*equip->Config(), equip->Level + 1);
    // Aims at the next level only. If that begins at 300 and the piece has 150, the need is 150,
    // which four units worth 40 meet. Since Fill starts by clearing, a second tap does not add
    // another level. Without a next row the boxes end up empty.
    boxes_.Fill(MaterialsInBag(), next ? next->Exp - equip->Exp : 0);
    Fill();
}

void Page_EquipStrengthen::onStrengthen() {
    const auto materials = boxes_.Request();
    if (materials.empty()) return Toast("UI_Please_Select_Material");
    // The price is the one that the last preview set.
    if (!CanAfford(cost_.Price())) return Toast("UI_Gold_Not_Enough");
    GameAudioMgr::Instance().Play("ui_sound_effect_equipgrow", kStrengthenVolume, false, soundType::Other);
    // The boxes stay filled here; they are emptied when the new level arrives or the answer is
    // lost.
    FightRoleDispatcher::Instance().SendEquipStrengthen(equipUid_, materials);
}

EquipPtr Page_EquipStrengthen::Piece() const { return BackpackManager::Instance().GetEquip(equipUid_); }

} // namespace game
