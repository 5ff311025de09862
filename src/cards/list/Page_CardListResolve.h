#pragma once
#include "cards/list/ResolveFilter.h"
#include "engine/ui/Text.h"
#include "ui/kit/Strip.h"

namespace game {

/// A check box of the filter.
class Com_ChooseBox final : public UIBase {
public:
    void Refresh(std::string name, bool select);

private:
    View<Node> Img_Select{this, "Img_Select"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// Lets the player tick a ResolveFilter, and posts its CardUids as AUTO_SELECT_CARDS.
class Page_CardListResolve final : public UIBase {
private:
    /// The label of a box, and the card type or rank that it stands for.
    using ChooseBoxData = std::pair<std::string, int>;

    void OnCreate() override;
    void OnOpenUI() override;
    void ShowBoxes();
    void ShowGroup(Strip<Com_ChooseBox>& strip, const std::vector<ChooseBoxData>& boxes, std::set<int>& ticked);
    void Confirm();

    View<Node> Tran_Close{this, "Tran_Close"}, Tran_Selected{this, "Tran_Selected"};
    Strip<Com_ChooseBox> types_{this, "Tran_List_1"}, ranks_{this, "Tran_List_2"};
    View<Com_ChooseBox> Tran_NotMaxFetter{this, "Tran_NotMaxFetter"};
    ResolveFilter filter_;
};

} // namespace game
