/*
 * Covers the screen with a cloud, tells the transition, and uncovers it with a second cloud, with
 * a video in between if `file` names one. An empty `state_` means that nothing runs.
 */
#include "player/city/Page_Transition.h"

#include "framework/assets/AssetFolders.h"

namespace game {

ENGINE_COMPONENT(Page_Transition);

void Page_Transition::Play(Ref<ITransition> transition) {
    transition_ = transition;
    Play();
}

void Page_Transition::Play() {
    player->Stop();
    // Drops the handler of an earlier run, which would otherwise start the second cloud twice.
    player->finished.Clear();
    player->finished.Add(Ref(this), [this] {
        if (state_) PlayCloud(TransitionState::OUT);
    });
    PlayCloud(TransitionState::IN);
}

void Page_Transition::OnCloseUI() {
    UIBase::OnCloseUI();
    state_.reset();
    player->Stop();
    vedio->SetActive(false);
}

void Page_Transition::PlayCloud(TransitionState state) {
    state_ = state;
    covered_ = false;
    const auto cloud = skeleton->Play("cloud");
    if (!cloud) return OnCloudGone();
    cloud.Events().Add(Ref(this), [this](const std::string& event) {
        if (event == "Play") OnCovered();
    });
    cloud.Completed().Add(Ref(this), [this] { OnCloudGone(); });
}

void Page_Transition::OnCovered() {
    // Reached from the "Play" event and again from OnCloudGone, so the transition is told even if
    // the animation has no such event. `covered_` lets the first call of each cloud through.
    if (!state_ || std::exchange(covered_, true)) return;
    const bool in = state_ == TransitionState::IN;
    vedio->SetActive(in);
    if (in && !file.empty()) player->Play(AssetBundleLoadManager::CheckUseAssetsTemp(file).value_or("").string());
    if (transition_) in ? transition_->OnTransitionIn() : transition_->OnTransitionOut();
}

void Page_Transition::OnCloudGone() {
    OnCovered();
    // With a video, the second cloud waits for its end instead.
    if (state_ == TransitionState::IN && file.empty()) return PlayCloud(TransitionState::OUT);
    if (state_ != TransitionState::OUT) return;
    // Cleared before OnComplete and Close, so whatever they set off finds the page idle.
    state_.reset();
    if (transition_) transition_->OnComplete();
    Close();
}

void Page_Transition::Describe(Fields& fields) {
    UIBase::Describe(fields);
    fields.Add<Page_Transition>("file", &Page_Transition::file);
}

} // namespace game
