/*
 * Switches a tile of the handbook between found and locked. Each call sets the colour, the lock
 * and the gray anew, so a tile that is filled again keeps nothing of its last entry.
 */
#include "card_detail/handbook/Com_HandBookEntry.h"

#include "common/widgets/Pictures.h"
#include "ui/effects/UIGray.h"

namespace game {

void Com_HandBookEntry::ShowEntry(const std::string& name, bool unlocked) {
    Txt_Name->SetText(name);
    Txt_Name->SetColor(unlocked ? colors::kText : colors::kSoft);
    Img_Lock->SetActive(!unlocked);
    unlocked ? UIGray::RecoverySceneObject_Color(Img_Icon) : UIGray::SetSceneObjectGraphicGray_Color(Img_Icon);
}

} // namespace game
