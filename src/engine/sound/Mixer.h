#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/Engine.h"
#include "engine/sound/AudioClip.h"

struct _Mix_Music;

namespace engine {

/// Brings sounds to the loudspeaker. Games use AudioSource.
///
/// Without a window, or without an audio device, it ignores all calls. The game runs the same then, since lengths and
/// states come from the clips and sources. Naming a driver in the environment (SDL_AUDIODRIVER) opens the device in
/// either case.
class Mixer final : public System {
public:
    static Mixer& Get() { return Engine::Get().Part<Mixer>(); }
    Mixer();
    ~Mixer() override;

    /// Names a sound that was started. Once it has ended, all calls with it do nothing. 0 names no sound.
    using Voice = std::uint64_t;
    Voice Start(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop);
    /// The sound fades out within some milliseconds, so that it doesn't tick.
    void Stop(Voice voice);
    void SetVolume(Voice voice, float volume);
    void SetPaused(Voice voice, bool paused);

private:
    struct Playing {
        Voice voice = 0;
        std::shared_ptr<const AudioClip> clip;
    };
    struct Music : Playing {
        float volume = 0;
        bool loop = false, paused = false;
    };
    /// Lets go of the clips that have ended, and makes their channels ready for the next ones.
    void FreeSilentChannels();
    /// Begins the chosen music as soon as the last one has run out.
    void BeginMusic();
    /// Gives the channel of a voice, or -1 when it has none.
    int Channel(Voice voice) const;

    static constexpr size_t kMostChannels = 64;
    bool open_ = false;
    Voice last_ = 0;
    std::vector<Playing> channels_;
    /// The frames that each stopped channel still sounds.
    std::array<int, kMostChannels> runningOut_{};
    /// A long piece is decoded while it plays. There can be one at a time; a second one is decoded at once. `music_` is
    /// the piece that was asked for last, and `streamed_` the one that `stream_` reads. They differ while the old piece
    /// runs out.
    Music music_;
    Playing streamed_;
    _Mix_Music* stream_ = nullptr;
};

} // namespace engine
