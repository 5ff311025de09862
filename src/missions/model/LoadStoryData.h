#pragma once
#include <deque>
#include <functional>
#include <map>

#include "framework/base/Singleton.h"
#include "missions/model/StoryData.h"
#include "tables/Descriptions.h"

namespace game {

/// What the caller of a story puts in the places that the script leaves open.
struct StoryContext {
    /// The card whose picture replaces the pictures of the script, or -1.
    int IsCard = -1;
    /// The role whose picture replaces them, or 0.
    int RoleId = 0;
    /// The name of that unit. An empty one leaves the name of the last unit in place.
    std::string unitName{};
    /// The background for "{bgname}".
    std::string bgBundle{}, BgAsset{};
    /// The values of "{0}", "{1}" and so on in the talk.
    std::vector<std::string> talkParams{};
};

/// Holds the script of all stories and the cursor of the one that is playing. Every feature starts its stories here. A
/// story that is started during another one waits until that has ended.
class LoadStoryData final : public TSingleton<LoadStoryData> {
public:
    /// Called when a story has ended. An unknown story ends at once, and is not skipped.
    using OnComplete = std::function<void(bool skipped)>;

    /// Reads the script from its bundle. Called once at start.
    void LoadStory();
    /// Replaces all stories by those of a script. A malformed line is logged and left out.
    void LoadScript(std::string_view script);

    /// Plays a story in the dialogue page. `callback` may be empty.
    void PlayStory(int storyId, OnComplete callback = {}, StoryContext context = {});
    /// Plays a story about a card or a role, whose picture and name it then shows.
    void PlayStory(int storyId, const std::optional<IAssetInfo>& unit, OnComplete callback, StoryContext context = {});

    // --- For the dialogue page ---------------------------------------------------------------------------------------

    /// Called when the page was closed in the middle of a story, for example by a switch of scenes. Forgets the stories
    /// that wait behind it.
    void Abandon();

    /// Moves the cursor to a step of a story, replaces the context, and gives that step. Null when the story has no
    /// such step, or is unknown, which is logged. Steps stay valid until the script is loaded again.
    const StoryData* GetStory(int storyId, StoryContext context = {}, int indexId = 0);
    /// Returns the next step of the current story, or null at its end.
    const StoryData* NextStep();

    const StoryContext& Context() const { return context_; }
    /// Returns the name of the last unit that a story was about. It replaces "{0}" in the names of speakers.
    const std::string& UnitName() const { return unitName_; }
    /// Tells whether the current story is shown like an old film.
    bool IsOldStory() const;
    /// Returns the number of steps of all stories together. A story that takes more steps without a wait jumps in a
    /// circle.
    int StepCount() const;

private:
    struct Script {
        bool old = false;
        std::vector<StoryData> steps;
    };

    /// A story that was asked for.
    struct Request {
        int storyId = 0;
        OnComplete callback;
        StoryContext context;
    };

    void LoadLine(std::string_view text, int line);
    const Script* Current() const;
    /// Plays the first story that waits, unless one is playing.
    void PlayNext();

    std::map<int, Script> stories_;
    std::deque<Request> waiting_;
    bool playing_ = false;
    int id_ = 0, index_ = 0;
    StoryContext context_;
    std::string unitName_;
};

} // namespace game
