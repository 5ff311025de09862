#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "framework/Namespace.h"

/// The words that all of a fight shares.
namespace game {

enum class eCamp { Unknow, Player, Enemy };
/// Who chooses the skills of the cards.
enum class eBattleOperation { Auto, Manual };
/// Where a unit stands in its turn: not yet acted, queued, playing, past its action, done.
enum class SkillPlayState { NONE, QUEUE, PLAY, END, OVER };
/// SUPPORT is the free strike of a double hit.
enum class SkillType { COMMON, SUPPORT, PASSIVE };

std::string_view EnumName(eCamp camp);
std::string_view EnumName(SkillPlayState state);

inline eCamp Opponent(eCamp camp) { return camp == eCamp::Player ? eCamp::Enemy : eCamp::Player; }

/// Each side has the positions 1 to 6.
inline constexpr int kPositions = 6;

/// What a skill does: the column CalcuProcess of its row.
inline constexpr int kDealsDamage = 1, kHeals = 2, kOnlyBuffs = 3;

/// When a buff acts: the column EffectiveType of its row.
inline constexpr int kBeforeHits = 1, kAfterHits = 2, kAtOpposingRound = 3, kWithEachHit = 4, kAtOwnRound = 5,
                     kAtFirstAction = 6;

// Units and their skills stay where they are until the next fight begins, so all of a fight points to them plainly.
class EntityTemplateEx;
class CardDataEx;
class EnemyDataEx;
class RoleDataEx;
class SkillDataEx;

// These come and go, often while somebody looks at them.
class BuffDataEx;
struct SkillResultDataEx;
using BuffPtr = std::shared_ptr<BuffDataEx>;
using BuffList = std::vector<BuffPtr>;

} // namespace game
