#pragma once
#include "dormitory/widgets/Com_LikingInfo.h"
#include "ui/kit/RowList.h"

namespace game {

/// Leads to the private letters and to the communicator.
class Page_Lounge final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;

    View<Node> Tran_Privateletter{this, "Tran_Privateletter"}, Tran_Communicator{this, "Tran_Communicator"},
        Img_Red{this, "Img_Red"};
};

/// A unit with its liking and the place where it is.
class Com_CommunicatorItem final : public UIBase {
public:
    void SetItem(int unitId);

private:
    View<Image> Img_Quality{this, "Img_Quality"}, Img_ItemIcon{this, "Img_ItemIcon"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_ItemState{this, "Txt_ItemState"};
    View<Com_LikingInfo> liking_{this, "Tran_Hurt"};
};

/// Lists all units. A tap on one goes to the room in which it is.
class Page_Communicator final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    RowList<Com_CommunicatorItem, int> units_{this, "Tran_ItemList", {.cell = {260, 365}, .perLine = 7}};
};

} // namespace game
