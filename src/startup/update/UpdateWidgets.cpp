/*
 * Fills the two widgets of the update scene, the progress bar and the dialog with two buttons.
 * Sizes come in as bytes and are turned into MiB for the texts. The dialog keeps one pair of
 * actions at a time: ShowTip() stores them, and a tap leads through Answer() to the one that
 * belongs to the button.
 */
#include "startup/update/UpdateWidgets.h"

#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/input/EventTriggerListener.h"
#include "startup/update/LocalTextAsset.h"

namespace game {
namespace {

float MiB(std::int64_t bytes) { return static_cast<float>(bytes) / kBytesPerMiB; }

} // namespace

ENGINE_COMPONENT(UpdateProgress);

void UpdateProgress::Show(float value, std::string text) {
    Owner().SetActive(true);
    slider_->SetValue(value);
    info_->SetText(std::move(text));
}

void UpdateProgress::Show(std::int64_t totalSize) {
    Owner().SetActive(true);
    Show(0, totalSize);
}

void UpdateProgress::Show(std::int64_t curSize, std::int64_t totalSize) {
    // A total of 0 puts the bar at its start instead of dividing by zero. For 5242880 of 20971520
    // bytes this is 5 / 20, so the slider stands at 0.25.
    slider_->SetValue(totalSize > 0 ? MiB(curSize) / MiB(totalSize) : 0);
    info_->SetText(EarlyText("UI_DOWNLOAD_PROGRESS", MiB(curSize), MiB(totalSize)));
}

void UpdateProgress::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<UpdateProgress>("info", &UpdateProgress::info_).Add<UpdateProgress>("slider", &UpdateProgress::slider_);
}

ENGINE_COMPONENT(UpdateDownloadTip);

void UpdateDownloadTip::ShowTip(std::string info, Action onSure, Action onCancle) {
    // Each tip replaces both actions, so an empty one also clears what an earlier tip had left.
    onSure_ = std::move(onSure);
    onCancle_ = std::move(onCancle);
    Owner().SetActive(true);
    tip_->SetText(std::move(info));
}

void UpdateDownloadTip::ShowTip(std::int64_t totalSize, Action onSure, Action onCancle) {
    ShowTip(EarlyText("UI_DOWNLOAD_TIP", MiB(totalSize)), std::move(onSure), std::move(onCancle));
}

void UpdateDownloadTip::OnWake() {
    // The actions are looked up at the time of the tap, so listeners that are added once serve
    // every later tip.
    EventTriggerListener::Get(sure_)->onClick.Add(Ref(this), [this](const auto&) { Answer(onSure_); });
    EventTriggerListener::Get(cancle_)->onClick.Add(Ref(this), [this](const auto&) { Answer(onCancle_); });
}

void UpdateDownloadTip::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<UpdateDownloadTip>("tip", &UpdateDownloadTip::tip_)
        .Add<UpdateDownloadTip>("sure", &UpdateDownloadTip::sure_)
        .Add<UpdateDownloadTip>("cancle", &UpdateDownloadTip::cancle_);
}

void UpdateDownloadTip::Answer(Action action) {
    GameAudioMgr::Instance().Play("ui_sound_effect_click", 0.6f, false, soundType::Other);
    // Hiding comes before the action, because an action that shows the next tip would otherwise
    // have it hidden at once.
    Owner().SetActive(false);
    if (action) action();
}

} // namespace game
