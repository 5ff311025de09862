#pragma once
#include <optional>
#include <set>

#include "common/tutorial/Com_GuideSpotlight.h"
#include "common/tutorial/PlayerTip.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"

namespace game {

/// The overlay of the tutorial. It is open above all pages of the city and of a fight. Whenever a page opens or closes
/// it chooses the step that is due, shows it, and moves along the guide as the player taps.
class Page_PlayerGuide final : public UIBase {
public:
    using Step = PlayerGuideCSVDataInfo;

    /// Whether the step may run now on this page, which may be absent.
    bool CheckRun(Ref<UIBase> window, const Step* step) const;

    void OnFrame() override;

private:
    void SetDefaultParam() override { SetUIType(eUIType::GuideUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;

    // --- Choosing and showing a step ---------------------------------------------------------------------------------
    void OnWindowOpen();
    /// Plays the step that is due, or clears the screen.
    void Refresh();
    const Step* GetGuideInfo(Ref<UIBase> window);
    void PlayInfo(Ref<UIBase> window, const Step& step);
    void Record(const Step& step);
    /// Begins to show the step, as soon as no page is fading in.
    void ShowContent();
    void SearchTarget();
    /// Shows or hides the speaker and the picture.
    void ShowInfo(bool shown);
    /// Clears the screen and ends the pause. The guide stays where it is.
    void ResetState();

    // --- Completing it -----------------------------------------------------------------------------------------------
    void OnMaskClick();
    void OnTargetClick();
    void RunNext();
    /// Runs the operations of all steps that are left, and finishes the guide.
    void SkipGuide();
    void FinishStep();
    /// Goes back to the step whose tap has sent a request, when that fails before the tap has led to another page. A
    /// step that fails time and again counts as done.
    void RepeatTappedStep();
    void Operate(const std::vector<Ints>& operations);

    struct Speaker {
        View<Node> head;
        View<Text> info;
    };
    View<Com_GuideSpotlight> spotlight_{this, "Spotlight"};
    Speaker left_{{this, "leftHead"}, {this, "leftInfo"}}, right_{{this, "rightHead"}, {this, "rightInfo"}};
    View<Node> Tran_GoOn{this, "Tran_GoOn"}, playerTipNode{this, "playerTipNode"};
    View<RawImage> tip{this, "tip"};
    std::optional<PlayerTip> playerTip_;

    /// The step on the screen.
    struct Shown {
        const Step* step = nullptr;
        Ref<UIBase> window{};
        Ref<Node> target{};
        int searches = 0, maskTaps = 0, targetTaps = 0;
        /// ShowContent has run, and the player can read the step.
        bool begun = false, valid = false;
    } shown_;
    /// The state of the tutorial before the last tap on a target, until a page opens or closes.
    struct Tapped {
        const Step* step = nullptr;
        int head = 0;
        std::vector<const Step*> record;
        std::set<int> pending;
    } tapped_;
    /// The last step that began again, and how often.
    struct {
        const Step* step = nullptr;
        int times = 0;
    } repeated_;
    /// The last step whose first operations have run.
    const Step* operated_ = nullptr;
    /// The steps that were completed since the last tap.
    std::set<int> passed_;
    bool hide_ = false, playUE_ = false, operating_ = false;
};

} // namespace game
