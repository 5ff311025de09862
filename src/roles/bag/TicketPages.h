#pragma once
#include "common/widgets/Com_Item.h"
#include "ui/kit/RowList.h"

namespace game {

struct CardCSVDataInfo;
struct ItemCSVDataInfo;

/// The base of the popups in which the player chooses what a ticket gives. Each opening begins without a choice, and a
/// refusal keeps it.
class TicketPage : public UIBase {
public:
    void InitData(std::int64_t ticketUid, int num = 1);

protected:
    void OnCreate() override;
    void OnOpenUI() override;
    /// Selects an entry of the list, or none, and lights the button when there is one.
    void Choose(Rows& list, std::optional<Rows::Id> id);
    /// Returns null when the ticket has left the bag.
    const ItemCSVDataInfo* Ticket() const;

    std::int64_t ticketUid_ = 0;
    int num_ = 1;

private:
    virtual void Confirm() = 0;

    View<Node> Tran_Close{this, "Tran_Close"}, Tran_Cancle{this, "Tran_Cancle"};
    View<Image> Img_Ensure{this, "Img_Ensure"};
    View<Text> Txt_Ensure{this, "Txt_Ensure"};
};

/// A card on offer, with a button for its preview.
class Com_CardSelectTicketEntity final : public UIBase {
public:
    void Refresh(const CardCSVDataInfo& conf, bool marked);

    View<Node> Tran_EnterCard{this, "Tran_EnterCard"};

private:
    View<Image> Img_Quality{this, "Img_Quality"}, Img_CardQEG{this, "Img_CardQEG"}, Img_card{this, "Img_card"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Tran_select{this, "Tran_select"};
};

class Page_CardSelectTicketUse final : public TicketPage {
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void Confirm() override;

    RowList<Com_CardSelectTicketEntity, const CardCSVDataInfo*> cards_{
        this, "Tran_CardList", {.cell = {260, 480}, .perLine = 4}};
};

class Page_ResourceSelectTicketUse final : public TicketPage {
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void Confirm() override;

    RowList<Com_Item, ResourceItem, ListView> items_{this, "Tran_ItemList", {.cell = {190, 216}, .perLine = 5}};
};

} // namespace game
