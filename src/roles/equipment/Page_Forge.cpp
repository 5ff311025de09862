/*
 * Offers recipes filtered by suit and part, and sends the chosen one to the server with the piece
 * to be given up, if it needs one. A changed filter leads to Fresh, which lists the recipes and
 * selects the first; SelectEquip then forgets the chosen piece, and Fill draws the recipe. Recipe
 * derives the recipe from the list's selection each time, so no second copy can go stale. The
 * chosen piece is kept as a uid and looked up again before use.
 */
#include "roles/equipment/Page_Forge.h"

#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "net/RequestFailed.h"
#include "proto/equipment.pb.h"
#include "roles/equipment/Page_ForgeSelect.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/FightRoleDispatcher.h"
#include "tables/items/Suit.h"

namespace game {

ENGINE_COMPONENT(Com_EquipPartItem);
ENGINE_COMPONENT(Com_ForgeItem);
ENGINE_COMPONENT(Com_ForgeMaterial);
ENGINE_COMPONENT(Page_Forge);

namespace {

constexpr std::size_t kMaterialSlots = 2;
// Selects nothing, so that Recipe returns null and Fill hides the recipe.
constexpr int kNoRecipe = -1;

/// Those for which the page has room. The server alone judges any further ones.
std::vector<LessItem> ShownMaterials(const EquipForgeCSVDataInfo& recipe) {
    std::vector<LessItem> materials;
    // The first number of an entry is not used here: {1, 205, 3} means three of item 205. Entries
    // with fewer than three numbers are skipped.
    for (const Ints& entry : recipe.MaterialsParser())
        if (entry.size() >= 3 && materials.size() < kMaterialSlots) materials.push_back({entry[1], entry[2]});
    return materials;
}

// Checks just the materials that are shown, and holds for a recipe without any. The piece to give
// up is checked in OnClickForge.
bool HasMaterials(const EquipForgeCSVDataInfo& recipe) {
    return std::ranges::all_of(ShownMaterials(recipe), [](const LessItem& material) {
        return BackpackManager::Instance().GetItemByDefIdNum(material.ItemId) >= material.Num;
    });
}

} // namespace

void Com_EquipPartItem::Refresh(pb::EquipPart part, bool selected) {
    Img_Select->SetActive(selected);
    const auto* row = EquipPartCSVData::Instance().getInfoByID(part);
    if (!row) return;
    Txt_Name->SetText(row->Name);
    Txt_Name->SetColor(selected ? colors::kText : colors::kSoft);
    ShowSprite(Img_Icon, row->Bundle, selected ? row->HighLightAsset : row->DarkLightAsset);
}

void Com_ForgeItem::Refresh(const EquipCSVDataInfo& equip, bool selected) {
    icon_->Refresh(equip);
    Txt_Name->SetText(equip.Name);
    Img_Select->SetActive(selected);
}

void Com_ForgeMaterial::FreshByDefID(int defId, int cost) {
    const int owned = BackpackManager::Instance().GetItemByDefIdNum(defId);
    const auto info = BackpackManager::GetItemInfo(defId).value_or(ItemInfo());
    // The icon shows no count, since the text below it gives owned and needed together.
    icon_->Refresh({pb::RESOURCE_ITEM, defId, cost}, {.count = false});
    ShowNeed(owned, cost);
    Txt_Name->SetText(info.Name);
    Tran_Mask->SetActive(info.ItemType == pb::ITEM_EQUIP);
    ShowPlus(Img_Plus, owned >= cost);
}

void Com_ForgeMaterial::Fresh(const Equip& equip) {
    icon_->InitItemData(equip, {.count = false});
    ShowNeed(equip.Num, 1);
    Txt_Name->SetText(equip.Config()->Name);
    // The same slot may have been covered by FreshByDefID before the piece was chosen.
    Tran_Mask->SetActive(false);
}

void Com_ForgeMaterial::ShowNeed(int owned, int needed) {
    Txt_Need->SetText(fmt::format("{}/{}", owned, needed));
    // Owning exactly the needed number is enough: 2/3 is marked as lacking, 3/3 is not.
    Txt_Need->SetColor(owned < needed ? colors::kBad : colors::kText);
}

void Page_Forge::OnCreate() {
    parts_.Bind(
        [this](Com_EquipPartItem& tab, pb::EquipPart part, int index) { tab.Refresh(part, parts_.IsSelected(index)); });
    parts_.OnTap([this](pb::EquipPart, int index) {
        // The selection has to change first, because Fresh reads the part from it.
        parts_.SelectAt(index);
        Fresh();
    });
    parts_.Show({EquipForgeCSVData::EquipParts.begin(), EquipForgeCSVData::EquipParts.end()});
    parts_.SelectAt(0);
    menu_->Init(*this);

    recipes_.Bind([this](Com_ForgeItem& row, const EquipCSVDataInfo* equip, int index) {
        row.Refresh(*equip, recipes_.IsSelected(index));
    });
    recipes_.OnTap([this](const EquipCSVDataInfo*, int index) {
        // Selecting the same recipe again would discard the piece already chosen for it.
        if (!recipes_.IsSelected(index)) SelectEquip(index);
    });
    Tap(target_, kPlain, [this] {
        if (const auto* recipe = Recipe()) OpenItemTip({pb::RESOURCE_ITEM, recipe->ID, 1});
    });
    Tap(base_, kPlain, [this] { OnClickSelectEquip(); });
    Tap(Btn_Forge, [this] { OnClickForge(); });
}

void Page_Forge::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_FORGE"});
    // Selecting the same recipe anew clears the chosen piece, which the forging has used up, and
    // redraws the counts.
    WhileOpen(SharedEventMsg::RETURN_EQUIP_FORGE, [this] { SelectEquip(recipes_.SelectedIndex().value_or(0)); });
    WhileOpen(kAnswerLost, [this](const Event& lost) {
        // It stays, since the page below has a button "Forge" at the same place.
        if (lost.Data<LostRequests>().contains(pb::ReqEquipForge::ID)) SelectEquip(kNoRecipe);
    });
    // Materials can be swept for, and sold, without leaving the page.
    FillAfter({SharedEventMsg::BackpackItemChangeUI, SharedEventMsg::UI_EQUIP_LOCK_STATE_UPDATE});
}

