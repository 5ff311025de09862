#pragma once
#include "cards/model/Card.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/lists/LoopList.h"

namespace game {

/// The size of both kinds of card tile, for the cells of lists.
inline constexpr Vec2 kCardTileSize{218.4f, 352};

/// What a Com_CardEntity shows besides the picture.
struct CardTileOptions {
    /// The box in which the tick of a selection appears, and the tick.
    bool openSelect = false, select = false;
    bool showName = true, showLv = true;
    /// What stands before the number of the level.
    std::string_view levelMark = "LV";
    /// These two appear only on the cards that have one.
    bool showRedDot = false, showFetter = false;
};

/// The tile of a card in the card lists. It also shows a card or a role with its liking, as a candidate for assistant.
///
///     RowList<Com_CardEntity, CardPtr> cards_{this, "List_Content", {.cell = kCardTileSize, .perLine = 8}};
///
///     cards_.Bind([](Com_CardEntity& tile, const CardPtr& card) { tile.Refresh(card, {.showRedDot = true}); });
class Com_CardEntity final : public LoopListItem {
public:
    /// What it shows: one of the two is set.
    CardPtr card;
    int unitId = 0;

    void Refresh(CardPtr shown, CardTileOptions options = {});
    /// Shows the same card again.
    void Refresh(CardTileOptions options) { Refresh(card, options); }
    /// Shows a role or a kind of card with its liking, by its id in the tables.
    void Refresh(int unit, bool select);
    /// Sets only the picture, the frame, the element and the name.
    void SetCardUI(int unit);
    void Select(bool select) { Tran_select->SetActive(select); }

    void Release() override;

    /// All that is drawn. A page may scale it.
    View<Node> Tran_Frame{this, "Tran_Frame"};

private:
    View<Image> Img_Quality{this, "Img_Quality"}, Img_card{this, "Img_card"}, Img_Atkelement{this, "Img_Atkelement"},
        Img_Hurt{this, "Img_Hurt"}, Img_FetterLv{this, "Img_FetterLv"}, Img_RedDot{this, "Img_RedDot"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Level{this, "Txt_Level"}, Txt_LikingLv{this, "Txt_LikingLv"};
    View<Node> Tran_Element{this, "Tran_Element"}, Tran_selectkuang{this, "Tran_selectkuang"},
        Tran_select{this, "Tran_select"}, Tran_Fetter{this, "Tran_Fetter"};
    /// The heart and the bar of the liking.
    View<Node> Tran_Hurt{this, "Tran_Hurt"};
};

} // namespace game
