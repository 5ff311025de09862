/*
 * Joins the marquee dispatcher through a static object and routes both pushes to MarqueeManager,
 * which holds the state and does the work.
 */
#include "player/model/MarqueeRequestDispatcher.h"

#include "framework/base/AtStart.h"
#include "player/model/MarqueeManager.h"

namespace game {
namespace {

const AtStart kJoinMarquee([] { MarqueeRequestDispatcher::Join(DispatcherOrder::Marquee); });

} // namespace

void MarqueeRequestDispatcher::Regist() {
    Push<pb::S2CNotifyMarquee>(&MarqueeManager::S2CNotifyMarquee_handler);
    Push<pb::S2CNotifyRemoveMarquee>(&MarqueeManager::S2CNotifyRemoveMarquee_handler);
}

} // namespace game
