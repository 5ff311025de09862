#pragma once
#include "common/widgets/Com_Item.h"
#include "engine/ui/Text.h"
#include "ui/kit/RowList.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The player chooses the item that he asks his guild for.
class Page_GuildDonate final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void SelectDonateItem(int itemId);

    RowList<Com_Item, int> items_{this, "List_Content", {.cell = {140, 140}, .perLine = 5}};
    View<Com_Item> GO_Item{this, "GO_Item"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Desc{this, "Txt_Desc"};
    View<Node> GO_Close{this, "GO_Close"}, GO_Button{this, "GO_Button"};
};

/// Asks before the request for an item is sent.
class Page_GuildDonateApplyEnsure final : public UIBase {
public:
    void InitData(int itemId) { itemId_ = itemId; }

private:
    void OnCreate() override;
    void OnOpenUI() override;

    View<Com_Item> GO_Item{this, "GO_Item"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_ReqDonateNum{this, "Txt_ReqDonateNum"};
    View<Node> Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    int itemId_ = 0;
};

} // namespace game
