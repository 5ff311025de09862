#pragma once
#include "engine/ui/Slider.h"
#include "maze/model/MarzeManager.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The atlas of the grounds of tabs, cards and questions.
inline constexpr std::string_view kMazeAtlas = "atlas/11_maze.bundle";

/// Returns the row of the maze that is being explored, or null.
const MarzeCSVDataInfo* ExploredMaze();
/// Returns the share of a maze that its current or last exploration has completed.
float CurrentShare(const MarzeCSVDataInfo& maze);
/// Shows a share on a bar, and as a percentage.
void ShowShare(Ref<Slider> bar, Ref<Text> label, float share);
/// Returns the health that a team has left, from 0 to 1.
float HealthOfTeam(int index);

/// A question of the maze, with one button that declines and one that agrees. The texts are localised already.
struct MazeQuestion {
    std::string text;
    std::optional<std::string> secondText{};
    std::string noKey = "UI_CANCLE", yesKey = "UI_OK";

    void Ask(Action agreed) const;
};
/// Asks whether the teams are to jump to the portal of a box.
void AskForPortalJump(int boxId);
/// Asks whether the exploration is to be given up.
void AskToGiveUpExploration();

/// Closes all pages of an exploration.
void CloseExplorationPages();
/// Wipes the screen and shows the map of the running exploration.
void WipeToMazeMap();

} // namespace game
