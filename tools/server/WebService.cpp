/*
 * Answers the web requests that come before the game connection, and serves files. Logging in
 * takes two steps: the server list comes with a log-in time, user id and key, and the client hands
 * these back to /player/host for the game port and the server key. The lists of servers and
 * notices are read once, when the service is made, while files are read anew for each request. The
 * addresses in Whereabouts are asked for only while replying, since they aren't known earlier.
 */
#include "server/WebService.h"

#include <fmt/format.h>

#include "engine/base/Json.h"
#include "engine/files/Files.h"
#include "server/services/GiftCodes.h"

namespace server {
namespace {

using namespace engine;

constexpr std::string_view kBanners = "banners/";

Json ReadContent(const files::Path& file) {
    const auto text = files::Read(file);
    try {
        return ParseJson(text);
    } catch (const std::exception& error) {
        // The parser's message alone wouldn't tell which of the content files is wrong.
        throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
    }
}

template <class Int>
Int Number(const WebRequest& request, const std::string& field) {
    // A field that can't be read as a number counts as 0, so the callers need no error path of
    // their own and simply find no match for it.
    return ParseNumber<Int>(request.Field(field)).value_or(0);
}

WebReply Reply(const Json& json) { return {.body = json.dump(), .contentType = "application/json"}; }
WebReply Granted(Json data) { return Reply({{"code", 200}, {"msg", ""}, {"data", std::move(data)}}); }
WebReply Refused(const char* reason) { return Reply({{"code", 403}, {"msg", reason}}); }

WebReply GiftCode(const WebRequest& request) {
    // The result of the check goes out as the code itself. This reply calls its text "message",
    // while Granted and Refused call it "msg".
    const auto result =
        CheckGiftCode(request.Field("giftcode"), Number<std::int64_t>(request, "role_id"), request.Field("signature"));
    return Reply({{"code", static_cast<int>(result)}, {"message", ""}});
}

class Replies {
public:
    // Keeps references to the options and the accounts, so both must outlive the service. Throws
    // when either content file can't be read or parsed.
    Replies(const LocalServer::Options& options, Accounts& accounts, Whereabouts where)
        : options_(options),
          accounts_(accounts),
          where_(std::move(where)),
          list_(ReadContent(options.content / "servers.json")),
          notices_(ReadContent(options.content / "notices.json")) {}

    WebReply operator()(const WebRequest& request) const {
        if (request.method != "POST") return File(request.path);
        if (request.path == "/player/serverlist") return ServerList(request);
        if (request.path == "/player/host") return Host(request);
        if (request.path == "/player/version") return Reply({{"version", Version()}, {"url", ""}});
        if (request.path == "/player/announce") return Notices();
        if (request.path == "/morvek/giftcode") return GiftCode(request);
        return {.status = 404};
    }

private:
    WebReply ServerList(const WebRequest& request) const {
        if (request.Field("openId").empty()) return Refused("No account was named.");
        const auto account = accounts_.LogOn(request.Field("openId"));
        // A copy, since the account's own fields are added to it and list_ serves the next request
        // too.
        Json data = list_;
        data.update({{"loginTime", account.loginTime},
                     {"lastLoginServerId", account.serverId},
                     {"userId", account.userId},
                     {"key", account.loginKey}});
        return Granted(std::move(data));
    }

    WebReply Host(const WebRequest& request) const {
        const int serverId = Number<int>(request, "serverId");
        const auto& servers = list_.at("servers");
        const auto chosen = std::find_if(servers.begin(), servers.end(),
                                         [&](const Json& server) { return server.at("serverId") == serverId; });
        if (chosen == servers.end()) return Refused("There is no such server.");
        if (chosen->at("serverStatus") == "MAINTENANCE") return Refused("This server is closed for maintenance.");

        // Comes after the checks of the server, so a request for an unknown or closed one never
        // reaches the accounts.
        const auto account =
            accounts_.Admit(Number<std::int64_t>(request, "userId"), Number<std::int64_t>(request, "loginTime"),
                            request.Field("key"), serverId);
        if (!account) return Refused("Your log-in has expired. Please log in again.");
        return Granted({{"lastLongTime", account->loginTime},
                        {"ip", kLoopback},
                        {"port", where_.gamePort()},
                        {"serverKey", account->serverKey},
                        {"userId", std::to_string(account->userId)}});
    }

    /// Read each time, since the packer may have run meanwhile.
    std::string Version() const {
        // The name doesn't begin with the banners' prefix, so this is looked up in the resources
        // folder. Without the file the version is a fixed one.
        const auto file = File("version.txt");
        return file.status == 200 ? std::string(Trimmed(file.body)) : "1.0.0";
    }

    WebReply Notices() const {
        Json notices = notices_;
        // The content names only the picture. The full address is put together for each reply,
        // because the port can differ from start to start.
        for (auto& banner : notices.at("banners"))
            banner = fmt::format("{}/{}{}", where_.web(), kBanners, banner.get<std::string>());
        return Reply(notices);
    }

    WebReply File(std::string_view name) const {
        if (name.starts_with('/')) name.remove_prefix(1);
        // "/banners/a.png" comes from the content folder and "/a.png" from the resources. The
        // slash must be gone by now, or the prefix wouldn't match and the joined path would be
        // absolute.
        const auto& folder = name.starts_with(kBanners) ? options_.content : options_.resources;
        // The name comes from the client, so it is checked for leaving the folder before the disk
        // is touched. An empty folder means that there is nothing to serve.
        if (folder.empty() || !files::StaysInside(name) || !files::Exists(folder / name)) return {.status = 404};
        return {.body = files::Read(folder / name)};
    }

    const LocalServer::Options& options_;
    Accounts& accounts_;
    Whereabouts where_;
    Json list_, notices_;
};

} // namespace

WebHost::Service WebService(const LocalServer::Options& options, Accounts& accounts, Whereabouts where) {
    return Replies(options, accounts, std::move(where));
}

} // namespace server