// One entry more than there are suits, for "all". With 3 suits the indices run from 0 to 3, and
// index 3 stands for row 2.
int Page_Forge::GetMenuCount() { return SuitCSVData::Instance().RowCount() + 1; }

std::string Page_Forge::GetMenuValueByIndex(int index) {
    if (index == 0) return LocalizationManager::GetLocalString("UI_BACKPACK_ALL");
    return SuitCSVData::Instance().mDataInfoList()[index - 1].Name;
}

void Page_Forge::SelectMenu(int index) {
    // Zero stands for no filter by suit.
    suitId_ = index == 0 ? 0 : SuitCSVData::Instance().mDataInfoList()[index - 1].ID;
    // Before the page is open only the filter is stored; BeginVisit lists the recipes later.
    if (IsOpen()) Fresh();
}

void Page_Forge::Fresh() {
    const auto part = parts_.SelectedRecord().value_or(pb::EQUIP_PART_DEFAULT);
    recipes_.Show(EquipForgeCSVData::Instance().GetEquipDatas(suitId_, part), Scroll::ToStart);
    SelectEquip(0);
}

void Page_Forge::SelectEquip(int index) {
    recipes_.SelectAt(index);
    // A piece chosen for one recipe must not be sent with another.
    baseUid_ = 0;
    if (IsOpen()) Fill();
}

void Page_Forge::Fill() {
    const auto* recipe = Recipe();
    Tran_Recipe->SetActive(recipe != nullptr);
    if (!recipe) return;
    // The selection surely has a record here, since Recipe found its row through it.
    const EquipCSVDataInfo& target = **recipes_.SelectedRecord();
    target_->Refresh(target);
    Txt_Target->SetText(target.Name);
    cost_.Show(pb::SPECIAL_GOLD, recipe->Gold);
    materials_.Show(
        ShownMaterials(*recipe), [](Com_ForgeMaterial& slot, const LessItem& m) { slot.FreshByDefID(m.ItemId, m.Num); },
        [](const LessItem& m) { OpenItemTip({pb::RESOURCE_ITEM, m.ItemId, m.Num}); });

    base_->Active(recipe->EquipId > 0);
    // A uid of 0, or of a piece that has left the bag meanwhile, finds nothing, and the slot shows
    // the required kind again.
    if (const auto chosen = BackpackManager::Instance().GetEquip(baseUid_))
        base_->Fresh(*chosen);
    else if (recipe->EquipId > 0)
        base_->FreshByDefID(recipe->EquipId, 1);
}

const EquipForgeCSVDataInfo* Page_Forge::Recipe() const {
    const auto target = recipes_.SelectedRecord();
    // A recipe has the same ID as the equipment that it makes.
    return target ? EquipForgeCSVData::Instance().getInfoByID((*target)->ID) : nullptr;
}

void Page_Forge::OnClickSelectEquip() {
    const auto* recipe = Recipe();
    if (!recipe || BackpackManager::Instance().GetItemByDefId(recipe->EquipId).empty())
        return Toast("UI_FORGE_NONE_EQUIP");
    // The popup keeps this callback, which writes to the page's fields, so it is passed through
    // the guard of this opening.
    const auto chosen = WhileOpen().Guard([this](const Item& piece) {
        baseUid_ = piece.Uid;
        Fill();
    });
    UIManagerEx::Instance().OpenUI<Page_ForgeSelect>(
        [=](Page_ForgeSelect& page) { page.Fresh(recipe->EquipId, chosen); });
}

void Page_Forge::OnClickForge() {
    const auto* recipe = Recipe();
    const auto base = BackpackManager::Instance().GetEquip(baseUid_);
    // A piece must have been chosen only if the recipe names one. A missing recipe makes this
    // false, so the request below never reads a null pointer.
    const bool complete = recipe && CanAfford(cost_.Price()) && HasMaterials(*recipe) && (base || recipe->EquipId < 1);
    using Guards::Need;
    if (Need(complete, "UI_FORGE_TIP") && Need(!base || !base->Bind.Value(), "UI_BIND_CANNOT_BE_FORGE"))
        FightRoleDispatcher::Instance().sendEquipForge(recipe->ID, base ? base->Uid : 0);
}

} // namespace game
