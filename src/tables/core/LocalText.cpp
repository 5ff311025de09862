/*
 * Looks up the text of a key anew on each call.
 */
#include "tables/core/LocalText.h"

#include "tables/system/Localization.h"

namespace game {

std::string LocalText::Text() const { return key_ == "0" ? key_ : LocalizationManager::GetLocalString(key_); }

} // namespace game
