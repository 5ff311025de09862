/*
 * Keeps the announcements that repeat and hands them to the page one at a time, while those shown
 * once go straight on in an event. A repeating one waits in forevers_, and TakeDue moves it to
 * taken_ until PutBack, so it cannot be chosen again while it scrolls. The first push starts a
 * timer, which asks ForeversNeed whether one is due and wakes the page.
 */
#include "player/model/MarqueeManager.h"

#include "common/model/Screens.h"
#include "framework/util/TimeTexts.h"

namespace game {
namespace {

constexpr std::int64_t kLeastMarqueeGap = 5000;

/// Whether it may be shown now. When its last turn is over, this begins the next one.
bool BecomesDue(Marquee& marquee, std::int64_t now) {
    if (now < marquee.StartTime) return false;
    // Within a turn the gap is five seconds plus MiniSlice: with a MiniSlice of 10000, one shown
    // at 100000 is due again at 115000, if CurTurnCount is still below MiniCount. A new one has a
    // LastTurnStartTime of 0 and skips this test.
    if (marquee.LastTurnStartTime != 0 && now - marquee.LastTurnStartTime < marquee.Slice)
        return now - kLeastMarqueeGap - marquee.LastViewTime >= marquee.MiniSlice &&
               marquee.CurTurnCount < marquee.MiniCount;
    // LastTurnStartTime is left alone, since TakeDue sets it at the first showing of the turn.
    // Until then each call comes this way again and the answer stays true.
    marquee.CurTurnCount = 0;
    marquee.LastViewTime = 0;
    return true;
}

} // namespace

std::optional<Marquee> Marquee::ValueOf(const pb::MsgMarqueeInfo& info) {
    Marquee marquee{.Uid = info.uid(),
                    .Type = info.type(),
                    .Content = info.content(),
                    .Params = {info.params().begin(), info.params().end()}};
    if (marquee.Type != pb::MARZE_FOREVER) return marquee;

    // A missing parameter fails like one that does not parse, and the type of the field decides
    // how the text is read.
    const auto read = [&]<class Number>(int index, Number& field) {
        const auto number = index < info.params_size() ? ParseNumber<Number>(info.params(index)) : std::nullopt;
        field = number.value_or(0);
        return number.has_value();
    };
    if (!read(0, marquee.Slice) || !read(1, marquee.StartTime) || !read(2, marquee.EndTime) ||
        !read(3, marquee.MiniSlice) || !read(4, marquee.MiniCount))
        return {};
    marquee.LastViewTime = MiscUtil::CurrentTimestap();
    return marquee;
}

std::vector<Marquee> MarqueeManager::ForeversNeed() {
    const auto now = MiscUtil::CurrentTimestap();
    std::erase_if(forevers_, [&](const Marquee& marquee) { return marquee.EndTime < now; });
    std::vector<Marquee> due;
    for (auto marquee = forevers_.rbegin(); marquee != forevers_.rend(); ++marquee)
        if (BecomesDue(*marquee, now)) due.push_back(*marquee);
    return due;
}

std::optional<Marquee> MarqueeManager::TakeDue() {
    const auto due = ForeversNeed();
    if (due.empty()) return {};
    // One that begins a turn has a LastViewTime of 0, so it goes before those already shown in
    // their turn.
    Marquee marquee = *std::ranges::min_element(due, {}, &Marquee::LastViewTime);
    marquee.LastViewTime = MiscUtil::CurrentTimestap();
    if (marquee.CurTurnCount++ == 0) marquee.LastTurnStartTime = marquee.LastViewTime;
    // ForeversNeed gave copies, so the waiting original must go before the changed copy is stored
    // as taken.
    Remove(marquee.Uid);
    return taken_[marquee.Uid] = marquee;
}

void MarqueeManager::PutBack(std::int64_t uid) {
    // If Remove erased it while it was out, extract finds nothing and the announcement does not
    // come back.
    if (auto taken = taken_.extract(uid)) forevers_.push_back(std::move(taken.mapped()));
}

void MarqueeManager::S2CNotifyMarquee_handler(const pb::S2CNotifyMarquee& data) {
    // The flag lets only the first push start the timer.
    if (!std::exchange(ticking_, true)) scope_.Every(1, [this] { onUpdate(); });

    std::vector<Marquee> once;
    for (const auto& info : data.marquees()) {
        auto marquee = Marquee::ValueOf(info);
        if (!marquee) {
            log::Error("the repeating announcement {} lacks its five numbers", info.uid());
        } else if (marquee->Type == pb::MARZE_FOREVER) {
            // The server sends them all again after a reconnect.
            Remove(marquee->Uid);
            forevers_.push_back(std::move(*marquee));
        } else {
            once.push_back(std::move(*marquee));
        }
    }
    if (once.empty()) return;
    screens::openMarquee();
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MARQUEE_ADD_EVENT, once);
}

void MarqueeManager::S2CNotifyRemoveMarquee_handler(const pb::S2CNotifyRemoveMarquee& data) { Remove(data.uid()); }

void MarqueeManager::onUpdate() {
    if (ForeversNeed().empty()) return;
    screens::openMarquee();
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MARQUEE_UPDATE_EVENT);
}

void MarqueeManager::Remove(std::int64_t uid) {
    std::erase_if(forevers_, [&](const Marquee& marquee) { return marquee.Uid == uid; });
    taken_.erase(uid);
}

} // namespace game
