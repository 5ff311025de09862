/*
 * Runs the bag page, whose main tab sets the item type and sort order and whose small tab narrows
 * the types. Each change ends in Fill, which asks BackpackManager for the matching list and shows
 * it in the grid. Sale mode changes what a tap does: it ticks pieces in selection_, which feeds
 * the preview and the final request. SetSaleMode is the one place that switches the mode, and it
 * drops the selection and the filter each time.
 */
#include "roles/bag/Page_Backpack.h"

#include "card_detail/Open.h"
#include "common/Open.h"
#include "common/widgets/RedPointManger.h"
#include "framework/input/EventTriggerListener.h"
#include "roles/Open.h"
#include "roles/bag/Page_ItemSalePanel.h"
#include "roles/equipment/Com_EquipInfoPanel.h"
#include "roles/model/BackpackDispatcher.h"
#include "roles/model/BackpackManager.h"
#include "tables/items/Item.h"
#include "tables/system/Discrete.h"
#include "ui/dialogs/Page_Tips.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_Backpack);

namespace {

struct BagTab {
    Tap1Type type;
    /// The name under which the bag remembers the order, and the order that it begins with.
    std::string_view key;
    CompareType firstOrder;
    SortKeys sortKeys;
};

constexpr int kEquipmentTab = 1;

const BagTab& BagTabAt(int index) {
    using enum CompareType;
    static const BagTab kTabs[] = {{Tap1Type::GP,
                                    "Page_Backpack_GP",
                                    GP_QUALITY_COMPARE,
                                    {{pb::CARD_SORT_LEVEL, GP_LEVEL_COMPARE},
                                     {pb::CARD_SORT_ATTRIBUTE, GP_ATTRIBUTE_COMPARE},
                                     {pb::CARD_SORT_DEFAULT, GP_POSITION_COMPARE},
                                     {pb::CARD_SORT_RANK, GP_QUALITY_COMPARE},
                                     {pb::CARD_SORT_TIME, GP_TIME_COMPARE}}},
                                   {Tap1Type::EQUIP,
                                    "Page_Backpack_Equip",
                                    ITEM_RANK_COMPARE,
                                    {{pb::CARD_RARITY, ITEM_RANK_COMPARE},
                                     {pb::CARD_GET_SORT, ITEM_GETTIME_COMPARE},
                                     {pb::CARD_SORT_LEVEL, ITEM_EQUIP_LEVEL_COMPARE},
                                     {pb::CARD_SUIT, EQUIP_SUIT_COMPARE},
                                     {pb::CARD_ABLITY, ITEM_EQUIP_POWER_COMPARE}}},
                                   {Tap1Type::CONSUME,
                                    "Page_Backpack_Item",
                                    ITEM_RANK_COMPARE,
                                    {{pb::CARD_RARITY, ITEM_RANK_COMPARE}, {pb::CARD_GET_SORT, ITEM_GETTIME_COMPARE}}}};
    // An index out of range is brought to the nearest tab, so the caller gets a valid reference to
    // static data.
    return kTabs[std::clamp<int>(index, 0, std::size(kTabs) - 1)];
}

/// Asks each question in turn, and sells when the player has agreed to all.
void SellAfter(std::vector<std::string> warnings, const ItemList& items) {
    // Each agreement calls this again with one warning fewer. Two warnings mean two dialogs and
    // then the request; a refusal at either ends the chain with nothing sent.
    if (warnings.empty()) return BackpackDispatcher::Instance().SendSaleItem(items);
    using LocalizationManager::GetLocalString;
    const std::string question = GetLocalString(warnings.front());
    warnings.erase(warnings.begin());
    // The lambda copies the remaining warnings and the items, since it runs after this call has
    // returned.
    ConfirmSale(GetLocalString("UI_EuipSell_Title"), question, [=] { SellAfter(warnings, items); });
}

} // namespace

