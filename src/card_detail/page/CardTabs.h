#pragma once
#include "card_detail/Open.h"
#include "card_detail/page/CardTab.h"

namespace game {

/// What the card page knows of one of its tabs.
struct CardTapAction {
    CardInfoTapType Type;
    /// The feature that has to be open.
    pb::ModelType modelType;
    /// The rule of its red point; null for none.
    bool (Card::*redDot)() const;
    /// Makes the content below a node.
    Ref<CardTab> (*make)(Ref<Node> parent);
};

/// Returns all tabs in the order of the tab bar.
std::span<const CardTapAction> CardTabs();

} // namespace game
