/*
 * Runs the two kinds of settings rows, both backed by the stored preferences. Slider and mute
 * button meet in SetVolume, which shows, stores and announces the value, while Refresh only shows
 * it. An option row keeps no copy of its choice but reads it again each time.
 */
#include "player/profile/SettingRows.h"

#include "framework/objects/Util.h"
#include "framework/util/PlayerPreferences.h"
#include "ui/text/LocalizationText.h"

namespace game {

ENGINE_COMPONENT(Com_SoundSetting);
ENGINE_COMPONENT(Com_GameSetting);

void Com_SoundSetting::OnCreate() {
    Tap(Btn_Mute, [this] { ToggleMute(); });
    WhileAlive().Listen(Sli_Volume->changed, [this](float volume) { OnSlide(volume); });
}

void Com_SoundSetting::Refresh(const SoundSetting& setting) {
    setting_ = setting;
    LocalizationManager::SetTextDesc(Txt_Name, setting.label);
    Show(MiscUtil::GetFloat(setting.volumeKey, 1), MiscUtil::GetInt(setting.mutedKey) == 1);
}

void Com_SoundSetting::Announce() const {
    EventManagerEx::Instance().PostNotification(SharedEventMsg::GAME_SOUND_CHANGE,
                                                AudioValueWithType{setting_.type, Sli_Volume->Value(), muted_});
}

void Com_SoundSetting::OnSlide(float volume) {
    // Without this check, merely showing a stored volume would store and announce it again.
    if (showing_) return;
    // What was turned down by hand comes back at full volume.
    if (volume == 0) MiscUtil::SetFloat(setting_.restoreKey, 1);
    SetVolume(volume);
}

// Muting at 0.6 keeps 0.6 under restoreKey and sets the volume to 0; the next tap reads 0.6 back.
void Com_SoundSetting::ToggleMute() {
    if (!muted_) MiscUtil::SetFloat(setting_.restoreKey, Sli_Volume->Value());
    const float stored = MiscUtil::GetFloat(setting_.restoreKey, 1);
    // A stored 0 is replaced by 1, so that unmuting can't end in silence.
    const float audible = stored > 0 ? stored : 1;
    SetVolume(muted_ ? audible : 0);
    // SetVolume has already switched muted_, so the event carries the new state, but with the
    // audible volume even when muting.
    EventManagerEx::Instance().PostNotification(SharedEventMsg::GAME_SOUND_CHANGE_SILEBCE,
                                                AudioValueWithType{setting_.type, audible, muted_});
}

void Com_SoundSetting::SetVolume(float volume) {
    // Show must come first, because it sets muted_, which is stored below, and the slider, which
    // Announce reads.
    Show(volume, volume == 0);
    MiscUtil::SetFloat(setting_.volumeKey, volume);
    MiscUtil::SetInt(setting_.mutedKey, muted_);
    Announce();
}

void Com_SoundSetting::Show(float volume, bool muted) {
    muted_ = muted;
    showing_ = true;
    Sli_Volume->SetValue(volume);
    showing_ = false;
    Util::SetSprite(Img_Volume, "atlas/16_user information.bundle", muted ? "16_ui_lb2" : "16_ui_lb1");
}

void Com_GameSetting::OnCreate() {
    Tap(Btn_Choice1, kPlain, [this] { Choose(1); });
    Tap(Btn_Choice2, kPlain, [this] { Choose(2); });
}

void Com_GameSetting::Refresh(const GameSpecailSetting& setting) {
    setting_ = setting;
    LocalizationManager::SetTextDesc(Txt_Name, setting.label);
    LocalizationManager::SetTextDesc(Txt_Choice1, setting.first);
    LocalizationManager::SetTextDesc(Txt_Choice2, setting.second);
    ShowChosen();
}

void Com_GameSetting::Choose(int choice) {
    // A tap on the current choice neither stores nor sends anything.
    if (choice == Chosen()) return;
    if (setting_.send) setting_.send(choice);
    MiscUtil::SetInt(setting_.key, choice);
    ShowChosen();
}

// An option that was never stored counts as the first choice.
int Com_GameSetting::Chosen() const { return MiscUtil::GetInt(setting_.key, 1); }

void Com_GameSetting::ShowChosen() {
    Img_Select1->SetActive(Chosen() == 1);
    Img_Select2->SetActive(Chosen() == 2);
}

} // namespace game
