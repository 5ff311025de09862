#pragma once
#include "card_detail/popups/CardRaised.h"
#include "card_detail/widgets/Com_BreakMarks.h"
#include "card_detail/widgets/Com_CardAttribute.h"
#include "card_detail/widgets/Com_CardSkillIcon.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "ui/kit/Strip.h"

namespace game {

/// What differs between the popups for a level, a break-through, a fetter level and a liking level.
struct RaisedBody {
    /// The key of the caption, and the two values below it.
    std::string caption, first, second;
    /// The second value is a gain, and so are those of the attributes. Otherwise they are what the first has become.
    bool gains = false;
    /// At most one emblem takes the place of the star: the marks of a break level, or the icon of a fetter level.
    std::optional<int> breakLv{}, fetterLv{};
};

/// The body of those four popups: an emblem, two values, and the three main attributes.
class Com_CardRaisedPopup final : public UIBase {
public:
    void Refresh(const RaisedBody& body, const Card& card, const CardProBox& oldPro);

private:
    View<Text> Txt_Caption{this, "Txt_Caption"}, Txt_NowVal{this, "Txt_NowVal"}, Txt_NextVal{this, "Txt_NextVal"};
    View<Node> Tran_Pointer{this, "Tran_Pointer"}, Img_Star{this, "Img_Star"}, Tran_Breakup{this, "Tran_Breakup"};
    View<Text> Txt_BreakupNow{this, "Txt_BreakupNow"};
    View<Com_BreakMarks> marks_{this, "Tran_Marks"};
    View<Image> Img_Fetter{this, "Img_Fetter"};
    Strip<Com_CardAttribute> attributes_{this, "Tran_AttrList"};
};

/// The body for a skill: its effects before and after, each with those of its boosted variant.
class Com_SkillUpPopup final : public UIBase {
public:
    void Refrsh(const CardSkill& cardSkill, const Card& card);

private:
    View<Com_CardSkillIcon> icon_{this, "Tran_Skill"};
    View<Text> Txt_OldLevel{this, "Txt_OldLevel"}, Txt_OldDes{this, "Txt_OldDes"},
        Txt_OldBoostDes{this, "Txt_OldBoostDes"};
    View<Text> Txt_NowLevel{this, "Txt_NowLevel"}, Txt_NowDes{this, "Txt_NowDes"},
        Txt_NowBoostDes{this, "Txt_NowBoostDes"};
};

/// Celebrates that a card was raised. A tap closes it once its entrance is over. CardRaised.h opens it.
class Page_PopupWindow final : public UIBase {
public:
    void ShowRaise(EPopupType type, const Card& card, const CardUpgrade& upgrade);
    void setSkillUp(const Card& card, const CardSkill& cardSkill);
    /// Runs once, when the popup closes.
    void setCloseEvent(Action action) { action_ = std::move(action); }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void ShowType(EPopupType type);
    void PlayAni();

    View<Node> Tran_Mask{this, "Tran_Mask"}, Tran_BgTop{this, "Tran_BgTop"}, Tran_Content{this, "Tran_Content"};
    View<Node> Tran_Lithography{this, "Tran_Lithography"}, Tran_Effects{this, "Tran_Effects"};
    View<Node> Tran_Sparks{this, "Tran_Sparks"}, Txt_Continue{this, "Txt_Continue"};
    View<Text> Txt_Desc{this, "Txt_Desc"};
    View<SkeletonGraphic> SkeG_Role{this, "SkeG_Role"};
    View<Image> Img_Lithography{this, "Img_Lithography"};
    View<Com_CardRaisedPopup> raised_{this, "Raised"};
    View<Com_SkillUpPopup> skillUp_{this, "SkillUp"};
    Vec2 bannerHome_;
    Action action_;
};

} // namespace game
