/*
 * Keeps the addresses and numbers of the servers in one shared Settings object, which the getters
 * and setters work on. It starts with the defaults of the build, and Init then replaces them line
 * by line from the file "net". The getters of texts return references into that object, so a later
 * setter changes what a kept reference shows.
 */
#include "net/http/NetWorkConfig.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "framework/base/Singleton.h"

namespace game::NetWorkConfig {

// A constexpr variable would be private to this file. The extern declarations in the header are
// what let other files link to these three.
constexpr std::string_view HOST_SERVER = LOGIN_SERVICE;
constexpr std::string_view ASSET_UPDATE_SERVER = RESOURCE_HOST "/vetk/hk/client_android";
constexpr std::string_view SCRAMBLING_KEY = SCRAMBLE_KEY;
static_assert(SCRAMBLING_KEY.size() == 8, "SCRAMBLE_KEY has eight characters");
static_assert(HOST_SERVER.starts_with("https://") && ASSET_UPDATE_SERVER.starts_with("https://"),
              "LOGIN_SERVICE and RESOURCE_HOST begin with https://");

namespace {

std::string VersionAddress(std::string_view server, int port) {
    return fmt::format("{}:{}/player/version", server, port);
}

// The initial values let the getters work before Init has run, with a version address that matches
// host and port.
struct Settings {
    std::string assetUpdateServer{ASSET_UPDATE_SERVER}, hostServer{HOST_SERVER};
    int hostPort = HOST_PORT, hostVersion = HOST_VERSION;
    std::string versionUpdateServer = VersionAddress(HOST_SERVER, HOST_PORT);
};
Settings& Current() { return Singleton<Settings>::Instance(); }

std::string TextOr(std::string_view value, std::string_view otherwise) {
    return std::string(Trimmed(value).empty() ? otherwise : Trimmed(value));
}

} // namespace

void Init() {
    std::string text;
    if (const auto file = files::Persistent("net"); files::Exists(file))
        Fenced("net", [&] { text = files::Read(file, 1 << 16); });

    // A byte order mark would otherwise count as part of the first value. The resize makes the
    // four indexes below valid: a file of two lines gets two empty ones, which give version 1001
    // and the default host, and lines after the fourth are dropped.
    auto lines = Split(WithoutByteOrderMark(text), "\n");
    lines.resize(4);
    InitAssetUpdateServer(lines[0]);
    InitHostPort(lines[1]);
    InitHostVersion(lines[2]);
    // This has to come after InitHostPort, whose port goes into the version address.
    InitHostServer(lines[3]);
}

void InitAssetUpdateServer(std::string_view value) { SetAssetUpdateServer(TextOr(value, ASSET_UPDATE_SERVER)); }
void InitHostPort(std::string_view value) { SetHostPort(ParseNumber<int>(value).value_or(HOST_PORT)); }
void InitHostVersion(std::string_view value) { SetHostVersion(ParseNumber<int>(value).value_or(HOST_VERSION)); }

void InitHostServer(std::string_view value) {
    SetHostServer(TextOr(value, HOST_SERVER));
    // HostServer() is read back to get the trimmed or default host instead of the raw line. The
    // address is a copy: a later SetHostPort or SetHostServer doesn't change it, so
    // SetVersionUpdateServer has to follow if it should.
    SetVersionUpdateServer(VersionAddress(HostServer(), HostPort()));
}

const std::string& AssetUpdateServer() { return Current().assetUpdateServer; }
void SetAssetUpdateServer(std::string address) { Current().assetUpdateServer = std::move(address); }
const std::string& HostServer() { return Current().hostServer; }
void SetHostServer(std::string address) { Current().hostServer = std::move(address); }
int HostPort() { return Current().hostPort; }
void SetHostPort(int port) { Current().hostPort = port; }
int HostVersion() { return Current().hostVersion; }
void SetHostVersion(int version) { Current().hostVersion = version; }
const std::string& VersionUpdateServer() { return Current().versionUpdateServer; }
void SetVersionUpdateServer(std::string address) { Current().versionUpdateServer = std::move(address); }

const std::vector<std::string>& MacAddress() { return Device::Get().HardwareAddresses(); }

} // namespace game::NetWorkConfig
