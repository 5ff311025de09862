#include "proto/stories.pb.h"
#include "server/Handler.h"
#include "tables/system/Story.h"

namespace server {
namespace {

void UnlockEarnedStories(Player& player) {
    auto* stories = player.Get<pb::S2CNotifyStoryInit>().mutable_storys();
    for (const auto& row : Rows<StoryCSVData>()) {
        const Condition lock(row.ConditionType, row.Params->empty() ? Ints() : row.Params->front());
        if (Find(stories, &pb::MsgStoryInfo::id, row.ID) || !lock.Met(player)) continue;
        auto& story = *stories->Add();
        story.set_id(row.ID);
        story.set_status(pb::STORY_STATUS_UNLOCK);
    }
}

const Feature kStories([](Rules& rules) { rules.LogIn(UnlockEarnedStories); });

} // namespace
} // namespace server
