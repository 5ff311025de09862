#pragma once
#include "common/widgets/Com_LikingMaterial.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {

/// Asks how many of some goods the player wants.
class Page_ActivityExchangeItems final : public UIBase {
public:
    /// `most` tells how many he can have now. `chosen` gets a count from 1 to that, unless he cancels. The page closes
    /// when there are none left.
    static void Show(ResourceItem item, ResourceItem unitPrice, std::function<int()> most,
                     std::function<void(int count)> chosen);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void SetCount(int count);

    View<Com_LikingMaterial> icon_{this, "Tran_Item"};
    View<Image> Img_icon{this, "Img_icon"};
    View<Text> Txt_Count{this, "Txt_Count"}, Txt_Num{this, "Txt_Num"}, Txt_ItemName{this, "Txt_ItemName"};
    View<Node> Tran_sub{this, "Tran_sub"}, Tran_add{this, "Tran_add"}, Tran_max{this, "Tran_max"};
    View<Node> Tran_Close{this, "Tran_Close"}, Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    ResourceItem item_, unitPrice_;
    std::function<int()> most_;
    int max_ = 1, count_ = 1;
    std::function<void(int)> chosen_;
};

} // namespace game
