/*
 * Explains an entry and, for a stack in the bag, lets the player use or sell part of it. SetPos
 * stores the request in tip_, OnOpenUI picks the equipment panel or the general one, and Fill
 * brings the stack, its count and the buttons up to date. All changes of the amount pass through
 * Choose, which keeps chosen_ in range for Use and Sell. A sale goes from AskToSell through one or
 * two confirmations to Sell.
 */
#include "common/tips/Page_ItemTips.h"

#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "framework/input/EventTriggerListener.h"
#include "framework/objects/Util.h"
#include "missions/Open.h"
#include "player/model/PlayerDataManager.h"
#include "proto/system.pb.h"
#include "roles/Open.h"
#include "roles/model/BackpackDispatcher.h"
#include "roles/model/BackpackManager.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Features.h"
#include "tables/system/SelfType.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_ItemTips);

namespace {

/// Above this quality a sale is confirmed twice.
constexpr int kHighestPlainQuality = 3;

// Entries other than special resources and items have no sources. An item id is tried as
// equipment, then as a plain item, then as a grain print; the first table that knows it decides,
// even if its list is empty.
Ints SourceIdsOf(const ResourceItem& entry) {
    if (entry.Type == pb::RESOURCE_SPECIAL) {
        const auto* special = SelfTypeCSVData::Instance().OfSpecial(entry.Id);
        return special ? special->SourceInts() : Ints();
    }
    if (entry.Type != pb::RESOURCE_ITEM) return {};
    if (const auto* equip = EquipCSVData::Instance().Lookup(entry.Id)) return equip->SourceInts();
    if (const auto* item = ItemCSVData::Instance().Lookup(entry.Id)) return item->SourceInts();
    const auto* print = GrainPrintCSVData::Instance().Lookup(entry.Id);
    return print ? print->SourceInts() : Ints();
}

std::vector<const SourceCSVDataInfo*> SourcesOf(const ResourceItem& entry) {
    std::vector<const SourceCSVDataInfo*> sources;
    // Ids of 0 or less and ids without a row are left out, so the callers get no null pointers.
    for (const int id : SourceIdsOf(entry))
        if (const auto* row = id > 0 ? SourceCSVData::Instance().getInfoByID(id) : nullptr) sources.push_back(row);
    return sources;
}

/// A new piece of what the entry names; null for anything that is not kept in the bag.
ItemPtr SampleOf(const ResourceItem& entry) {
    return entry.Type == pb::RESOURCE_ITEM ? BackpackManager::createItem(0, entry.Id, entry.Num, 0) : nullptr;
}

} // namespace

void Page_ItemTips::SetPos(ItemTip tip) {
    tip_ = std::move(tip);
    // With 0, ShowUseAndSale picks a starting amount for the new tip instead of keeping that of
    // the last one.
    chosen_ = 0;
    // The other methods read type, id and count from the entry, so it has to mirror the stack.
    if (tip_.item) tip_.entry = tip_.item->ItemToResourceItem();
}

void Page_ItemTips::OnCreate() {
    SetCloseInfo(Shade);
    Tap(Tran_GoFrom, [this] { ShowSources(!Tran_GoList->ActiveSelf()); });
    Tap(Tran_Use, [this] { Use(); });
    Tap(Tran_Sell, [this] { AskToSell(); });
    Tap(Tran_MaxNum, [this] { Choose(tip_.entry.Num); });
    const auto bindStep = [this](Ref<Node> button, int step) {
        Tap(button, [this, step] { Choose(chosen_ + step); });
        // Holding the button repeats the step. Choose stops at both ends, so no check is needed
        // here.
        EventTriggerListener::Get(button)->onLongPressFrequence.Set([this, step](auto...) { Choose(chosen_ + step); });
    };
    bindStep(Tran_AddNum, 1);
    bindStep(Tran_ReduceNum, -1);
}

