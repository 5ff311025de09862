#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roles/team/LineUpSummary.h"
#include "ui/kit/Strip.h"

namespace game {

/// One attribute of the whole line-up.
class Com_GroupInfoProperty final : public UIBase {
public:
    void Fresh(pb::Property property, float value);

private:
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Value{this, "Txt_Value"};
};

/// The bar that counts the skills of one cost, with a block for each skill.
class Com_GroupInfoAP final : public UIBase {
public:
    /// The blocks shrink when the `longest` bar would not fit otherwise.
    void Fresh(int cost, int count, int longest);

private:
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Value{this, "Txt_Value"};
    View<Node> Tran_Way{this, "Tran_Way"};
    View<Image> Img_Progress{this, "Img_Progress"};
};

/// One attribute of a card.
class Com_GroupInfoCardAttr final : public UIBase {
public:
    void Fresh(pb::Property property, float value);

private:
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Value{this, "Txt_Value"};
};

/// One skill of a card, at the level that the card has reached in it. A tap explains it.
class Com_GroupInfoCardSkill final : public UIBase {
public:
    void Fresh(const Card& card, int skillId);

private:
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> Txt_Ap{this, "Txt_Ap"}, Txt_Lv{this, "Txt_Lv"};
};

/// The panel of one card.
class Com_GroupInfoCardInfo final : public UIBase {
public:
    void Fresh(const LineUpSummary::Member& member);

private:
    View<Image> Img_Head{this, "Img_Head"}, Img_Type{this, "Img_Type"};
    View<Text> Txt_Level{this, "Txt_Level"};
    Strip<Com_GroupInfoCardSkill> skills_{this, "Tran_Skills"};
    Strip<Com_GroupInfoCardAttr> attributes_{this, "Tran_Attrs"};
};

/// The popup that sums a line-up up: its attributes, the costs of its skills, and each of its cards.
class Page_GroupInfo final : public UIBase {
public:
    void Fresh(std::int64_t roleUid, std::vector<std::int64_t> cardUids);

private:
    void OnCreate() override;
    void Fill() override;

    Strip<Com_GroupInfoProperty> attributes_{this, "Tran_Items"};
    Strip<Com_GroupInfoAP> costs_{this, "Tran_APS"};
    Strip<Com_GroupInfoCardInfo> cards_{this, "Tran_Right"};
    View<Node> Bg{this, "Bg"}, GO_Close{this, "GO_Close"};
    std::int64_t roleUid_ = 0;
    std::vector<std::int64_t> cardUids_;
};

} // namespace game
