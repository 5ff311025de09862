/*
 * Draws a grain print from its own level and stars and from its table row, which must exist
 * because it is dereferenced at once.
 */
#include "roles/widgets/Com_GrainPrint.h"

#include "common/widgets/Pictures.h"
#include "framework/objects/SceneObjects.h"
#include "roles/model/Item.h"
#include "tables/cards/GrainPrint.h"
#include "tables/system/Quality.h"

namespace game {

ENGINE_COMPONENT(Com_GrainPrint);

void Com_GrainPrint::Fresh(const GrainPrint& print) {
    const auto& row = *print.Config();
    Txt_Lv->SetText(fmt::format("Lv.{}", print.Level));
    // The stars that it has are the last of those that it can have.
    for (int index = 0; const auto& star : Tran_Stars->Children()) {
        // With 2 stars of at most 5, indexes 0 to 2 are unlit and 3 and 4 are lit. Children from
        // index 5 on are hidden below.
        const bool lit = index >= row.MaxStar - print.Star;
        ShowSprite(star->Get<Image>(), atlas::kCommon, lit ? "00_wy_star_01" : "00_wy_star_02");
        star->SetActive(index++ < row.MaxStar);
    }
    const auto* quality = QualityCSVData::Instance().getInfoByID(row.Quality);
    ShowSprite(Img_point, atlas::kCommon, quality ? quality->GrainPrintImg : "");
    Img_point->Owner().SetLocalRotation(MiscUtil::GrainPirntRatation(row.Position));
    ShowSprite(Img_pic, row.BundlePic, row.Pic);
}

} // namespace game
