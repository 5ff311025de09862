/*
 * Parses the story script into steps by story id, and plays the stories one after another.
 * PlayStory puts a request in a queue, PlayNext takes the front one, sets the cursor with GetStory
 * and opens the page, and the page then draws further steps with NextStep. When a story ends, its
 * callback runs and the next request follows. The flag playing_ guards the queue, so each way out
 * of a story has to clear it.
 */
#include "missions/model/LoadStoryData.h"

#include "battle/BattlePorts.h"
#include "common/model/Screens.h"
#include "engine/assets/TextAsset.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/base/AtStart.h"
#include "framework/util/StringUtil.h"
#include "startup/StartupPorts.h"

namespace game {
namespace {

const AtStart kConnectStories([] {
    startupPorts::loadStories.Set([] { LoadStoryData::Instance().LoadStory(); });
    playDrama.Set([](int storyId, Action done) {
        // The port's callback takes no argument, so a skipped drama ends like one that was
        // watched.
        LoadStoryData::Instance().PlayStory(storyId, [done = std::move(done)](bool) { done(); });
    });
});

} // namespace

void LoadStoryData::LoadStory() {
    const auto script = AssetLoadManager::LoadAsset<TextAsset>("storyconfigdata.bundle", "StoryTxt");
    // If the asset is missing, an empty script is loaded, which leaves no stories.
    LoadScript(script ? script->Bytes() : std::string_view());
}

void LoadStoryData::LoadScript(std::string_view script) {
    constexpr std::string_view kLineEnd = "\r\n";
    stories_.clear();
    index_ = 0;
    for (int line = 1; !script.empty(); ++line) {
        const size_t end = script.find(kLineEnd);
        LoadLine(script.substr(0, end), line);
        // The last line needs no line end. In "1#0#a\r\n2#0#b" the first search finds 5, so 7
        // characters go; the second finds nothing, so the rest is taken and the loop ends.
        script.remove_prefix(end == script.npos ? script.size() : end + kLineEnd.size());
    }
}

void LoadStoryData::PlayStory(int storyId, OnComplete callback, StoryContext context) {
    waiting_.push_back({storyId, std::move(callback), std::move(context)});
    PlayNext();
}

void LoadStoryData::PlayStory(int storyId, const std::optional<IAssetInfo>& unit, OnComplete callback,
                              StoryContext context) {
    // Overwrites both fields of the caller's context, so at most one picture is set. A card 12
    // gives IsCard 12 and RoleId 0, a role 12 gives -1 and 12, and no unit gives -1 and 0.
    const bool isCard = unit && unit->UnitType == pb::UNIT_TYPE_CARD;
    context.IsCard = isCard ? unit->ID : -1;
    context.RoleId = unit && !isCard ? unit->ID : 0;
    if (unit) context.unitName = unit->Name;
    PlayStory(storyId, std::move(callback), std::move(context));
}

const StoryData* LoadStoryData::GetStory(int storyId, StoryContext context, int indexId) {
    id_ = storyId;
    index_ = indexId;
    context_ = std::move(context);
    if (!context_.unitName.empty()) unitName_ = context_.unitName;
    return NextStep();
}

const StoryData* LoadStoryData::NextStep() {
    const Script* story = Current();
    if (!story) log::Error("当前id的剧情不存在 请检查id : {}", id_);
    // The cursor moves only when a step is given, so further calls at the end keep returning null.
    // Of three steps, 0, 1 and 2 are given, and index 3 gives null.
    if (!story || index_ < 0 || index_ >= std::ssize(story->steps)) return nullptr;
    return &story->steps[index_++];
}

void LoadStoryData::Abandon() {
    // Without this, PlayNext would hold back all later stories. No callback is run here, neither
    // that of the current story nor those of the waiting ones.
    playing_ = false;
    waiting_.clear();
}

bool LoadStoryData::IsOldStory() const {
    const Script* story = Current();
    return story && story->old;
}

int LoadStoryData::StepCount() const {
    size_t count = 0;
    for (const auto& [id, story] : stories_) count += story.steps.size();
    return static_cast<int>(count);
}

void LoadStoryData::LoadLine(std::string_view text, int line) {
    const auto parts = Split(text, "#");
    // The number of parts is checked first, so the parts read here and below exist.
    const auto id = parts.size() < 3 ? std::nullopt : ParseNumber<int>(parts[0]);
    if (!id) return log::Error("Line {} of the story script is not of the form id#flag#steps", line);
    if (stories_.contains(*id)) return log::Error("Line {} of the story script repeats the story {}", line, *id);

    Script& story = stories_[*id];
    story.old = parts[1] != "0";
    // A colour is written without its "#", since that separates the parts of a line.
    for (const std::string_view step : Split(parts[2], "|"))
        story.steps.push_back(ParseStoryStep(Replaced(step, "<color=", "<color=#"), line));
}

const LoadStoryData::Script* LoadStoryData::Current() const {
    const auto found = stories_.find(id_);
    return found == stories_.end() ? nullptr : &found->second;
}

void LoadStoryData::PlayNext() {
    if (playing_ || waiting_.empty()) return;
    Request next = std::move(waiting_.front());
    waiting_.pop_front();
    playing_ = true;
    // The flag is cleared before the callback, so a story started there can begin the queue at
    // once. If one is then playing, the last call here returns without effect.
    const auto ended = [this, callback = std::move(next.callback)](bool skipped) {
        playing_ = false;
        if (callback) callback(skipped);
        PlayNext();
    };
    const StoryData* first = GetStory(next.storyId, std::move(next.context));
    // Ends the story by hand when it has no first step or the page doesn't open, since otherwise
    // playing_ would stay set and block the queue.
    if (!first || !screens::openStory(*first, ended)) ended(false);
}

} // namespace game
