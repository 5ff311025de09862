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
    /// Ends the fight from whatever phase, because the cards have fallen.
    void BattleFinish();
    /// Sends the result to the server.
    void BattleOver(bool iswin);
    /// Goes back to the city.
    void BattleExit();
    /// Stops the fight and clears the stage. Its units can still be looked at until the next Init.
    void Release();

    /// Returns true from Init until Release. Only then is there a view.
    bool Running() const { return view_ != nullptr; }
    BattleView& View() const;
    /// The phases and the skill player of this fight, or of the last one. They don't exist before the first Init.
    BattleStateMachine& StateMachine() const { return *stateMachine_; }
    game::SkillPlayer& SkillPlayer() const { return *skillPlayer_; }

    // --- Who fights --------------------------------------------------------------------------------------------------

    // Written by the phase INIT, and by the tutorial when it lends a card.
    RoleDataEx* RoleData = nullptr;
    std::vector<CardDataEx*> CardData;
    /// All waves, with the dead and the summoned. A performance adds those whom it summons.
    std::vector<std::vector<EnemyDataEx*>> allEnemyData;
    /// What a buff may take from an enemy for each hundredth in its formula: a multiple of the cards' average attack.
    std::optional<int> DamageLimit;

    // Written by AddEnemy and by Deaths.
    /// The enemies on the field. A death removes one at once, so a loop that may cause one runs over a copy.
    std::vector<EnemyDataEx*> EnemyData;

    // Written by SkillPerformance when it summons, and by BattleUtil::Enter.
    /// The summoned who are still on their way in.
    std::vector<EnemyDataEx*> SummonsCache;

    // Written by the skill player.
    bool IsEnterSupporState = false; // a chain of support skills is running

    /// Returns the current entry of allEnemyData, which is empty before the first wave.
    std::span<EnemyDataEx* const> GetCurWellenEnemy() const;
    std::span<CardDataEx* const> GetCardList() const { return CardData; }
    /// Returns the cards, or the enemies of the current wave.
    std::vector<EntityTemplateEx*> UnitsOf(eCamp camp) const;
    /// Returns the card, or the enemy on the field, at this position. Null when nobody stands there.
    EntityTemplateEx* UnitAt(eCamp camp, int pos) const;
    /// Returns the foremost enemy that has health left, or null.
    EnemyDataEx* CurEnemy() const;
    /// Returns whether the row of a standing enemy makes it weak to this element.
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
    /// Brings the cards of the bar back. Without `fresh` it does so only when a card can still play a skill on
    /// somebody.
    void CardControllerShow(float speed, bool fresh);
    /// Counts all cooldowns down.
    void FreshCD();

    void OnFrame() override;

private:
    /// Passes the events of buffs and shields on to the figures.
    void ListenForMarks();

    std::shared_ptr<BattleStateMachine> stateMachine_;
    std::shared_ptr<game::SkillPlayer> skillPlayer_;
    std::vector<std::unique_ptr<EntityTemplateEx>> units_;
    std::unique_ptr<BattleView> view_;
};

inline BattleManager& Battle() { return BattleManager::Instance(); }

} // namespace game
