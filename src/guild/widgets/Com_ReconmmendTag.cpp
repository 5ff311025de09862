/*
 * Holds the component's registration; its behaviour stands in the header.
 */
#include "guild/widgets/Com_ReconmmendTag.h"

namespace game {

ENGINE_COMPONENT(Com_ReconmmendTag);

} // namespace game
