#pragma once
#include <functional>
#include <string_view>

/// The ways into the city and the pages about the player.
namespace game {

class Scope;

/// Closes all pages and shows the plain city.
void ReturnToCity();
/// Moves to the dormitory from anywhere in the main scene, also from the dormitory itself.
void GoToDormitory();
/// Brings the city back, with its entry, once the dormitory has gone.
void ArriveFromDormitory();
/// Plays the clouds that lie between the city and the dormitory. Each action runs while a cloud covers the screen.
void PlayCloudTransition(std::function<void()> first, std::function<void()> second);
/// Moves to the chapter map, with no mission selected.
void GoToSandTable();
/// Covers the screen, opens the page of this class, calls `opened`, uncovers and calls `lifted`. Both may be empty.
void WipeToPage(std::string_view page, std::function<void()> opened = {}, std::function<void()> lifted = {});
/// Fetches the notices of the operator and shows them, unless the scope has ended by then.
void OpenNotice(Scope& asker);
void OpenProfile();
/// Let the player choose the cards that he lends to others, and the unit that stands in the city.
void OpenAssistCards();
void OpenReplaceAssistant();
void OpenMonthSign();
void OpenNewPlayerBook();
/// Switches from a fight to the main scene, and calls `arrived` when the city stands.
void LeaveFightForCity(std::function<void()> arrived);
/// Whether the scene of the city stands and takes swipes.
bool CityTakesTouches();

} // namespace game
