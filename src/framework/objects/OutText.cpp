#include "framework/objects/OutText.h"

namespace game {

ENGINE_COMPONENT(OutText);

} // namespace game
