/*
 * Fills the tip that explains one skill from a table row: picture, name, AP and description, then
 * a boosted form, the levels and the buffs. Only for a card does Fresh look up the boosted row,
 * list the levels and work the card's values into the text. A boosted row, once found, also takes
 * the place of the plain one as the source of the buffs.
 */
#include "common/tips/Page_SkillTip.h"

#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "framework/objects/Util.h"
#include "framework/util/StringUtil.h"
#include "tables/fights/Skill.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_SkillLvInfo);
ENGINE_COMPONENT(Page_SkillTip);

namespace {

constexpr int kUsedActively = 1;

std::string DescriptionFor(const Card* card, const SkillCSVDataInfo& conf) {
    const auto values = CardManager::GetCardSkillEffect(card, conf.ID);
    return StringUtil::Format(std::string(conf.DetailDesc), values.EffectText(), values.TriggerText());
}

// The page can be filled again for another skill, so the place goes back to zero together with the
// new text.
void ShowFromTop(Text& label, std::string text) {
    label.SetText(std::move(text));
    label.Owner().SetAnchoredPosition({});
}

} // namespace

void Com_SkillLvInfo::Fresh(const SkillCSVDataInfo& conf, bool isActive) {
    Txt_Head->SetText(fmt::format("LV.{}", conf.Level));
    Txt_Content->SetText(conf.LevelDetail);
    Txt_Head->SetColor(isActive ? colors::kText : colors::kInactive);
    Txt_Content->SetColor(isActive ? colors::kText : colors::kInactive);
}

void Page_SkillTip::Fresh(const Card* card, const SkillCSVDataInfo& conf, bool isCard) {
    using LocalizationManager::GetFormatLocalString;
    ShowSprite(Img_Skill, conf.BundleSkillBackPic, conf.SkillBackPic);
    Txt_Name->SetText(conf.Name);
    Txt_AP->SetText(std::to_string(conf.AP));
    Util::SetActive(Txt_Info, conf.SkillUseType == kUsedActively);
    Txt_Info->SetText(isCard ? GetFormatLocalString("CARD_SKILL_INFO", conf.AP)
                             : GetFormatLocalString("ROLE_SKILL_INFO", conf.CD));
    ShowFromTop(*Txt_Desc, isCard ? DescriptionFor(card, conf) : std::string(conf.DetailDesc));

    // The boosted form is a row of its own, at the same level under a shifted ID. Without one its
    // block is hidden.
    const auto* boosted =
        isCard ? SkillCSVData::Instance().Lookup(CompositeKey(conf.ID + kBoostedOffset, conf.Level)) : nullptr;
    Tran_Boost->SetActive(boosted != nullptr);
    if (boosted) ShowFromTop(*Txt_BoostDesc, DescriptionFor(card, *boosted));
    Tran_Levels->SetActive(isCard);
    if (isCard) ShowLevels(conf);
    FreshBuff(boosted ? *boosted : conf, isCard);
}

void Page_SkillTip::OnCreate() { SetCloseInfo(Shade); }

void Page_SkillTip::ShowLevels(const SkillCSVDataInfo& conf) {
    constexpr int kFirstLine = 2; // the first level adds nothing
    std::vector<const SkillCSVDataInfo*> rows;
    // Levels without a row are left out, so the list can be shorter than the count of levels.
    for (int level = kFirstLine; level <= std::ssize(SkillLvCSVData::Instance().SkillLvs(conf.ID)); ++level)
        if (const auto* row = SkillCSVData::Instance().getInfoByID(CompositeKey(conf.ID, level))) rows.push_back(row);
    levels_.Show(
        rows, [&](Com_SkillLvInfo& line, const SkillCSVDataInfo* row) { line.Fresh(*row, conf.Level >= row->Level); });

    // Scrolls the line of the current level to the top, as far as the list goes.
    const auto list = levels_.Parent();
    const float lineHeight = rows.empty() ? 0 : levels_.At(0)->Owner().Height();
    // Nine lines of 40 in a frame of 200 give an end of 160. Level 4 scrolls to 80, level 8 would
    // want 240 and stops at 160, and level 1 stays at 0. The end must not fall below 0, as
    // std::clamp needs ordered bounds.
    const float end = std::max(0.f, lineHeight * static_cast<float>(rows.size()) - list->Parent()->Height());
    list->SetAnchoredPosition({0, std::clamp(lineHeight * static_cast<float>(conf.Level - kFirstLine), 0.f, end)});
}

void Page_SkillTip::FreshBuff(const SkillCSVDataInfo& conf, bool isCard) {
    constexpr float kNarrow = 840, kWide = 1392, kLow = 440, kHigh = 900;
    Ints buffIds = conf.Buffs();
    // Zeros must go first, or a row of {0, 0} would open the wide tip.
    std::erase(buffIds, 0);
    buffs_.Show(buffIds, &SkillBuffTip::Fresh);
    buffs_.Parent()->SetAnchoredPosition({});
    Tran_Right->SetActive(!buffIds.empty());
    Tran_Tip->SetSize({buffIds.empty() ? kNarrow : kWide, isCard ? kHigh : kLow});
}

} // namespace game
