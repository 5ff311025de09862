#pragma once
#include "common/widgets/SortButton.h"
#include "roles/widgets/Com_CardEntityGroup.h"
#include "ui/kit/RowList.h"

namespace game {

/// The row of cards below a line-up, with its sort button and the switch that shows the buttons to the cards' details.
/// The player taps a card, or drags it onto a Com_GroupRole of the page.
class Com_CardShelf final : public UIBase {
public:
    struct Setup {
        /// The key under which CardManager keeps the order.
        std::string sortKey;
        /// The position is kFirstFree for a tap.
        std::function<void(const CardPtr& card, int position)> chosen;
        /// Called when ShowsDetails has changed.
        Action detailsSwitched;
        /// See CardDrag::Attach.
        float dragSteepness = 1;
        /// Gives each tile a CardDrag with another target than a Com_GroupRole.
        std::function<void(Com_CardEntityGroup& tile)> attachDrag{};
        /// Opens a card's details. Without it, the player can leaf through all of his cards there.
        std::function<void(const Card& card)> openDetails{};
    };

    /// Called once, in OnCreate of the page.
    void Init(UIBase& page, Setup setup);
    /// Offers the cards in the order that the player has chosen. The list keeps its place.
    void Show(CardList cards, WeakElements weak = {});
    /// Lets the sort button say "Sort" until the player chooses an order, as after Init.
    void ResetSortCaption();
    bool ShowsDetails() const { return checkFlag_; }

private:
    CompareStruct Order() const;
    void ShowSorted(CardList cards, Scroll scroll);
    void SwitchDetails();

    RowList<Com_CardEntityGroup, CardPtr> cards_{this, "List_Content", {.cell = kCardTileSize, .horizontal = true}};
    View<SortButton> GO_Sort{this, "GO_Sort"};
    View<Node> GO_CheckBg{this, "GO_CheckBg"};
    View<Image> Img_CheckBg{this, "Img_CheckBg"}, Img_Check{this, "Img_Check"};

    Setup setup_;
    WeakElements weak_;
    bool checkFlag_ = false;
};

} // namespace game
