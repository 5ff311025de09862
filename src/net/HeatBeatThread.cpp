#include "net/HeatBeatThread.h"

#include "framework/util/TimeTexts.h"
#include "net/NetworkManager.h"
#include "proto/system.pb.h"

namespace game {
namespace {

int ConnectionChanges() { return NetworkManager::Instance().Client().SocketClient().Changes(); }

} // namespace

HeatBeatThread::~HeatBeatThread() { SchedulerManager::Instance().RemoveTimer(timer_); }

void HeatBeatThread::Start() {
    if (timer_) return;
    timer_ = SchedulerManager::Instance().WaitTime(1, 1, -1, true, [this] { Run(); });
}

void HeatBeatThread::Run() {
    setServerTime(serverTime() + MiscUtil::MILLIS_PER_SECOND);
    if (stop_ || --timeCount_ >= 0) return;

    if (std::exchange(waitRecFlag_, false)) {
        Pause();
        return NetworkManager::Instance().Disconnect(true);
    }
    waitRecFlag_ = true;
    askedAt_ = ConnectionChanges();
    timeCount_ = TIME_COUNT;
    NetworkManager::Instance().Send(pb::C2SNotifyHeatBeat());
}

void HeatBeatThread::Resume() {
    stop_ = false;
    // A restart of the game ends all timers.
    if (timer_.Index()) Start();
    // An answer that was due on the old connection is not expected on a new one.
    if (askedAt_ != ConnectionChanges()) waitRecFlag_ = false;
}

void HeatBeatThread::RecevWearHeatBeatResult(const pb::S2CNotifyHeatBeat& data) {
    waitRecFlag_ = false;
    setServerTime(data.cur_time());
}

} // namespace game
