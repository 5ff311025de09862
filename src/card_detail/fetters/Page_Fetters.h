#pragma once
#include "card_detail/fetters/FetterCircle.h"
#include "ui/kit/RowList.h"

namespace game {

/// The circle of a card's partners, and a list of what each of them gives.
class Page_Fetters final : public UIBase {
public:
    void InitData(std::int64_t cardUid) { cardUid_ = cardUid; }

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void FreshCanvas() override;
    void OnOpenUI() override;
    void Fill() override;

    void ShowCard(const CardPtr& card);
    void ShowCircle(const CardPtr& card);
    void ShowList(const CardPtr& card);
    /// The small tip about the fetter level of a member and its share of the bonus.
    void ShowTips(const Card& member, Ref<Node> icon);

    View<Image> Img_Head{this, "Img_Head"}, Img_Q{this, "Img_Q"}, Img_Lv{this, "Img_Lv"};
    View<Text> Txt_CardName{this, "Txt_CardName"}, Txt_FettersLevel{this, "Txt_FettersLevel"},
        Txt_FettersUpVal{this, "Txt_FettersUpVal"};
    View<Text> Txt_Hp{this, "Txt_Hp"}, Txt_Atk{this, "Txt_Atk"}, Txt_Def{this, "Txt_Def"};
    View<Node> Tran_TipsBg{this, "Tran_TipsBg"}, Tran_Tips{this, "Tran_Tips"};
    View<Text> Txt_Desc{this, "Txt_Desc"}, Txt_Value{this, "Txt_Value"};
    /// The portraits of the circle, in the order of their positions.
    Strip<Com_FetterSlot> slots_{this, "Tran_fazheng"};
    RowList<Com_FetterRelation, FetterMember> members_{this, "Tran_ListViewNode", {.cell = {920, 168}}};
    std::int64_t cardUid_ = 0;
    /// The mark that the tip belongs to.
    Ref<Node> explained_;
};

} // namespace game
