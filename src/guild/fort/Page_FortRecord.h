#pragma once
#include "battle_ui/widgets/Com_PvpRecordItem.h"
#include "proto/fort.pb.h"
#include "ui/kit/RowList.h"

namespace game {

/// The challenges that the player has made and received in the forts. They are fetched once, and then pushed.
class Page_FortRecord final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;

    View<Node> Shade{this, "Shade"}, GO_Close{this, "GO_Close"};
    RowList<Com_PvpRecordItem, pb::MsgBCPlayer> records_{this, "List_RecordItem", {.cell = {1534, 145}}};
};

} // namespace game
