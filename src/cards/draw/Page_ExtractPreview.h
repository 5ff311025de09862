#pragma once
#include "card_detail/widgets/Com_CardFunc.h"
#include "cards/draw/DrawWidgets.h"
#include "ui/kit/Strip.h"

namespace game {

struct CardLevelAttributeCSVDataInfo;

class Com_ExtractAttribute final : public UIBase {
public:
    void Refresh(const std::pair<pb::Property, int>& attribute);

private:
    View<Text> Name{this, "Name"}, Val{this, "Val"};
};

/// A skill at level 1: its icon, name and cost.
class Com_ExtractSkill final : public UIBase {
public:
    void Refresh(const int& skillId);

private:
    View<Image> Img_Skill{this, "Img_Skill"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_AP{this, "Txt_AP"};
};

/// Describes a kind of card, owned or not: its art, its attributes at the first and the last level, and its skills.
class Page_ExtractPreview final : public UIBase {
public:
    void Refresh(const CardCSVDataInfo& cardConf);

private:
    void OnCreate() override;
    static void ShowAttributes(Strip<Com_ExtractAttribute>& rows, const CardLevelAttributeCSVDataInfo* level);

    CardShowcase showcase_{this, kCardMark};
    Strip<Com_CardFunc> funcs_{this, "Tran_Func"};
    Strip<Com_ExtractAttribute> lvOneAttrs_{this, "Tran_AttrLvOne"}, lvMaxAttrs_{this, "Tran_AttrLvMax"};
    Strip<Com_ExtractSkill> skills_{this, "Tran_Skills"};
    View<Node> GO_Close{this, "GO_Close"}, GO_Skill{this, "GO_Skill"};
};

} // namespace game
