#pragma once
#include <optional>

#include "framework/base/MonoSingleton.h"
#include "net/HeatBeatThread.h"
#include "net/http/LoginService.h"

namespace game {

/// Takes the player from an account of the platform to the game server, and keeps what it takes to log in there again.
/// The log-in page calls SendHttpLoginServer and, when a server is chosen, SendHttpGameServer; the rest follows by
/// itself. Whatever fails on the way drops the wait mask and tells the player.
class LoginDataManager final : public GlobalMonoSingleton<LoginDataManager> {
public:
    /// The one that is there, without making one.
    static Ref<LoginDataManager> CacheInstance() { return FindActive<LoginDataManager>(); }

    /// Asks for the server list. When it has come, a server is chosen and LoginSuccesseRefreshUI is posted.
    void SendHttpLoginServer(const std::string& openid, const std::string& token);
    /// In the order in which they are shown.
    const std::vector<ServerData>& allServerData() const { return login_.servers; }
    /// Null when there is none with this id.
    const ServerData* CurServerData(int serverid) const;
    /// The server that the player will enter; none before the first list.
    const std::optional<ServerData>& CurSelectServerData() const { return selected_; }
    void SetCurSelectServerData(ServerData server) { selected_ = std::move(server); }

    /// Asks for the address of that server, and connects. The mask stays up until the first data are there.
    void SendHttpGameServer();
    const std::optional<GameToken>& HttpLoginToken() const { return gameToken_; }
    /// On each new connection.
    void SendUserLogin(bool reconnectFlag);
    /// Gives the connection up if the server falls silent or takes too long before the heart-beat is started.
    void WatchLogin();
    /// The server has said no, so nothing more is waited for.
    void OnTurnedAway();

    /// From the first complete log-in until the login scene has loaded again.
    bool EnterGame() const { return enterGame_; }
    void SetEnterGame(bool entered) { enterGame_ = entered; }

    /// The server has taken the player in, or into its queue.
    void StartHeatBeatThread();
    void StopHeatBeatThread();

private:
    void OnPause(bool isPause) override;

    void OnServerList(const HttpRequest& request);
    void OnGameServer(const HttpRequest& request);
    /// A callback for the one request that is wanted from now on.
    HttpRequest::Callback Only(void (LoginDataManager::*onReply)(const HttpRequest&));

    void EndWatch();
    void GiveUp();

    HttpLoginData login_;
    std::optional<ServerData> selected_;
    std::optional<GameToken> gameToken_;
    std::shared_ptr<HttpRequest> request_;
    bool enterGame_ = false;

    std::optional<HeatBeatThread> thread_;
    bool beating_ = false;
    /// Until the heart-beat begins, nothing else would notice a server that has fallen silent.
    Timer watch_;
    /// Nor one that takes each connection only to drop it, since every new connection ends a series of attempts. So
    /// log-ins are counted until a heart-beat is answered.
    int unprovenLogins_ = 0;
};

} // namespace game
