/*
 * Routes the history pushes: unit changes to HandBookManager, item additions to HistoryManager.
 */
#include "card_detail/model/HistoryRequestDispatcher.h"

#include "card_detail/model/HandBookManager.h"
#include "framework/base/AtStart.h"
#include "guild/model/HistoryManager.h"

namespace game {
namespace {
const AtStart kJoinHistory([] { HistoryRequestDispatcher::Join(DispatcherOrder::History); });
} // namespace

void HistoryRequestDispatcher::Regist() {
    // The full history concerns both managers, so a lambda passes the same message to each, where
    // the other pushes name a single handler.
    Push<pb::S2CNotifyHistoryInfo>([](const auto& m) {
        HandBookManager::Instance().InitHistoryInfo(m);
        HistoryManager::Instance().NotifyHistoryInfo(m);
    });
    Push<pb::S2CNotifyHistoryUnitGiftCountChange>(&HandBookManager::OnHistoryCardGiftCountChange);
    Push<pb::S2CNotifyHistoryUnitAdd>(&HandBookManager::OnHistoryUnitAdd);
    Push<pb::S2CNotifyHistoryItemAdd>(&HistoryManager::NotifyHistoryItemAdd);
}

} // namespace game
