#pragma once
#include "framework/input/PassEventTriggerListener.h"
#include "tables/system/Tutorial.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The place that the player has to tap, as the first number of a step's FinishCondition tells it.
enum class GuideFinish { Nothing, Anywhere, Target, WithinTarget };
GuideFinish FinishOf(const PlayerGuideCSVDataInfo& step);

/// Covers the screen for a step of the tutorial. A hole in its shade closes in on the target and then follows it, and
/// only touches on the target get through.
class Com_GuideSpotlight final : public UIBase {
public:
    /// Set by the tutorial page. `TargetTapped` comes before the target hears of the tap.
    Action MaskTapped, TargetTapped, Arrived;

    /// Blocks all touches, and points at nothing.
    void Cover();
    /// `Arrived` comes when the hole fits; at once if it lay on this target before.
    void PointAt(Ref<Node> target, const PlayerGuideCSVDataInfo& step);
    /// Lets all touches through.
    void Lift();

    void OnLateFrame() override;

private:
    void OnCreate() override;
    void OnSizeEnd();
    void OnClickTagClick(const PointerEventPtr& event);
    Vec2 HighlightSize() const;

    View<Node> mask{this, "mask"}, hole{this, "hole"}, clickTag{this, "clickTag"}, finger{this, "finger"};
    Ref<PassEventTriggerListener> passTrigger_;
    Ref<Node> target_;
    const PlayerGuideCSVDataInfo* step_ = nullptr;
    bool arrived_ = false;
    Scope closing_;
};

/// A finger that taps again and again on the origin of its node, also while the time stands still.
class Com_GuideFinger final : public UIBase {
public:
    void OnEnabled() override;
    void OnDisabled() override { tapping_.End(); }

private:
    View<Node> Img_Hand{this, "Img_Hand"};
    Scope tapping_;
};

} // namespace game
