#pragma once
#include "dormitory/dates/DatePage.h"
#include "dormitory/room/UnitVoice.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Slider.h"
#include "ui/kit/SlidePanel.h"
#include "ui/kit/Strip.h"

namespace game {

/// A piece of cake to choose.
class CakeItem final : public UIBase {
public:
    void SetCakeItemInfo(const DormitoryCakeTypeCSVDataInfo* piece);

private:
    View<Image> Img_CakeItem{this, "Img_CakeItem"};
    View<Text> Txt_CakeName{this, "Txt_CakeName"};
};

/// The date on which a cake is built, floor by floor. The unit says what it would like, and how it likes each piece.
class Page_DormitoryDateCake final : public DatePage {
private:
    using Piece = const DormitoryCakeTypeCSVDataInfo*;

    void OnCreate() override;
    void OnOpenUI() override;
    void ShowChoice();
    void Choose(Piece piece);
    void AddLayer(Piece piece, Ref<Image> layer);
    void AddTopping(Piece piece, Ref<Image> topping, Action added);
    void React(Piece piece, Action then);
    void NextFloor();
    std::array<Ref<Image>, 3> Layers() const { return {Img_FirstCake, Img_SecondCake, Img_ThirdCake}; }

    View<Text> Txt_CakeTitle{this, "Txt_CakeTitle"};
    View<Slider> Sli_CakeCount{this, "Sli_CakeCount"};
    View<Image> Img_FirstCake{this, "Img_FirstCake"}, Img_SecondCake{this, "Img_SecondCake"},
        Img_ThirdCake{this, "Img_ThirdCake"}, Img_FourthCake{this, "Img_FourthCake"},
        Img_FifthCake{this, "Img_FifthCake"};
    View<SkeletonGraphic> SkeG_CakeAnim{this, "SkeG_CakeAnim"};
    View<Node> SkeG_CakeIdleAnim{this, "SkeG_CakeIdleAnim"}, Tran_Rolebg{this, "Tran_Rolebg"},
        Tran_Skipbar{this, "Tran_Skipbar"};
    UnitVoice voice_{this, unit_, "Tran_Phrase", "Txt_phrase"};
    SlidePanel choice_{this, "Tran_ChooseItem", {.away = {0, -1.2f}, .seconds = 1}};
    /// It is shown at the unit's side, and is away while a piece is chosen.
    SlidePanel cake_{this, "Tran_Cake", {.away = {0.9f, 0}, .seconds = 1}};
    Strip<CakeItem> pieces_{this, "Tran_CakeItem"};

    int floor_ = 1;
    const DormitoryDateCakeCSVDataInfo* wish_ = nullptr;
};

} // namespace game
