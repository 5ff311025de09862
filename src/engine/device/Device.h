#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"

namespace engine {

enum class Network { None, Local, Carrier };

/// The phone that the client runs on. The frame rate and the end of the program belong to the engine: see
/// SetTargetFrameRate and Quit there. What only the program around the client can tell or do is asked of the
/// HostActivity.
class Device : public System {
public:
    static Device& Get() { return Engine::Get().Part<Device>(); }
    Device();

    /// Whether the screen may go dark when nobody touches it. At first it may not.
    void SetScreenSleep(bool allowed);
    bool ScreenSleep() const { return screenSleep_; }

    /// How bright the screen is by the settings of the phone, from 0 to 255. Asks the host for "getBrightness".
    int SystemBrightness() const;
    /// Overrides that while the client is in front; a negative value takes the override back. Tells the host
    /// "setBrightness" with a float from 0 to 1, or -1.
    void SetBrightness(int brightness);

    /// Tells what connects the device. Cables and wireless networks are local.
    Network NetworkKind() const;
    /// Replaces what the device says from now on, for tests.
    void SetNetworkKind(Network kind) { network_ = kind; }
    /// Twelve hexadecimal digits for each network interface that has an address, sorted. Some phones keep them secret.
    const std::vector<std::string>& HardwareAddresses() const { return addresses_; }

    /// Asks the host for "getModel".
    std::string Model() const;
    /// Tells this installation from all others. Made at its first use and kept in a file.
    const std::string& Id();
    /// The version of the client, like "1.0.0".
    std::string Version() const;

    std::string Clipboard() const;
    void SetClipboard(std::string text);

private:
    bool screenSleep_ = false;
    std::optional<Network> network_;
    std::vector<std::string> addresses_;
    std::string id_, clipboard_;
};

} // namespace engine
