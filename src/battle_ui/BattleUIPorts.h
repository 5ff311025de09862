#pragma once
#include "framework/base/Port.h"
#include "proto/battle.pb.h"
#include "tables/Protocol.h"

/// What the scene of a fight asks of pages and features, by who answers.
namespace game::battleUIPorts {

// --- The tutorial ----------------------------------------------------------------------------------------------------

inline Port<void()> openGuidePage;

// --- The pages of the fight ------------------------------------------------------------------------------------------

/// While nobody answers, the fight begins without its page.
inline Port<void(Action opened)> openBattlePage;
/// The scene is left: they give back the bars and numbers that they have taken from pools.
inline Port<void()> releaseBattleWidgets;

} // namespace game::battleUIPorts
