#pragma once
#include <memory>

#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"

namespace engine {

/// Plays one clip at a time; a node may have several sources. The time scale does not change the sound. It falls silent
/// when it is switched off, and pauses while the application is in the background.
class AudioSource final : public Component {
public:
    const std::shared_ptr<const AudioClip>& Clip() const { return clip_; }
    /// Another clip ends the one that plays.
    void SetClip(std::shared_ptr<const AudioClip> clip);
    /// The volume, from 0 to 1.
    float Volume() const { return volume_; }
    void SetVolume(float volume);
    /// Counts from the next Play.
    bool Loops() const { return loops_; }
    void SetLoops(bool loops) { loops_ = loops; }

    /// Plays the clip from its beginning. Without a clip the source stays silent.
    void Play();
    void Stop();
    void Pause();
    void Resume();
    /// Whether the clip still plays. Its length decides that, so it is right without an audio device, too.
    bool Playing() const;

    void OnDisabled() override { Stop(); }
    void OnPaused(bool paused) override;
    static void Describe(Fields& fields);

private:
    std::shared_ptr<const AudioClip> clip_;
    float volume_ = 1;
    bool loops_ = false;
    std::uint64_t voice_ = 0;

    enum class State { Silent, Playing, Paused } state_ = State::Silent;
    /// Whether the sound that plays is a loop. SetLoops counts only from the next Play.
    bool playsInLoop_ = false;
    /// How many real seconds had been played when it last went on, and when that was.
    double played_ = 0, since_ = 0;
};

} // namespace engine
