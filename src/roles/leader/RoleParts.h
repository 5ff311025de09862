#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "roles/model/Role.h"
#include "tables/roles/Role.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Whether the player has come far enough to look at this role, and the text that says how far that is.
bool IsRoleUnlocked(const RoleCSVDataInfo& role);
std::string RoleUnlockText(const RoleCSVDataInfo& role);

/// A role in the list on the left of its page.
class Com_RoleLeft final : public UIBase {
public:
    void Refresh(const RoleCSVDataInfo& roleConf, bool select);

private:
    View<Image> Img_Head{this, "Img_Head"}, Img_Heart{this, "Img_Heart"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Lock{this, "Txt_Lock"}, Txt_LikingLv{this, "Txt_LikingLv"};
    View<Node> Tran_Liking{this, "Tran_Liking"}, Img_RedPoint{this, "Img_RedPoint"}, Img_Select{this, "Img_Select"};
};

/// A skill of a role as it stands at the role's level.
struct RoleSkill {
    SkillInfo skill;
    bool main = false, learned = false;
};
/// The leader's skill and the first four others, by rising id. `held` is null for a role that the player lacks.
std::vector<RoleSkill> SkillsOfRole(const RoleCSVDataInfo& role, const Role* held);

/// The icon of such a skill, grey until it is learned.
class Com_RoleSkill final : public UIBase {
public:
    void Refresh(const RoleSkill& shown);

private:
    View<Image> Img_Skill{this, "Img_Skill"};
    View<Node> Img_Main{this, "Img_Main"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_Unlock{this, "Txt_Unlock"};
};

/// The level of a role's liking, its way to the next one, and what the two are to each other.
class Com_RoleLiking final : public UIBase {
public:
    void Refresh(const Role& role);

private:
    View<Image> Img_Heart{this, "Img_Heart"};
    View<Slider> Sli_Liking{this, "Sli_Liking"};
    View<Text> Txt_LikingLv{this, "Txt_LikingLv"}, Txt_Value{this, "Txt_LikingValue"}, Txt_Des{this, "Txt_Des"};
};

} // namespace game
