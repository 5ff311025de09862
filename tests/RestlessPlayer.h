#pragma once
#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/base/Random.h"
#include "engine/testing/Driver.h"
#include "framework/Namespace.h"

namespace game {

/// Taps, holds, drags and types on whatever is in reach, now and then resizes the window, and knows no page by name. It
/// prefers the controls that it has used least, and avoids those that have led back, so that it gets deep into the
/// game. WalkTest::Roam starts it.
class RestlessPlayer {
public:
    struct Surroundings {
        /// Leads back from where the player should not stay, such as the log-in page.
        std::function<void()> beforeMove;
        /// Waits until the client has answered a move.
        std::function<void()> settle;
        /// Tells what has gone wrong since the last call. The text is empty when all is well.
        std::function<std::string()> findings;
    };
    RestlessPlayer(Driver& driver, int seed, Surroundings surroundings);
    RestlessPlayer(const RestlessPlayer&) = delete;
    ~RestlessPlayer();

    /// Throws MoveFailed with the seed and the last moves at the first finding, and on a screen from which nothing
    /// leads on. A sanitizer's report is followed by the same lines.
    void Play(int moves);
    const std::set<std::string>& PagesSeen() const { return pagesSeen_; }
    /// Returns the seed and the last moves.
    std::string Trail() const;

private:
    struct Control {
        Ref<Node> node;
        /// Names the control. Its twins in the other rows of a list have the same key.
        std::string key;
        Vec2 point;
    };
    void Step();
    /// Returns none when nothing is in reach.
    std::optional<Control> Choose();
    /// Waits for a fight or a film to end.
    Control AwaitControl();
    void Use(const Control& control);
    void TouchAnywhere();
    void ResizeWindow();
    void Press(Vec2 point, double seconds);
    void Swipe(Vec2 from);
    void Write();
    /// Throws when the same pages have been on the screen for too long.
    void CheckProgress();
    void Note(std::string move);

    Driver& driver_;
    const int seed_;
    const Surroundings surroundings_;
    Random chance_;
    /// Counts how often each control was used. One that led back counts more.
    std::map<std::string, int> uses_;
    std::set<std::string> pagesSeen_;
    std::deque<std::string> trail_;
    int moves_ = 0, movesOnThisScreen_ = 0;
    std::vector<std::string> screen_;
};

} // namespace game
