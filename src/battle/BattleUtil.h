#pragma once
#include "battle/BattleTypes.h"

/// The questions that phases, skill player, screens and tutorial all ask of a fight. "The side" is the one that acts.
namespace game::BattleUtil {

/// Whether a side has no health left, whatever is still shown.
bool CheckCampHPDie(eCamp camp);
/// Returns whether the cards have no health left, or show none.
bool CheckCardsDie();
/// Returns whether no enemy of the wave shows any health. Then the wave counts as completed.
bool CheckEnemyDie();

/// Returns whether a skill of the unit is queued or playing.
bool CheckInPlay(const EntityTemplateEx& entity);
/// Returns whether no skill of the acting side is queued or playing, and no summon is on its way in.
bool CheckNoneSkillPlay();
/// Returns whether somebody of the acting side has not acted yet, and has a skill that is ready and can be paid.
bool CheckSkillToPlay();
/// Returns whether such a skill has also not been used as often as it may be.
bool CheckValidCard();
/// Returns whether nobody of the acting side is playing or has a skill to play.
bool CheckTurnOver();

int GetEmptyPosCount(eCamp camp);
/// Returns the lowest free position, or -1.
int GetEmptyPos(eCamp camp);

/// Asks the view to put the figure of a card beside the stage.
void LoadCard(CardDataEx& card, Action onLoad = {});
/// Lets a figure come onto the stage. When it is there, MgrToState_JumpEnd or MgrToEnemyState_JumpEnd is posted.
void Enter(EntityTemplateEx& unit);

/// Makes a unit of a row of the enemies, which is not on the field yet. Returns null without such a row and for the
/// player's side, which is logged.
EnemyDataEx* Summon(eCamp camp, int pos, int id);

} // namespace game::BattleUtil
