#pragma once
#include "cards/model/CardRecords.h"
#include "dormitory/widgets/Com_LikingInfo.h"
#include "ui/kit/RowList.h"

namespace game {

/// A card that likes the room. It is grey while it is not owned, or is stationed somewhere.
class Com_DefendCard final : public UIBase {
public:
    void Refresh(const DefendCard& card, bool selected);

private:
    View<Image> Img_bg{this, "Img_bg"}, Img_card{this, "Img_card"};
    View<Node> GO_select{this, "GO_select"}, GO_Defend{this, "GO_Defend"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_defending{this, "Txt_defending"};
    View<Com_LikingInfo> likingInfo{this, "Tran_LikingInfo"};
};

/// The cards among which the player chooses the one to station in a room.
class Com_DormitoryRoleListDefend final : public UIBase {
public:
    /// Set by the page. Gets the id of the card that was chosen.
    std::function<void(int cardId)> onSelected;

    /// Lists the cards for a room, with none selected.
    void Refresh(int roomId);
    void Fill() override;
    /// Selects the card that is stationed in the room, else the first one if that is owned and free.
    void SelectDefault();
    /// The id of the selected card.
    std::optional<int> Selected() const;

private:
    void OnCreate() override;
    void Select(const DefendCard& card);

    View<Text> Txt_DefendLiking{this, "Txt_DefendLiking"};
    RowList<Com_DefendCard, DefendCard> cards_{this, "List_DefendContent", {.cell = {230, 365}, .perLine = 4}};
    int roomId_ = 0;
};

} // namespace game
