#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net/http/HttpRequest.h"

/// The log-in web service: what it is asked, and what it replies. The members of the records are named as in the JSON.
namespace game {

struct ServerData {
    int serverId = 0;
    std::string serverName;
    std::string serverStatus; ///< "SMOOTH", "FULL" or "MAINTENANCE"
    bool newServer = false;
};

struct HttpLoginData {
    std::vector<ServerData> servers;
    std::int64_t loginTime = 0;
    int lastLoginServerId = 0, recommend = 0; ///< 0 is none
    std::int64_t userId = 0;
    std::string key;
};

struct HttpGameData {
    std::int64_t lastLongTime = 0;
    int port = 0;
    std::string ip, serverKey, userId;
};

struct GameToken {
    std::int64_t code = 0;
    std::string msg; ///< the reason of a refusal, for the player
    HttpGameData data;
};

struct GiftCodeToken {
    int code = 0;
    std::string message;
};

struct VersionData {
    std::string version; ///< of the newest resources
    std::string url;     ///< of the newest package
};

struct NoticeItem {
    std::string title;
    std::int64_t time = 0; ///< in milliseconds since 1970
    std::string content;
};

struct NoticeData {
    std::vector<std::string> banners; ///< addresses of pictures
    std::vector<NoticeItem> items;
};

namespace LoginService {

/// The `code` of a reply that grants what was asked.
inline constexpr int kSuccess = 200;

/// The server list. It stands in here because the tokens of signals have the same name.
struct Token {
    std::int64_t code = 0;
    std::string msg;
    HttpLoginData data;
};

using Call = std::shared_ptr<HttpRequest>;
using Callback = HttpRequest::Callback;

/// Replies a Token.
Call RequestServerList(int channelId, const std::string& openId, const std::string& token, Callback callBack);
/// Replies a GameToken. The last three are those of the server list.
Call RequestHost(int serverId, std::int64_t userId, std::int64_t loginTime, const std::string& key, Callback callBack);
/// Replies VersionData.
Call RequestVersion(int channelId, Callback callBack);
/// Replies NoticeData.
Call RequestAnnounce(int channelId, Callback callBack);
/// Replies a GiftCodeToken.
Call RequestGiftCode(const std::string& giftCode, const std::string& signature, int areaId, std::int64_t roleId,
                     const std::string& accountId, int channelId, Callback callBack);

/// Returns the reply as one of those five. Returns nothing when the request failed, when the text is no such record, or
/// when it tells of a success and lacks its `data`.
template <class Record>
std::optional<Record> Read(const HttpRequest& request);

} // namespace LoginService
} // namespace game
