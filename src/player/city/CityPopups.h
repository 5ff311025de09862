#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string_view>

#include "framework/base/Singleton.h"

namespace game {

/// The pop-ups that greet the player in the city once the tutorial is over. They go through TopPageManager, which is
/// released here whenever one of them closes, in whatever way: the pages need not know of the queue. The next one waits
/// while something else lies over the city. One that has its turn while the player is elsewhere is left for the next
/// visit.
class CityPopups final : public Singleton<CityPopups> {
public:
    /// Nothing is queued while this is set. For tours and tests that are about something else.
    bool muted = false;

    /// Whether the city lies open before the player, with no other page or wipe on the screen, and he isn't leaving it.
    static bool MayOpen();
    /// Queues the weekly card, the limited gift, the month sign-in and one card pool. Each opens if it is due by its
    /// turn.
    void QueueAll();
    /// The next card pool that was not advertised yet.
    void QueueCardPool();

private:
    enum class TopPageType { WEEKLY_CARD, LIMIT_GIFT, MONTH_SIGN, CARD_POOL };
    /// Opens the pop-up if it is due and returns the class of its page; else an empty name.
    using Show = std::string_view (*)();

    void Queue(TopPageType type, Show show);

    /// A pop-up holds its ticket while it waits or shows, so a queue that was cleared leaves none behind.
    std::map<TopPageType, std::weak_ptr<void>> tickets_;
};

} // namespace game
