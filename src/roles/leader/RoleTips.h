#pragma once
#include "common/widgets/SkillBuffTip.h"
#include "roles/widgets/Com_AttributeTip.h"
#include "ui/kit/Strip.h"

namespace game {

/// Lists all attributes of a role with its power. Any tap closes it.
class Page_RoleAttributeTip final : public UIBase {
public:
    void InitData(std::int64_t roleUid) { roleUid_ = roleUid; }

private:
    void OnCreate() override { SetCloseInfo(this); }
    void Fill() override;

    View<Text> Txt_Power{this, "Txt_Power"};
    Strip<Com_AttributeTip> attributes_{this, "Tran_Attributes"};
    std::int64_t roleUid_ = 0;
};

/// Explains one level of a role's skill, with its buffs and the next level.
class Page_RoleSkillTip final : public UIBase {
public:
    /// Closes the tip when the table lacks that level.
    void Fresh(int skillID, int lv);

private:
    void OnCreate() override { SetCloseInfo(Tran_Mask); }

    View<Node> Tran_Mask{this, "Tran_Mask"}, Tran_Right{this, "Tran_Right"};
    View<Node> Tran_MainSkill{this, "Tran_MainSkill"}, Tran_Next{this, "Tran_Next"};
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_AP{this, "Txt_AP"}, Txt_MainSkill{this, "Txt_MainSkill"};
    View<Text> Txt_Desc{this, "Txt_Desc"}, Txt_NextDesc{this, "Txt_NextDesc"}, Txt_Unlock{this, "Txt_Unlock"};
    Strip<SkillBuffTip> buffs_{this, "Tran_Buffs"};
};

} // namespace game
