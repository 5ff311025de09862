/*
 * Lists what a ticket can give and sends the player's choice. TicketPage keeps the ticket's uid
 * and wires the buttons; each derived page reads the offer from the ticket's table row in Fill,
 * marks one entry through Choose and sends it in Confirm. Confirm leaves the page open: the
 * matching return event closes it, and so does kAnswerLost.
 */
#include "roles/bag/TicketPages.h"

#include "cards/Open.h"
#include "common/widgets/Pictures.h"
#include "net/RequestFailed.h"
#include "roles/model/BackpackDispatcher.h"
#include "roles/model/BackpackManager.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/Card.h"
#include "tables/items/Item.h"
#include "tables/system/Quality.h"
#include "ui/dialogs/ButtonLook.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_CardSelectTicketEntity);
ENGINE_COMPONENT(Page_CardSelectTicketUse);
ENGINE_COMPONENT(Page_ResourceSelectTicketUse);

void TicketPage::InitData(std::int64_t ticketUid, int num) {
    ticketUid_ = ticketUid;
    num_ = num;
}

void TicketPage::OnCreate() {
    Tap(Tran_Close, [this] { Close(); });
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Img_Ensure, [this] { Confirm(); });
}

void TicketPage::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(kAnswerLost, [this] { Close(); });
}

void TicketPage::Choose(Rows& list, std::optional<Rows::Id> id) {
    list.Select(id);
    // Each Confirm still tests for a missing choice itself and answers it with a toast.
    Com_DialogBtn::FreshButton(Img_Ensure, Txt_Ensure, id ? kConfirmButton : kUnusedButton);
}

const ItemCSVDataInfo* TicketPage::Ticket() const {
    const auto ticket = BackpackManager::Instance().GetItem(ticketUid_);
    return ticket ? ticket->ItemConfig() : nullptr;
}

void Com_CardSelectTicketEntity::Refresh(const CardCSVDataInfo& conf, bool marked) {
    CardArt::ShowFace(Img_card, conf.Info());
    CardArt::ShowFrame(Img_Quality, conf);
    CardArt::ShowQualityMark(Img_CardQEG, &conf);
    Txt_Name->SetText(conf.Name);
    Tran_select->SetActive(marked);
}

void Page_CardSelectTicketUse::OnCreate() {
    TicketPage::OnCreate();
    cards_.Bind([this](Com_CardSelectTicketEntity& tile, const CardCSVDataInfo* card, int index) {
        // The tile keeps no selection of its own; the list is asked whenever a tile is bound to a
        // card.
        tile.Refresh(*card, cards_.IsSelected(index));
    });
    cards_.OnTap([this](const CardCSVDataInfo*, int index) { Choose(cards_, index); });
    cards_.OnTap(&Com_CardSelectTicketEntity::Tran_EnterCard,
                 [](const CardCSVDataInfo* card) { OpenCardPreview(card->TmplID); });
}

void Page_CardSelectTicketUse::OnOpenUI() {
    TicketPage::OnOpenUI();
    WhileOpen(SharedEventMsg::USE_CARD_SELECT_TICKET_RETURN, [this] { Close(); });
    cards_.ScrollTo(0);
    Choose(cards_, {});
}

void Page_CardSelectTicketUse::Fill() {
    const auto* ticket = Ticket();
    // Without the ticket there is no row to read the offer from, so a fill after it has left the
    // bag ends the page.
    if (!ticket) return Close();
    std::vector<const CardCSVDataInfo*> offered;
    // Ids without a row in the card table are left out, which shifts the positions: of the ids 11,
    // 12 and 13 with 12 unknown, the tile at index 1 shows 13. Confirm therefore sends the card's
    // TmplID and not the index.
    for (const int cardId : ticket->UseEffects())
        if (const auto* card = CardCSVData::Instance().getInfoByID(cardId)) offered.push_back(card);
    cards_.Show(std::move(offered));
}

void Page_CardSelectTicketUse::Confirm() {
    const auto card = cards_.SelectedRecord();
    if (!card) return Toast("UI_CARD_SELECT_TICKET_PLEASE_SELECT_CARD");
    BackpackDispatcher::Instance().sendItemCardSelectTicketUse(ticketUid_, (*card)->TmplID);
}

void Page_ResourceSelectTicketUse::OnCreate() {
    TicketPage::OnCreate();
    items_.Bind([this](Com_Item& icon, const ResourceItem& item, int index) {
        icon.Refresh(item, {.name = true});
        icon.Select(items_.IsSelected(index));
    });
    items_.OnTap([this](const ResourceItem&, int index) { Choose(items_, index); });
}

void Page_ResourceSelectTicketUse::OnOpenUI() {
    TicketPage::OnOpenUI();
    WhileOpen(SharedEventMsg::USE_ITEM_SELECT_TICKET_RETURN, [this] { Close(); });
    items_.ScrollTo(0);
    Choose(items_, {});
}

void Page_ResourceSelectTicketUse::Fill() {
    const auto* ticket = Ticket();
    if (!ticket) return Close();
    items_.Show(ItemsOf(ticket->UseEffect.As<std::optional<Resource>>()));
}

void Page_ResourceSelectTicketUse::Confirm() {
    const auto index = items_.SelectedIndex();
    // The test is for an empty optional, because index 0 is a valid choice. The request names the
    // entry by its place in the list that Fill showed.
    if (!index) return Toast("UI_CARD_SELECT_TICKET_PLEASE_SELECT_ITEM");
    BackpackDispatcher::Instance().SendUseResourceSelect(ticketUid_, *index, num_);
}

} // namespace game
