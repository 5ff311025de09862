#pragma once
#include "cards/list/ResolveFilter.h"
#include "common/widgets/SortButton.h"
#include "roles/widgets/Com_CardEntity.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Strip.h"

namespace game {

enum class CardListStatus { Normal = 1, RESOLVE, FETTER };

/// One currency that resolving the selected cards would give.
class Com_CardResolve final : public UIBase {
public:
    void Refresh(int currencyId, int num);

private:
    View<Image> Img_Currency{this, "Img_Currency"};
    View<Text> Txt_Num{this, "Txt_Num"};
};

/// The collection. A tap opens a card, or in the two other modes selects it for resolving or for raising its fetter.
class Page_CardList final : public UIBase {
public:
    /// The index to which the list scrolls when it is filled next.
    void ResetLocate(int locate) { locate_ = locate; }

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override { Enter(CardListStatus::Normal); }
    void OnOpenUI() override;
    void Fill() override;

    /// Leads from the plain list to that mode, and from any other back to the plain list.
    void Toggle(CardListStatus status);
    /// Begins the mode with a new selection. The caller fills the page.
    void Enter(CardListStatus status);
    /// Shows the buttons and the top bar of the mode.
    void ShowMode();
    /// In the fetter mode, selects all cards that can be raised, also those that the player has deselected.
    void SelectRaisable();
    void ShowCards();
    void ShowSelection();
    CardList Selected() const;
    int FetterGold() const;

    void OnTapped(const Card& card, int index);
    void Resolve();
    void RaiseFetters();

    RowList<Com_CardEntity, CardPtr> cards_{this, "List_Card", {.cell = kCardTileSize, .perLine = RowShape::kAsFit}};
    Strip<Com_CardResolve> currencies_{this, "Tran_Currency"};
    View<SortButton> Tran_CardSort{this, "Tran_CardSort"};
    View<Node> Tran_BatchFetter{this, "Tran_BatchFetter"}, Tran_resolvebtn{this, "Tran_resolvebtn"},
        Tran_Sure{this, "Tran_Sure"}, Tran_FetterBtn{this, "Tran_FetterBtn"}, Tran_Add{this, "Tran_Add"},
        Tran_AutoSelect{this, "Tran_AutoSelect"};
    View<Node> Tran_Fetter{this, "Tran_Fetter"}, Tran_UnFetter{this, "Tran_UnFetter"},
        Tran_resolvebg{this, "Tran_resolvebg"}, Tran_fetterbg{this, "Tran_fetterbg"},
        Tran_plainbg{this, "Tran_plainbg"};
    View<Text> Txt_resolve{this, "Txt_resolve"}, Txt_CapVal{this, "Txt_CapVal"},
        Txt_selectcount{this, "Txt_selectcount"}, Txt_FetterConsume{this, "Txt_FetterConsume"};

    CardListStatus status_ = CardListStatus::Normal;
    CardUids selectCards_;
    std::optional<int> locate_;
};

} // namespace game