void Page_ItemTips::OnOpenUI() {
    UIBase::OnOpenUI();
    // The entry alone does not tell whether it is equipment, so a sample is built and its class is
    // asked.
    const auto sample = SampleOf(tip_.entry);
    const auto* equip = sample ? sample->As<Equip>() : nullptr;
    Util::SetActive(equipTip_, equip != nullptr);
    Tran_pos->SetActive(!equip);
    // Equipment needs nothing of what follows: its own panel stands in for the details, the
    // sources and the events.
    if (equip) return equipTip_->ReFresh(*equip);

    ShowDetails();
    ShowSources(tip_.sourcesFirst);
    for (const auto event : {SharedEventMsg::BackpackItemChangeUI, SharedEventMsg::CARD_ADD_CHANGE_UI})
        WhileOpen(event, [this] { ShowOwned(); });
    WhileOpen(SharedEventMsg::SWEEP_MISSION_RETURN,
              [](const Event& swept) { OpenSweepReward(swept.Data<pb::ResSweepMission>()); });
}

void Page_ItemTips::Fill() {
    // The equipment panel was filled in OnOpenUI, and the fields below belong to the general one.
    if (equipTip_->Owner().ActiveSelf()) return;
    if (tip_.item) {
        // The bag may have changed since the last fill, so the stack is looked up again by its
        // Uid. If it has been used up, the tip closes; if 2 of 5 are gone, the entry now says 3
        // and Choose lowers the amount to fit.
        tip_.item = BackpackManager::Instance().GetItem(tip_.item->Uid);
        if (!tip_.item) return Close();
        tip_.entry = tip_.item->ItemToResourceItem();
    }
    ShowOwned();
    ShowUseAndSale();
}

void Page_ItemTips::ShowDetails() {
    const auto& entry = tip_.entry;
    const auto info = CsvUtil::GetResourceInfo(entry.Type, entry.Id).value_or(ResourceInfo());
    icon_->Refresh(entry, {.count = false});
    Txt_ItemName->SetText(info.Name);
    Txt_ItemDesc->SetText(info.Desc);
    Txt_ItemDesc->Owner().SetAnchoredPosition({});
}

void Page_ItemTips::ShowOwned() {
    const auto& entry = tip_.entry;
    const bool isCurrency = entry.Type == pb::RESOURCE_SPECIAL || entry.Type == pb::RESOURCE_ACTIVITY_CURRENCY;
    Util::SetActive(Txt_ItemNum, !isCurrency);
    const int owned = PlayerDataManager::Instance().GetResourceNum(entry.Type, entry.Id);
    Txt_ItemNum->SetText(LocalizationManager::GetFormatLocalString("ui_item_num_tips", owned));
}

void Page_ItemTips::ShowUseAndSale() {
    // The sample lets an entry that is not in the bag show its sale value too, while the buttons
    // need a real stack.
    const auto sample = SampleOf(tip_.entry);
    const auto info = (sample ? sample->ItemInfo() : std::nullopt).value_or(ItemInfo());
    const auto proceeds =
        (info.CanSale ? sample->GetResolveResource() : std::nullopt).value_or(Resource()).ToViewListItem();
    const bool usable = tip_.item && info.CanUse, saleable = tip_.item && info.CanSale;

    Tran_UseOrSell->SetActive(usable || saleable);
    Tran_Use->SetActive(usable);
    // A stack that can be both used and sold offers only its use.
    Tran_Sell->SetActive(saleable && !usable);
    Tran_Gold->SetActive(!proceeds.empty());
    Txt_UnitPrice->SetActive(!tip_.item);
    unitPrice_ = proceeds.empty() ? 0 : proceeds.front().Num;
    if (!proceeds.empty()) ShowSmallIcon(Img_Icon, proceeds.front().Type, proceeds.front().Id);
    // An amount chosen before survives a refill. Otherwise a usable stack of 7 starts at 7, and
    // everything else starts at 1.
    Choose(chosen_ > 0 ? chosen_ : usable ? tip_.entry.Num : 1);
}

