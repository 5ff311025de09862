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

bool IsAllowed(const std::string& url) { return IsHttps(url) || (Begins(url, "http://") && IsLoopbackAddress(url)); }

} // namespace game::WebAddress
