#pragma once
#include "roles/widgets/EquipSheet.h"

namespace game {

/// The details of a piece that the player owns, by itself or beside another one. It is 760 wide and of any height.
class Com_EquipPanel final : public EquipSheet {
public:
    /// These three count the suit as if the role wore the piece. The role may be null.
    void Refresh(const Role* role, const Equip& equip);
    /// Marks whether the piece is better or worse than the one that is worn, if any is.
    void Compare(const Role* role, const Equip& equip, const Equip* worn);
    /// Shows what the piece would gain at a higher level.
    void Preview(const Role* role, const Equip& equip, int level);

private:
    /// Shows the sheet without any mark of a comparison.
    void Show(const Equip& equip, const EquipFacts& facts, bool levelBadge);

    View<Node> Tran_Content{this, "Tran_Content"}, Img_Equal{this, "Img_Equal"};
    View<Image> Img_Trend{this, "Img_Trend"};
    View<Text> Txt_Rise{this, "Txt_Rise"}, Txt_Strengthen{this, "Txt_Strengthen"}, Txt_Replace{this, "Txt_Replace"};
};

} // namespace game
