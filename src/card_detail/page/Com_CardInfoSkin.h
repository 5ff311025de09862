#pragma once
#include "card_detail/page/CardTab.h"
#include "ui/kit/Strip.h"

namespace game {

/// The picture of one skin, with marks for what it offers and whether it is owned.
class Com_Skin final : public UIBase {
public:
    void Refresh(const CardSkinCSVDataInfo& skin, bool isDresing);

private:
    View<Image> Img_Skin{this, "Img_Skin"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Statu{this, "Txt_Statu"};
    View<Node> Tran_Dressed{this, "Tran_Dressed"}, Tran_Statu{this, "Tran_Statu"};
    View<Node> Tran_L2D{this, "Tran_L2D"}, Tran_Cj{this, "Tran_Cj"};
};

/// The tab with the skins of a card, spread out like a fan. The page's figure wears the one in the middle.
class Com_CardInfoSkin final : public CardTab {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Refresh() override;
    void OnLeave() override;
    void BindDrag();

    void LoadSkin();
    void ChangeSkin(bool isNext);
    /// Lays the fan out around the selected skin, and shows that on the figure and the button.
    void ShowSelected();
    void SpreadFan();
    void FreshBtn(const CardSkinCSVDataInfo& skin);
    void OnClickFunc() const;

    View<Node> Tran_Preview{this, "Tran_Preview"}, Tran_Left{this, "Tran_Left"}, Tran_Right{this, "Tran_Right"};
    View<Node> Tran_Button{this, "Tran_Button"}, Tran_ChangeSkin{this, "Tran_ChangeSkin"};
    View<Text> Txt_ChangeSkin{this, "Txt_ChangeSkin"};
    Strip<Com_Skin> fan_{this, "Tran_SkinList"};

    std::vector<const CardSkinCSVDataInfo*> skins_;
    /// The id of the skin that was worn when the fan was filled; none when it has to be filled anew.
    std::optional<int> worn_;
    int selected_ = 0;
    /// Where the finger was at the last step of a drag.
    float dragX_ = 0;
};

} // namespace game
