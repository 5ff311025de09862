#include "engine/sound/Mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/base/Log.h"
#include "engine/video/MediaFile.h"

namespace engine {
namespace {

constexpr float kLong = 20;
constexpr int kFewChannels = 16, kMostChannels = 64;

int Loudness(float volume) { return static_cast<int>(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)); }

SDL_RWops* Reader(const std::string& bytes) { return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())); }

/// Null when it can't be decoded. A small file may hold hours behind a header that tells of a second; those would take
/// gigabytes.
std::shared_ptr<Mix_Chunk> Decode(const std::string& bytes, float length) {
    if (MediaFile::Read(bytes).LastsLongerThan(length * 2 + 1)) {
        Mix_SetError("it is much longer than its header says");
        return nullptr;
    }
    return {Mix_LoadWAV_RW(Reader(bytes), 1), Mix_FreeChunk};
}

} // namespace

Mixer::Mixer() {
    if (!Engine::Get().GetOptions().window && !SDL_GetHint(SDL_HINT_AUDIODRIVER)) return;
    // Always the same form, so that decoded clips fit any device; SDL converts.
    open_ =
        SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudioDevice(44100, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0;
    if (!open_) {
        log::Warning("no sound: {}", SDL_GetError());
        return;
    }
    channels_.resize(static_cast<size_t>(Mix_AllocateChannels(kFewChannels)));
}

Mixer::~Mixer() {
    if (!open_) return;
    EndMusic();
    Mix_HaltChannel(-1);
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

Mixer::Voice Mixer::Start(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop) {
    if (!open_) return 0;
    const int loops = loop ? -1 : 0;
    if (clip->Length() > kLong && !Mix_PlayingMusic() && StartMusic(clip, Loudness(volume), loops)) {
        streamed_ = {++last_, clip};
        return last_;
    }

    if (!clip->decoded_) clip->decoded_ = Decode(clip->bytes_, clip->Length());
    if (!clip->decoded_) {
        log::Warning("sound {} can't be played: {}", clip->Name(), Mix_GetError());
        return 0;
    }
    int channel = Mix_PlayChannel(-1, clip->decoded_.get(), loops);
    if (channel < 0 && channels_.size() < kMostChannels) {
        channels_.resize(static_cast<size_t>(Mix_AllocateChannels(static_cast<int>(channels_.size()) * 2)));
        channel = Mix_PlayChannel(-1, clip->decoded_.get(), loops);
    }
    if (channel < 0) return 0; // all channels are busy
    Mix_Volume(channel, Loudness(volume));
    channels_[static_cast<size_t>(channel)] = {++last_, clip};
    return last_;
}

bool Mixer::StartMusic(const std::shared_ptr<const AudioClip>& clip, int volume, int loops) {
    EndMusic();
    music_ = Mix_LoadMUS_RW(Reader(clip->bytes_), 1);
    Mix_VolumeMusic(volume);
    if (music_ && Mix_PlayMusic(music_, loops) == 0) return true;
    EndMusic();
    return false;
}

void Mixer::EndMusic() {
    if (music_) Mix_FreeMusic(music_);
    music_ = nullptr;
    streamed_ = {};
}

int Mixer::Channel(Voice voice) const {
    const auto found = std::ranges::find(channels_, voice, &Playing::voice);
    return voice && found != channels_.end() ? static_cast<int>(found - channels_.begin()) : -1;
}

void Mixer::Stop(Voice voice) {
    if (!voice) return;
    if (streamed_.voice == voice) return EndMusic();
    const int channel = Channel(voice);
    if (channel < 0) return;
    Mix_HaltChannel(channel);
    channels_[static_cast<size_t>(channel)] = {};
}

void Mixer::SetVolume(Voice voice, float volume) {
    if (voice && streamed_.voice == voice)
        Mix_VolumeMusic(Loudness(volume));
    else if (const int channel = Channel(voice); channel >= 0)
        Mix_Volume(channel, Loudness(volume));
}

void Mixer::SetPaused(Voice voice, bool paused) {
    if (voice && streamed_.voice == voice)
        paused ? Mix_PauseMusic() : Mix_ResumeMusic();
    else if (const int channel = Channel(voice); channel >= 0)
        paused ? Mix_Pause(channel) : Mix_Resume(channel);
}

} // namespace engine
