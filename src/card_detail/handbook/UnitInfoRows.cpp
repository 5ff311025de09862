/*
 * Fills the rows of a unit's handbook page from table rows: skills, facts, voices and records. A
 * fact, voice or record asks IsUnlocked, which hands the row's condition columns to
 * ConditionCheckManager. Voices and records go through ShowLine, which picks the locked or
 * unlocked look and returns the result, then add their own part.
 */
#include "card_detail/handbook/UnitInfoRows.h"

#include "card_detail/model/HandBookHelper.h"
#include "common/model/ConditionCheckManager.h"
#include "roles/widgets/CardArt.h"
#include "tables/fights/Skill.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_HandBook_UnitInfo_Skill);
ENGINE_COMPONENT(Com_HandBook_UnitInfo_Fact);
ENGINE_COMPONENT(Com_HandBook_UnitInfo_Voice);
ENGINE_COMPONENT(Com_HandBook_UnitInfo_Record);

bool IsUnlocked(const UnlockColumns& row) {
    return ConditionCheckManager::CheckCondition(row.ConditionPaser(), row.ParamPaser());
}

void Com_HandBook_UnitInfo_Skill::Fresh(int skillId) {
    const auto* skill = CardArt::SkillRow(skillId, 1);
    CardArt::ShowSkillPicture(imgSkill, skill);
    txtAp->SetText(skill ? std::to_string(skill->AP) : "");
}

void Com_HandBook_UnitInfo_Fact::Fresh(const UnitInfoCSVDataInfo* row) {
    const std::string unknown = "???";
    txtTitle->SetText(row ? std::string(row->Title) : unknown);
    // A locked fact still shows its title; only its content is hidden. The null test has to come
    // first, since IsUnlocked needs a row.
    txtContent->SetText(row && IsUnlocked(*row) ? std::string(row->Content) : unknown);
}

bool Com_HandBook_UnitInfo_Line::ShowLine(const UnlockColumns& row, const std::string& title, bool inUse) {
    const bool unlocked = IsUnlocked(row);
    Img_InUse->SetActive(unlocked && inUse);
    Tran_Unlocked->SetActive(unlocked);
    Tran_Lock->SetActive(!unlocked);
    if (unlocked)
        Txt_DisplayName->SetText(title);
    else
        Txt_LockCondition->SetText(HandBookHelper::GetConditionDisplay(row.ConditionPaser(), row.ParamPaser()));
    return unlocked;
}

void Com_HandBook_UnitInfo_Voice::Fresh(const UnitVoiceCSVDataInfo& row, bool listening) {
    ShowLine(row, row.Title, listening);
    // A row can be refreshed while its marks still pulse, so the old fades end before new ones
    // start.
    waves_.End();
    float seconds = 1;
    for (const Ref<Graphic>& mark : Tran_VoiceFlag->GetBelow<Graphic>()) {
        mark->SetAlpha(1);
        if (listening) waves_.Own(FadeTo(mark, 0, seconds).Loops(kEndless));
        // Each mark fades more slowly than the one before, in 1, 1.2, 1.4 seconds and so on, so
        // they drift out of step.
        seconds += 0.2f;
    }
}

void Com_HandBook_UnitInfo_Record::Fresh(const UnitRecordCSVDataInfo& row, int index, bool isReading) {
    constexpr float kFoldedHeight = 96, kOpenHeight = 309;
    const auto title =
        LocalizationManager::GetFormatLocalString("HANDBOOK_RECORD_NAME", index + 1, std::string(row.Name));
    // ShowLine stands first because && would skip it for a record that isn't being read, and the
    // row would keep its old look.
    const bool open = ShowLine(row, title, isReading) && isReading;
    Tran_Content->SetActive(open);
    Txt_Content->SetText(row.Desc);
    Owner().SetHeight(open ? kOpenHeight : kFoldedHeight);
}

} // namespace game
