#pragma once
#include <string_view>
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/motion/PlaysClips.h"

namespace engine {

/// Plays clips on its node when it is told to, one at a time. Where a clip ends or is stopped, the last pose stays.
class ClipPlayer final : public PlaysClips {
public:
    using Clip = std::shared_ptr<const AnimationClip>;

    /// The first one is the default clip. They are known by their own names.
    const std::vector<Clip>& Clips() const { return clips_; }
    void SetClips(std::vector<Clip> clips);
    /// Takes the place of one with the same name.
    void Add(Clip clip);
    /// Stops it if it plays.
    void Remove(std::string_view name);
    bool Has(std::string_view name) const;

    /// Plays a clip from its start. Returns whether it plays now: it doesn't when there is no such clip, while the
    /// player is disabled, or while its node is inactive.
    bool Play(std::string_view name);
    /// The default clip.
    bool Play();
    void Stop() { Begin(nullptr); }
    /// Returns the clip that plays, or null once it has come to its end.
    Clip Playing() const { return Over() ? nullptr : Newest(); }

    /// Plays the default clip whenever the player becomes active and enabled.
    bool PlaysWhenEnabled() const { return playsWhenEnabled_; }
    void SetPlaysWhenEnabled(bool plays) { playsWhenEnabled_ = plays; }

    void OnEnabled() override;
    static void Describe(Fields& fields);

private:
    bool Update(float seconds) override { return Advance(seconds); }
    bool Play(const Clip& clip);

    std::vector<Clip> clips_;
    bool playsWhenEnabled_ = false;
};

} // namespace engine
