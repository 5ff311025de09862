/*
 * Lets the player pick an item to ask his guild for, and sends the request after a second page has
 * confirmed it. The selection lives in the list; the details beside it are drawn by
 * SelectDonateItem, for a tap as well as for a refill. The chosen id is handed to the second page
 * before it opens, and that page sends the request.
 */
#include "guild/donations/Page_GuildDonate.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/donations/DonationView.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "roles/model/BackpackManager.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

void ShowOwnedItem(Com_Item& icon, int itemId) {
    icon.Refresh({pb::RESOURCE_ITEM, itemId, 1});
    icon.ShowCount(std::to_string(BackpackManager::Instance().GetItemByDefIdNum(itemId)));
}

} // namespace

ENGINE_COMPONENT(Page_GuildDonate);
ENGINE_COMPONENT(Page_GuildDonateApplyEnsure);

void Page_GuildDonate::OnCreate() {
    items_.Bind([this](Com_Item& icon, const int& itemId) {
        ShowOwnedItem(icon, itemId);
        // A row draws its own mark from the list's selection, so it is right also when the row is
        // filled anew.
        icon.Select(items_.Selected() == itemId);
    });
    items_.OnTap([this](const int& itemId) { SelectDonateItem(itemId); });
    Tap(GO_Close, kPlain, [this] { Close(); });
    Tap(GO_Button, [this] {
        // Without a selected item the button does nothing.
        if (const auto itemId = items_.SelectedRecord())
            UIManagerEx::Instance().OpenUI<Page_GuildDonateApplyEnsure>(
                [itemId](auto& page) { page.InitData(*itemId); });
    });
}

void Page_GuildDonate::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::GUILD_DISMISS});
    // The confirming page closes itself, while this one stays until the event for the request
    // arrives.
    WhileOpen(SharedEventMsg::GUILD_APPLY_DONATE_ITEM, [this] { Close(); });
}

void Page_GuildDonate::Fill() {
    const auto& guild = GuildManager::Instance();
    // A player has one request at a time: with one of his own already running, this page has no
    // use.
    if (!guild.GuildInfo() || guild.HasSelfDonation()) return Close();
    items_.Show(guild.DonateItems(), std::identity());
    // Keeps the earlier choice, or takes the first item. The count must be checked, because
    // front() is evaluated even when there is a selection.
    if (items_.Count() > 0) SelectDonateItem(items_.SelectedRecord().value_or(items_.Records().front()));
}

void Page_GuildDonate::SelectDonateItem(int itemId) {
    items_.Select(itemId);
    ShowOwnedItem(*GO_Item, itemId);
    // An item that the tables lack gives a default ItemInfo in place of a failed access.
    const auto item = BackpackManager::GetItemInfo(itemId).value_or(ItemInfo());
    Txt_Name->SetText(item.Name);
    Txt_Desc->SetText(item.Desc);
}

void Page_GuildDonateApplyEnsure::OnCreate() {
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Tran_Sure, [this] {
        GuildRequestDispatcher::Instance().ReqApplyDonateItem(itemId_);
        Close();
    });
}

void Page_GuildDonateApplyEnsure::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::GUILD_DISMISS, [this] { Close(); });
    GO_Item->Refresh({pb::RESOURCE_ITEM, itemId_, 1}, {.count = false});
    Txt_Name->SetText(DonatedItemName(itemId_));
    Txt_ReqDonateNum->SetText(LocalizationManager::GetFormatLocalString(
        "UI_GUILD_APPLY_DONATE_NUM", *DiscreteCSVData::Instance().GUILD_APPLY_DONATE_NUM));
}

} // namespace game
