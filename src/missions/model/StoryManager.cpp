/*
 * Holds the stories that the server has unlocked, with their status, and answers questions about
 * them by joining them with the story and chapter tables. The pushes fill `stories_` through
 * AddStory; the one for a full list posts nothing, while the ones for a new or changed story post
 * an event afterwards. A story that isn't held counts as locked, and one with the status UNLOCK as
 * unread. The lists, counts and hints are worked out from this on every call, so nothing has to be
 * refreshed after a push.
 */
#include "missions/model/StoryManager.h"

#include <ranges>

#include "framework/base/EventManager.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/missions/SandTable.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

/// `params` are a dungeon type and a mission.
std::string PassMissionText(const Ints& params) {
    // The pair is needed in full, so a shorter list adds nothing to the hint.
    if (params.size() < 2) return {};
    if (params[0] != pb::DUNGEON_SANDTABLE) {
        log::Error("其余的副本类型等待实现{}", EnumName(static_cast<pb::DungeonType>(params[0])));
        return {};
    }
    const auto* row = SandTableMissionCSVData::Instance().Lookup(params[1]);
    // Without a row or a name the hint shows the number of the mission, so the player still gets a
    // text.
    const std::string name = row && !row->MissionName.empty() ? row->MissionName : std::to_string(params[1]);
    return LocalizationManager::GetFormatLocalString("UI_STORY_CONDITION_TIP1", name);
}

std::string CompleteExperienceText(const Ints& params) {
    if (params.empty()) return {};
    const auto* row = ExperienceCSVData::Instance().Lookup(params[0]);
    const std::string name = row ? std::string(row->Name) : std::to_string(params[0]);
    return LocalizationManager::GetFormatLocalString("UI_STORY_CONDITION_TIP3", name);
}

} // namespace

// Null means locked. The pointer leads into the map and dies when the init push clears it, so
// don't keep it.
const Story* StoryManager::GetStory(int storyId) const {
    const auto found = stories_.find(storyId);
    return found == stories_.end() ? nullptr : &found->second;
}

// A chapter appears as soon as one of its stories is held.
StoryChapterCSVData::Rows StoryManager::Chapters(int storyType) const {
    auto chapters = StoryChapterCSVData::Instance().FindChater(storyType);
    std::erase_if(chapters, [this](const auto* chapter) { return UnlockCount(chapter->ChapterId) == 0; });
    return chapters;
}

const StoryChapterCSVDataInfo* StoryManager::GetNewStoryChapter(int type) const {
    const auto chapters = Chapters(type);
    // Newest means the highest id, whatever the order of the table. The check for an empty list
    // must come first, because std::ranges::max needs at least one element.
    return chapters.empty() ? nullptr : std::ranges::max(chapters, {}, &StoryChapterCSVDataInfo::ChapterId);
}

// With `hasseq`, the rows keep their table order and end with the first locked one: if 1 and 2 are
// held but 3 and 4 are not, the result is 1, 2, 3. Stories held beyond that gap are cut off as
// well. Without it, the result is the held stories alone, sorted by id.
StoryCSVData::Rows StoryManager::Storys(int chapterId, bool hasseq) const {
    auto rows = StoryCSVData::Instance().FindStoryList(chapterId);
    const auto isLocked = [this](const auto* row) { return !GetStory(row->ID); };
    if (!hasseq) {
        std::erase_if(rows, isLocked);
        std::ranges::stable_sort(rows, {}, &StoryCSVDataInfo::ID);
    } else if (const auto locked = std::ranges::find_if(rows, isLocked); locked != rows.end()) {
        rows.erase(locked + 1, rows.end());
    }
    return rows;
}

// Counts table rows, not entries of the map, since a Story doesn't tell its chapter here.
int StoryManager::UnlockCount(int chapterId) const {
    return static_cast<int>(std::ranges::count_if(StoryCSVData::Instance().FindStoryList(chapterId),
                                                  [this](const auto* row) { return stories_.contains(row->ID); }));
}

bool StoryManager::HaveUnlockStorys() const {
    return std::ranges::any_of(stories_ | std::views::keys, [this](int id) { return IsUnread(id); });
}

// Unlike UnlockCount, this stops counting a story once its status is no longer UNLOCK.
bool StoryManager::HaveUnlockStorys(int chapterId) const {
    return std::ranges::any_of(StoryCSVData::Instance().FindStoryList(chapterId),
                               [this](const auto* row) { return IsUnread(row->ID); });
}

bool StoryManager::HaveUnlockStorysByType(int type) const {
    return std::ranges::any_of(StoryChapterCSVData::Instance().FindChater(type),
                               [this](const auto* chapter) { return HaveUnlockStorys(chapter->ChapterId); });
}

std::string StoryManager::GetStoryConditionStr(int storyId) const {
    // The predecessor is taken to be the id one lower. The hint about it wins over the conditions,
    // but only while it is held and unread; if it is locked itself, the conditions are shown.
    if (IsUnread(storyId - 1)) return LocalizationManager::GetLocalString("UI_STORY_CONDITION_TIP2");
    const auto* row = StoryCSVData::Instance().getInfoByID(storyId);
    if (!row) return {};
    std::string text;
    // The texts of several parameter lists are joined without a separator. A condition type other
    // than these two leaves the result empty.
    for (const Ints& params : row->ParamsParser()) {
        if (EqualIgnoringCase(row->ConditionType, "PASS_MISSION")) text += PassMissionText(params);
        if (EqualIgnoringCase(row->ConditionType, "EXPERIENCE_COMPLETE")) text += CompleteExperienceText(params);
    }
    return text;
}

void StoryManager::S2CNotifyStoryInit_int_handler(const pb::S2CNotifyStoryInit& push) {
    // The push carries the whole list, so stories that it leaves out become locked again.
    stories_.clear();
    for (const auto& info : push.storys()) AddStory(info);
}

void StoryManager::S2CNotifyAddStory_handler(const pb::S2CNotifyAddStory& push) {
    AddStory(push.storys());
    // The event goes out even if AddStory skipped the record for want of a row.
    EventManager::Instance().PostNotification(SharedEventMsg::ADD_STORY_MSG);
}

void StoryManager::S2CNotifyStoryChange_handler(const pb::S2CNotifyStoryChange& push) {
    // A change never unlocks a story. The event below is posted in either case.
    if (GetStory(push.storys().id()))
        AddStory(push.storys());
    else
        log::Error("The story {} has changed, but is not unlocked", push.storys().id());
    EventManager::Instance().PostNotification(SharedEventMsg::STORY_STATUS_MSG);
}

// Serves new and changed stories alike, as the assignment overwrites an older status. Ids without
// a table row are ignored, so they count as locked everywhere.
void StoryManager::AddStory(const pb::MsgStoryInfo& info) {
    if (StoryCSVData::Instance().getInfoByID(info.id())) stories_[info.id()] = {info.id(), info.status()};
}

bool StoryManager::IsUnread(int storyId) const {
    const Story* story = GetStory(storyId);
    // A locked story gives false too, so a false result doesn't mean that the story was read.
    return story && story->Status == pb::STORY_STATUS_UNLOCK;
}

} // namespace game
