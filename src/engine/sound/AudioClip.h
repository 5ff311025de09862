#pragma once
#include <memory>
#include <string>

#include "engine/assets/Asset.h"

struct Mix_Chunk;

namespace engine {

/// A sound, as short as a click or as long as a piece of music: Ogg, MP3, FLAC or WAV.
class AudioClip final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Audio;

    /// Takes the bytes of the file. Throws when they are no sound.
    explicit AudioClip(std::string bytes);

    /// The length in seconds. There is no event for the end of a sound: whoever waits for it waits so long.
    float Length() const { return length_; }

private:
    friend class Mixer;
    std::string bytes_;
    float length_ = 0;
    /// Made by the mixer at the first playing, and kept for the next.
    mutable std::shared_ptr<Mix_Chunk> decoded_;
};

} // namespace engine
