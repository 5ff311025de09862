/*
 * Puts pictures from tables into images and fits texts to their width. The functions for elements,
 * icons and the plus all choose a bundle and an asset and leave the rest to ShowSprite.
 */
#include "common/widgets/Pictures.h"

#include "framework/objects/Util.h"
#include "framework/util/StringUtil.h"
#include "tables/fights/Stage.h"
#include "tables/rewards/CsvUtil.h"

namespace game {

void ShowSprite(Ref<Image> image, std::string_view bundle, std::string_view asset) {
    if (!image) return;
    // Cleared first, so that the test below speaks of the new picture alone.
    image->SetSprite(nullptr);
    Util::SetSprite(image, bundle, asset);
    Util::SetActive(image, image->GetSprite() != nullptr);
}

void ShowElement(Ref<Image> image, pb::AtkElement element) {
    if (const auto* row = AtkElementCSVData::Instance().Lookup(static_cast<int>(element)))
        ShowSprite(image, row->BattleStreBundle, row->Img);
    else
        Util::SetActive(image, false);
}

void ShowSmallIcon(Ref<Image> image, pb::ResourceType type, int id) {
    // An unknown resource goes on with a default ResourceInfo, so ShowSprite still clears the old
    // picture.
    const auto info = CsvUtil::GetResourceInfo(type, id).value_or(ResourceInfo());
    if (StringUtil::IsEmpty(info.SmallImg))
        ShowSprite(image, info.Bundle, info.Asset);
    else
        ShowSprite(image, info.SmallImgBundle, info.SmallImg);
}

void ShowPlus(Ref<Image> plus, bool lit) { ShowSprite(plus, atlas::kCommon, lit ? "00_pic_jia02" : "00_pic_jia01"); }

void ShrinkToFit(Text& label, float font) {
    constexpr float kSmallest = 12;
    // Each call starts from the full size, so a shorter text grows again. From 30 it tries 28, 26
    // and so on, and stops at 12 even if the text is still too wide.
    label.SetSize(font);
    while (font > kSmallest && label.PreferredWidth() > label.Owner().Width()) label.SetSize(font -= 2);
}

} // namespace game
