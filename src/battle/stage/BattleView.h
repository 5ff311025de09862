#pragma once
#include "battle/skills/SkillResult.h"

/// All that a fight asks of its screens, and all that it tells them. Every rule stays in the fight: the screens only
/// say when, and show what they are told. Each answer may come inside the call that asks for it or any time later,
/// but not after the view that was asked has been destroyed.
///
/// Events on the bus of the scene that the screens must answer, or the fight stands still:
///
///     MgrToUI_BattleStart       BattleStage    with UIToState_BattleStart, when the banner has gone
///     MgrToUI_PlayTurn          BattleStage    with UIToState_PlayTurn, likewise
///     MgrToUI_RecoverAp         int, a change  with MgrToState_EndAP, also when the change is 0
///     BuffToUI_SupportSkillAnim SkillDataEx*   with MgrToData_CutinUIEnd and the same payload
///     MgrToUI_BattleOver        bool, won      with BattleManager::BattleOver
///
/// What the player does: MgrToState_EndTurn; MgrToState_AutoFight once CurOperation is Auto; and for a skill
/// SkillPlayer::TriggerSkillHandle, with its Operation set to Manual.
///
/// Events that are only to be shown. The values that they speak of have changed by then.
///
///     MgrToUI_UpdateHp                         int, the change for the player's side
///     MgrToUI_UpdateEnemyHp                    EnemyPosToHp
///     MgrToUI_UpdateEnemyHpWithEnemyDie        int, the position of who dies
///     MgrToUI_InitEnmeyHp, ...Hp1              std::vector<EnemyDataEx*>: a wave, or those who were summoned
///     MgrToUI_UpdateWellen, MgrToUI_UpdateCombo   int
///     MgrToUI_CircleSwitch                     any payload when the cards are shown, none when they are hidden
///     MgrToUI_AddBuffIcon, ...FreshBuffIcon, ...RemoveBuffIcon, MgrToUI_ReduceBuffCount,
///     MgrToData_AddBuffEff, ...AddDeBuffEff    BuffPtr
///     MgrToData_RemoveBuffEff, ...RemoveDeBuffEff, ...AddShieldEff, ...RemoveShieldEff, TriggerBoost,
///     MgrToUI_ExposeWeakElemix, ...ChangeWeakElemix, ...HideWeakElemix   EntityTemplateEx*
///     DataToUI_AllCardEnter, MgrToUI_ShowEnemyHp, ...HideEnemyHp, ...FreshCardAPCost, ...ApCostChange,
///     ...FreshCurrentDamage, MgrShowWeakAtkElementCheck, MsgGuideShow    none
namespace game {

class SkillPerformance;
struct StageCSVDataInfo;

/// The figure of a card or an enemy. Its unit owns it; when it is destroyed, the figure leaves the stage.
class UnitView {
public:
    virtual ~UnitView() = default;

    // --- These must be answered --------------------------------------------------------------------------------------

    /// Comes onto the stage.
    virtual void OnEnter(Action done) = 0;
    /// Plays a skill, and tells the performance as its marks pass.
    virtual void OnSkill(std::shared_ptr<SkillPerformance> performance) = 0;

    // --- These are only shown ----------------------------------------------------------------------------------------

    virtual void SetWalking(bool /*walking*/) {}
    virtual void SetDizzy(bool /*dizzy*/) {}
    virtual void OnHurt() {}
    virtual void OnDeath() {}

    /// The number of a hit. Without a skill it comes from a buff or a death.
    virtual void ShowHit(const DamageData& /*hit*/, const SkillDataEx* /*skill*/) {}
    /// After a skill of several hits.
    virtual void ShowTotal(const DamageData& /*total*/) {}
    virtual void ShowCure(int /*amount*/, const SkillDataEx* /*skill*/) {}
    virtual void ShowMiss(const SkillDataEx& /*skill*/) {}

    /// The mark that it bears something good, or something bad.
    virtual void ShowBuffMark(bool /*isBuff*/, bool /*shown*/) {}
    /// Shows or hides the effect of its shield, if its model has one.
    virtual void ShowShield(bool /*shown*/) {}
};

class BattleView {
public:
    virtual ~BattleView() = default;

    // --- These must be answered, also when their art is missing ------------------------------------------------------

    virtual void LoadStage(const StageCSVDataInfo& stage, Action done) = 0;
    /// Figures wait beside the stage until they are told to enter.
    virtual void LoadCard(CardDataEx& card, std::function<void(std::unique_ptr<UnitView>)> done) = 0;
    virtual std::unique_ptr<UnitView> LoadEnemy(EnemyDataEx& enemy) = 0;
    /// Announces a skill of a card or the role, and then posts MgrToData_CutinUIEnd with a pointer to it.
    virtual void PlayCutin(SkillDataEx& skill) = 0;

    // --- These are only shown ----------------------------------------------------------------------------------------

    virtual void ZoomCamera(float /*size*/, float /*seconds*/) {}
    /// After a skill that played alone. Unless a chain is running, it also ends the focus.
    virtual void ResetCamera() {}
    /// The background and the clouds move while the cards walk.
    virtual void SetWalking(bool /*walking*/) {}
    /// Shows or hides the cards. With `fresh` their turn begins or ends.
    virtual void ShowCards(bool /*shown*/, float /*speed*/, bool /*fresh*/) {}
    /// Each hit of a skill on somebody whom it hurts, for its sound.
    virtual void Strike(const EntityTemplateEx& /*caster*/) {}

    /// Darkens all behind a chain of support skills. Hiding it ends the focus, even when it isn't up.
    virtual void ShowMask(bool /*shown*/) {}
    /// Draws these before all others: in the place of those so far, or with them.
    virtual void Focus(std::span<EntityTemplateEx* const> /*units*/, bool /*replace*/) {}

    /// The figure of the crystal buff. It may be told what it shows already.
    virtual void ShowCrystal(bool /*shown*/) {}
    virtual void CrystalStrikes() {}
};

} // namespace game
