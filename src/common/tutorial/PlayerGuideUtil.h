#pragma once
#include "tables/system/Tutorial.h"
#include "ui/pages/UIBase.h"

/// Reads the cells of a step of the tutorial. README.md in this folder lists the codes.
namespace game::PlayerGuideUtil {

/// Whether all triggers of the step hold. `ui` is the top page, and may be absent. A trigger that lacks a number which
/// its kind needs does not hold.
bool CheckTriggerCondition(const PlayerGuideCSVDataInfo& info, Ref<UIBase> ui);
/// The trigger for a round of one side: its kind, and optionally a wave and a turn.
bool CheckWellen(const Ints& condition);

/// Runs the operations in their order. An unknown one does nothing.
void RunOperation(const std::vector<Ints>& operations);

/// Follows pairs of a path and the index of a child. Each name of a path lies anywhere below the one before, so a step
/// doesn't depend on the panels around its target. Hidden nodes are found too.
Ref<Node> FindTarget(Ref<Node> page, const Strings& steps);
/// The middle of its rectangle, in the world.
Vec3 GetTargetPosition(const Node& target);

} // namespace game::PlayerGuideUtil