void Page_Backpack::OnCreate() {
    tabs_.Load([this](int) { SelectItemType(); });
    details_.Bind(
        [this](Com_TypeDetail& tab, DetailType type, int index) { tab.Refresh(type, details_.IsSelected(index)); });
    details_.OnTap([this](DetailType, int index) {
        // Once the filter panel has been opened, the small tabs stay fixed until SetSaleMode
        // resets tipOpen_.
        if (!tipOpen_) selectTypeDetail(index);
    });
    BindGrid();
    sort_->SetCaption("UI_COMMON_SORT", true);

    Tap(Tran_Close, [this] { Close(); });
    Tap(Tran_help, [] { OpenHelp("Page_Backpack"); });
    Tap(Tran_Sale1, [this] {
        SetSaleMode(!openSale_);
        refreshFromStart();
    });
    Tap(Btn_AutoSelect, [this] { onAutoSelect(); });
    Tap(Btn_SaleReal, [this] { onSale(); });
}

void Page_Backpack::OnOpenUI() {
    using namespace SharedEventMsg;
    tabs_.Select(kEquipmentTab);
    UIBase::OnOpenUI();
    FillAfter(
        {GRAIN_PRINT_LEVEL_EXP_CHANGE, GRAIN_PRINT_BIND_CHANGE, GRAIN_PRINT_STAR_CHANGE, UI_EQUIP_LOCK_STATE_UPDATE});
    // After the filter panel has been used, a change in the bag keeps the scroll position;
    // otherwise the list returns to its top.
    WhileOpen(BackpackItemChangeUI, [this] { tipOpen_ ? Fill() : refreshFromStart(); });
    WhileOpen(MGRTOUI_ITEM_SALE_SUCCESS, [this] {
        // The sold pieces must leave the selection before the grid and the preview are drawn from
        // it.
        selection_.Clear();
        refreshFromStart();
    });
    WatchRedPoint(WhileOpen(), Img_RedPoint, [] { return BackpackManager::Instance().HasRedPoint(); });
}

void Page_Backpack::Fill() {
    // Null stands both for the tab of all items and for no selection. With tabs null, 1 and 2, it
    // gathers the ids {1, 2}; with tab 1 chosen, only {1}.
    const DetailType chosen = details_.SelectedRecord().value_or(nullptr);
    Ints typeIds;
    for (const DetailType type : details_.Records())
        if (type && (!chosen || type == chosen)) typeIds.push_back(type->ID);

    auto& bag = BackpackManager::Instance();
    const auto key = BagTabAt(tabs_.Selected()).key;
    // Comes before the grid is shown, because the cells take their ticks from the selection.
    selection_.DropUnsaleable();
    grid_.Show(openSale_ ? bag.RefreshSaleList(key, typeIds) : bag.RefreshBackList(key, typeIds));
    // Counts the whole bag, not just the items that pass the filter.
    counter_->Show(bag.Items().size());
    if (openSale_) RefreshSale();
}

void Page_Backpack::OnCloseUI() {
    UIBase::OnCloseUI();
    // The filter conditions live in the manager and would outlast the page if they were not
    // cleared here.
    SetSaleMode(false);
    UIManagerEx::Instance().closeUIInRoot<Page_Tips>();
}

void Page_Backpack::BindGrid() {
    grid_.Bind([this](Com_BackItem& cell, const ItemPtr& item) {
        // Empty slots are null, so the item is tested before it is dereferenced.
        cell.Refresh(item, openSale_, item && selection_.Has(*item));
    });
    grid_.OnTap([this](const ItemPtr& item, int index) {
        if (item) OnItemClick(*item, index);
    });
    // While a tap ticks a piece, the player looks at one that the filter has picked by holding it.
    grid_.Prepare([this](Com_BackItem& cell) {
        // The listener is added once for a cell that shows many items in turn, so it asks Shown()
        // at the moment of the press.
        cell.WhileAlive().Listen(EventTriggerListener::Get(cell)->onLongPress, [this, &cell](const auto&) {
            if (tipOpen_ && cell.Shown()) Com_EquipInfoPanel::Show(cell.Shown()->Uid, Com_EquipInfoPanel::Mode::Bag);
        });
    });
}

