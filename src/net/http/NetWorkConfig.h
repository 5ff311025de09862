#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "framework/Namespace.h"

/// The addresses that the client needs before it can speak to anybody. The defaults are settings of the build.
namespace game::NetWorkConfig {

inline constexpr int HOST_PORT = 7070, HOST_VERSION = 1001;
extern const std::string_view HOST_SERVER, ASSET_UPDATE_SERVER;
/// What NetClient::SetSessionKey mixes into a session key.
extern const std::string_view SCRAMBLING_KEY;

/// Reads the persistent file "net", whose lines are the four values below in this order.
void Init();

// Each of these takes one line of the file. A line that is blank, or not the number that it should be, gives the
// default.
void InitAssetUpdateServer(std::string_view value);
void InitHostPort(std::string_view value);
void InitHostVersion(std::string_view value);
/// Takes the host, and builds VersionUpdateServer with the port as it is by then.
void InitHostServer(std::string_view value);

/// The folder on the resource host that holds one folder for each version.
const std::string& AssetUpdateServer();
void SetAssetUpdateServer(std::string address);
/// Scheme and host of the log-in web service, and its port.
const std::string& HostServer();
void SetHostServer(std::string address);
int HostPort();
void SetHostPort(int port);
/// The number by which that service knows this client.
int HostVersion();
void SetHostVersion(int version);
const std::string& VersionUpdateServer();
void SetVersionUpdateServer(std::string address);

/// The hardware addresses of the device, sorted.
const std::vector<std::string>& MacAddress();
inline bool CheckCanPackage() { return true; }

} // namespace game::NetWorkConfig
