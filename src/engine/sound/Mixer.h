#pragma once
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

    /// Names one playing. Once it has ended, all calls with it do nothing. 0 is none.
    using Voice = std::uint64_t;
    Voice Start(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop);
    void Stop(Voice voice);
    void SetVolume(Voice voice, float volume);
    void SetPaused(Voice voice, bool paused);

private:
    struct Playing {
        Voice voice = 0;
        std::shared_ptr<const AudioClip> clip;
    };
    bool StartMusic(const std::shared_ptr<const AudioClip>& clip, int volume, int loops);
    void EndMusic();
    /// The channel of a voice, -1 when it has none.
    int Channel(Voice voice) const;

    bool open_ = false;
    Voice last_ = 0;
    std::vector<Playing> channels_;
    /// A long piece is decoded while it plays. There can be one such at a time; a second one is decoded at once.
    Playing streamed_;
    _Mix_Music* music_ = nullptr;
};

} // namespace engine
