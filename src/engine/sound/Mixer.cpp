#include "engine/sound/Mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <span>

#include "engine/base/Log.h"
#include "engine/video/MediaFile.h"

namespace engine {
namespace {

constexpr float kLong = 20;
constexpr int kFewChannels = 16;
/// How long a stopped sound runs out. Cut off within one sample, it would tick.
constexpr int kRunOutFrames = 256, kMusicRunOutMilliseconds = 100;
/// A stopped channel is free again after this time. It has run out by then, even when the device is late.
constexpr int kSilentMilliseconds = 500;

int Loudness(float volume) { return static_cast<int>(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)); }

SDL_RWops* Reader(const std::string& bytes) { return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())); }

/// Returns null when it can't be decoded. A small file may hold hours behind a header that tells of a second; those
/// would take gigabytes.
std::shared_ptr<Mix_Chunk> Decode(const std::string& bytes, float length) {
    if (MediaFile::Read(bytes).LastsLongerThan(length * 2 + 1)) {
        Mix_SetError("it is much longer than its header says");
        return nullptr;
    }
    return {Mix_LoadWAV_RW(Reader(bytes), 1), Mix_FreeChunk};
}

/// An effect of SDL_mixer: fades a channel to silence over the frames that are left, which it counts down.
void RunOut(int /*channel*/, void* stream, int bytes, void* counter) {
    int& left = *static_cast<int*>(counter);
    const std::span samples(static_cast<std::int16_t*>(stream), static_cast<size_t>(bytes) / sizeof(std::int16_t));
    for (size_t at = 0; at < samples.size(); ++at) {
        samples[at] = static_cast<std::int16_t>(samples[at] * left / kRunOutFrames);
        if (at % 2 == 1 && left > 0) --left; // a frame has a sample for each side
    }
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
    Engine::Get().During(Phase::Arrivals, [this] { BeginMusic(); });
}

Mixer::~Mixer() {
    if (!open_) return;
    Mix_HaltMusic();
    Mix_FreeMusic(stream_);
    Mix_HaltChannel(-1);
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

Mixer::Voice Mixer::Start(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop) {
    if (!open_) return 0;
    const bool musicIsOver = streamed_.voice == music_.voice && !Mix_PlayingMusic();
    if (clip->Length() > kLong && (!music_.voice || musicIsOver)) {
        music_ = {{++last_, clip}, volume, loop, false};
        BeginMusic();
        return last_;
    }

    if (!clip->decoded_) clip->decoded_ = Decode(clip->bytes_, clip->Length());
    if (!clip->decoded_) {
        log::Warning("sound {} can't be played: {}", clip->Name(), Mix_GetError());
        return 0;
    }
    FreeSilentChannels();
    const int loops = loop ? -1 : 0;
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

void Mixer::FreeSilentChannels() {
    for (size_t channel = 0; channel < channels_.size(); ++channel) {
        if (Mix_Playing(static_cast<int>(channel))) continue;
        Mix_UnregisterAllEffects(static_cast<int>(channel)); // left there when a sound was stopped after its end
        channels_[channel] = {};
    }
}

void Mixer::BeginMusic() {
    if (!music_.voice || streamed_.voice == music_.voice || Mix_PlayingMusic()) return;
    Mix_FreeMusic(stream_);
    streamed_ = music_;
    stream_ = Mix_LoadMUS_RW(Reader(streamed_.clip->bytes_), 1);
    Mix_VolumeMusic(Loudness(music_.volume));
    if (!stream_ || Mix_PlayMusic(stream_, music_.loop ? -1 : 0) != 0)
        log::Warning("music {} can't be played: {}", music_.clip->Name(), Mix_GetError());
    if (music_.paused) Mix_PauseMusic();
}

int Mixer::Channel(Voice voice) const {
    const auto found = std::ranges::find(channels_, voice, &Playing::voice);
    return voice && found != channels_.end() ? static_cast<int>(found - channels_.begin()) : -1;
}

void Mixer::Stop(Voice voice) {
    if (!voice) return;
    if (music_.voice == voice) {
        if (streamed_.voice == voice) music_.paused ? Mix_HaltMusic() : Mix_FadeOutMusic(kMusicRunOutMilliseconds);
        music_ = {};
    }
    const int channel = Channel(voice);
    if (channel < 0) return;
    const auto at = static_cast<size_t>(channel);
    channels_[at].voice = 0; // the clip stays until the channel is free
    if (Mix_Paused(channel)) {
        Mix_HaltChannel(channel);
        return;
    }
    runningOut_[at] = kRunOutFrames;
    Mix_RegisterEffect(channel, RunOut, nullptr, &runningOut_[at]);
    Mix_ExpireChannel(channel, kSilentMilliseconds);
}

void Mixer::SetVolume(Voice voice, float volume) {
    if (voice && music_.voice == voice) {
        music_.volume = volume;
        if (streamed_.voice == voice) Mix_VolumeMusic(Loudness(volume));
    } else if (const int channel = Channel(voice); channel >= 0) {
        Mix_Volume(channel, Loudness(volume));
    }
}

void Mixer::SetPaused(Voice voice, bool paused) {
    if (voice && music_.voice == voice) {
        music_.paused = paused;
        if (streamed_.voice == voice) paused ? Mix_PauseMusic() : Mix_ResumeMusic();
    } else if (const int channel = Channel(voice); channel >= 0) {
        paused ? Mix_Pause(channel) : Mix_Resume(channel);
    }
}

} // namespace engine
