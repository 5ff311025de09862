#pragma once
#include <map>

#include "card_detail/widgets/AttributeLines.h"
#include "cards/model/Card.h"
#include "engine/ui/Image.h"
#include "ui/kit/Strip.h"

namespace game {

struct CardFettersCSVDataInfo;

/// One position in the circle of a card's fetters. The card itself has position 0.
struct FetterMember {
    int position = 0;
    /// The row of the position; null for the card itself and for a position that the card doesn't have.
    const CardFettersCSVDataInfo* fetter = nullptr;
    /// The kind of card that belongs there; null when there is none.
    const CardCSVDataInfo* cardConf = nullptr;
    /// The player's copy that fills the position; null when he has none.
    CardPtr card{};
};

/// Who belongs in a position of the card, from 0 to kFetterPositions.
FetterMember FetterMemberAt(const CardPtr& card, int position);
inline constexpr int kFetterPositions = 7;

/// One portrait of the circle.
class Com_FetterSlot final : public UIBase {
public:
    void Refresh(const FetterMember& member);
    /// Draws the effect above the page of this order.
    void FreshOrder(int pageOrder);

private:
    void ShowEffect(const CardFettersCSVDataInfo* fetter);

    View<Image> Img_Ring{this, "Img_Ring"}, Img_Position{this, "Img_Position"};
    View<Text> Txt_Relation{this, "Txt_Relation"};
    View<Node> Tran_Relation{this, "Tran_Relation"}, EffectContainer{this, "EffectContainer"};
    /// The effects that were loaded so far, by name.
    std::map<std::string, Ref<Node>> effects_;
};

/// One member of the circle as a row of the list, with the attributes that it gives.
class Com_FetterRelation final : public UIBase {
public:
    void Refresh(const FetterMember& member);

    View<Image> Img_Head{this, "Img_Head"};
    View<Node> Tran_Lv{this, "Tran_Lv"};

private:
    View<Image> Img_Q{this, "Img_Q"}, Img_Lv{this, "Img_Lv"};
    View<Text> Txt_CardName{this, "Txt_CardName"}, Txt_FettersLevel{this, "Txt_FettersLevel"};
    View<Text> Txt_HpVal{this, "Txt_HpVal"}, Txt_AtkVal{this, "Txt_AtkVal"}, Txt_DefVal{this, "Txt_DefVal"};
    View<Node> Tran_Attrs{this, "Tran_Attrs"}, Img_NoActive{this, "Img_NoActive"};
};

/// The tip about a member: what its position gives now, and from the next step of its level on.
class Com_FettersTips final : public UIBase {
public:
    /// Does nothing for a member that the player doesn't own.
    static void Open(const FetterMember& member, Vec2 place);

private:
    void Refresh(const Card& card, int position);

    View<Image> Img_head{this, "Img_head"};
    View<Text> Txt_nowLvName{this, "Txt_nowLvName"}, Txt_nowLv{this, "Txt_nowLv"}, Txt_nextLv{this, "Txt_nextLv"};
    View<Node> Tran_Next{this, "Tran_Next"};
    Strip<Com_EquipAttribute> now_{this, "Tran_nowAttrList"}, next_{this, "Tran_nextAttrList"};
};

/// Shows the portrait of the skin that a kind of card wears, or a blank head without one.
void ShowFetterPortrait(Ref<Image> image, const CardCSVDataInfo* card);

} // namespace game
