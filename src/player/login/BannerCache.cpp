/*
 * Gets banner pictures by address and keeps their bytes on disk, so that a later call can do
 * without the network. Load tries the kept file first and falls back to a request, while KeepOnly
 * clears out what the current list no longer names. Both go through FileOf, so an address leads to
 * the same file for reading, writing and deleting.
 */
#include "player/login/BannerCache.h"

#include <algorithm>
#include <optional>

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "net/http/HttpRequest.h"
#include "net/http/WebAddress.h"

namespace game::BannerCache {
namespace {

files::Path Folder() { return files::Persistent("Notice"); }

std::optional<files::Path> FileOf(std::string_view address) {
    // Without a slash, rfind gives npos and npos + 1 wraps to 0, so the whole text is the name;
    // "a/b.png" gives "b.png".
    const auto name = address.substr(address.rfind('/') + 1);
    // With a query, different pictures may have the same last part.
    if (!files::IsPlainName(name) || address.find_first_of("?#") != address.npos) return {};
    return Folder() / name;
}

std::shared_ptr<Texture> Decode(std::string_view bytes) {
    auto pixels = Pixels::Decode(BytesOf(bytes));
    return pixels ? std::make_shared<Texture>(std::move(*pixels)) : nullptr;
}

/// A file that stays only takes room.
void Delete(const files::Path& file) {
    std::error_code ignored;
    std::filesystem::remove(file, ignored);
}

} // namespace

void Load(const std::string& address, Scope& scope, Loaded loaded) {
    const auto file = FileOf(address);
    if (file && files::Exists(*file)) {
        if (const auto picture = Decode(files::Read(*file))) return loaded(picture);
        // A file that doesn't decode would fail at every start, so it makes room for the download
        // below.
        Delete(*file);
    }
    if (!WebAddress::IsAllowed(address)) return log::Error("a banner can't be loaded: its address is not https");
    const auto request = HttpRequestManager::Instance().Request(address, {}, true, [=](const HttpRequest& reply) {
        if (!reply.CheckState()) return log::Error("a banner can't be loaded: {}", reply.Error());
        const auto picture = Decode(reply.Buffer());
        if (!picture) return;
        loaded(picture);
        // Written only after the bytes have decoded, so a broken reply is not kept.
        if (file) files::Write(*file, reply.Buffer());
    });
    scope.AtEnd([request] { HttpRequestManager::Instance().Release(request); });
}

void KeepOnly(const std::vector<std::string>& addresses) {
    // An address without a file name gives an empty optional, which equals no path and so protects
    // no file.
    for (const auto& file : files::List(Folder()))
        if (std::ranges::none_of(addresses, [&](const auto& address) { return FileOf(address) == file; })) Delete(file);
}

} // namespace game::BannerCache
