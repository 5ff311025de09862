#pragma once
#include "engine/ui/RawImage.h"
#include "missions/model/LoadStoryData.h"
#include "missions/stories/Com_StoryActor.h"
#include "ui/figures/StoryShake.h"

namespace game {

/// The payload of MgrToUI_StoryStart, which makes the open story page go on at this step.
struct StoryPlace {
    int storyId = 0, step = 0;
};

/// Fills the places of a text of the script in one pass, so that no value is read as a place again: "{name}" with
/// `playerName`, "{0}" and so on with `values`, and "@" with a line break. A place without a value stays as it is.
std::string FillStoryText(std::string_view text, std::string_view playerName, std::span<const std::string> values);

/// Plays a story step by step. Stories are started with LoadStoryData::PlayStory, which opens this page.
class Page_TalkRoot final : public UIBase {
public:
    /// The story that the page plays when it opens.
    void Begin(const StoryData& first, LoadStoryData::OnComplete done);

private:
    /// What a touch on the screen does.
    enum class Touch { Nothing, FinishesTyping, GoesOn };

    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;

    /// Shows this step and those after it, until one has to wait. Null ends the story.
    void HandleData(const StoryData* step);
    void GoOn() { HandleData(LoadStoryData::Instance().NextStep()); }
    /// Shows a step, and tells whether the story waits there.
    bool ShowStep(const StoryData& step);
    void End(bool skipped);
    void OnTouch();
    void Choose(int storyId) { HandleData(LoadStoryData::Instance().GetStory(storyId)); }

    void ShowBackground(const StoryData& step);
    void ShowDialogue(const StoryData& step);
    void ShowChoice(const StoryData& step);
    void ShowPortrait(const StoryData& step, const StorySide& side, Com_StoryActor& actor);
    void ShowBlackScreen(const StoryData& step);
    /// Returns none for a name that isn't one of the seven places.
    std::optional<Vec3> PlaceNamed(std::string_view name) const;

    View<RawImage> Raw_bg{this, "Raw_bg"};
    View<StoryShake> shake_{this, "Tran_Shake"};
    View<Node> Img_BackBlur{this, "Img_BackBlur"}, Tran_Role{this, "Tran_Role"};
    View<Image> Img_BlackMask{this, "Img_BlackMask"};
    View<Com_StoryActor> left_{this, "Left_Actor"}, right_{this, "Right_Actor"};
    View<Node> Tran_Talk{this, "Tran_Talk"}, Img_Next{this, "Img_Next"};
    View<Text> Txt_Talk{this, "Txt_Talk"}, Txt_Name1{this, "Txt_Name1"}, Txt_Name2{this, "Txt_Name2"};
    View<Node> Tran_TouchEvent{this, "Tran_TouchEvent"}, Tran_Skipbar{this, "Tran_Skipbar"};
    View<Node> Tran_btn{this, "Tran_btn"}, Tran_Btn1{this, "Tran_Btn1"}, Tran_btn2{this, "Tran_btn2"};
    View<Text> Txt_btn1Desc{this, "Txt_btn1Desc"}, Txt_btn2Desc{this, "Txt_btn2Desc"};

    StoryData first_;
    LoadStoryData::OnComplete done_;
    /// Owns what the present step waits for.
    Scope step_;
    Touch touch_ = Touch::Nothing;
    Tween typing_, blackFade_;
    int leftStory_ = 0, rightStory_ = 0;
};

} // namespace game
