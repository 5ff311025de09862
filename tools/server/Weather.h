#pragma once
#include <memory>
#include <vector>

#include "engine/base/Random.h"
#include "server/Player.h"

namespace server {

/// What servers do on a bad day and this one doesn't by itself. All messages of a GameHost pass through its weather,
/// which the tests choose.
class Weather {
public:
    enum Kind {
        Calm,
        Disorder,  ///< pushes come long before or after the answer to their request
        Repeats,   ///< a push comes twice
        Gaps,      ///< fields are left out
        Strangers, ///< lists have records more, whose ids nobody knows
        Extremes,  ///< a number is the smallest or largest of its kind, -1 or 0
        Refills,   ///< a log-in push comes in the middle of the game
        Losses     ///< the connection ends just before or just after a request is handled
    };

    /// Makes the weather of a seed. The same seed gives the same weather for the same messages.
    explicit Weather(Kind kind = Calm, std::uint64_t seed = 1) : kind_(kind), chance_(seed) {}

    /// Pushes and answers may overtake one another, but neither their own kind.
    static bool IsPush(const Message& message);

    enum class Fate { Handled, LostBefore, LostAfter };
    Fate FateOf(const Message& request);

    using Messages = std::vector<std::unique_ptr<Message>>;
    /// Returns what goes out in place of a message to this player.
    Messages Change(const Message& message, const Player& player);
    /// Returns how many polls later the message goes out than the one before it.
    int Delay();

private:
    bool Happens(int oneIn) { return chance_.Int(0, oneIn) == 0; }
    void LeaveOut(Message& message);
    void AddStrangers(Message& message);
    void SpoilNumbers(Message& message);

    Kind kind_;
    engine::Random chance_;
    /// Counts the requests since the last loss.
    int spared_ = 0;
};

} // namespace server
