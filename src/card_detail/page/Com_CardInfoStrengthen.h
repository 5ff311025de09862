#pragma once
#include "card_detail/page/CardTab.h"
#include "card_detail/page/Com_CardBreakUp.h"
#include "card_detail/widgets/Com_CardEntityStrengthen.h"
#include "common/widgets/SortButton.h"
#include "ui/kit/RowList.h"

namespace game {

/// The tab that raises the level of a card by feeding other cards to it. It shows one of three views: the selected
/// fodder with a preview, the candidates, or the break-through. Feeding.h has the rules.
class Com_CardInfoStrengthen final : public CardTab {
private:
    enum class Shown { Selection, Candidates, BreakUp };

    void OnCreate() override;
    void OnOpenUI() override;
    void Refresh() override;
    void OnLeave() override;
    void ShowView(Shown view);
    /// The selected cards that the player still has.
    CardList Fodder() const;

    void refreshStrengthenSelect();
    void ShowPreview(int exp);
    void OnSlotTapped(const CardPtr& fodder);
    void ScrollSlots(float way);

    void refreshStrengthenUnselect();
    void OnCandidateTapped(const CardPtr& candidate);
    CardList Candidates() const;
    bool IsSelected(const Card& card) const;

    void OnAutoSelect();
    void OnStrengthenLvUp();

    View<Node> Tran_StrengthenSelect{this, "Tran_StrengthenSelect"}, Tran_Top{this, "Tran_StrengthenSelectTop"};
    View<Node> Tran_StrLvBar{this, "Tran_StrLvBar"}, Tran_StrLvLine{this, "Tran_StrLvLine"};
    View<Text> Txt_StrengthenNowLv{this, "Txt_StrengthenNowLv"}, Txt_StrengthenLv{this, "Txt_StrengthenLv"};
    View<Text> Txt_ExpThan{this, "Txt_ExpThan"}, Txt_ExpAdd{this, "Txt_ExpAdd"}, Txt_LvUp{this, "Txt_LvUp"};
    View<Image> Img_StrengthenExp{this, "Img_StrengthenExp"}, Tran_StrengthenLvUp{this, "Tran_StrengthenLvUp"};
    View<Com_BreakMarks> Tran_SelectBreakup{this, "Tran_SelectBreakup"};
    View<Node> Tran_Items{this, "Tran_StrengthenSelectItems"}, Tran_Btns{this, "Tran_StengthenSelectBtns"};
    View<Node> Tran_BtnLeft{this, "Tran_StrengthenBtnLeft"}, Tran_BtnRight{this, "Tran_StrengthenBtnRight"};
    View<Node> Tran_GoldNum{this, "Tran_StrengthenSelectGoldNum"}, Tran_StrengthenClear{this, "Tran_StrengthenClear"};
    Strip<Com_CardEntityStrengthen> slots_{this, "Tran_StrengthenCardSelectList"};
    PriceTag gold_{this, "Img_StrengthenCurrency", "Txt_StrengthenGoldNum", {.grouped = true}};

    View<Node> Tran_StrengthenUnSelect{this, "Tran_StrengthenUnSelect"};
    View<Node> Tran_AutoSelect{this, "Tran_StrengthenAutoSelect"}, Tran_StrengthenEnsure{this, "Tran_StrengthenEnsure"};
    View<SortButton> sort_{this, "Sort"};
    RowList<Com_CardEntityStrengthen, CardPtr> candidates_{
        this, "Tran_StrengthenCardList", {.cell = kMaterialCardCell, .perLine = 5}};

    View<Com_CardBreakUp> breakUp_{this, "Tran_StrengthenBreakUp"};

    /// The uids of the selected cards. The selection ends with each visit of the tab.
    std::vector<std::int64_t> fodder_;
};

} // namespace game
