#pragma once
#include "battle/BattleDataBorad.h"
#include "battle/units/Units.h"
#include "framework/base/MonoSingleton.h"

namespace game {

class BattleStateMachine;
class BattleView;
class SkillPlayer;

/// The root of a fight: it owns the units, the phases and the skill player, and the routines of all of them.
class BattleManager final : public GlobalMonoSingleton<BattleManager> {
public:
    BattleManager();
    ~BattleManager() override;

    // --- From beginning to end ---------------------------------------------------------------------------------------

    /// Sets up the fight that the blackboard holds, with a new record, and begins to load its stage.
    void Init(std::unique_ptr<BattleView> view);
    /// The screens are ready. The fight begins when its stage is there too.
    void StartBattle();
    /// Ends it from whatever phase, because the cards have fallen.
    void BattleFinish();
    /// Sends its result.
    void BattleOver(bool iswin);
    /// Goes back to the city.
    void BattleExit();
    /// Stops it and clears the stage. Its units can still be looked at until the next Init.
    void Release();

    /// From Init until Release. Only then is there a view.
    bool Running() const { return view_ != nullptr; }
    BattleView& View() const;
    // Those of the last fight; null before the first.
    std::shared_ptr<BattleStateMachine> StateMachine;
    std::shared_ptr<game::SkillPlayer> SkillPlayer;

    // --- Who fights --------------------------------------------------------------------------------------------------

    RoleDataEx* RoleData = nullptr;
    std::vector<CardDataEx*> CardData;
    /// Those on the field. A death removes an enemy at once, so a loop that may cause one runs over a copy.
    std::vector<EnemyDataEx*> EnemyData;
    /// Each wave, with the dead and the summoned.
    std::vector<std::vector<EnemyDataEx*>> allEnemyData;
    /// The summoned who are still on their way in.
    std::vector<EnemyDataEx*> SummonsCache;

    /// What a buff may take from an enemy for each hundredth in its formula: a multiple of the cards' average attack.
    std::optional<int> DamageLimit;
    /// A chain of support skills is running.
    bool IsEnterSupporState = false;

    /// The current entry of allEnemyData; none before the first wave.
    std::span<EnemyDataEx* const> GetCurWellenEnemy() const;
    std::span<CardDataEx* const> GetCardList() const { return CardData; }
    /// The cards, or the current wave.
    std::vector<EntityTemplateEx*> UnitsOf(eCamp camp) const;
    /// The card, or the enemy on the field, at this position.
    EntityTemplateEx* UnitAt(eCamp camp, int pos) const;
    /// The foremost that has health left.
    EnemyDataEx* CurEnemy() const;
    /// Whether the row of a standing enemy makes it weak to this element.
    bool CheckWeakAtkElement(pb::AtkElement atk) const;

    /// Makes a unit that lasts until the next Init.
    template <class Unit, class... Args>
    Unit& MakeUnit(Args&&... args) {
        return static_cast<Unit&>(*units_.emplace_back(std::make_unique<Unit>(std::forward<Args>(args)...)));
    }
    /// Puts an enemy on the field and its figure beside the stage, where it needs a moment before it can enter.
    void AddEnemy(EnemyDataEx& data);
    static constexpr float kFigureSetUpSeconds = 0.02f;
    /// Takes all enemies and their figures away.
    void ClearEnemies();

    // --- Turns -------------------------------------------------------------------------------------------------------

    void CardControllerHide(float speed, bool fresh);
    /// Without `fresh` only when there is still something to play, and somebody to play it on.
    void CardControllerShow(float speed, bool fresh);
    /// Counts all cooldowns down.
    void FreshCD();

    void OnFrame() override;

private:
    /// Passes the events of buffs and shields on to the figures.
    void ListenForMarks();

    std::vector<std::unique_ptr<EntityTemplateEx>> units_;
    std::unique_ptr<BattleView> view_;
};

inline BattleManager& Battle() { return BattleManager::Instance(); }

} // namespace game
