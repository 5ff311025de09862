/*
 * Plays sounds on a fixed set of channels, each an AudioSource that is added when first needed. A
 * name leads to a bundle and a clip, Prepare gives the channel its volume, clip and loop flag, and
 * the caller then starts it. Volumes are the player's settings times a factor of the channel; the
 * settings come from the preferences or from events on the application bus. One awaited sound and
 * one music fade are remembered at a time, and new sounds or settings can end them early.
 */
#include "framework/audio/GameAudioMgr.h"

#include "framework/assets/AssetLoadManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"

namespace game {

ENGINE_COMPONENT(GameAudioMgr);

namespace {

// Member pointers let the same code read, store and change any of the three settings.
struct Setting {
    SoundSettingType type;
    float GameAudioMgr::* value;
    bool GameAudioMgr::* muted;
    std::string_view valueKey, mutedKey;
};
constexpr Setting kMusic{SoundSettingType::GAME, &GameAudioMgr::GameBGSoundValue, &GameAudioMgr::GameBGSoundSlience,
                         SharedGlobalConstants::SETTING_GAME_MUSIC, SharedGlobalConstants::SETTING_GAME_MUSIC_SILEBCE};
constexpr Setting kEffects{SoundSettingType::SOUND, &GameAudioMgr::GameSoundValue, &GameAudioMgr::GameSoundSlience,
                           SharedGlobalConstants::SETTING_GAME_SOUND,
                           SharedGlobalConstants::SETTING_GAME_SOUND_SILEBCE};
constexpr Setting kVoices{SoundSettingType::CV, &GameAudioMgr::GameCvValue, &GameAudioMgr::GameCvSlience,
                          SharedGlobalConstants::SETTING_GAME_CV, SharedGlobalConstants::SETTING_GAME_CV_SILEBCE};

// Serves as the channel factor and as the target of scene fades, so a finished fade leaves the
// music as loud as ApplyVolume would.
constexpr float kMusicFactor = 0.15f, kSceneFadeSeconds = 2;

/// Which setting a channel follows, and how loud it is when that is at its full.
struct ChannelRule {
    soundType type;
    const Setting& setting;
    float factor;
};
// A type that isn't listed here is refused by Play and GetAudio. With the voices at 0.5, Cv plays
// at 0.5 and both battle channels at 0.4.
constexpr ChannelRule kChannels[] = {
    {soundType::BG, kMusic, kMusicFactor},      {soundType::Cv, kVoices, 1},
    {soundType::Other, kEffects, 0.6f},         {soundType::BattleCvAudio, kVoices, 0.8f},
    {soundType::BattleEffAudio, kVoices, 0.8f},
};

/// Returns null for a number that names no channel.
const ChannelRule* RuleOf(soundType type) {
    const auto found = std::ranges::find(kChannels, type, &ChannelRule::type);
    return found == std::end(kChannels) ? nullptr : found;
}

float VolumeOf(const GameAudioMgr& manager, const Setting& setting, float factor) {
    // Rounds to thousandths: a setting of 0.333 with the factor 0.6 gives 0.1998, which becomes
    // 0.2.
    return manager.*setting.muted ? 0 : std::round(manager.*setting.value * factor * 1000) / 1000;
}

std::shared_ptr<const AudioClip> LoadClip(std::string_view bundle, std::string_view name) {
    return AssetLoadManager::LoadAsset<AudioClip>(bundle, name);
}

} // namespace

Ref<AudioSource> GameAudioMgr::Play(std::string_view name, float /*volume*/, bool isloop, soundType type,
                                    Action OnComplete, bool isneed) {
    const std::string bundle = bundleOfSound(name);
    // The type is checked here because ApplyVolume dereferences the rule without a test.
    const Clip clip = !bundle.empty() && RuleOf(type) ? LoadClip(bundle, name) : nullptr;
    if (!clip) {
        // Not at once: callers note that the line is running only after this call.
        if (isneed && OnComplete) DelayAction(std::move(OnComplete), 1);
        return {};
    }
    // Comes after the clip has loaded, so a missing sound doesn't cut off the awaited one, and
    // before Prepare, so that a sound started by the completion can't take the channel from this
    // one.
    if (!isneed && awaited_.onComplete) {
        if (awaited_.source) awaited_.source->Stop();
        CompleteAwaited();
    }

    const auto source = Prepare(type, clip, isloop);
    source->Play();
    if (isneed) {
        // Without this the timer of the replaced sound would go on and complete the new one too
        // early.
        awaited_.wait.Stop();
        awaited_ = {source, std::move(OnComplete), DelayTimeAction([this] { CompleteAwaited(); }, clip->Length())};
    }
    return source;
}

Ref<AudioSource> GameAudioMgr::PlayWithFade(std::string_view name, float framVolume, float toVolume, float duration,
                                            bool isLoop) {
    // With the setting at 0.5 and toVolume at 0.15 the fade ends at 0.075. Muted music has the
    // target 0, so a fade from 0 is skipped and the channel stays silent.
    const float target = VolumeOf(*this, kMusic, toVolume);
    const auto source = Play(name, framVolume, isLoop, soundType::BG);
    // Must follow Play, which kills the previous fade and sets the channel to its usual volume;
    // FadeSound then puts it back to the starting volume.
    if (source && target != framVolume) musicFade_ = FadeSound(source, duration, framVolume, target);
    return source;
}

// The tween belongs to the caller. Only the one that PlayWithFade stores in musicFade_ is killed
// by ApplyVolume.
Tween GameAudioMgr::FadeSound(Ref<AudioSource> audio, float duration, float fromVolume, float toVolume,
                              std::function<void(Ref<AudioSource>)> callback) {
    if (!audio) return {};
    audio->SetVolume(fromVolume);
    if (fromVolume == toVolume) return {};
    return VolumeTo(audio, toVolume, duration).OnComplete([audio, callback = std::move(callback)] {
        if (callback) callback(audio);
    });
}

void GameAudioMgr::PlaySceneMusic(eGameSceneType sceneType) {
    // Has to come first, since the volume is worked out when the music is prepared.
    CheckMusicSharedGlobalConstants();
    const auto fadeIn = [this](std::string_view name) { PlayWithFade(name, 0, kMusicFactor, kSceneFadeSeconds, true); };
    switch (sceneType) {
        case eGameSceneType::Login:
            Play("ui_sound_music_login_bg", kMusicFactor, true, soundType::BG);
            break;
        case eGameSceneType::MainCity:
            fadeIn("ui_sound_music_main_bg");
            break;
        case eGameSceneType::Dormitory:
            fadeIn("ui_sound_music_sushe_bg");
            break;
        case eGameSceneType::Battle:
        case eGameSceneType::PvpBattle:
            break;
    }
}

void GameAudioMgr::PlayAssetMusic(std::string_view assetbundleName, std::string_view assetName, float /*volume*/,
                                  bool isLoop) {
    const auto clip = LoadClip(assetbundleName, assetName);
    // Leaves before the settings are read, so a failed load changes neither them nor the channel.
    if (!clip) return;
    CheckMusicSharedGlobalConstants();
    Prepare(soundType::BG, clip, isLoop)->Play();
}

void GameAudioMgr::PlayAssetSound(std::string_view assetbundleName, std::string_view assetName, float /*volume*/,
                                  bool isLoop) {
    if (const auto clip = LoadClip(assetbundleName, assetName)) Prepare(soundType::Other, clip, isLoop)->Play();
}

Ref<AudioSource> GameAudioMgr::GetAudio(std::string_view name, float /*volume*/, bool isLoop, soundType type) {
    const std::string bundle = bundleOfSound(name);
    if (bundle.empty() || !RuleOf(type)) return {};
    const auto clip = LoadClip(bundle, name);
    // Only prepares the channel; starting it is up to the caller, and an awaited sound isn't
    // ended.
    return clip ? Prepare(type, clip, isLoop) : Channel(type);
}

Ref<AudioSource> GameAudioMgr::GetAudio(Ref<AudioSource> audio) { return audio ? audio : Owner().Add<AudioSource>(); }

void GameAudioMgr::StopAll() {
    for (const auto& [type, source] : channels_)
        if (source) source->Stop();
}

void GameAudioMgr::ClearBattleAudioSource() {
    // The map keeps its entries. Channel finds the source gone and adds another one.
    Destroy(channels_[soundType::BattleCvAudio]);
    Destroy(channels_[soundType::BattleEffAudio]);
}

void GameAudioMgr::AllAudioSourcePause(bool isPause) {
    for (const auto& root : RootNodes())
        for (const auto& source : root->GetBelow<AudioSource>(Node::Which::Active))
            isPause ? source->Pause() : source->Resume();
}

void GameAudioMgr::CheckMusicSharedGlobalConstants() {
    // What a player has never set is at its full. While nobody is logged in, all stays as the last player had it.
    const bool loggedIn = currentPlayerId() != 0;
    for (const Setting& setting : {kMusic, kEffects, kVoices}) {
        // Muting is stored as a number, and only 1 means muted. With nobody logged in and no
        // stored value, the present flag is its own default and so stays.
        this->*setting.muted = MiscUtil::GetInt(setting.mutedKey, loggedIn ? 0 : this->*setting.muted) == 1;
        this->*setting.value = MiscUtil::GetFloat(setting.valueKey, loggedIn ? 1 : this->*setting.value);
    }
}

// A payload of another type makes Data throw, and the exception reaches whoever posted the event.
void GameAudioMgr::ReceivChangeAudio(const Event& event) {
    const auto& change = event.Data<AudioValueWithType>();
    ChangeSetting(change.type, change.value, change.isSilebce);
}

void GameAudioMgr::ReceivChangeSilebce(const Event& event) {
    const auto& change = event.Data<AudioValueWithType>();
    // Passes no volume, so the value in the payload is ignored.
    ChangeSetting(change.type, std::nullopt, change.isSilebce);
}

void GameAudioMgr::BeforeStart() {
    // This bus isn't emptied at a switch of scenes, so registering once is enough.
    auto& bus = EventManagerEx::Instance();
    bus.RegisterEventMsg(SharedEventMsg::GAME_SOUND_CHANGE, this,
                         [this](const Event& event) { ReceivChangeAudio(event); });
    bus.RegisterEventMsg(SharedEventMsg::GAME_SOUND_CHANGE_SILEBCE, this,
                         [this](const Event& event) { ReceivChangeSilebce(event); });
}

Ref<AudioSource> GameAudioMgr::Channel(soundType type) {
    auto& source = channels_[type];
    // Stores the source back, so that one added just now is found by the next call.
    return source = GetAudio(source);
}

// The type must be one of kChannels. The channel isn't started here, so callers can still hold it
// back.
Ref<AudioSource> GameAudioMgr::Prepare(soundType type, Clip clip, bool loop) {
    const auto source = Channel(type);
    ApplyVolume(type);
    source->SetClip(std::move(clip));
    source->SetLoops(loop);
    return source;
}

void GameAudioMgr::ApplyVolume(soundType type) {
    if (type == soundType::BG) musicFade_.Kill(); // or it would turn muted music up again
    const ChannelRule& rule = *RuleOf(type);
    // A channel that has no source yet is skipped; Prepare applies the setting when it is first
    // used.
    if (const auto source = channels_[type]) source->SetVolume(VolumeOf(*this, rule.setting, rule.factor));
}

void GameAudioMgr::ChangeSetting(SoundSettingType type, std::optional<float> value, bool muted) {
    // Goes through all channels because several may follow one setting. Both fields are written
    // before ApplyVolume, which reads them.
    for (const ChannelRule& rule : kChannels) {
        if (rule.setting.type != type) continue;
        if (value) this->*rule.setting.value = *value;
        this->*rule.setting.muted = muted;
        ApplyVolume(rule.type);
    }
}

void GameAudioMgr::CompleteAwaited() {
    const Awaited awaited = std::exchange(awaited_, {}); // the completion may start the next line
    // When Play ends the sound early, its timer is still running and would otherwise complete a
    // later awaited sound.
    awaited.wait.Stop();
    if (awaited.onComplete) awaited.onComplete();
}

} // namespace game
