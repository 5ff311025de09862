/*
 * Receives the messages that let a player in or turn him out, and sends the log-in and the
 * creation of a player. Regist ties messages to the handlers above it, which keep no state but
 * steer LoginDataManager. A log-in that succeeds passes through RecevInitStart, the pushed records
 * and RecevInitOver. EnterGame() tells the handlers whether it is a first log-in or a reconnect.
 */
#include "net/login/LoginDataDispatcher.h"

#include "framework/base/DataModel.h"
#include "framework/base/Prompts.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/device/DevUtil.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "proto/login.pb.h"
#include "proto/system.pb.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

using LocalizationManager::GetLocalString;

void LogOut() { QXBridge::Instance().LogOut(); }

// The server is left first, which also takes the wait mask down before the box appears. The
// log-out is handed to the box, so it doesn't happen before the player has answered.
void SayAndLogOut(std::string_view key) {
    LoginDataManager::Instance().LeaveServer();
    prompts::messageBox(GetLocalString(key), LogOut, {});
}

void OnS2CNotifyLoginTooFrequently() { SayAndLogOut("LOGIN_TOO_FREQUENTLY"); }

// The range test needs the refusals to be consecutive: in the table of Regist they run from 1 to
// 5, and 6 has been dealt with before. So result 3, SERVER_NOT_OPEN, ends the attempt, while a
// result outside the range changes nothing here.
void RecevUserLogin(const pb::ResUserLogin& response) {
    if (response.result() == pb::ResUserLogin::LOGIN_TOO_FREQUENTLY) return OnS2CNotifyLoginTooFrequently();
    // A full server tells the place in its queue next.
    if (response.result() < pb::ResUserLogin::LOGIN_TIME_OUT || response.result() > pb::ResUserLogin::PLAYER_IS_FORBID)
        return;
    auto& login = LoginDataManager::Instance();
    // Who had only lost the connection is still in the game, and needs a way out of it.
    login.EnterGame() ? login.GiveUp() : login.LeaveServer();
}

void RecevInitStart() {
    auto& login = LoginDataManager::Instance();
    // An earlier log-in may have broken off in the middle, and left the data of another account.
    if (!login.EnterGame()) DataModelManager::Clear();
    // This puts the watch back if the heart-beat had ended it while the player was queueing. It
    // also makes MayAsk() false until the records are complete.
    login.WatchLogin();
}

// The connection is given up before the event goes out, so its listeners find the session already
// ended.
void RecevRepeatUserLogin() {
    LoginDataManager::Instance().LeaveServer();
    EventManagerEx::Instance().PostNotification(SharedEventMsg::LOGIN_REPEAT);
}

void RecevInitOver() {
    auto& login = LoginDataManager::Instance();
    login.EndLogin(); // first, so that a feature that fails below doesn't leave the wait mask up
    if (loginPorts::fightGoesOn())
        EventManagerEx::Instance().PostNotification(SharedEventMsg::Mgr_SOCKET_RECONECT_SUCCESS_IN_BATTLE);
    loginPorts::requestCardPools();
    // A reconnect ends here: the player stays in the scene where he was, and the steps below
    // belong to the first log-in.
    if (login.EnterGame()) return EventManager::Instance().PostNotification(kReconnected);

    // Set any earlier, this would make a first log-in look like a reconnect to the test above.
    login.SetEnterGame(true);
    loginPorts::cacheTeamCards();
    // A tutorial that begins with a fight is already loading its own scene, so the city must not
    // be loaded as well.
    if (!loginPorts::beginTutorialFight()) loginPorts::loadMainCity();
}

// On the log-in page a toast is enough and the log-out follows at once. In the game a box holds
// the log-out back until it is answered.
void NotifyClientDataException() {
    constexpr std::string_view kReason = "UI_Player_Data_Error";
    auto& login = LoginDataManager::Instance();
    // The way from the game to the log-in scene would take a toast with it.
    if (login.EnterGame()) return SayAndLogOut(kReason);
    login.LeaveServer();
    prompts::toast(GetLocalString(kReason));
    LogOut();
}

void NotifyServerClose() { SayAndLogOut("UI_SERVER_CLOSE"); }

} // namespace

void LoginDataDispatcher::Regist() {
    // RecevUserLogin sorts the refusals itself, so it has to get the answer whatever its result
    // is.
    AnyAnswer<pb::ResUserLogin>(&RecevUserLogin, {{1, "LOGIN_TIME_OUT"},
                                                  {2, "LOGIN_ERROR"},
                                                  {3, "SERVER_NOT_OPEN"},
                                                  {4, "SERVER_KEY_ERROR"},
                                                  {5, "PLAYER_IS_FORBID"},
                                                  {6, "LOGIN_TOO_FREQUENTLY"}});
    Push<pb::S2CNotifyLoginTooFrequently>(&OnS2CNotifyLoginTooFrequently);
    Push<pb::S2CNotifyUserLoginRepeat>(&RecevRepeatUserLogin);
    Push<pb::S2CNotifyInitStart>(&RecevInitStart);
    Push<pb::S2CNotifyInitOver>(&RecevInitOver);
    Push<pb::S2CNotifyClientDataException>(&NotifyClientDataException);
    Push<pb::S2CNotifyCreatePlayer>([] {});
    Push<pb::S2CNotifyServerClose>(&NotifyServerClose);
    Answer<pb::ResPlayerCreate>([] { QXBridge::Instance().SaveCharactor(); });
    // The beat is passed on as a signal, which LoginDataManager listens to once its heart-beat has
    // started.
    Push<pb::S2CNotifyHeatBeat>([this](const pb::S2CNotifyHeatBeat& beat) { OnCNotifyHeatBeat(beat); });
}

void LoginDataDispatcher::SendUserLogin(std::int64_t userID, std::int64_t loginTime, const std::string& serverKey,
                                        int serverId, bool reconnectFlag) {
    const auto& platform = QXBridge::Instance();
    // Without a platform user the account is empty. The message then carries an empty open_id, but
    // "unknown" as qxuid.
    const auto account = platform.User() ? platform.User()->accountId : "";
    Send<pb::ReqUserLogin>([&](auto& m) {
        m.set_user_id(userID);
        m.set_time(loginTime);
        m.set_key(serverKey);
        m.set_reconn(reconnectFlag);
        m.set_channel(platform.ChannelCode());
        m.set_open_id(account);
        m.set_server_id(serverId);
        m.set_dev_id(DevUtil::DeviceId());
        m.set_model(DevUtil::SystemModel());
        m.set_params("");
        m.set_qxuid(account.empty() ? "unknown" : account);
    });
}

void LoginDataDispatcher::SendPlayerCreate(const std::string& name) {
    Send<pb::ReqPlayerCreate>([&](auto& m) { m.set_name(name); });
}

} // namespace game
