#include "common/widgets/Pictures.h"

#include "framework/objects/Util.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/StringUtil.h"
#include "tables/fights/Stage.h"
#include "tables/rewards/CsvUtil.h"

namespace game {

namespace colors {
const Color kText = MiscUtil::ParseHexToColor("F3EFE4"), kSoft = MiscUtil::ParseHexToColor("A9B4D0"),
            kGold = MiscUtil::ParseHexToColor("E8B04B"), kBad = MiscUtil::ParseHexToColor("D8574E"),
            kGood = MiscUtil::ParseHexToColor("5DB87A");
const Color kInactive = MiscUtil::ParseHexToColor("8C919B");
} // namespace colors

void ShowSprite(Ref<Image> image, std::string_view bundle, std::string_view asset) {
    if (!image) return;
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
    const auto info = CsvUtil::GetResourceInfo(type, id).value_or(ResourceInfo());
    if (StringUtil::IsEmpty(info.SmallImg))
        ShowSprite(image, info.Bundle, info.Asset);
    else
        ShowSprite(image, info.SmallImgBundle, info.SmallImg);
}

void ShrinkToFit(Text& label, float font) {
    constexpr float kSmallest = 12;
    label.SetSize(font);
    while (font > kSmallest && label.PreferredWidth() > label.Owner().Width()) label.SetSize(font -= 2);
}

} // namespace game
