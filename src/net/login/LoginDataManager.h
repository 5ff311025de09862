#pragma once
#include <optional>

#include "framework/base/MonoSingleton.h"
#include "net/HeatBeatThread.h"
#include "net/NetworkManager.h"
#include "net/http/LoginService.h"

namespace game {

/// Posted on the bus of the scene when the client has left the game server for good.
inline constexpr std::string_view kServerLeft = "SERVER_LEFT";

/// Takes the player from an account of the platform to the game server, and keeps what it takes to log in there again.
/// The log-in page calls SendHttpLoginServer and, when a server is chosen, SendHttpGameServer; the rest follows by
/// itself. Whatever fails on the way drops the wait mask.
///
/// This class alone decides whether there may be a connection: from SendHttpGameServer until LeaveServer. In between, a
/// lost connection is got back.
class LoginDataManager final : public GlobalMonoSingleton<LoginDataManager> {
public:
    /// Returns the existing instance, or null. It never makes one.
    static Ref<LoginDataManager> CacheInstance() { return FindActive<LoginDataManager>(); }

    /// Asks for the server list. When it has come, a server is chosen and LoginSuccesseRefreshUI is posted.
    void SendHttpLoginServer(const std::string& openid, const std::string& token);
    /// All servers of the list, in the order in which the log-in page shows them.
    const std::vector<ServerData>& allServerData() const { return login_.servers; }
    /// Returns null when no server has this id.
    const ServerData* CurServerData(int serverid) const;
    /// The server that the player will enter. It is empty before the first list has come.
    const std::optional<ServerData>& CurSelectServerData() const { return selected_; }
    /// A choice that is made in the game, in the queue after a lost connection, also outlasts the next list.
    void SetCurSelectServerData(ServerData server);

    /// Asks for the address of that server, and connects. The mask stays up until the first data are there.
    void SendHttpGameServer();
    const std::optional<GameToken>& HttpLoginToken() const { return gameToken_; }
    /// Logs in. Called on each new connection.
    void SendUserLogin(bool reconnectFlag);
    /// Raises the wait mask, and gives the connection up if no byte arrives for too long. The heart-beat takes over
    /// when it is started.
    void WatchLogin();
    /// Ends the log-in or the session: the request for an address, the connection, all attempts to get it back, and the
    /// wait mask. Called by whoever turns the player away or sends him back. Does nothing when nothing is under way.
    void LeaveServer();
    /// Leaves the server and tells the player that it can't be reached. From the game, that leads to the log-in scene.
    void GiveUp();

    /// True from the first complete log-in until the login scene has loaded again.
    bool EnterGame() const { return enterGame_; }
    void SetEnterGame(bool entered) { enterGame_ = entered; }
    /// Whether a new connection is bringing the records of the player. It ends with kReconnected.
    bool Reconnecting() const { return enterGame_ && loggingIn_; }
    /// Whether the server has let the player in, and answers. It hangs up on whoever asks before. So a timer that asks
    /// by itself asks here first. Taps need not: the wait mask keeps them away.
    bool MayAsk() const { return !loggingIn_ && NetworkManager::Instance().Connected(); }
    /// Runs an action that reports something to the server: at once if it may be asked, else when it has let the player
    /// in again. For what he would have to do again if the report were lost. Leaving the server drops it.
    void WhenLetIn(Action report);

    /// Called when the server has taken the player in, or into its queue.
    void StartHeatBeatThread();
    /// Called when all records of the player have come.
    void EndLogin();
    void StopHeatBeatThread();

private:
    void OnPause(bool isPause) override;

    void OnServerList(const HttpRequest& request);
    void OnGameServer(const HttpRequest& request);
    /// Ends the request before this one, and returns the callback for the new one.
    HttpRequest::Callback Only(void (LoginDataManager::*onReply)(const HttpRequest&));

    void EndWatch();

    HttpLoginData login_;
    std::optional<ServerData> selected_;
    /// The id of the server that was chosen in the game, until the next list has come; otherwise 0.
    int chosenInGame_ = 0;
    std::optional<GameToken> gameToken_;
    std::shared_ptr<HttpRequest> request_;
    bool enterGame_ = false, loggingIn_ = false;
    std::vector<Action> reports_;

    std::optional<HeatBeatThread> thread_;
    bool beating_ = false;
    /// Runs until the heart-beat begins. Nothing else would notice a server that has fallen silent.
    Timer watch_;
    /// Counts the log-ins until a heart-beat is answered. A server that takes each connection only to drop it would get
    /// log-ins without end otherwise, since every new connection ends a series of attempts.
    int unprovenLogins_ = 0;
};

} // namespace game
