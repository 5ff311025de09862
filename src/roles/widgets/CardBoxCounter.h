#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The number of the player's cards beside the size of his card box, "20/100". A tap leads to the mall, where the box
/// can be enlarged.
class CardBoxCounter final : public UIBase {
public:
    /// Needed when the cards have changed. It follows the size of the box by itself.
    void Refresh();

private:
    void OnCreate() override;

    View<Text> Txt_Add{this, "Txt_Add"};
};

} // namespace game
