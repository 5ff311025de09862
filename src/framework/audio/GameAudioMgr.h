#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/motion/Tween.h"
#include "engine/sound/AudioSource.h"
#include "framework/audio/SoundTypes.h"
#include "framework/base/EventManager.h"
#include "framework/base/GameSceneType.h"
#include "framework/base/MonoSingleton.h"
#include "framework/base/Port.h"

namespace game {

/// Gives the bundle that holds the sound of this name, or an empty text when there is no such sound. The resource table
/// sets it.
inline Port<std::string(std::string_view name)> bundleOfSound;

/// All sound of the game: five channels, as loud as the player has set them. A `volume` that a caller names changes
/// nothing about that; only fades have volumes of their own.
class GameAudioMgr final : public GlobalMonoSingleton<GameAudioMgr> {
public:
    /// The settings of the player, 0 to 1, and whether they are muted.
    float GameBGSoundValue = 1, GameSoundValue = 1, GameCvValue = 1;
    bool GameBGSoundSlience = false, GameSoundSlience = false, GameCvSlience = false;

    /// Plays the sound and gives its channel. Gives null when there is no such sound; then all goes on as it was.
    ///
    /// With `isneed`, `OnComplete` is called when the length of the sound has passed, or in the next frame when there
    /// is no such sound. A later sound without `isneed` ends this one and calls `OnComplete` at once. A later sound
    /// with `isneed` replaces this one, whose `OnComplete` is then never called.
    Ref<AudioSource> Play(std::string_view name, float volume, bool isloop, soundType type, Action OnComplete = {},
                          bool isneed = false);
    /// Plays music that fades to `toVolume` times the setting. Other music or a new setting ends the fade.
    Ref<AudioSource> PlayWithFade(std::string_view name, float framVolume, float toVolume, float duration, bool isLoop);
    /// Fades the sound. Between equal volumes there is no fade and no callback.
    Tween FadeSound(Ref<AudioSource> audio, float duration, float fromVolume, float toVolume,
                    std::function<void(Ref<AudioSource>)> callback = {});
    /// Reads the settings anew. Battles start their own music.
    void PlaySceneMusic(eGameSceneType sceneType);

    // Play a sound by its bundle and name, for the time before there are tables. The music reads the settings anew.
    void PlayAssetMusic(std::string_view assetbundleName, std::string_view assetName, float volume, bool isLoop);
    void PlayAssetSound(std::string_view assetbundleName, std::string_view assetName, float volume, bool isLoop);

    /// Makes the channel ready to play the sound. Leaves it as it was when the clip doesn't load, and gives null for an
    /// unknown name.
    Ref<AudioSource> GetAudio(std::string_view name, float volume, bool isLoop, soundType type);
    /// Gives the source itself, or a new one when it is gone.
    Ref<AudioSource> GetAudio(Ref<AudioSource> audio);

    /// A completion that is awaited still comes.
    void StopAll();
    /// Ends both channels of the battle, with their clips. The next sound makes them anew.
    void ClearBattleAudioSource();
    /// Pauses or resumes all sources of all scenes, not only the channels.
    void AllAudioSourcePause(bool isPause);

    /// Reads the settings that are stored for this player. They count from the next sound on.
    void CheckMusicSharedGlobalConstants();
    /// Handle "GAME_SOUND_CHANGE" and "GAME_SOUND_CHANGE_SILEBCE". The second takes only the mute flag.
    void ReceivChangeAudio(const Event& event);
    void ReceivChangeSilebce(const Event& event);

private:
    using Clip = std::shared_ptr<const AudioClip>;
    /// A sound whose end somebody waits for.
    struct Awaited {
        Ref<AudioSource> source;
        Action onComplete;
        RoutineHandle wait;
    };

    void BeforeStart() override;
    Ref<AudioSource> Channel(soundType type);
    Ref<AudioSource> Prepare(soundType type, Clip clip, bool loop);
    void ApplyVolume(soundType type);
    void ChangeSetting(SoundSettingType type, std::optional<float> value, bool muted);
    void CompleteAwaited();

    std::map<soundType, Ref<AudioSource>> channels_;
    Awaited awaited_;
    Tween musicFade_;
};

} // namespace game
