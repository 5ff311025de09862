/*
 * Shows a skill from its table row for the given id and level. Without a row the cost and name are
 * blank, but the level still comes from the skill itself.
 */
#include "card_detail/widgets/Com_CardSkillIcon.h"

#include "roles/widgets/CardArt.h"
#include "tables/fights/Skill.h"

namespace game {

ENGINE_COMPONENT(Com_CardSkillIcon);

void Com_CardSkillIcon::Refresh(const CardSkill& skill) {
    const auto* row = CardArt::SkillRow(skill.SkillId, skill.SkillLv);
    CardArt::ShowSkillPicture(Img_skill, row);
    Txt_skillap->SetText(row ? std::to_string(row->AP) : "");
    Txt_Name->SetText(row ? row->Name.Text() : "");
    Txt_skillLv->SetText(fmt::format("Lv.{}", skill.SkillLv));
}

} // namespace game
