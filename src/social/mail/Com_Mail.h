#pragma once
#include "common/widgets/Com_Item.h"
#include "social/model/MailManager.h"
#include "ui/lists/ListViewSelectors.h"

namespace game {

/// The icon of a mail: the best thing in its attachment, or an envelope.
class Com_MailItem final : public UIBase {
public:
    void Refresh(const std::optional<Resource>& attachment);

private:
    View<Com_Item> Img_Item{this, "Img_Item"};
    View<Node> Tran_Mail{this, "Tran_Mail"};
};

/// A row of the mailbox.
class Com_Mail final : public UIBase, public IListViewSelector {
public:
    void Refresh(const Mail& mail);
    void SelectItem(bool isSelect) override { Img_Selectbg->SetActive(isSelect); }

private:
    View<Com_MailItem> Tran_Item{this, "Tran_Item"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_sender{this, "Txt_sender"}, Txt_date{this, "Txt_date"};
    View<Node> Img_Selectbg{this, "Img_Selectbg"}, Img_Dot{this, "Img_Dot"};
};

} // namespace game
