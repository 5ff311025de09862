#pragma once
#include <map>

#include "framework/base/DataModel.h"
#include "proto/stories.pb.h"
#include "tables/system/Story.h"

namespace game {

/// A story of the collection that the player has unlocked. It always has a row in the Story table.
struct Story {
    int ID = 0;
    /// UNLOCK until it has been read, then COMPLETE.
    pb::StoryStatus Status = pb::STORY_STATUS_UNLOCK;
};

/// The player's collection of stories. LoadStoryData plays them.
///
/// Posts "ADD_STORY_MSG" when a story was unlocked and "STORY_STATUS_MSG" when the status of one has changed, both on
/// the scene bus and without payload.
class StoryManager final : public DataModel<StoryManager> {
public:
    /// Returns null while the story is locked.
    const Story* GetStory(int storyId) const;

    /// Returns the chapters of a story type that have an unlocked story, in the order of the table.
    StoryChapterCSVData::Rows Chapters(int storyType) const;
    /// Returns the one of those chapters with the highest id, or null.
    const StoryChapterCSVDataInfo* GetNewStoryChapter(int type) const;
    /// Returns the stories that a chapter lists. With `hasseq` (types 1 and 4) they are in the order of the table, up
    /// to and including the first locked one. Without it (types 2 and 3) they are the unlocked ones by id.
    StoryCSVData::Rows Storys(int chapterId, bool hasseq) const;
    /// Counts the unlocked stories of a chapter, read or not.
    int UnlockCount(int chapterId) const;

    // These tell whether an unread story waits: anywhere, in a chapter, or in a chapter of a type.
    bool HaveUnlockStorys() const;
    bool HaveUnlockStorys(int chapterId) const;
    bool HaveUnlockStorysByType(int type) const;

    /// Returns the text that tells the player why a story is locked. It is empty for conditions without a text.
    std::string GetStoryConditionStr(int storyId) const;

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void S2CNotifyStoryInit_int_handler(const pb::S2CNotifyStoryInit& push);
    void S2CNotifyAddStory_handler(const pb::S2CNotifyAddStory& push);
    void S2CNotifyStoryChange_handler(const pb::S2CNotifyStoryChange& push);

private:
    void AddStory(const pb::MsgStoryInfo& info);
    bool IsUnread(int storyId) const;

    std::map<int, Story> stories_;
};

} // namespace game