void Page_Backpack::SelectItemType() {
    const BagTab& tab = BagTabAt(tabs_.Selected());
    // SetSaleMode reads the selected tab to decide whether to offer a sale, so it has to run after
    // the tab has changed.
    SetSaleMode(false);
    // The order is kept in the manager under the tab's key, so each tab gets back the one that the
    // player chose for it. The key views a literal, which makes it fine to capture.
    sort_->Show(tab.sortKeys, BackpackManager::Instance().GetCompare(tab.key, tab.firstOrder, true),
                [this, key = tab.key](CompareStruct order) {
                    BackpackManager::Instance().SetCompare(key, order.Compare, order.Reverse);
                    refreshFromStart();
                });

    // The leading null puts the tab for all items at index 0, which is selected below.
    std::vector<DetailType> types{nullptr};
    for (const auto& row : ItemBackpackTypeCSVData::Instance().mDataInfoList())
        if (row.ItemType == static_cast<int>(tab.type)) types.push_back(&row);
    details_.Show(std::move(types), Scroll::ToStart);
    selectTypeDetail(0);
}

void Page_Backpack::selectTypeDetail(int index) {
    details_.SelectAt(index);
    refreshFromStart();
}

void Page_Backpack::refreshFromStart() {
    grid_.ScrollTo(0);
    // OnOpenUI selects a tab before its base call. While the page doesn't yet count as open, only
    // the scroll position is reset.
    if (IsOpen()) Fill();
}

void Page_Backpack::OnItemClick(const Item& item, int index) {
    if (openSale_) {
        selection_.Toggle(item);
        // Redraws the one cell whose tick changed, so the list keeps its place.
        grid_.Refill(index);
        RefreshSale();
    } else if (item.As<Equip>()) {
        Com_EquipInfoPanel::Show(item.Uid, Com_EquipInfoPanel::Mode::Bag);
    } else if (item.As<GrainPrint>()) {
        OpenGrainPrintTip(item.Uid);
    } else {
        OpenBagItemTip(item.Uid);
    }
}

void Page_Backpack::SetSaleMode(bool on) {
    openSale_ = on;
    tipOpen_ = false;
    // Cleared on entering as well as on leaving, so no tick or condition carries over from one
    // sale to the next.
    selection_.Clear();
    BackpackManager::Instance().Conditions.clear();

    // Only the equipment tab offers a sale; on the others the button is hidden.
    const bool offered = tabs_.Selected() == kEquipmentTab;
    Tran_Sale1->SetActive(offered);
    Txt_ResolveLocal->SetActive(offered && !on);
    Txt_Sale->SetText(LocalizationManager::GetLocalString(on ? "UI_BACKPACK_CANCLE_SALE" : "UI_BACKPACK_SALE"));
    Btn_AutoSelect->SetActive(on);
    Btn_SaleReal->SetActive(on);
    preview_->Active(on);
}

void Page_Backpack::RefreshSale() {
    preview_->Show(BackpackManager::SaleProceeds(selection_.Items()));
    Txt_SaleReal->SetText(
        fmt::format("{}({})", LocalizationManager::GetLocalString("UI_BACKPACK_SALE"), selection_.Pieces()));
}

void Page_Backpack::onAutoSelect() {
    // Set when the panel opens, whether or not the player confirms. From then on a long press
    // shows a ticked or unticked piece.
    tipOpen_ = true;
    const Strings ticked = *Constant<Strings>(DiscreteCSVData::Instance(), "AUTO_SELECT_SALE_ITEM");
    // The panel keeps this callback, which uses the page, so it is tied to the time that the page
    // is open.
    const Action confirmed = WhileOpen().Guard([this] {
        // The filter works on the records in the grid, so a chosen small tab limits what it can
        // pick.
        selection_.SelectFilter(grid_.Records(), BackpackManager::Instance().Conditions);
        refreshFromStart();
    });
    UIManagerEx::Instance().OpenUI<Page_ItemSalePanel>([=](auto& panel) { panel.InitData(ticked, confirmed); });
}

void Page_Backpack::onSale() {
    // The dialogs carry this list along, so what is sold is what was selected when the button was
    // tapped.
    const auto items = selection_.Items();
    if (items.empty()) return Toast("UI_ITEM_SALE_NONE");
    SellAfter(selection_.Warnings(), items);
}

} // namespace game
