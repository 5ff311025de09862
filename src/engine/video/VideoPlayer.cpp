/*
 * Plays a video as a textured quad with a clock of its own. Play opens the file and registers the
 * player with Videos, whose phase callback runs Advance; that moves time_, takes the due picture
 * from the decoder, puts it into the texture and tests for the end. A file that can't be opened
 * leaves the player playing without a decoder and with length 0, so that it too ends through
 * Advance.
 */
#include "engine/video/VideoPlayer.h"

#include <map>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/video/VideoDecoder.h"

namespace engine {

ENGINE_COMPONENT(VideoPlayer);

/// Moves the players that play, those on inactive nodes included: somebody may wait for their end.
class Videos final : public System {
public:
    Videos() {
        Engine::Get().During(Phase::Arrivals, [this] {
            // A copy, as Advance may remove players from the map, and a handler of finished may
            // add some.
            const auto all = playing_;
            for (const auto& [id, player] : all)
                if (player && player->playing_) player->Advance(Engine::Get().UnscaledDeltaTime());
        });
    }
    void Add(VideoPlayer& player) { playing_.emplace(player.Id(), player); }
    void Remove(VideoPlayer& player) { playing_.erase(player.Id()); }

private:
    std::map<std::int64_t, Ref<VideoPlayer>> playing_;
};

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Play(const std::string& path) {
    Stop();
    playing_ = true;
    called_ = Engine::Get().FrameCount();
    Engine::Get().Part<Videos>().Add(*this);
    try {
        auto file = MediaFile::Open(path);
        length_ = file.Length();
        decoder_ = std::make_unique<VideoDecoder>(std::move(file));
    } catch (const std::exception& error) {
        log::Error("video {}: {}", path, error.what());
        length_ = 0;
    }
}

void VideoPlayer::Stop() {
    if (playing_) Engine::Get().Part<Videos>().Remove(*this);
    playing_ = false;
    decoder_ = nullptr;
    texture_ = nullptr;
    time_ = length_ = 0;
    MarkDirty();
}

std::int64_t VideoPlayer::CurrentTime() const { return std::llround(time_ * 1000); }
std::int64_t VideoPlayer::Duration() const { return std::llround(length_ * 1000); }

void VideoPlayer::Seek(std::int64_t milliseconds) {
    if (!playing_) return;
    called_ = Engine::Get().FrameCount();
    time_ = std::clamp(static_cast<double>(milliseconds) / 1000, 0.0, length_);
    // Duration is rounded: a length of 1.2344 s reads as 1234 ms, and seeking there would
    // otherwise stop 0.0004 s short of the end.
    if (milliseconds >= Duration()) time_ = length_;
    if (decoder_) decoder_->Seek(time_);
}

void VideoPlayer::Advance(double seconds) {
    if (called_ == Engine::Get().FrameCount()) return;
    time_ += seconds;
    const auto& options = Engine::Get().GetOptions();
    if (decoder_ && options.draw) {
        // Nobody watches a client without a window in real time; there each frame waits for its picture.
        const std::chrono::milliseconds patience(options.window ? 0 : 1000);
        if (auto picture = decoder_->Take(time_, patience)) Show(std::move(*picture));
    }

    // With 10 s in the header, data that end at 7 s move the end there, while 9.8 s is within the
    // tolerance and leaves it at 10.
    std::optional<double> end = length_;
    if (decoder_)
        // A cut file ends before its header says, and some headers say nothing.
        if (const auto data = decoder_->End(); length_ <= 0 || (data && *data < length_ - 0.5)) end = data;
    if (!end || time_ < *end) return;
    // The excess is carried over: 10.02 of 10 goes on at 0.02. Without a decoder the end is 0, so
    // this branch isn't entered.
    if (loops_ && *end > 0) {
        time_ = std::fmod(time_, *end);
        decoder_->Seek(time_);
        return;
    }
    // The state is settled before the call, as a handler may Play again. The texture is left, so
    // the last picture remains.
    time_ = *end;
    playing_ = false;
    decoder_ = nullptr;
    Engine::Get().Part<Videos>().Remove(*this);
    finished();
}

void VideoPlayer::Show(Pixels picture) {
    if (texture_) return texture_->Update(0, 0, picture);
    texture_ = std::make_shared<Texture>(std::move(picture));
    MarkDirty();
}

std::shared_ptr<const Texture> VideoPlayer::GetTexture() const { return texture_; }

void VideoPlayer::BuildMesh(Mesh& mesh) {
    const Rect place = Owner().LocalRect();
    if (!texture_ || place.Width() <= 0 || place.Height() <= 0) return;
    const Vec2 size{static_cast<float>(texture_->Width()), static_cast<float>(texture_->Height())};
    // Covering takes the larger scale: of 1920 by 1080 in a square, the middle 1080 by 1080 are
    // used, so cut is 420 across and 0 down.
    const float scale = std::max(place.Width() / size.x, place.Height() / size.y);
    const Vec2 cut = (size - place.Size() / scale) / 2;
    mesh.AddQuad(place, texture_->Coordinates({cut, size - cut}), MeshColor());
}

void VideoPlayer::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Add<VideoPlayer>("loop", &VideoPlayer::Loops, &VideoPlayer::SetLoops);
}

} // namespace engine
