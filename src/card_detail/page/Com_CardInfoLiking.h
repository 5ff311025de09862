#pragma once
#include "card_detail/page/CardTab.h"
#include "card_detail/widgets/Com_CardAttribute.h"
#include "common/widgets/Com_Item.h"
#include "dormitory/widgets/Com_LikingInfo.h"
#include "engine/ui/Slider.h"
#include "roles/model/GatheredGifts.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Strip.h"

namespace game {

struct CardLikingUpgrade;

/// One cell of the list of gifts: a stack, or a free slot of the bag.
class Com_GiftCell final : public UIBase {
public:
    void Refresh(const ItemPtr& gift, bool selected);

private:
    View<Com_Item> icon_{this, "Icon"};
};

/// The liking tab of the card page. A tap on its button gives one piece of the selected gift. Holding the button
/// gathers piece after piece, and all are given together when it is released.
class Com_CardInfoLiking final : public CardTab {
public:
    void OnLeave() override { Forget(); }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Refresh() override;
    void Forget();

    /// The gifts of the bag without the gathered pieces.
    void ShowGifts();
    /// Shows the card with what was gathered, or else with one piece of the selected gift.
    void ShowLiking();
    void ShowAttributes(int nowLv, int previewLv);
    void OnGiftTapped(int index);
    ItemPtr SelectedGift() const;

    /// Whether the gathered pieces leave a level to be reached. If not, the player is told.
    bool BelowHighestLevel() const;
    /// Whether one more piece of the selected gift can be given, by a player who has that much gold. He is told why
    /// not.
    bool CanGiveOneMore(int gold) const;
    void GiveOne();
    void GatherOne();
    void GiveGathered();
    void Celebrate(const CardLikingUpgrade& upgrade);

    View<Com_LikingInfo> heart_{this, "Heart"};
    View<Text> Txt_LikingDesc{this, "Txt_LikingDesc"}, Txt_NeedLiking{this, "Txt_NeedLiking"},
        Txt_LikingGift{this, "Txt_LikingGift"};
    View<Slider> slider_{this, "Tran_Slider"};
    View<Image> Img_LikingGift{this, "Img_LikingGift"};
    View<Node> Tran_LikingProgressTop{this, "Tran_LikingProgressTop"}, Tran_Gifts{this, "Tran_Gifts"},
        Txt_LongPressDesc{this, "Txt_LongPressDesc"}, Tran_SliderFill{this, "Tran_Slider/Filled"};
    Strip<Com_CardAttribute> attributes_{this, "Tran_AttrList"};
    RowList<Com_GiftCell, ItemPtr> gifts_{this, "Tran_LikingItemList", {.cell = {180, 180}, .perLine = 5}};

    /// The selection is a place in the list, so it passes to the next gift when a stack is used up.
    std::optional<int> selected_ = 0;
    GatheredGifts gathered_;
};

} // namespace game
