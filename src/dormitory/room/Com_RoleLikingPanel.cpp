/*
 * Works out the level that a unit's liking reaches and draws it, as it is recorded or with gifts
 * still in hand. LikingStandOf does the arithmetic for both cases, and Show writes the views.
 * Preview adds what a held press has counted and decides whether it must end.
 */
#include "dormitory/room/Com_RoleLikingPanel.h"

#include "cards/model/CardManager.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "roles/model/RoleManager.h"
#include "tables/roles/RoleLiking.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_RoleLikingPanel);

namespace {

/// Returns all the liking that a unit needs for a level, or nothing above its highest level.
std::optional<int> LikingNeededFor(int unitId, int level) {
    const auto expOf = [](const auto* row) { return row ? std::optional(row->Exp) : std::nullopt; };
    return IsRoleUnit(unitId) ? expOf(RoleLevelAttributeCSVData::Instance().Lookup(CompositeKey(unitId, level)))
                              : expOf(CardLikingLevelExpCSVData::Instance().Lookup(level));
}

std::string LikingDescription(int unitId, int level) {
    const auto textOf = [](const auto* row) { return row ? row->Des.Text() : std::string(); };
    if (!IsRoleUnit(unitId)) return textOf(CardLikingLevelExpCSVData::Instance().Lookup(level));
    // Texts of roles are looked up by full tens, so level 37 uses the row of level 30.
    return textOf(RoleLikingUpgradeCSVData::Instance().Find(
        [&](const auto& row) { return row.RoleId == unitId && row.Level == level / 10 * 10; }));
}

bool HasLikingTasks(int roleId, int level) {
    return RoleLikingTaskCSVData::Instance().Find(
        [&](const auto& row) { return row.RoleId == roleId && row.Level == level; });
}

} // namespace

LikingStand LikingStandOf(int unitId, int added) {
    const auto type = IsRoleUnit(unitId) ? pb::UNIT_TYPE_ROLE : pb::UNIT_TYPE_CARD;
    const ILiking liking = DormitoryManager::GetUnitLiking(type, unitId).value_or(ILiking());
    const int points = liking.LikingExp + added;
    int level = liking.LikingLv;
    // Needs are totals. At level 3 with 200 points and 300 added, and needs of 250, 450 and 700
    // for the next levels, 500 points pass 250 and 450, which gives level 5. Without added points
    // the recorded level stands.
    auto next = LikingNeededFor(unitId, level + 1);
    while (added > 0 && next && points >= *next) next = LikingNeededFor(unitId, ++level + 1);
    if (!next) return {level, {.top = true}};
    const int floor = LikingNeededFor(unitId, level).value_or(0);
    // Progress counts from the need of the reached level: 500 points between 450 and 700 give 50
    // of 250.
    return {level, {points - floor, *next - floor}};
}

void Com_RoleLikingPanel::RefreshLiking(int unitId) {
    const LikingStand stand = LikingStandOf(unitId);
    Show(unitId, stand, fmt::format("{}/{}", stand.progress.gathered, stand.progress.span));
}

bool Com_RoleLikingPanel::Preview(int unitId, int liking, int lastAdded) {
    const LikingStand stand = LikingStandOf(unitId, liking);
    const bool top = stand.progress.top;
    const std::string figures = Format("{0:#,##0}/{1:#,##0}", stand.progress.gathered, stand.progress.span);
    if (!IsRoleUnit(unitId)) {
        Show(unitId, stand, top ? figures : "exp  " + figures);
        // Show has just written the text of the present level, so this has to follow it.
        if (!top) Txt_Desc->SetText(LikingDescription(unitId, stand.level + 1));
        return top;
    }
    // The level before the last gift is worked out again, so this holds just for the gift that
    // reached the new level. With 120 in all and 50 by the last, the levels at 120 and at 70 are
    // compared.
    if (stand.level != LikingStandOf(unitId, liking - lastAdded).level && HasLikingTasks(unitId, stand.level)) {
        Show(unitId, {stand.level, {.top = top}}, top ? figures : "0");
        Toast("UI_Role_Need_Conclude");
        return true;
    }
    Show(unitId, stand, figures);
    if (top) Toast("UI_Role_Max_Level");
    return top;
}

void Com_RoleLikingPanel::Show(int unitId, const LikingStand& stand, const std::string& figures) {
    heart_->Fresh(stand.level, DormitoryManager::GetUnitLiking(unitId).maxLevel);
    Txt_RoleName->SetText(UnitName(unitId));
    Txt_Desc->SetText(LikingDescription(unitId, stand.level));
    Txt_LikingVal->SetText(figures);
    Img_Progress->SetFill(stand.progress.Share());
}

} // namespace game
