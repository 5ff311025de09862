#include "ui/widgets/ClickTarget.h"

namespace game {

ENGINE_COMPONENT(ClickTarget);

} // namespace game
