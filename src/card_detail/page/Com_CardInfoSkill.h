#pragma once
#include "card_detail/page/CardTab.h"
#include "card_detail/widgets/Com_CardSkillIcon.h"
#include "card_detail/widgets/Com_ProgressItem.h"
#include "common/widgets/PriceTag.h"
#include "ui/kit/Strip.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The tab that raises the skills of a card. It shows one skill at a time, with its next level and what that costs.
class Com_CardInfoSkill final : public CardTab {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Refresh() override;
    void refreshPreview();
    void RaiseSkill();

    Tabs positions_{this, "Tran_SkillTop"};
    View<Node> Tran_Skill{this, "Tran_Skill"}, Tran_SkillDetail{this, "Tran_SkillDetail"};
    View<Com_CardSkillIcon> Tran_Skillboard{this, "Tran_Skillboard"};
    View<Node> Tran_SkillProBar{this, "Tran_SkillProBar"}, Tran_SkillProLine{this, "Tran_SkillProLine"};
    View<Node> Tran_Max{this, "Tran_Max"}, Tran_Preview{this, "Tran_Preview"};
    View<Node> Tran_SkillLv{this, "Tran_SkillLv"}, Tran_SkillIfno{this, "Tran_SkillIfno"};
    View<Text> Txt_SkillMaxTxt{this, "Txt_SkillMaxTxt"};
    View<Text> Txt_SkillLvNow{this, "Txt_SkillLvNow"}, Txt_SkillLvEnd{this, "Txt_SkillLvEnd"};
    View<Text> Txt_SkillUpTxt{this, "Txt_SkillUpTxt"}, Txt_SkillNextDesTxt{this, "Txt_SkillNextDesTxt"};
    Strip<Com_ProgressItem> materials_{this, "Tran_SkillLvUpItems"};
    View<Node> Tran_GoldNum{this, "Tran_GoldNum"}, Tran_SkillLvUpEnsure{this, "Tran_SkillLvUpEnsure"};
    PriceTag gold_{this, "Img_Currency", "Txt_GoldNum"};
    /// The one that is shown.
    CardSkill skill_;
};

} // namespace game
