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
    /// The kinds and sub-kinds of a text like "ChangeHP_Poison;Stun_0". They refer to the text and must not outlive it.
    static std::vector<std::vector<std::string_view>> getBuffImmunityAttribute(std::string_view immunity);

    /// Ends a buff and takes back what it has changed. One that has ended already is fine.
    void RecoverBuff(BuffPtr buff);
    /// The oldest of this kind that the unit bears.
    void RecoverAssignBuff(BuffType bufftype, const EntityTemplateEx& entity);
    /// All that the unit bears: first those that can be dispelled, and of each list the newest first.
    void ClearBuff(EntityTemplateEx& entity);
    void RecoverAllBuff();
    /// Ends a buff whose effect another has taken over, so that there is nothing to take back.
    void Supersede(BuffPtr buff);

    // --- When they act -----------------------------------------------------------------------------------------------

    /// Lays the passive buffs that belong to the start of this round, fires all that do, and counts durations down.
    void StartRound();
    /// Durations count in the rounds of the side that laid the buff, intervals in those of the enemies.
    void UpDataHandler();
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

    /// The buffs of passive skills, each as borne by the owner of its skill.
    BuffList PassiveSkillbuffList;
    /// Those and the buffs of the fight, once for each who is to bear them.
    BuffList PassivebuffDatalist;

private:
    bool IsActive(const BuffPtr& buff) const;
    /// Out of its own list and those of its bearer. False when it is in none.
    bool TakeOut(const BuffPtr& buff);
    void CheckTriggerBeforeFirstActBuffHandler(const BuffPtr& buff);

    /// Lays those that act at this time on the units of this side.
    void AddRoundPassives(int effectiveType, eCamp side);
    void AddEnemyHaloBuffs();
    void ExpandPassiveSkillBuffs();
    void ExpandBattleBuffs();
};

} // namespace game
