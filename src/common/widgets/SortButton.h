#pragma once
#include <functional>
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
/// round. The page keeps the order and does the sorting.
///
///     View<SortButton> sort_{this, "Sort"};   // in the layout: {"is": "SortButton", "name": "Sort"}
///
///     sort_->Show(CardSortKeys(), order_, [this](CompareStruct order) { SortBy(order); });
class SortButton final : public UIBase {
public:
    /// An order that none of the keys has is shown as the first key. `changed` is called for each choice.
    void Show(SortKeys keys, CompareStruct order, std::function<void(CompareStruct)> changed);

    const SortKeys& Keys() const { return keys_; }
    CompareStruct Order() const { return order_; }
    /// Sorts by this key, or turns the order round when the list is sorted by it already. The panel calls it.
    void Choose(CompareType compare);

private:
    void OnCreate() override;
    void ShowOrder();

    View<Text> Txt_Sort{this, "Txt_Sort"};
    View<Node> Img_Arrow{this, "Img_Arrow"};
    SortKeys keys_;
    CompareStruct order_;
    std::function<void(CompareStruct)> changed_;
};

} // namespace game
