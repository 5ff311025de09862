/*
 * Declares a tab that only overrides creation and refreshing and adds no data besides its widgets.
 * What it shows is read from the page's card at each refresh, through one Show method for each
 * block.
 */
#pragma once
#include "card_detail/page/CardTab.h"
#include "card_detail/widgets/Com_BreakMarks.h"
#include "card_detail/widgets/Com_CardAttribute.h"
#include "card_detail/widgets/Com_CardSkillIcon.h"
#include "ui/kit/Strip.h"

namespace game {

/// The first tab of the card page: how far the card is raised, its attributes and its skills.
class Com_CardInfoSummary final : public CardTab {
private:
    void OnCreate() override;
    void Refresh() override;
    void ShowLevels(const Card& card);
    void ShowAttributes(const Card& card);
    void ShowSkills(const Card& card);

    View<Node> Tran_CardTop{this, "Tran_CardTop"}, Tran_fetter{this, "Tran_fetter"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_heart{this, "Txt_heart"}, Txt_power{this, "Txt_power"};
    View<Image> Img_exp{this, "Img_exp"}, Img_heart{this, "Img_heart"}, Img_fetterTxt{this, "Img_fetterTxt"};
    View<Com_BreakMarks> Tran_breakup{this, "Tran_breakup"};
    View<Node> Tran_ProBar{this, "Tran_ProBar"}, Tran_ProLine{this, "Tran_ProLine"};
    View<Node> Tran_SkillBar{this, "Tran_SkillBar"}, Tran_SkillLine{this, "Tran_SkillLine"};
    // ShowAttributes fills these three from the first three rows of the calculation, in this
    // order.
    View<Com_CardAttribute> Tran_CardHp{this, "Tran_CardHp"}, Tran_CardAtk{this, "Tran_CardAtk"},
        Tran_CardDef{this, "Tran_CardDef"};
    // Holds two icons at most, as ShowSkills stops there. Its parent node is what gets animated,
    // not the single icons.
    Strip<Com_CardSkillIcon> skills_{this, "Tran_skill"};
};

} // namespace game
