#pragma once
#include "engine/ui/Image.h"
#include "tables/Protocol.h"

/// Pictures that a table names. Without a row the image stays as it is.
namespace game::Util {

/// The small icon of a currency.
void SetSpecialSprite(Ref<Image> image, pb::SpecialID specialID, bool isNativeSize = false);
/// The portrait of the role of that id, else that of the card in the skin it wears.
void SetCircularHead(Ref<Image> targetImg, int resId);

} // namespace game::Util
