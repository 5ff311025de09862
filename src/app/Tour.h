#pragma once
#include <functional>
#include <string>

#include "engine/testing/Driver.h"

namespace app {

/// Plays a client that has just started as a new player would, by what is on the screen. Each leg begins where the one
/// before it ends. What doesn't come in time throws, and tells what is on the screen instead.
class Tour {
public:
    /// Is told the name of each station while that is on the screen.
    using Station = std::function<void(const std::string& name)>;
    explicit Tour(Station station = [](auto&) {}) : station_(std::move(station)) {}

    /// All the legs of a first start, up to the station of this name; all of them when it is empty. Throws
    /// std::invalid_argument, at the end, when it has passed no such station.
    void Play(const std::string& until = {});

    /// Leads from the logo through the update to the log-in scene, where the notices are open.
    void Update();
    /// Closes the notices and logs on: under the name that the page remembers, when this one is empty.
    void LogOn(const std::string& account);
    void ChooseServer();
    /// The way in of a player who has finished the tutorial, and that of a newcomer.
    void EnterCity();
    void WatchOpening();
    /// Taps only what is pointed at, until the tutorial is over or `enough` says so.
    void FollowTutorial(const std::function<bool()>& enough = {});
    /// Back to the log-in scene, with the notices open.
    void LogOut();

    /// Lets frames pass in real time, so that what a server brings comes before the client's patience ends.
    static void Until(const engine::Thing& what, const std::function<bool()>& condition);
    void UntilSeen(const engine::Thing& thing) const;

private:
    /// Returns what the opening or the tutorial asks the player to tap now, or null when it asks for nothing.
    const char* PointedAt() const;
    /// Waits like Until, but lets the time of the game pass faster, since a whole fight may lie on the way.
    static void HurryUntil(const engine::Thing& what, const std::function<bool()>& condition);
    /// Waits in real time, for what a page fetches from a server.
    static void Linger(double seconds);

    Station station_;
    engine::Driver player_;
};

} // namespace app
