/*
 * Names enum values by position, so each array must keep the order of its enum.
 */
#include "battle/BattleTypes.h"

namespace game {

std::string_view EnumName(eCamp camp) { return std::array{"Unknow", "Player", "Enemy"}.at(static_cast<size_t>(camp)); }

std::string_view EnumName(SkillPlayState state) {
    return std::array{"NONE", "QUEUE", "PLAY", "END", "OVER"}.at(static_cast<size_t>(state));
}

} // namespace game
