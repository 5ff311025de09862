#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/http/LoginService.h"
#include "ui/kit/RowList.h"
#include "ui/lists/ListViewSelectors.h"

namespace game {

class Com_ServerItem final : public LoopListItem, public IListViewSelector {
public:
    void Refresh(const ServerData& server);
    void SelectItem(bool isSelect) override;

private:
    View<Image> Img_imgbg{this, "Img_imgbg"}, Img_serverStatus{this, "Img_serverStatus"};
    View<Text> Txt_serverName{this, "Txt_serverName"};
    View<Node> GO_new{this, "GO_new"};
};

/// All servers, to choose the one to enter. A tap only marks one; it counts when it is confirmed.
class Page_LoginServerList final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;

    void OnSelect();

    RowList<Com_ServerItem, ServerData> servers_{this, "List_Content", {.cell = {455, 100}, .perLine = 3}};
    View<Node> GO_Close{this, "GO_Close"}, GO_Select{this, "GO_Select"};
};

} // namespace game
