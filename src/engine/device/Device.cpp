/*
 * Answers questions about the phone from three sources: the system's list of network interfaces,
 * SDL for screen and clipboard, and the HostActivity for brightness and model. Where a source has
 * nothing to say there is a fallback, such as full brightness, the system's name or a clipboard
 * kept in memory. Hardware addresses are collected once at construction, while the kind of network
 * is looked up at each call.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <algorithm>
#include <fmt/format.h>
#include <ifaddrs.h>
#include <memory>
#include <net/if.h>
#include <netpacket/packet.h>
#include <random>
#include <sys/utsname.h>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/device/HostActivity.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

// Entries without an address are skipped, and when the list can't be had nothing is visited. The
// list is freed on return, so a visitor must copy what it keeps.
template <class Visitor>
void EachInterface(Visitor&& visit) {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return;
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all(first, &freeifaddrs);
    for (const auto* at = first; at; at = at->ifa_next)
        if (at->ifa_addr) visit(*at);
}

/// How the drivers of phones call the interfaces that lead to a carrier.
bool LeadsToCarrier(std::string_view name) {
    constexpr std::string_view kCarrier[]{"rmnet", "ccmni", "wwan", "ppp", "pdp"};
    return std::ranges::any_of(kCarrier, [&](auto start) { return name.starts_with(start); });
}

bool HasVideo() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

std::string NewId() {
    std::random_device random;
    return fmt::format("{:08x}{:08x}{:08x}{:08x}", random(), random(), random(), random());
}

} // namespace

Device::Device() {
    EachInterface([&](const ifaddrs& interface) {
        if (interface.ifa_addr->sa_family != AF_PACKET) return;
        const auto& address = reinterpret_cast<const sockaddr_ll&>(*interface.ifa_addr);
        std::string text;
        for (int i = 0; i < address.sll_halen; ++i) text += fmt::format("{:02X}", address.sll_addr[i]);
        // An address of nothing but zeros, as the loopback interface has, tells nothing and is
        // left out.
        if (text.find_first_not_of('0') != text.npos) addresses_.push_back(text);
    });
    std::ranges::sort(addresses_);
}

void Device::SetScreenSleep(bool allowed) {
    screenSleep_ = allowed;
    // The hint is for a window that is opened later.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, allowed ? "1" : "0");
    if (HasVideo()) allowed ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

int Device::SystemBrightness() const {
    // An answer that is no number counts as full brightness.
    return std::clamp(ParseNumber<int>(HostActivity::Get().Call("getBrightness")).value_or(255), 0, 255);
}

void Device::SetBrightness(int brightness) {
    // 51 becomes 0.2, and whatever is above 255 becomes 1.
    HostActivity::Get().Call("setBrightness",
                             brightness < 0 ? -1.f : static_cast<float>(std::min(brightness, 255)) / 255);
}

Network Device::NetworkKind() const {
    if (network_) return *network_;
    // A carrier only replaces None, while a local interface replaces either, so the order of the
    // list doesn't matter.
    Network kind = Network::None;
    EachInterface([&](const ifaddrs& interface) {
        const auto family = interface.ifa_addr->sa_family;
        constexpr unsigned kWorking = IFF_UP | IFF_RUNNING;
        if ((family != AF_INET && family != AF_INET6) || (interface.ifa_flags & IFF_LOOPBACK) ||
            (interface.ifa_flags & kWorking) != kWorking)
            return;
        // With both, a phone sends everything over the local one.
        if (!LeadsToCarrier(interface.ifa_name))
            kind = Network::Local;
        else if (kind == Network::None)
            kind = Network::Carrier;
    });
    return kind;
}

std::string Device::Model() const {
    auto model = HostActivity::Get().Call("getModel");
    if (!model.empty()) return model;
    utsname system{};
    uname(&system);
    return fmt::format("{} {}", system.sysname, system.machine);
}

// An empty or blank file counts as no id and is written anew.
const std::string& Device::Id() {
    if (!id_.empty()) return id_;
    Fenced("device id", [&] {
        const auto file = files::Persistent("device-id");
        if (files::Exists(file)) id_ = Trimmed(files::Read(file, 100));
        if (!id_.empty()) return;
        id_ = NewId();
        // id_ is set before this, so when writing throws, the new id still holds for this run.
        files::Write(file, id_);
    });
    // Reached without an id when reading threw. The new one isn't written, so the file stays as it
    // is.
    if (id_.empty()) id_ = NewId();
    return id_;
}

std::string Device::Version() const { return CLIENT_VERSION; }

std::string Device::Clipboard() const {
    if (!HasVideo()) return clipboard_;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    return text ? text.get() : "";
}

void Device::SetClipboard(std::string text) {
    if (HasVideo()) SDL_SetClipboardText(text.c_str());
    // Moved only after SDL has read the text. The copy is what Clipboard returns while there is no
    // video.
    clipboard_ = std::move(text);
}

} // namespace engine
