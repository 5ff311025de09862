/*
 * Registers the table of special resources, describes a row as a reward, and builds icon tags for
 * texts.
 */
#include "tables/system/SelfType.h"

namespace game {

static const bool kSelfTypeTables = RegisterTables<SelfTypeCSVData>();

SelfTypeCSVDataInfo::operator ResourceInfo() const {
    return {.Type = Type(),
            .Quality = Quality,
            .Bundle = ImgItemBundle,
            .Asset = ImgItem,
            .Name = Name,
            .Desc = Desc,
            .SmallImg = Img,
            .SmallImgBundle = ImgBundle};
}

const SelfTypeCSVDataInfo* SelfTypeCSVData::OfSpecial(int id) const {
    // Rows are keyed by the enum's name, so the number is turned into that first.
    return getInfoByID(pb::EnumName(static_cast<pb::SpecialID>(id)));
}

std::string SelfTypeCSVData::GetTextTagString(int id) const {
    const auto* row = OfSpecial(id);
    // Img fills {0} and ImgBundle {1}, giving "path=Img;ImgBundle".
    return row ? Format(textTagString, row->Img, row->ImgBundle) : "";
}

} // namespace game
