#pragma once
#include <functional>

namespace engine {}

/// All floors above the engine. They stand so close to it that they use its names as their own.
namespace game {

using namespace engine;

using Action = std::function<void()>;

} // namespace game
