#pragma once
#include "cards/model/Card.h"
#include "roles/widgets/Com_CardEntity.h"

namespace game {

/// The cell of a list of Com_CardEntityStrengthen. Five fit across a tab of the card page.
inline constexpr Vec2 kMaterialCardCell{184, 296};

/// The tile of a card that can be used up to raise another: a card tile of a smaller size, or an empty slot.
class Com_CardEntityStrengthen final : public UIBase {
public:
    /// Shows a candidate. `openSelect` shows the box of the selection, and `select` the tick in it.
    void Refresh(const CardPtr& card, bool openSelect, bool select);
    /// Shows a card that was chosen for a slot, with its level and perhaps its name.
    void ShowChosen(const CardPtr& card, bool showName);
    /// Shows an empty slot, whose plus is lit when there is something to put in.
    void ShowEmpty(bool canAdd);
    /// Shows only the picture of a kind of card, by the id of its row.
    void RefreshDormitoryRoom(int cardId);

private:
    View<Com_CardEntity> entity{this, "Entity"};
    View<Node> Empty{this, "Empty"};
    View<Image> add{this, "Img_Add"};
};

} // namespace game
