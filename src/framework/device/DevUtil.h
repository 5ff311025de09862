#pragma once
#include <string>

#include "engine/device/Device.h"
#include "framework/Namespace.h"

/// What the server is told of the device at the log-in.
namespace game::DevUtil {

/// The hardware addresses of the device, one after the other. A device that keeps them secret has the id of this
/// installation.
inline std::string DeviceId() {
    std::string addresses;
    for (const auto& address : Device::Get().HardwareAddresses()) addresses += address;
    return addresses.empty() ? Device::Get().Id() : addresses;
}
inline std::string SystemModel() { return Device::Get().Model(); }

} // namespace game::DevUtil
