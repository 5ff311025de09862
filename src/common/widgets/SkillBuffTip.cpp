/*
 * Fills a tip with the icon, name, description and colours of one buff row, which Fresh looks up
 * by its id on each call.
 */
#include "common/widgets/SkillBuffTip.h"

#include "common/widgets/Pictures.h"
#include "framework/util/MiscUtil.h"
#include "tables/fights/Skill.h"

namespace game {

ENGINE_COMPONENT(SkillBuffTip);

void SkillBuffTip::Fresh(int buffId) {
    const auto* buff = BuffCSVData::Instance().getInfoByID(buffId);
    // Comes before the return, so a tip that an unknown id has hidden appears again with the next
    // id that has a row.
    Active(buff != nullptr);
    if (!buff) return;
    ShowSprite(Img_Icon, buff->BundleBuffIcon, buff->BuffIcon);
    Txt_Name->SetText(buff->Name);
    Txt_Des->SetText(buff->Desc);
    Txt_Name->SetColor(MiscUtil::ParseHexToColor(buff->IsBuff ? "B8F4FF" : "FFD5C2"));
    Txt_Des->SetColor(MiscUtil::ParseHexToColor(buff->IsBuff ? "9AC8F6" : "D49696"));
    ShowSprite(Img_Bg, atlas::kCommon, buff->IsBuff ? "00_tips_buffbg01" : "00_tips_buffbg02");
    ShowSprite(Img_IconBg, "atlas/skill.bundle", buff->IsBuff ? "ui_icon_buff_bg01" : "ui_icon_buff_bg02");
}

} // namespace game
