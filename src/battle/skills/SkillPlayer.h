#pragma once
#include <deque>

#include "battle/skills/SkillResult.h"
#include "engine/motion/Routine.h"

namespace game {

class SkillPerformance;

/// Decides which skill is played when in a round. A skill that a tree has chosen is queued, started, worked out,
/// announced and played. One that the player has chosen is worked out and announced at once, and queued after that.
///
/// Whatever happens to it on the way, each skill is finished.
class SkillPlayer final {
public:
    SkillPlayer();
    SkillPlayer(const SkillPlayer&) = delete;
    /// Stops listening, and drops all that it has.
    void Release();

    // --- For the round -----------------------------------------------------------------------------------------------

    /// Opens the play of a turn.
    void Run();
    /// Lets the trees choose for all who have not acted, unless it is the player who chooses.
    void AutoRun();
    /// Each frame: starts all that may start now.
    void UseSkill();
    /// Closes the play. What has not started is dropped.
    void End();
    /// Nothing is announced, queued or playing.
    bool IsEnd() const;

    // --- For the screens ---------------------------------------------------------------------------------------------

    /// Works a skill out and announces it. Without anybody to play it on, it is finished instead.
    void TriggerSkillHandle(SkillDataEx& skill);
    /// The action points that are left once all skills that are announced or queued have been paid.
    int FreeAp() const;
    bool CheckEntityInQueue(const EntityTemplateEx& entity) const;
    bool HasSupportQueued() const { return !supportQueue_.empty(); }
    /// The last one started that was no support skill.
    const SkillDataEx* CurMainSkill() const { return mainSkill_; }
    /// Tells casters apart by side and position; 0 for the role.
    static int GetResultId(const SkillDataEx& skill);

    // --- For performances --------------------------------------------------------------------------------------------

    /// Notes that the skill's action is over, so that the skills that wait for it may start.
    void OnSkillOver(SkillDataEx& skill);
    /// Takes the skill out of the play. Its caster is free again.
    void Finish(SkillDataEx& skill);

private:
    struct Started {
        SkillDataEx* skill;
        bool ended = false;
    };

    void AddEnemySkills();
    void AddAutoSkills();
    void AddSkill(SkillDataEx& skill);

    bool AllSkillEnd() const { return std::ranges::all_of(started_, &Started::ended); }
    bool AllSkillOver() const { return started_.empty(); }
    /// Whether a skill that has begun keeps all others waiting.
    bool IsHeldUp() const;
    /// Takes the first of the queues when it may start. While it may not, neither may those behind it.
    SkillDataEx* GetSkill();
    void SkillUse(SkillDataEx& skill);

    void OnCuntinEnd(SkillDataEx& skill);
    Routine DelaySkillUse(SkillDataEx* skill, int index);
    void SetDataStage(SkillDataEx& skill);
    void PlayerResult(SkillDataEx& skill);
    static Routine PlayRoleSkill(std::shared_ptr<SkillPerformance> performance);

    void ShowMask(const SkillResultDataEx& result);
    void HideMask();

    std::deque<SkillDataEx*> queue_, supportQueue_;
    std::vector<SkillDataEx*> announced_; // worked out, and waiting for the end of a cut-in
    std::vector<Started> started_;
    const SkillDataEx *lastStarted_ = nullptr, *mainSkill_ = nullptr;
    int skillIndex_ = 0; // how many have started in this frame
    bool open_ = false;
    bool autoRunWaits_ = false;
    bool masked_ = false;
};

} // namespace game
