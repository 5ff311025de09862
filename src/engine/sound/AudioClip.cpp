/*
 * Checks the bytes of a sound file when a clip is made, and keeps them undecoded together with the
 * length that MediaFile gives for them.
 */
#include "engine/sound/AudioClip.h"

#include <stdexcept>

#include "engine/assets/AssetReader.h"
#include "engine/video/MediaFile.h"

extern "C" {
#include <libavformat/avformat.h>
}

namespace engine {
namespace {

/// Damaged files can claim any length, and callers may wait for the end.
constexpr float kLongest = 3600;

[[maybe_unused]] const bool kAudioClipReader = RegisterAssetReader(
    AssetKind::Audio, [](const AssetSource& source) { return std::make_shared<AudioClip>(std::string(source.bytes)); },
    ReadOn::AnyThread);

} // namespace

AudioClip::AudioClip(std::string bytes) : bytes_(std::move(bytes)) {
    const auto file = MediaFile::Read(bytes_);
    // FFmpeg answers with a negative number when no stream is audio, as in a video without sound.
    if (av_find_best_stream(&file.Format(), AVMEDIA_TYPE_AUDIO, -1, -1, nullptr, 0) < 0)
        throw std::runtime_error("no sound in it");
    length_ = static_cast<float>(file.Length());
    // Exactly 3600 seconds still pass.
    if (length_ > kLongest) throw std::runtime_error(fmt::format("no sound lasts {} seconds", length_));
}

} // namespace engine
