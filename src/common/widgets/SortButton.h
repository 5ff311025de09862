#pragma once
#include <functional>
#include <string>
#include <vector>

#include "cards/model/CompareStruct.h"
#include "engine/ui/Text.h"
#include "proto/cards.pb.h"
#include "ui/pages/UIBase.h"

namespace game {

/// One line of the sort panel: the key that names it, and what the list is then sorted by.
struct SortKey {
    pb::CardSortType type;
    CompareType compare;
};
using SortKeys = std::vector<SortKey>;

/// The keys of all lists of cards: rank, level, attribute, time and power.
SortKeys CardSortKeys();
/// The localised name of a key.
std::string SortKeyName(pb::CardSortType type);

/// The button that says how a list is sorted and opens the sort panel. Choosing the chosen key again turns the order
/// round. The page keeps the order and does the sorting. One sign of the button has the direction of the order, the
/// other turns while the panel is open.
///
///     View<SortButton> sort_{this, "Sort"};   // in the layout: {"is": "SortButton", "name": "Sort"}
///
///     sort_->Show(CardSortKeys(), order_, [this](CompareStruct order) { SortBy(order); });
class SortButton final : public UIBase {
public:
    /// An order that none of the keys has is shown as the first key. `changed` is called for each choice.
    void Show(SortKeys keys, CompareStruct order, std::function<void(CompareStruct)> changed);

    /// Says this text until the player chooses a key, or always when it `stays`. Without one, the button says the name
    /// of the key.
    void SetCaption(std::string textKey, bool stays = false);

    const SortKeys& Keys() const { return keys_; }
    CompareStruct Order() const { return order_; }
    /// Sorts by this key, or turns the order round when the list is sorted by it already. The panel calls it.
    void Choose(CompareType compare);
    /// Turns the sign of the panel. The panel calls it.
    void ShowOpen(bool open);

private:
    void OnCreate() override;
    void ShowOrder();

    View<Text> Txt_Sort{this, "Txt_Sort"};
    View<Node> Img_Sort{this, "Img_Sort"}, Img_Triangle{this, "Img_Triangle"};
    std::string caption_;
    bool captionStays_ = false;
    SortKeys keys_;
    CompareStruct order_;
    std::function<void(CompareStruct)> changed_;
};

} // namespace game
