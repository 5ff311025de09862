/*
 * Places the chart beside the button that SetPos received, and closes it at a tap.
 */
#include "common/tips/Page_PropertyRestraintTips.h"

#include "common/widgets/Placement.h"

namespace game {

ENGINE_COMPONENT(Page_PropertyRestraintTips);

void Page_PropertyRestraintTips::OnCreate() { SetCloseInfo(Owner()); }

void Page_PropertyRestraintTips::Fill() { PlaceBeside(*Tran_Bg, button_); }

} // namespace game
