/*
 * Connects game sockets to players: it checks a log-in, loads or creates the player, fills the
 * client with his records, then runs the matching handler for a later request. Handlers change the
 * player and queue pushes in his outbox, and Deliver empties that outbox around the response. A
 * session counts as logged in once its player pointer is set; until then Handle and Flush pass it
 * by. Run works as a transaction that restores the player when a handler refuses or throws.
 */
#include "server/Realm.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "proto/activities.pb.h"
#include "proto/groups.pb.h"
#include "proto/system.pb.h"
#include "proto/talents.pb.h"
#include "server/Handler.h"
#include "server/services/Fights.h"
#include "server/services/People.h"

namespace server {
namespace {

/// The result of a request whose handler has failed. No message has a name for it.
constexpr int kHandlerFailed = -1;

/// The client's models need these before the others, in this order.
constexpr std::uint32_t kFirstPushes[] = {
    pb::S2CNotifyPlayerInit::ID, pb::S2CNotifyModelInit::ID, pb::S2CNotifyTalentInit::ID, pb::S2CNotifyActivityInit::ID,
    pb::S2CNotifyItemInit::ID,   pb::S2CNotifyCardInit::ID,  pb::S2CNotifyRoleInit::ID,   pb::S2CNotifyGroupInit::ID};

// Sorts by place in kFirstPushes, then by id. A push that isn't listed gets the end of the array
// as its place, so it follows all listed ones.
std::vector<const Message*> InLogInOrder(std::vector<const Message*> pushes) {
    std::ranges::sort(pushes, {}, [](const Message* push) {
        const auto id = messages::IdOf(*push->GetDescriptor());
        return std::pair(std::ranges::find(kFirstPushes, id), id);
    });
    return pushes;
}

pb::ResUserLogin::Result CheckKey(const std::optional<Account>& account, const pb::ReqUserLogin& request) {
    if (!account || account->openId != request.open_id()) return pb::ResUserLogin::LOGIN_ERROR;
    if (account->loginTime != request.time()) return pb::ResUserLogin::LOGIN_TIME_OUT;
    const bool admitted =
        !account->serverKey.empty() && account->serverKey == request.key() && account->serverId == request.server_id();
    return admitted ? pb::ResUserLogin::SUCCESS : pb::ResUserLogin::SERVER_KEY_ERROR;
}

void TakeSteps(const std::vector<Rules::Step>& steps, Player& player) {
    for (const auto step : steps) step(player);
}

/// Runs before a client gets all data.
void PrepareLogIn(Player& player) {
    if (!IsFighting(player)) TakeSteps(Rules::All().watch, player);
    const auto lastDay = std::exchange(player.Counter("day"), StartOfDay());
    // A player who has never logged in has 0 as his last day, so he skips the daily reset but
    // still gets the PLAYER_LOGIN deed below. A second log-in on the same day gets neither.
    if (lastDay != 0 && lastDay != StartOfDay()) TakeSteps(Rules::All().newDay, player);
    TakeSteps(Rules::All().logIn, player);
    if (lastDay != StartOfDay()) Report(player, pb::PLAYER_LOGIN);
    Profile(player).set_server_time(Now());
    player.outbox = {};
}

// The outbox is taken whole before anything is sent, which also sets paid back to empty for the
// next request.
void Deliver(Session& session, const Message* response) {
    const auto outbox = std::exchange(session.player->outbox, {});
    for (const auto& push : outbox.before) session.Send(*push);
    if (response) session.Send(*response);
    for (const auto& push : outbox.after) session.Send(*push);
}

// Clearing first keeps a half-filled response from reaching the client. A response without a
// result field goes out empty.
void SetResult(Message& response, int code) {
    response.Clear();
    if (const auto* field = response.GetDescriptor()->FindFieldByName("result"))
        response.GetReflection()->SetInt32(&response, field, code);
}

} // namespace

Realm::Realm(GameHost& host, const Accounts& accounts, std::filesystem::path folder)
    : host_(host), accounts_(accounts), folder_(std::move(folder)) {
    host.On<pb::ReqUserLogin>([this](Session& session, const auto& request) { LogIn(session, request); });
    host.On<pb::C2SNotifyHeatBeat>([](Session& session, const auto&) {
        pb::S2CNotifyHeatBeat beat;
        beat.set_cur_time(Now());
        session.Send(beat);
    });
    host.Otherwise([this](Session& session, const Message& request) { Handle(session, request); });
}

Player& Realm::PlayerOf(const std::string& account) {
    LoadTables();
    // Sessions keep pointers to these players, which std::map leaves in place when others are
    // added.
    if (const auto found = players_.find(account); found != players_.end()) return found->second;
    const auto saved = Load(account);
    // Copying into the map leaves the outbox behind, so pushes from the steps of Create are not
    // sent.
    return players_.emplace(account, saved ? *saved : Create(account)).first->second;
}

void Realm::Flush() {
    host_.ForEach([this](Session& session) {
        if (!session.player) return;
        const auto flush = [&] {
            // What waits goes out first, because FillClient empties the outbox without sending it.
            Deliver(session, nullptr);
            if (IsFighting(*session.player)) return;
            TakeSteps(Rules::All().watch, *session.player);
            Deliver(session, nullptr);
            // PrepareLogIn stores the current day, so this holds once after midnight. During a
            // fight the return above puts it off until the fight ends.
            if (session.player->Counter("day") != StartOfDay()) FillClient(session);
        };
        if (!engine::Fenced("a server step without a request", flush)) session.Close();
    });
}

void Realm::LogIn(Session& session, const pb::ReqUserLogin& request) {
    pb::ResUserLogin response;
    response.set_result(CheckKey(accounts_.Find(request.user_id()), request));
    session.Send(response);
    if (response.result() != pb::ResUserLogin::SUCCESS) return;

    auto& player = PlayerOf(request.open_id());
    session.player = &player;
    // Two sessions on one player would share an outbox, and whichever delivered first would take
    // the other's pushes.
    host_.ForEach([&](Session& other) {
        if (&other == &session || other.player != &player) return;
        other.Send(pb::S2CNotifyUserLoginRepeat());
        other.Close();
    });

    if (!engine::Fenced("the server's part of a log-in", [&] { FillClient(session); })) session.Close();
}

void Realm::FillClient(Session& session) {
    auto& player = *session.player;
    PrepareLogIn(player);
    // Saved before the first send, so a new day's changes are kept even if the connection breaks
    // while the records go out.
    Save(player);
    session.Send(pb::S2CNotifyInitStart());
    for (const auto* push : InLogInOrder(player.LogInPushes())) session.Send(*push);
    session.Send(FightState(player));
    session.Send(pb::S2CNotifyInitOver());
}

void Realm::Handle(Session& session, const Message& request) {
    if (!session.player) return;
    // Sends what was queued outside of a request. Without this, a refusal in Run would throw it
    // away together with the handler's own pushes.
    Deliver(session, nullptr);
    const auto* type = messages::ResponseTo(*request.GetDescriptor());
    const auto response = type ? messages::Make(*type) : nullptr;
    const int code = Run(*session.player, request, response.get());
    if (code != 0 && response) SetResult(*response, code);
    Deliver(session, response.get());
}

int Realm::Run(Player& player, const Message& request, Message* response) {
    const auto id = messages::IdOf(*request.GetDescriptor());
    if (const auto refusal = refusals_.extract(id)) return refusal.mapped();
    if (const int refusal = judge_ ? judge_(request) : 0) return refusal;
    const auto handler = Rules::All().handlers.find(id);
    // A request without a handler is answered as a success with an empty response.
    if (handler == Rules::All().handlers.end()) return 0;

    const Player before = player;
    int code = kHandlerFailed;
    try {
        handler->second(player, request, response);
        // Inside the try, so that a save that throws undoes the handler's changes too.
        Save(player);
        return 0;
    } catch (const Refusal& refusal) {
        code = refusal.code;
    } catch (const std::exception& error) {
        log::Write(log::Level::Error,
                   fmt::format("the server fails at {}: {}", request.GetDescriptor()->name(), error.what()));
    }
    player = before;
    // Assignment leaves the outbox alone, so it needs clearing by itself.
    player.outbox = {};
    return code;
}

Player Realm::Create(const std::string& account) const {
    Player player;
    auto& profile = Profile(player);
    profile.set_player_id(UserIdOf(account));
    profile.set_nick_name(IsNameTaken(account) ? account + " 2" : account);
    profile.set_level(1);
    profile.set_create_time(Now());
    // The map is sorted by When, so the Early steps of all features run before the first Normal
    // one.
    for (const auto& [when, steps] : Rules::All().newcomer) TakeSteps(steps, player);
    if (account == kVeteran)
        for (const auto& [when, steps] : Rules::All().veteran) TakeSteps(steps, player);
    if (change_) change_(player);
    return player;
}

std::optional<Player> Realm::Load(const std::string& account) const {
    if (folder_.empty() || !files::Exists(FileOf(account))) return {};
    try {
        return Player::Load(files::Read(FileOf(account)));
    } catch (const std::exception& error) {
        // Moving the file aside keeps its content, since the next Save would write to the same
        // path. 1234.json becomes 1234.damaged.
        const auto damaged = FileOf(account).replace_extension(".damaged");
        std::filesystem::rename(FileOf(account), damaged);
        log::Write(log::Level::Error, fmt::format("{}: {}; the account begins anew", damaged.string(), error.what()));
        return {};
    }
}

void Realm::Save(const Player& player) const {
    if (folder_.empty()) return;
    // The account is found by the player's address, so a copy or a player still in the making is
    // not written.
    for (const auto& [account, known] : players_)
        if (&known == &player) files::Write(FileOf(account), player.Save());
}

std::filesystem::path Realm::FileOf(const std::string& account) const {
    // By number, since a name may hold anything.
    return folder_ / fmt::format("{}.json", UserIdOf(account));
}

} // namespace server
