#pragma once
#include "card_detail/page/CardTabs.h"
#include "ui/widgets/ToggleGroup.h"

namespace game {

/// One item in the tab bar of the card page. It can't be selected by a tap while its feature is locked.
class CardInfoTap final : public ToggleGroupItem {
public:
    void Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> handler) override;
    void OnStateChange(bool flag) override;
    /// Shows its lock, and its red point for that card.
    void Refresh(const Card& card);

private:
    const CardTapAction& Tab() const { return CardTabs()[Index()]; }
    void ColourLabel();

    View<Image> img{this, "Img_Select"};
    View<Text> text{this, "Txt_Name"}, textlock{this, "Txt_Lock"};
    View<Node> icon{this, "Img_Icon"}, lockTip{this, "Img_Lock"}, redDot{this, "Img_RedDot"};
    bool selected_ = false, unlocked_ = true;
};

} // namespace game
