#include "net/http/WebAddress.h"

#include "engine/base/Text.h"
#include "engine/net/Http.h"

namespace game::WebAddress {
namespace {

bool Begins(std::string_view url, std::string_view scheme) {
    return url.size() > scheme.size() && EqualIgnoringCase(url.substr(0, scheme.size()), scheme);
}

} // namespace

bool IsHttps(const std::string& url) { return Begins(url, "https://"); }

bool IsPackageSource(const std::string& url) {
    // The stores of some phones have links of their own, which end alike.
    const auto scheme = std::string_view(url).substr(0, url.find("://"));
    return IsHttps(url) || (scheme.size() < url.size() && scheme.ends_with("market"));
}

bool IsAllowed(const std::string& url) { return IsHttps(url) || (Begins(url, "http://") && IsLoopbackAddress(url)); }

} // namespace game::WebAddress
