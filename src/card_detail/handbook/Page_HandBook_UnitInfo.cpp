/*
 * Presents one unit on three tabs: profile, voices and records. Refresh stores the unit, and each
 * tab reads its rows from the tables by the unit's id. Taps change a small state, the voice that
 * is playing or the set of unfolded records, and then draw the list again from it. The scope
 * listening_ lasts as long as one voice, so ending it silences the sound.
 */
#include "card_detail/handbook/Page_HandBook_UnitInfo.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "framework/audio/GameAudioMgr.h"
#include "missions/Open.h"
#include "roles/Open.h"
#include "tables/system/Quality.h"

namespace game {
namespace {

/// The number of lines about each unit in the table. The last line names the painter, and the others are facts.
int InfoLines() {
    // The highest InfoType over all units is taken, so a unit with fewer rows still has its
    // painter looked up under the common last number.
    int lines = 0;
    for (const auto& row : UnitInfoCSVData::Instance().mDataInfoList()) lines = std::max(lines, row.InfoType);
    return lines;
}

} // namespace

ENGINE_COMPONENT(Page_HandBook_UnitInfo);

// Unfolded records are remembered by their rows, which belong to the unit before, so they are
// forgotten here.
void Page_HandBook_UnitInfo::Refresh(IHandBookUnitInfo unit) {
    unit_ = std::move(unit);
    unfolded_.clear();
    tabs_.Begin(0);
}

void Page_HandBook_UnitInfo::OnCreate() {
    tabs_.Load([this](int) { Fill(); });
    // The type is read at the tap and not at creation, because Refresh may set another unit later.
    Tap(Tran_Experience,
        [this] { OpenStories(unit_.HDUnitType == pb::UNIT_TYPE_ROLE ? EStoryType::Role : EStoryType::Card); });
}

void Page_HandBook_UnitInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_HANDBOOK_PARTNER"});
}

void Page_HandBook_UnitInfo::OnCloseUI() {
    UIBase::OnCloseUI();
    StopVoice();
}

void Page_HandBook_UnitInfo::Fill() {
    enum { kProfile, kVoices };
    if (tabs_.Selected() == kProfile) return ShowProfile();
    if (tabs_.Selected() == kVoices) return ShowVoices();
    StopVoice();
    ShowRecords();
}

void Page_HandBook_UnitInfo::ShowProfile() {
    const auto* quality = QualityCSVData::Instance().getInfoByID(unit_.HDRank);
    if (quality) ShowSprite(Img_PhotoBg, quality->BundleHandBook, quality->HandBookImg);
    ShowSprite(Img_Photo, unit_.HDBundleExtractLith, unit_.HDExtractLith);
    Txt_Name->SetText(unit_.HDName);

    // A list that is empty or starts with 0 means no skills, and the strip is then shown empty.
    const bool hasSkills = !unit_.HDSkillIds.empty() && unit_.HDSkillIds.front() != 0;
    skills_.Show(hasSkills ? unit_.HDSkillIds : Ints(), &Com_HandBook_UnitInfo_Skill::Fresh,
                 [this](const int& skillId) { OnSkillTapped(skillId); });

    const auto line = [this](int number) {
        return UnitInfoCSVData::Instance().getInfoByID(CompositeKey(unit_.HDID, number));
    };
    const int lines = InfoLines();
    // With 6 lines, the facts take the numbers 1 to 5 and the painter takes 6. An empty table
    // gives 0 lines, and max keeps the count of facts from becoming -1.
    facts_.Show(std::max(lines - 1, 0),
                [&](Com_HandBook_UnitInfo_Fact& fact, int index) { fact.Fresh(line(index + 1)); });
    const auto* painter = line(lines);
    // The painter's line is hidden when its row is missing or still locked.
    painter_->Active(painter && IsUnlocked(*painter));
    painter_->Fresh(painter);
}

void Page_HandBook_UnitInfo::ShowVoices() {
    const auto fill = [this](Com_HandBook_UnitInfo_Voice& row, const Voice& voice) {
        row.Fresh(*voice, voice == playing_);
    };
    voices_.Show(UnitVoiceCSVData::Instance().GetVoiceOfUnitID(unit_.HDID), fill,
                 [this](const Voice& voice) { OnVoiceTapped(voice); });
}

void Page_HandBook_UnitInfo::ShowRecords() {
    const auto fill = [this](Com_HandBook_UnitInfo_Record& row, const Record& record, int index) {
        row.Fresh(*record, index, unfolded_.contains(record));
    };
    records_.Show(UnitRecordCSVData::Instance().GetRecordOfUnitID(unit_.HDID), fill, [this](const Record& record) {
        if (!IsUnlocked(*record)) return;
        // Works as a switch: erase returns 1 if the record was unfolded, which folds it, and 0 if
        // it was not, which adds it. The list is then drawn again from the set.
        if (unfolded_.erase(record) == 0) unfolded_.insert(record);
        ShowRecords();
    });
}

// The skill ids of cards and roles go to different tips, so the type of the unit decides. A unit
// of another type opens none.
void Page_HandBook_UnitInfo::OnSkillTapped(int skillId) const {
    if (unit_.HDUnitType == pb::UNIT_TYPE_CARD) OpenCardSkillTip(nullptr, skillId, 1);
    if (unit_.HDUnitType == pb::UNIT_TYPE_ROLE) OpenRoleSkillTip(skillId, 1);
}

void Page_HandBook_UnitInfo::OnVoiceTapped(Voice voice) {
    if (!IsUnlocked(*voice)) return;
    // Must be read before StopVoice, which clears playing_. A tap on the voice that plays thus
    // only stops it, while a tap on another one stops the first and starts the second.
    const bool wasPlaying = voice == playing_;
    StopVoice();
    if (wasPlaying) return;

    playing_ = voice;
    const auto source = GameAudioMgr::Instance().Play(voice->AssetName, 0.6f, false, soundType::Cv,
                                                      listening_.Guard([this] { StopVoice(); }), true);
    listening_.AtEnd([source] {
        if (source) source->Stop();
    });
    ShowVoices();
}

// Does no harm when nothing plays: the exchange yields null and the list is not drawn. Otherwise
// playing_ is cleared before ShowVoices, so the row is already drawn as silent.
void Page_HandBook_UnitInfo::StopVoice() {
    listening_.End();
    if (std::exchange(playing_, nullptr)) ShowVoices();
}

} // namespace game
