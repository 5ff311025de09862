#pragma once
#include "common/widgets/Com_Item.h"
#include "roles/model/GatheredGifts.h"
#include "tables/dormitory/Dialogue.h"
#include "ui/kit/RowList.h"

namespace game {

/// A gift of the bag with the liking that it brings, or an empty place.
class Com_GiftItem final : public UIBase {
public:
    void Fresh(const ItemPtr& item, int unitId, bool select);

private:
    View<Node> GO_Node{this, "GO_Node"}, GO_Select{this, "GO_Select"};
    View<Com_Item> icon_{this, "Icon"};
    View<Image> Img_Tip{this, "Img_Tip"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Tip{this, "Txt_Tip"};
};

/// The tab of gifts. A tap on its button gives one. While the button is held, gifts are only counted, and one request
/// takes them all when the finger is lifted.
class Com_DormitoryRoleListGift final : public UIBase {
public:
    /// Set by the page: the unit answers a gift; the gifts of a hold are previewed, as in Com_RoleLikingPanel::Preview.
    std::function<void(DialogType answer)> onAnswer;
    std::function<bool(int liking, int lastAdded)> onPreview;
    /// Set by the page: shows what the unit has, in place of the preview. A refusal brings no news of its own.
    Action onSettled;

    /// Drops what a hold has counted. 0 is no unit.
    void SetUnit(int unitId);
    void RefreshLikingItemList(Scroll scroll = Scroll::ToStart);

private:
    void OnCreate() override;
    void OnUseGift();
    void OnUseGiftBegin();
    void OnUseGiftEnd();
    /// Tells whether the hold may go on.
    bool CountOne();
    bool OwnsUnit() const;
    bool BelowHighestLevel() const;
    bool NeedsConclusion() const;
    ItemPtr Selected() const;
    void Give(const GatheredGifts& gifts) const;

    View<Node> GO_LvUp{this, "GO_LvUp"};
    View<Text> Txt_UpText{this, "Txt_UpText"};
    RowList<Com_GiftItem, ItemPtr> gifts_{this, "List_GiftContent", {.cell = {184, 273}, .perLine = 5}};
    int unitId_ = 0;
    /// The selection is a place in the list, so a hold goes on with the gift that moves up when one runs out.
    int selectedIndex_ = 0;
    GatheredGifts hold_;
    Scope settling_;
};

} // namespace game
