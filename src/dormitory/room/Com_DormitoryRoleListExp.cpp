/*
 * Lists experiences with those of the shown unit first, and gives a chosen one back to that unit.
 * RefreshExperience stores the unit before it sorts, since IsMine compares the NPCID of a row with
 * unitId_. Select keeps the button in step with the selection, and Give plays the story before the
 * request is sent.
 */
#include "dormitory/room/Com_DormitoryRoleListExp.h"

#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "net/login/LoginDataManager.h"
#include "tables/dormitory/Dormitory.h"
#include "ui/effects/ShowGray.h"

namespace game {

ENGINE_COMPONENT(Com_Experience);
ENGINE_COMPONENT(Com_DormitoryRoleListExp);

namespace {

/// The model holds no experience without its row.
const ExperienceCSVDataInfo& RowOfExperience(const Experience& experience) {
    return *ExperienceCSVData::Instance().Lookup(experience.ExpId);
}

} // namespace

void Com_Experience::Refresh(const Experience& experience, bool heartMine, bool selected) {
    const auto& row = RowOfExperience(experience);
    Txt_ExpName->SetText(row.Name.Text());
    ShowSprite(Img_Content, row.BundlePic, row.Pic);
    GO_new->SetActive(experience.New && heartMine);
    GO_Heart->SetActive(heartMine);
    GO_Select->SetActive(selected);
}

void Com_DormitoryRoleListExp::RefreshExperience(int unitId) {
    unitId_ = unitId;
    const int selected = list_.SelectedIndex().value_or(0);
    auto experiences = DormitoryManager::Instance().GetExperienceList();
    // False sorts before true, so for unit 7 the pair (false, 12) of its own comes before (true,
    // 3) of another.
    std::ranges::stable_sort(experiences, {},
                             [this](const auto& each) { return std::pair(!IsMine(each), each.ExpId); });
    list_.Show(std::move(experiences));
    // The selection is kept by place. If the last of four was selected and three are left, min(3,
    // 2) selects the new last one.
    Select(std::min(selected, list_.Count() - 1));
}

void Com_DormitoryRoleListExp::OnCreate() {
    list_.Bind([this](Com_Experience& row, const Experience& experience, int index) {
        row.Refresh(experience, IsMine(experience), list_.IsSelected(index));
    });
    list_.OnTap([this](const Experience& experience, int index) {
        Select(index);
        if (IsMine(experience)) DormitoryManager::Instance().MarkExperienceSeen(experience.ExpId);
    });
    Tap(Img_ExpGive, [this] { Give(); });
}

void Com_DormitoryRoleListExp::Select(int index) {
    list_.SelectAt(index);
    const auto selected = list_.SelectedRecord();
    // With nothing selected the button is not greyed, and a tap on it gets as far as the message
    // in Give.
    const bool ofAnother = selected && !IsMine(*selected);
    ShowGray(Img_ExpGive, ofAnother);
}

void Com_DormitoryRoleListExp::Give() const {
    const auto selected = list_.SelectedRecord();
    if (!Guards::Need(selected.has_value(), "NO_CAN_USE_EXPERIENCE")) return;
    if (!IsMine(*selected)) return;
    const auto* row = &RowOfExperience(*selected);
    // It holds the row and not the tab, and room for the awards is checked only after the story.
    const auto report = [row] {
        if (Guards::RoomFor(row->Awards())) DormitoryManager::SendExperienceComplete(row->ID);
    };
    PlayRoomStory(row->DramaStageID2, unitId_, 0, {}, [report] { LoginDataManager::Instance().WhenLetIn(report); });
}

bool Com_DormitoryRoleListExp::IsMine(const Experience& experience) const {
    return RowOfExperience(experience).NPCID == unitId_;
}

} // namespace game
