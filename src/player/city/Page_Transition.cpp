#include "player/city/Page_Transition.h"

#include "framework/assets/AssetFolders.h"
#include "player/city/CityPorts.h"

namespace game {

ENGINE_COMPONENT(Page_Transition);

void Page_Transition::Play(Ref<ITransition> transition) {
    transition_ = transition;
    Play();
}

void Page_Transition::Play() {
    player->Stop();
    player->finished.Clear();
    player->finished.Add(Ref(this), [this] {
        if (state_) PlayCloud(TransitionState::OUT);
    });
    PlayCloud(TransitionState::IN);
}

void Page_Transition::OnDisabled() { state_.reset(); }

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
    if (!state_ || std::exchange(covered_, true)) return;
    const bool in = state_ == TransitionState::IN;
    vedio->SetActive(in);
    if (in) player->Play(AssetBundleLoadManager::CheckUseAssetsTemp(file).value_or("").string());
    if (transition_) in ? transition_->OnTransitionIn() : transition_->OnTransitionOut();
}

void Page_Transition::OnCloudGone() {
    OnCovered();
    if (state_ != TransitionState::OUT) return;
    state_.reset();
    if (transition_) transition_->OnComplete();
    CityPorts::Instance().pages->Close(Type().Name());
}

void Page_Transition::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Page_Transition>("file", &Page_Transition::file);
}

} // namespace game
