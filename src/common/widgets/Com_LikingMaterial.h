#pragma once
#include "common/widgets/Com_Item.h"

namespace game {

/// What a material icon shows besides its picture.
struct MaterialLook {
    float scale = 1;
    bool name = false, count = true;
    /// The count is written as "x3".
    bool numMark = false;
    /// Equipment of a suit says so in words, in place of its level and its suit mark.
    bool suitText = false;
    /// A grain print shows its slot, element and stars. Otherwise its picture stands alone.
    bool printMarks = false;
    bool received = false;
};

/// An item icon with room for its name, 160 by 176: for materials, drops and goods. It binds no tap itself.
class Com_LikingMaterial final : public LoopListItem {
public:
    void Refresh(const ResourceItem& item, const MaterialLook& look = {});
    /// Shows an item of the bag; null leaves the place empty.
    void InitItemData(const Item* item, const MaterialLook& look = {});
    /// Shows goods of the mall, which have a picture of their own. A count of 0 is not shown.
    void RefreshGoods(std::string bundle, std::string asset, int count = 0);

    /// Returns the icon, which has the tip and the marks of a list.
    Com_Item& Icon() const { return *icon_; }

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Node> Tran_suit{this, "Tran_suit"};
};

} // namespace game
