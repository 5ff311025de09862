#pragma once
#include <string_view>

#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "framework/audio/SoundTypes.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A volume that the player can set, and the keys of its label and of its preferences.
struct SoundSetting {
    SoundSettingType type{};
    std::string_view label, volumeKey, mutedKey, restoreKey;
};

/// A row of the settings with a slider and a mute button. Each change is stored and announced at once.
class Com_SoundSetting final : public UIBase {
public:
    void OnCreate() override;
    /// Shows what is stored, and stores nothing.
    void Refresh(const SoundSetting& setting);
    /// Tells the audio manager the volume that the row shows.
    void Announce() const;

private:
    void OnSlide(float volume);
    void ToggleMute();
    /// Shows, stores and announces it. The volume 0 is muted.
    void SetVolume(float volume);
    void Show(float volume, bool muted);

    View<Text> Txt_Name{this, "Txt_Name"};
    View<Slider> Sli_Volume{this, "Sli_Volume"};
    View<Node> Btn_Mute{this, "Btn_Mute"};
    View<Image> Img_Volume{this, "Img_Volume"};
    SoundSetting setting_;
    bool muted_ = false;
    /// Set while the code moves the slider, whose signal comes then too.
    bool showing_ = false;
};

/// An option with two choices, which are stored as 1 and 2. The texts are keys.
struct GameSpecailSetting {
    std::string_view label, key;
    std::string_view first = "UI_OPEN", second = "UI_CLOSE";
    /// Tells the server of a new choice, for an option that it keeps too.
    void (*send)(int choice) = nullptr;
};

/// A row of the settings with a button for each choice of an option.
class Com_GameSetting final : public UIBase {
public:
    void OnCreate() override;
    void Refresh(const GameSpecailSetting& setting);

private:
    void Choose(int choice);
    int Chosen() const;
    void ShowChosen();

    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Choice1{this, "Txt_Choice1"}, Txt_Choice2{this, "Txt_Choice2"};
    View<Node> Btn_Choice1{this, "Btn_Choice1"}, Btn_Choice2{this, "Btn_Choice2"};
    View<Node> Img_Select1{this, "Img_Select1"}, Img_Select2{this, "Img_Select2"};
    GameSpecailSetting setting_;
};

} // namespace game
