#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/marquee.pb.h"
#include "ui/kit/Scope.h"

namespace game {

/// An announcement that scrolls by. Times are milliseconds of the server.
struct Marquee {
    std::int64_t Uid = 0;
    /// MARQUEE_DEFAULT is shown once, and MARZE_FOREVER again and again.
    pb::MarqueeType Type = pb::MARQUEE_DEFAULT;
    /// Shown as it is, and never read as a format.
    std::string Content;
    std::vector<std::string> Params;

    // The rest is for those that repeat.
    /// The window in which it is shown, and the length of one turn.
    std::int64_t StartTime = 0, EndTime = 0, Slice = 0;
    /// The most showings in one turn, and the least gap between them on top of five seconds.
    int MiniCount = 0, MiniSlice = 0;
    std::int64_t LastViewTime = 0, LastTurnStartTime = 0;
    int CurTurnCount = 0;

    /// Returns nothing for a repeating announcement whose parameters are not five numbers.
    static std::optional<Marquee> ValueOf(const pb::MsgMarqueeInfo& info);
};

/// Receives the announcements, keeps those that repeat, and wakes the page that shows them. It posts two events on the
/// bus of the application, each after it has opened the page:
/// - MARQUEE_ADD_EVENT with a std::vector<Marquee> of the new ones that are shown once, which the page queues;
/// - MARQUEE_UPDATE_EVENT each second while one that repeats is due.
/// Whenever the page is free it asks TakeDue first, and only then looks at its queue.
class MarqueeManager final : public DataModel<MarqueeManager> {
public:
    /// Returns the repeating ones that are due now, and drops those whose time is over.
    std::vector<Marquee> ForeversNeed();
    /// Returns the due one that was shown longest ago. It counts as shown, and is not due again before PutBack.
    std::optional<Marquee> TakeDue();
    /// Takes one back that the page has shown, or still has when it is released.
    void PutBack(std::int64_t uid);

    void S2CNotifyMarquee_handler(const pb::S2CNotifyMarquee& data);
    /// Removes a marquee. One that is scrolling still finishes.
    void S2CNotifyRemoveMarquee_handler(const pb::S2CNotifyRemoveMarquee& data);

private:
    void onUpdate();
    void Remove(std::int64_t uid);

    /// The repeating ones that wait, and those that are out with the page.
    std::vector<Marquee> forevers_;
    std::map<std::int64_t, Marquee> taken_;
    bool ticking_ = false;
    Scope scope_;
};

} // namespace game
