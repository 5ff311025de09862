#pragma once
#include "battle/BattleTypes.h"

/// The questions that phases, skill player, screens and tutorial all ask of a fight. "The side" is the one that acts.
namespace game::BattleUtil {

/// Whether a side has no health left, whatever is still shown.
bool CheckCampHPDie(eCamp camp);
/// Whether the cards have no health left, or show none.
bool CheckCardsDie();
/// Whether no enemy of the wave shows any health. Then the wave counts as completed.
bool CheckEnemyDie();

/// Its skill is queued or playing.
bool CheckInPlay(const EntityTemplateEx& entity);
/// No skill of the side is queued or playing, and no summon is on its way in.
bool CheckNoneSkillPlay();
/// Somebody of the side has not acted yet, and has a skill that is ready and can be paid.
bool CheckSkillToPlay();
/// The same, and that skill is not used up.
bool CheckValidCard();
/// Nobody of the side is playing, or has a skill to play.
bool CheckTurnOver();

int GetEmptyPosCount(eCamp camp);
/// The lowest free position, or -1.
int GetEmptyPos(eCamp camp);

/// Has the figure of a card put beside the stage.
void LoadCard(CardDataEx& card, Action onLoad = {});
/// Lets a figure come onto the stage. When it is there, MgrToState_JumpEnd or MgrToEnemyState_JumpEnd is posted.
void Enter(EntityTemplateEx& unit);

/// Makes a unit of a row of the enemies, which is not on the field yet. Null, with a line in the log, without such a
/// row and for the player's side.
EnemyDataEx* Summon(eCamp camp, int pos, int id);

} // namespace game::BattleUtil