void Page_ItemTips::ShowSources(bool shown) {
    constexpr float kShortDescription = 200;
    const bool offered = tip_.item || tip_.sourcesFirst || tip_.withSources;
    Tran_Buttons->SetActive(offered);
    // Where the two take turns they are equally high, so that the button stays under the finger.
    Tran_ItemDesc->SetHeight(offered ? Tran_GoList->Height() : kShortDescription);
    Tran_GoList->SetActive(shown);
    Tran_ItemDesc->SetActive(!shown);
    Txt_GoFrom->SetText(LocalizationManager::GetLocalString(shown ? "ui_common_item_back" : "UI_COMMON_SOURCE"));
    if (!shown) return;
    sources_.Show(SourcesOf(tip_.entry), [this](Com_ItemGoTips& row, const SourceCSVDataInfo* source) {
        row.FreshItem(*source, tip_.entry, tip_.sweeps, tip_.entry);
    });
    sources_.Parent()->SetAnchoredPosition({});
}

void Page_ItemTips::Choose(int count) {
    // The inner maximum matters for an entry that names 0 pieces: the upper bound must not fall
    // below the lower one, or clamp is undefined.
    chosen_ = std::clamp(count, 1, std::max(tip_.entry.Num, 1));
    Txt_NumShow->SetText(std::to_string(chosen_));
    // The product is formed in 64 bits: 50000 pieces at 50000 each make 2500000000, which an int
    // cannot hold.
    Txt_Num->SetText(std::to_string(std::int64_t{unitPrice_} * chosen_));
}

void Page_ItemTips::Use() {
    const auto* conf = tip_.item ? tip_.item->ItemConfig() : nullptr;
    if (!conf || !conf->CanUse) return;
    const auto type = tip_.item->ItemType;
    // The whole amount must find room: 3 stones of 60 are checked as 180. If it does not, the tip
    // stays open, so that the player can choose fewer.
    if (type == pb::ITEM_PHYSICAL_STONE && !conf->UseEffects().empty() &&
        !Guards::RoomForStamina(std::int64_t{chosen_} * conf->UseEffects().front()))
        return;

    // The two kinds of ticket lead to pages where the player picks what to receive, so nothing is
    // sent from here. Only the resource ticket takes the chosen amount along.
    if (type == pb::ITEM_CARD_SELECT_TICKET)
        OpenCardTicket(tip_.item->Uid);
    else if (type == pb::ITEM_RESOURCE_SELECT)
        OpenResourceTicket(tip_.item->Uid, chosen_);
    else
        BackpackDispatcher::Instance().sendItemUse(tip_.item->Uid, chosen_);
    Close();
}

void Page_ItemTips::AskToSell() {
    using LocalizationManager::GetLocalString;
    if (!tip_.item || tip_.item->Num < 1) return Toast("UI_ITEM_SALE_NONE");
    // The answer is tied to this opening of the page, because the steps that follow read tip_.item
    // without checking it.
    ConfirmSale(GetLocalString("UI_BACKPACK_SALE"), GetLocalString("ITEM_SALE_CANNOUT_REVERT"),
                WhileOpen().Guard([this] { AskAgainIfPrecious(); }));
}

void Page_ItemTips::AskAgainIfPrecious() {
    using LocalizationManager::GetLocalString;
    // Quality 3 is sold after the first confirmation; quality 4 asks once more.
    if (tip_.item->Quality <= kHighestPlainQuality) return Sell();
    ConfirmSale(GetLocalString("UI_BACKPACK_SALE"), GetLocalString("UI_DIALOG_HIGH_QUALITY_SELL"),
                WhileOpen().Guard([this] { Sell(); }));
}

void Page_ItemTips::Sell() {
    // The request carries a copy with the chosen amount, so that the stack in the bag keeps its
    // own count.
    const auto part = tip_.item->Clone();
    part->Num = chosen_;
    BackpackDispatcher::Instance().SendSaleItem({part});
    Close();
}

} // namespace game
