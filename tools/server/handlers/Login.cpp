/*
 * Logs a player in on the game socket and answers heartbeats. The request is checked against what
 * the web log-in left in the account; then the session gets its player, other sessions of that
 * player are closed, and the player's records go out between a start and an end message. Players
 * stay in the handler's map, so a later log-in finds the same one again.
 */
#include <map>

#include "proto/login.pb.h"
#include "proto/player.pb.h"
#include "proto/system.pb.h"
#include "server/handlers/Handlers.h"

namespace server {
namespace {

class Login {
public:
    Login(GameHost& host, const Accounts& accounts, const Player& newcomer)
        : host_(host), accounts_(accounts), newcomer_(newcomer) {}

    void operator()(Session& session, const pb::ReqUserLogin& request) {
        pb::ResUserLogin response;
        response.set_result(Check(request));
        session.Send(response);
        if (response.result() != pb::ResUserLogin::SUCCESS) return;

        session.player = PlayerOf(request);
        host_.ForEach([&](Session& other) {
            // Sessions share one Player object per server and user, so comparing pointers finds
            // the same player logged in twice.
            if (&other == &session || other.player != session.player) return;
            other.Send(pb::S2CNotifyUserLoginRepeat());
            other.Close();
        });

        // Set in the player's own record, and before the loop, because the loop sends that record.
        session.player->Get<pb::S2CNotifyPlayerInit>().set_server_time(Now());
        session.Send(pb::S2CNotifyInitStart());
        for (const auto& push : session.player->Pushes()) session.Send(*push);
        session.Send(pb::S2CNotifyInitOver());
    }

private:
    pb::ResUserLogin::Result Check(const pb::ReqUserLogin& request) const {
        const auto account = accounts_.Find(request.user_id());
        if (!account || account->openId != request.open_id()) return pb::ResUserLogin::LOGIN_ERROR;
        if (account->loginTime != request.time()) return pb::ResUserLogin::LOGIN_TIME_OUT;
        // An account that holds no server key is refused first, or a request with an empty key
        // would match it.
        const bool admitted = !account->serverKey.empty() && account->serverKey == request.key() &&
                              account->serverId == request.server_id();
        return admitted ? pb::ResUserLogin::SUCCESS : pb::ResUserLogin::SERVER_KEY_ERROR;
    }

    std::shared_ptr<Player> PlayerOf(const pb::ReqUserLogin& request) {
        // A reference to the map's slot, which is null for a new pair of server and user.
        // Assigning to it below is what stores the player.
        auto& player = players_[{request.server_id(), request.user_id()}];
        if (player) return player;
        player = std::make_shared<Player>(newcomer_);
        auto& profile = player->Get<pb::S2CNotifyPlayerInit>();
        profile.set_player_id(request.user_id());
        profile.set_nick_name(request.open_id());
        profile.set_create_time(Now());
        return player;
    }

    GameHost& host_;
    const Accounts& accounts_;
    const Player& newcomer_;
    /// By server and user.
    std::map<std::pair<int, std::int64_t>, std::shared_ptr<Player>> players_;
};

} // namespace

void HandleLogin(GameHost& host, const Accounts& accounts, const Player& newcomer) {
    // Behind a shared pointer, so that copies of the handler still use one map of players.
    host.On<pb::ReqUserLogin>([login = std::make_shared<Login>(host, accounts, newcomer)](
                                  Session& session, const auto& request) { (*login)(session, request); });
}

void HandleHeartBeat(GameHost& host) {
    host.On<pb::C2SNotifyHeatBeat>([](Session& session, const auto&) {
        pb::S2CNotifyHeatBeat beat;
        beat.set_cur_time(Now());
        session.Send(beat);
    });
}

} // namespace server
