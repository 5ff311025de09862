#pragma once
#include <string>

#include "engine/device/Device.h"
#include "framework/Namespace.h"

/// What the server is told of the device at the log-in.
namespace game::DevUtil {

/// A random text, made once for each installation. It gives away nothing of the hardware.
inline std::string DeviceId() { return Device::Get().Id(); }
inline std::string SystemModel() { return Device::Get().Model(); }

} // namespace game::DevUtil
