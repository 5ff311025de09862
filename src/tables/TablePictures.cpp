/*
 * Looks up a row and sets its picture on an image, doing nothing when no row is found.
 */
#include "tables/TablePictures.h"

#include "framework/objects/Util.h"
#include "tables/cards/Card.h"
#include "tables/roles/Role.h"
#include "tables/system/SelfType.h"

namespace game::Util {

void SetSpecialSprite(Ref<Image> image, pb::SpecialID specialID, bool isNativeSize) {
    if (const auto* row = SelfTypeCSVData::Instance().OfSpecial(specialID))
        SetSprite(image, row->ImgBundle, row->Img, isNativeSize);
}

void SetCircularHead(Ref<Image> targetImg, int resId) {
    auto portrait = As<IPortrait>(RoleCSVData::Instance().Lookup(resId));
    // Cards are searched only if no role has the id, so the role wins where both tables use the
    // same number.
    if (!portrait) portrait = As<IPortrait>(CardCSVData::Instance().Lookup(resId));
    if (portrait) SetSprite(targetImg, portrait->BundlePortraitRes, portrait->PortraitRes, false);
}

} // namespace game::Util
