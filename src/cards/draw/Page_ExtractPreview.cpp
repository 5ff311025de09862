/*
 * Describes one kind of card from its config row and the level, skill and property tables.
 * Page_ExtractPreview::Refresh hands the row to the showcase and then fills one strip each for
 * functions, first level attributes, last level attributes and skills, whose rows fill themselves
 * from a single value. It needs no card that the player owns.
 */
#include "cards/draw/Page_ExtractPreview.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "framework/util/MiscUtil.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/CardGrowth.h"
#include "tables/fights/Skill.h"
#include "tables/system/Property.h"

namespace game {

ENGINE_COMPONENT(Com_ExtractAttribute);
ENGINE_COMPONENT(Com_ExtractSkill);
ENGINE_COMPONENT(Page_ExtractPreview);

void Com_ExtractAttribute::Refresh(const std::pair<pb::Property, int>& attribute) {
    Name->SetText(PropertyCSVData::Instance().NameOf(attribute.first));
    Val->SetText(MiscUtil::NumFormat(std::to_string(attribute.second)));
}

void Com_ExtractSkill::Refresh(const int& skillId) {
    const auto* skill = CardArt::SkillRow(skillId, 1);
    // An id without a row at level 1 hides the view, and its picture and texts are not touched.
    if (!skill) return Active(false);
    if (StringUtil::IsEmpty(skill->SkillBackPic))
        CardArt::ShowSkillPicture(Img_Skill, skill);
    else
        ShowSprite(Img_Skill, skill->BundleSkillBackPic, skill->SkillBackPic);
    Txt_Name->SetText(skill->Name);
    Txt_AP->SetText(std::to_string(skill->AP));
}

void Page_ExtractPreview::Refresh(const CardCSVDataInfo& cardConf) {
    showcase_.Show(cardConf);
    funcs_.Show(cardConf.FuncTypeInts(), &Com_CardFunc::Refresh);

    const auto& attributes = CardLevelAttributeCSVData::Instance();
    const auto& levels = attributes.OfCard(cardConf.TmplID);
    ShowAttributes(lvOneAttrs_, attributes.getInfoByID(CompositeKey(cardConf.TmplID, 1)));
    // back() needs at least one level, so a card without levels passes null instead.
    ShowAttributes(lvMaxAttrs_, levels.empty() ? nullptr : levels.back());

    Ints skillIds = cardConf.SkillIds();
    // Zeros go before the cut to two, so that they take no place: 0, 11, 12, 13 becomes 11, 12. If
    // nothing is left, the whole skill block is hidden.
    std::erase(skillIds, 0);
    skillIds.resize(std::min<size_t>(skillIds.size(), 2));
    GO_Skill->SetActive(!skillIds.empty());
    skills_.Show(skillIds, &Com_ExtractSkill::Refresh,
                 [](const int& skillId) { OpenCardSkillTip(nullptr, skillId, 1); });
}

void Page_ExtractPreview::OnCreate() {
    Tap(GO_Close, kPlain, [this] { Close(); });
}

void Page_ExtractPreview::ShowAttributes(Strip<Com_ExtractAttribute>& rows,
                                         const CardLevelAttributeCSVDataInfo* level) {
    // Clearing keeps the numbers of a card shown earlier from standing under this one.
    if (!level) return rows.Clear();
    const std::vector<std::pair<pb::Property, int>> values{
        {pb::MaxHP, level->MaxHP}, {pb::AP, level->AP}, {pb::DP, level->DP}};
    rows.Show(values, &Com_ExtractAttribute::Refresh);
}

} // namespace game
