/*
 * Registers the role tables and answers questions that need more than one field of a row. A role's
 * own row has no skills: they stand in its level rows, where ReadCell parses them, and
 * FindSkillList and the unlock functions search those rows. The conversion operators copy a role's
 * fields into the descriptions shared with other units and rewards.
 */
#include "tables/roles/Role.h"

#include <set>

#include "engine/base/Log.h"
#include "framework/util/MiscUtil.h"
#include "tables/ProBox.h"

namespace game {
namespace {

// The constant exists for the call in its initializer, which registers the tables during static
// initialization.
const bool kRoleTables = RegisterTables<RoleCSVData, RoleLevelAttributeCSVData, RoleQuestCSVData>();

constexpr std::string_view kLiked = "13_pic_sl_like", kDisliked = "13_pic_sl_dislike";
/// In the order of LikingItems.
constexpr std::array<std::string_view, 5> kGradePictures{kLiked, kLiked, "", kDisliked, kDisliked};

// Gives the level of the first fitting row in table order, not the smallest one. The rows of a
// role must therefore stand by rising level.
int FirstLevelWith(std::span<const RoleLevelAttributeCSVDataInfo> levels, std::predicate<SkillInfo> auto fits) {
    for (const auto& level : levels)
        if (std::ranges::any_of(level.Skills(), fits)) return level.Level;
    return 0;
}

} // namespace

bool RoleCSVDataInfo::GetLikingGradeInfo(int itemID, std::string& pic, int& add) const {
    // Both outputs are reset first, so a caller sees nothing left over from an earlier gift when
    // this returns false.
    pic.clear();
    add = 0;
    const size_t grade = std::ranges::find(*LikingItems, itemID) - LikingItems->begin();
    // Id 0 is never a graded gift, even if the list holds a 0.
    if (itemID == 0 || grade == LikingItems->size()) return false;
    // The two lists may differ in length, hence the separate checks. The third gift has an empty
    // picture, so it can set `add` and still return false.
    if (grade < LikingAddVal->size()) add = (*LikingAddVal)[grade];
    if (grade < kGradePictures.size()) pic = kGradePictures[grade];
    return !pic.empty();
}

Ints RoleCSVDataInfo::FindSkillList() const {
    // The set drops the repeats of a skill that appears at many levels, and gives the rising
    // order.
    std::set<int> ids;
    for (const auto* level : RoleLevelAttributeCSVData::Instance().OfRole(ID))
        for (const auto& skill : level->Skills()) ids.insert(skill.SkillId);
    return {ids.begin(), ids.end()};
}

RoleCSVDataInfo::operator IAssetInfo() const {
    return {.BundleModel = BundleModel,
            .Model = Model,
            .BundleLithography = BundleLithography,
            .Lithography = Lithography,
            .BundleExtractLith = BundleExtractLith,
            .ExtractLith = ExtractLith,
            .BundleCutin = BundleExtractLith,
            .Cutin = ExtractLith,
            .UnitType = pb::UNIT_TYPE_ROLE,
            .Name = Name,
            .ID = ID,
            .BundlePortraitRes = BundlePortraitRes,
            .PortraitRes = PortraitRes};
}

RoleCSVDataInfo::operator IHandBookUnitInfo() const {
    return {.HDSkillIds = FindSkillList(),
            .HDName = Name,
            .HDID = ID,
            .HDBundleExtractLith = BundleExtractLith,
            .HDExtractLith = ExtractLith,
            .HDRank = pb::QUALITY_WHITE,
            .HDUnitType = pb::UNIT_TYPE_ROLE};
}

RoleCSVDataInfo::operator ResourceInfo() const {
    // The row has no quality column, so each role gets the same one. Among roles, SortForDisplay
    // then falls back on the id.
    return {.Type = pb::RESOURCE_ROLE,
            .Quality = pb::QUALITY_WHITE,
            .Bundle = BundlePortraitRes,
            .Asset = PortraitRes,
            .Name = Name,
            .Desc = Desc};
}

void ReadCell(const CellText& cell, std::vector<SkillInfo>& skills) {
    // An empty cell adds nothing. Entries are appended, so skills already in the list stay.
    if (StringUtil::IsEmpty(cell.text)) return;
    for (const auto& entry : MiscUtil::ToArray(cell.text, MiscUtil::leve2split)) {
        const Ints numbers = MiscUtil::ToIntArray(entry, MiscUtil::leve1split);
        // "2001,3" is skill 2001 at level 3. "2001" alone is logged and gets level 1, and an entry
        // without numbers is logged and skipped. Numbers after the second are ignored.
        if (numbers.size() < 2) log::Error("<{}> is not a skill and its level", entry);
        if (!numbers.empty()) skills.push_back({numbers[0], numbers.size() < 2 ? 1 : numbers[1]});
    }
}

std::map<int, SkillInfo> RoleLevelAttributeCSVDataInfo::SkillMap() const {
    std::map<int, SkillInfo> byId;
    // emplace keeps the first entry when an id occurs twice at one level.
    for (const auto& skill : Skills()) byId.emplace(skill.SkillId, skill);
    return byId;
}

RoleLevelAttributeCSVDataInfo::operator ProInfo() const {
    return NonZeroPros({{pb::MaxHP, MaxHP},
                        {pb::AP, AP},
                        {pb::DP, DP},
                        {pb::Hit, Hit},
                        {pb::Ev, Ev},
                        {pb::BoostAtkEnhance, BoostAtkEnhance},
                        {pb::AtkEnhance, AtkEnhance}});
}

int RoleLevelAttributeCSVData::GetSkillUnlockLevel(int skillId) const {
    // Any level of the skill fits. If 2001 first appears at role level 3 with skill level 1, and
    // at role level 5 with skill level 2, this gives 3.
    return FirstLevelWith(mDataInfoList(), [&](SkillInfo skill) { return skill.SkillId == skillId; });
}

int RoleLevelAttributeCSVData::GetSkillLevelUnlock(int skillId, int skillLv) const {
    // Both id and level must match exactly: in that example level 2 of the skill gives 5, and
    // level 4, which no row has, gives 0.
    return FirstLevelWith(mDataInfoList(), [&](SkillInfo skill) { return skill == SkillInfo{skillId, skillLv}; });
}

} // namespace game
