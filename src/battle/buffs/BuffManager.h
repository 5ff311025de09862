#pragma once
#include <set>

#include "battle/buffs/BuffDataEx.h"
#include "framework/base/Singleton.h"

namespace game {

/// All buffs of a fight: whether they land, when they act, how long they last. There is a new one for each fight.
class BuffManager final : public TSingleton<BuffManager> {
public:
    /// Those that have landed, the oldest first. A unit bears each id once.
    BuffList bufflist;

    /// Rolls and checks whether a buff lands, and gives the one that its bearer has from then on; else null. It doesn't
    /// act yet.
    BuffPtr AddBuff(const BuffDataEx& buff, const SkillDataEx* skill = nullptr);
    /// The one with the same id that its bearer has, or null.
    BuffPtr GetBuff(const BuffDataEx& buff) const;
    /// Lets one that has landed act. What is wrong with its row is logged, and ends only this.
    void Fire(BuffPtr buff);
    /// AddBuff, and Fire when it has landed.
    void AddAndFire(const BuffDataEx& buff, const SkillDataEx* skill = nullptr);

    /// Ends a buff and takes back what it has changed. One that has ended already is fine.
    void RecoverBuff(BuffPtr buff);
    /// The oldest of this kind that the unit bears.
    void RecoverAssignBuff(BuffType bufftype, const EntityTemplateEx& entity);
    /// All that the unit bears: first those that can be dispelled, and of each list the newest first.
    void ClearBuff(EntityTemplateEx& entity);
    void RecoverAllBuff();

    // --- When they act -----------------------------------------------------------------------------------------------

    /// Lays the passive buffs that belong to the start of this round, fires all that do, and counts durations down.
    void StartRound();
    // Fire and count down those that wait for the first action of their bearer in a round.
    void CheckEntityBeforeFirstActBuff(std::int64_t entityId);
    void CheckEntitySetBeforeFirstActBuff(const std::set<std::int64_t>& entityIdSet);

    // --- Passive skills ----------------------------------------------------------------------------------------------

    /// Notes the buffs of the passive skills of a unit, each once.
    void GetCurEntityPassiveSkillBuff(EntityTemplateEx& unit);
    /// When the cards have landed: lays on each of them the halo buffs of the role that are meant for its own side.
    void AddCardHaloBuffs();
    /// When a wave or a summon has entered: finds the bearers of all noted buffs, of the other halo buffs and of those
    /// that the server sent with the fight, and lays those that don't wait for a round.
    void AddPassiveSkillBuff();
};

} // namespace game
