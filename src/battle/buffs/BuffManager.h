#pragma once
#include <set>

#include "battle/buffs/BuffDataEx.h"
#include "framework/base/Singleton.h"

namespace game {

/// All buffs of a fight: whether they land, when they act, how long they last. There is a new one for each fight.
class BuffManager final : public TSingleton<BuffManager> {
public:
    /// All buffs that have landed, the oldest first. A unit bears each id once.
    BuffList bufflist;

    /// Rolls and checks whether a buff lands. Returns the buff that its bearer has from then on, or null. It doesn't
    /// act yet.
    BuffPtr AddBuff(const BuffDataEx& buff, const SkillDataEx* skill = nullptr);
    /// Returns the buff with the same id that the bearer has, or null.
    BuffPtr GetBuff(const BuffDataEx& buff) const;
    /// Lets a buff that has landed act. When its row is wrong, the log says so and nothing else ends.
    void Fire(BuffPtr buff);
    /// Calls AddBuff, and Fire when the buff has landed.
    void AddAndFire(const BuffDataEx& buff, const SkillDataEx* skill = nullptr);
    /// Returns the kinds and sub-kinds of a text like "ChangeHP_Poison;Stun_0". They refer to the text and must not
    /// outlive it.
    static std::vector<std::vector<std::string_view>> getBuffImmunityAttribute(std::string_view immunity);

    /// Ends a buff and takes back what it has changed. Does nothing for a buff that has ended already.
    void RecoverBuff(BuffPtr buff);
    /// Ends the oldest buff of this kind that the unit bears.
    void RecoverAssignBuff(BuffType bufftype, const EntityTemplateEx& entity);
    /// Ends all buffs that the unit bears: first those that can be dispelled, and of each list the newest first.
    void ClearBuff(EntityTemplateEx& entity);
    void RecoverAllBuff();
    /// Ends a buff whose effect another has taken over, so that there is nothing to take back.
    void Supersede(BuffPtr buff);

    // --- When they act -----------------------------------------------------------------------------------------------

    /// Lays the passive buffs that belong to the start of this round, fires all that do, and counts durations down.
    void StartRound();
    /// Durations count in the rounds of the side that laid the buff, intervals in those of the enemies.
    void UpDataHandler();
    // These two fire and count down the buffs that wait for the first action of their bearer in a round.
    void CheckEntityBeforeFirstActBuff(std::int64_t entityId);
    void CheckEntitySetBeforeFirstActBuff(const std::set<std::int64_t>& entityIdSet);

    // --- Passive skills ----------------------------------------------------------------------------------------------

    /// Notes the buffs of the passive skills of a unit, each once.
    void GetCurEntityPassiveSkillBuff(EntityTemplateEx& unit);
    /// Is called when the cards have landed. Lays on each of them the halo buffs of the role that are meant for its
    /// side.
    void AddCardHaloBuffs();
    /// Is called when a wave or a summon has entered. Finds the bearers of all noted buffs, of the other halo buffs and
    /// of those that the server sent with the fight, and lays the ones that don't wait for a round.
    void AddPassiveSkillBuff();

    /// The buffs of passive skills, each as borne by the owner of its skill.
    BuffList PassiveSkillbuffList;
    /// The buffs of passive skills and of the fight, once for each unit that is to bear them.
    BuffList PassivebuffDatalist;

private:
    bool IsActive(const BuffPtr& buff) const;
    /// Takes a buff out of bufflist and out of the lists of its bearer. Returns false when it is in none.
    bool TakeOut(const BuffPtr& buff);
    void CheckTriggerBeforeFirstActBuffHandler(const BuffPtr& buff);

    /// Lays the passive buffs that act at this time on the units of this side.
    void AddRoundPassives(int effectiveType, eCamp side);
    void AddEnemyHaloBuffs();
    void ExpandPassiveSkillBuffs();
    void ExpandBattleBuffs();
};

} // namespace game
