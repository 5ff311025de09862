#pragma once
#include <set>

#include "cards/model/AssistCard.h"
#include "roles/widgets/Com_CardEntity.h"

namespace game {

using AssistCardPtr = std::shared_ptr<AssistCard>;
/// The elements to which the boss of a stage is weak.
using WeakElements = std::set<pb::AtkElement>;

/// Whether cards of this element get the mark of an advantage. None does until that feature is open.
bool MarksWeakness(const WeakElements& weak, pb::AtkElement element);

/// What a Com_CardEntityGroup shows besides the picture.
struct TeamTileOptions {
    /// The two skills with their costs.
    bool group = true;
    /// The box in which the tick of a selection appears, and the tick.
    bool openSelect = false, select = false;
    /// The button that leads to the card's details.
    bool enter = false;
    /// The power comes and goes with the name.
    bool showName = true, showLv = true;
    WeakElements showWeakAtkEle{};
};

/// The tile of a card on the pages that put a line-up together. CardDrag lets the player drag it out of its list.
class Com_CardEntityGroup final : public LoopListItem {
public:
    /// What it shows: one of the two is set.
    CardPtr card;
    AssistCardPtr assistCard;

    void Refresh(CardPtr own, const TeamTileOptions& options = {});
    /// Shows the same own card again.
    void Refresh(const TeamTileOptions& options) { Refresh(card, options); }
    /// A borrowed card wears the skin of its lender, and has the lender's name in the place of its own.
    void Refresh(AssistCardPtr borrowed, const TeamTileOptions& options = {});
    /// These two fill the tile that follows the finger.
    void FillCardData(CardPtr own) { Refresh(std::move(own), {.showName = false, .showLv = false}); }
    void FillAssistCardData(AssistCardPtr borrowed) { Refresh(std::move(borrowed)); }

    void OnCheckFlagChange(bool showDetails) { Tran_EnterCard->SetActive(showDetails); }

    /// The button to the card's details, which the list binds.
    View<Node> Tran_EnterCard{this, "Tran_EnterCard"};

private:
    void ShowCard(const Card& shown, const CardCSVDataInfo& row, const TeamTileOptions& options);

    View<Image> Img_Quality{this, "Img_Quality"}, Img_card{this, "Img_card"}, Img_Atkelement{this, "Img_Atkelement"},
        Img_Skill1bg{this, "Img_Skill1bg"}, Img_Skill2bg{this, "Img_Skill2bg"}, Img_FetterLv{this, "Img_FetterLv"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Level{this, "Txt_Level"}, Txt_Power{this, "Txt_Power"},
        Txt_cd1{this, "Txt_cd1"}, Txt_cd2{this, "Txt_cd2"};
    View<Node> Tran_Skill1{this, "Tran_Skill1"}, Tran_Skill2{this, "Tran_Skill2"}, Tran_power{this, "Tran_power"},
        Tran_selectkuang{this, "Tran_selectkuang"}, Tran_select{this, "Tran_select"},
        GO_WeakAtkElem{this, "GO_WeakAtkElem"};
};

} // namespace game
