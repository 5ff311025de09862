/*
 * Fills one row of a ranking from a RankEntry, with either a medal or a written place.
 */
#include "common/widgets/RankRow.h"

#include "framework/objects/Util.h"

namespace game {

void RankRow::Show(const RankEntry& entry) {
    constexpr int kMedals = 3;
    // Place 2 with medals shows the sprite "15_pic_ph_02"; place 4 shows "4", and place 0 the text
    // for the unranked.
    const bool hasMedal = entry.medals && entry.place >= 1 && entry.place <= kMedals;
    Util::SetActive(Img_Medal, hasMedal);
    if (hasMedal) Util::SetSprite(Img_Medal, "atlas/15_hurdle.bundle", fmt::format("15_pic_ph_0{}", entry.place));
    Util::SetActive(Txt_Place, !hasMedal);
    Txt_Place->SetText(entry.place > 0 ? std::to_string(entry.place) : entry.unranked);

    head_.Show(entry.portrait, entry.frame);
    Txt_Name->SetText(entry.name);
    Txt_Detail->SetText(entry.detail);
    Txt_Value->SetText(entry.value);
    rewards_.Show(entry.rewards);
}

} // namespace game
