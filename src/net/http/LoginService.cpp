/*
 * Sends form posts to the log-in service and turns the replies into records. The Request functions
 * write their arguments into a form, and Post hands it to HttpRequestManager with the caller's
 * callback. The caller then passes the finished request to Read, whose parsing ends in the
 * from_json overload of the wanted record.
 */
#include "net/http/LoginService.h"

#include "engine/base/Json.h"
#include "net/http/NetWorkConfig.h"

namespace game {
namespace {

// The code is read first because it decides whether data are demanded. With 200, at() throws if
// the member is missing, so a success without data yields no record. With 403, say, data keeps its
// defaults, and the caller still gets code and msg.
template <class Reply>
void ReadCodeAndData(const Json& json, Reply& reply) {
    const JsonMembers members(json);
    members.Take("code", reply.code).Take("msg", reply.msg);
    // What a refusal has in that place doesn't matter.
    if (reply.code == LoginService::kSuccess) json.at("data").get_to(reply.data);
}

} // namespace

void from_json(const Json& json, ServerData& server) {
    JsonMembers(json)
        .Take("serverId", server.serverId)
        .Take("serverName", server.serverName)
        .Take("serverStatus", server.serverStatus)
        .Take("newServer", server.newServer);
}

void from_json(const Json& json, HttpLoginData& data) {
    JsonMembers(json)
        .Take("servers", data.servers)
        .Take("loginTime", data.loginTime)
        .Take("lastLoginServerId", data.lastLoginServerId)
        .Take("recommend", data.recommend)
        .Take("userId", data.userId)
        .Take("key", data.key);
}

void from_json(const Json& json, HttpGameData& data) {
    JsonMembers(json)
        .Take("lastLongTime", data.lastLongTime)
        .Take("port", data.port)
        .Take("ip", data.ip)
        .Take("serverKey", data.serverKey)
        .Take("userId", data.userId);
}

void from_json(const Json& json, GameToken& token) { ReadCodeAndData(json, token); }

// This reply names its text "message" instead of "msg" and has no data, so ReadCodeAndData doesn't
// fit it.
void from_json(const Json& json, GiftCodeToken& token) {
    JsonMembers(json).Take("code", token.code).Take("message", token.message);
}

void from_json(const Json& json, VersionData& data) {
    JsonMembers(json).Take("version", data.version).Take("url", data.url);
}

void from_json(const Json& json, NoticeItem& item) {
    JsonMembers(json).Take("title", item.title).Take("time", item.time).Take("content", item.content);
}

void from_json(const Json& json, NoticeData& data) {
    JsonMembers(json).Take("banners", data.banners).Take("items", data.items);
}

namespace LoginService {
namespace {

// Nothing is put between port and path, so a path has to begin with a slash: 7070 and
// "/player/host" give the host followed by ":7070/player/host".
std::string Address(std::string_view path) {
    return fmt::format("{}:{}{}", NetWorkConfig::HostServer(), NetWorkConfig::HostPort(), path);
}

Call Post(std::string address, std::string form, Callback callBack) {
    return HttpRequestManager::Instance().Request(std::move(address), std::move(form), false, std::move(callBack));
}

} // namespace

// The parser looks for the overload in the namespace of the record. Token belongs to LoginService,
// so this one can't stand with the others above.
void from_json(const Json& json, Token& token) { ReadCodeAndData(json, token); }

// The two texts are encoded because an & or = inside them would split the form into other fields.
// Numbers can't contain either.
Call RequestServerList(int channelId, const std::string& openId, const std::string& token, Callback callBack) {
    return Post(Address("/player/serverlist"),
                fmt::format("channelId={}&version={}&openId={}&token={}", channelId, NetWorkConfig::HostVersion(),
                            FormEncoded(openId), FormEncoded(token)),
                std::move(callBack));
}

Call RequestHost(int serverId, std::int64_t userId, std::int64_t loginTime, const std::string& key, Callback callBack) {
    return Post(Address("/player/host"),
                fmt::format("serverId={}&userId={}&loginTime={}&key={}", serverId, userId, loginTime, FormEncoded(key)),
                std::move(callBack));
}

// This setting already holds port and path, so it must not go through Address.
Call RequestVersion(int channelId, Callback callBack) {
    return Post(NetWorkConfig::VersionUpdateServer(), fmt::format("channelId={}", channelId), std::move(callBack));
}

Call RequestAnnounce(int channelId, Callback callBack) {
    return Post(Address("/player/announce"), fmt::format("channelId={}", channelId), std::move(callBack));
}

Call RequestGiftCode(const std::string& giftCode, const std::string& signature, int areaId, std::int64_t roleId,
                     const std::string& accountId, int channelId, Callback callBack) {
    return Post(
        Address("/morvek/giftcode"),
        fmt::format("giftcode={}&signature={}&area_id={}&role_id={}&account_id={}&channelId={}", FormEncoded(giftCode),
                    FormEncoded(signature), areaId, roleId, FormEncoded(accountId), channelId),
        std::move(callBack));
}

// The text of a failed request isn't parsed. A refusal by the service is still a record, so where
// there is a code, the caller has to compare it with kSuccess.
template <class Record>
std::optional<Record> Read(const HttpRequest& request) {
    return request.CheckState() ? ReadJson<Record>(request.Text()) : std::nullopt;
}
// The body of Read is in this file alone, so other files can link only to the instances listed
// here. A new kind of reply needs its own line.
template std::optional<Token> Read(const HttpRequest&);
template std::optional<GameToken> Read(const HttpRequest&);
template std::optional<VersionData> Read(const HttpRequest&);
template std::optional<NoticeData> Read(const HttpRequest&);
template std::optional<GiftCodeToken> Read(const HttpRequest&);

} // namespace LoginService
} // namespace game
