#pragma once
#include <string_view>

/// Keeps the figures, sounds and skill effects of the cards in the player's teams loaded from one fight to the next.
namespace game::GroupPreLoad {

/// How many different cards are kept at most: those of the first teams.
inline constexpr int MAX_CARD_COUNT = 12;

/// Marks their bundles as kept and lists them for the next preload; lets go of those that no team needs any more.
/// Called after the log-in and before each fight.
void FreshGroupCardInfo();
/// Whether the last call has kept the bundle.
bool Check(std::string_view bundle);

} // namespace game::GroupPreLoad
