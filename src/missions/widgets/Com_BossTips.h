#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/kit/Strip.h"

namespace game {

struct DailyMissionCSVDataInfo;
struct EnemyCSVDataInfo;
struct SkillCSVDataInfo;

/// Shows one skill of an enemy with its description.
class Com_BossSkill final : public UIBase {
public:
    void Refresh(const SkillCSVDataInfo& skill);

private:
    View<Image> Img_Skill{this, "Img_Skill"};
    View<Text> Txt_Skill{this, "Txt_Skill"};
};

/// The portrait, name, description and skills of an enemy.
class Com_BossTips final : public UIBase {
public:
    void Show(const EnemyCSVDataInfo& enemy);
    /// Shows the boss of a mission, with the head that the mission has for it.
    void Refresh(const DailyMissionCSVDataInfo& mission);

private:
    View<Image> Img_Head{this, "Img_Head"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Desc{this, "Txt_Desc"};
    Strip<Com_BossSkill> skills_{this, "Tran_Panel"};
};

} // namespace game
