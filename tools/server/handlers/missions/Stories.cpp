/*
 * Stories unlock when their table condition is met, and reading one pays its reward once.
 * UnlockEarnedStories does the unlocking for log-ins, deeds and veterans alike, and adds to the
 * list kept in the player's init message. A story that isn't in that list is locked; one in it is
 * either unlocked or complete, and ReadStory moves it from the first state to the second.
 */
#include "proto/stories.pb.h"
#include "server/Handler.h"
#include "tables/system/Story.h"

namespace server {
namespace {

auto* StoriesOf(Player& player) { return player.Get<pb::S2CNotifyStoryInit>().mutable_storys(); }

/// Returns the stories that were locked until now.
std::vector<pb::MsgStoryInfo> UnlockEarnedStories(Player& player) {
    std::vector<pb::MsgStoryInfo> unlocked;
    for (const auto& row : Rows<StoryCSVData>()) {
        // A row without parameters gets an empty list, because front() on an empty container is
        // undefined.
        const Condition lock(row.ConditionType, row.Params->empty() ? Ints() : row.Params->front());
        if (Find(StoriesOf(player), &pb::MsgStoryInfo::id, row.ID) || !lock.Met(player)) continue;
        auto& story = *StoriesOf(player)->Add();
        story.set_id(row.ID);
        story.set_status(pb::STORY_STATUS_UNLOCK);
        unlocked.push_back(story);
    }
    return unlocked;
}

void AnnounceEarnedStories(Player& player, const Deed&) {
    // The function returns copies of the new entries, so a story is announced on the deed that
    // unlocked it and not again later.
    for (const auto& story : UnlockEarnedStories(player))
        *player.Push<pb::S2CNotifyAddStory>().mutable_storys() = story;
}

void ReadStory(Player& player, const pb::ReqReadStory& request, pb::ResReadStory& response) {
    const auto& row = Row<StoryCSVData>(request.story_id(), response.STORY_CONF_NOT_EXSIT);
    auto& story = Need(Find(StoriesOf(player), &pb::MsgStoryInfo::id, row.ID), response.STORY_NOT_UNLOCK);
    // This check keeps the reward from being paid twice, as a story that has been read is no
    // longer in the unlocked state.
    Require(story.status() == pb::STORY_STATUS_UNLOCK, response.STORY_STATUS_ERROR);
    story.set_status(pb::STORY_STATUS_COMPLETE);
    *player.Push<pb::S2CNotifyStoryChange>().mutable_storys() = story;
    Grant(player, row.reward());
    Report(player, pb::COMPLETE_STORY, {row.ID});
}

/// The veteran has read all stories but the newest.
void ReadOldStories(Player& player) {
    UnlockEarnedStories(player);
    auto& stories = *StoriesOf(player);
    // With three stories, indexes 0 and 1 are completed and 2 stays unread; with none or one,
    // nothing changes. No rewards are granted here.
    for (int index = 0; index + 1 < stories.size(); ++index) stories[index].set_status(pb::STORY_STATUS_COMPLETE);
}

const Feature kStories([](Rules& rules) {
    rules.Veteran(ReadOldStories);
    rules.LogIn([](Player& player) { UnlockEarnedStories(player); });
    rules.Observe(AnnounceEarnedStories);
    rules.Answer(ReadStory);
});

} // namespace
} // namespace server
