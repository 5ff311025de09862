#pragma once
#include <optional>
#include <string>

#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/video/VideoPlayer.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Who changes the scene behind a Page_Transition. It hears of each step once, in this order.
class ITransition {
public:
    /// The first cloud covers the screen.
    virtual void OnTransitionIn() = 0;
    /// The second one does: what comes next has to be there when it lifts.
    virtual void OnTransitionOut() = 0;
    virtual void OnComplete() = 0;

protected:
    ~ITransition() = default;
};

/// The way between the city and the dormitory: a cloud, a video, and a cloud again. Then it closes itself. What can't
/// be played is skipped, so the page never stays over the screen.
class Page_Transition final : public UIBase {
public:
    enum class TransitionState { IN, OUT };

    /// The name of the video among the downloaded files. Without one, the second cloud follows the first.
    std::string file;

    void Play(Ref<ITransition> transition);
    /// Plays once more for the same target.
    void Play();

    void SetDefaultParam() override { SetUIType(eUIType::MaskUI); }
    /// A target hears nothing more when the page is closed half-way.
    void OnCloseUI() override;
    static void Describe(Fields& fields);

private:
    void PlayCloud(TransitionState state);
    void OnCovered();
    void OnCloudGone();

    View<VideoPlayer> player{this, "player"};
    View<SkeletonGraphic> skeleton{this, "skeleton"};
    View<Node> vedio{this, "vedio"};

    Ref<ITransition> transition_;
    /// The target is absent while nothing plays.
    std::optional<TransitionState> state_;
    /// The cloud of this state has covered the screen already.
    bool covered_ = false;
};

} // namespace game
