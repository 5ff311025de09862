#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

struct SkillInfo;

enum class LikingUnlockType { SKILL, CV, ACTION };

/// One thing that a liking level has unlocked: a skill, a voice line or an action.
class Com_likingUnlock final : public UIBase {
public:
    /// Shows a skill with its name, and the other two as a picture.
    void Refresh(LikingUnlockType type, const SkillInfo& skill);

private:
    View<Image> Img_Head{this, "Img_Head"}, Img_Skill{this, "Img_Skill"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

} // namespace game
