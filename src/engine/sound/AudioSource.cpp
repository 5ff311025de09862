/*
 * Plays a clip through a voice of the Mixer, but keeps a state and a clock of its own. The end of
 * a sound is worked out from real time and the clip's length, so the states go on as usual when
 * the mixer gives voice 0.
 */
#include "engine/sound/AudioSource.h"

#include "engine/sound/Mixer.h"

namespace engine {

ENGINE_COMPONENT(AudioSource);

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip) {
    if (clip_ == clip) return;
    Stop();
    clip_ = std::move(clip);
}

void AudioSource::SetVolume(float volume) {
    volume_ = std::clamp(Finite(volume), 0.f, 1.f);
    if (voice_) Mixer::Get().SetVolume(voice_, volume_);
}

void AudioSource::Play() {
    Stop();
    if (!clip_ || !ActiveAndEnabled()) return;
    voice_ = Mixer::Get().Start(clip_, volume_, loops_);
    state_ = State::Playing;
    playsInLoop_ = loops_;
    played_ = 0;
    since_ = Engine::Get().RealTime();
}

void AudioSource::Stop() {
    if (voice_) Mixer::Get().Stop(voice_);
    voice_ = 0;
    state_ = State::Silent;
}

void AudioSource::Pause() {
    if (!Playing()) return;
    if (voice_) Mixer::Get().SetPaused(voice_, true);
    state_ = State::Paused;
    played_ += Engine::Get().RealTime() - since_;
}

void AudioSource::Resume() {
    if (state_ != State::Paused) return;
    if (voice_) Mixer::Get().SetPaused(voice_, false);
    state_ = State::Playing;
    since_ = Engine::Get().RealTime();
}

bool AudioSource::Playing() const {
    // A clip of 3 seconds, paused after 1 and resumed, has `played_` at 1 and ends 2 seconds
    // later. `clip_` is set in this state, since Play demands it and SetClip stops first.
    return state_ == State::Playing && (playsInLoop_ || played_ + Engine::Get().RealTime() - since_ < clip_->Length());
}

// Leaves `state_` alone, so a source halted by Pause stays halted when the application returns.
void AudioSource::OnPaused(bool paused) {
    if (voice_ && state_ == State::Playing) Mixer::Get().SetPaused(voice_, paused);
}

void AudioSource::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<AudioSource>("clip", &AudioSource::Clip, &AudioSource::SetClip)
        .Add<AudioSource>("volume", &AudioSource::Volume, &AudioSource::SetVolume)
        .Add<AudioSource>("loop", &AudioSource::Loops, &AudioSource::SetLoops);
}

} // namespace engine
