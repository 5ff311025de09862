#pragma once

namespace game {

struct SkillCSVDataInfo;

/// The payload of MgrToUI_BossUseSkill, which is posted on the bus of the application.
struct BossSkill {
    const SkillCSVDataInfo* SkillConfig = nullptr;
    /// The length of its clip in seconds; -1 without one.
    float Skilltime = 0;
};

} // namespace game
