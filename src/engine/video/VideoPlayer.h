#pragma once
#include <memory>
#include <string>

#include "engine/base/Signal.h"
#include "engine/ui/Graphic.h"

namespace engine {

class VideoDecoder;

/// Plays a video on a canvas, without its sound. The picture keeps its proportions and covers the whole rectangle; what
/// does not fit is cut off. Its colour is that of the graphic. Times are real ones, whatever the time scale, and go on
/// while the node is hidden.
class VideoPlayer final : public Graphic {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    /// Opens a file by its absolute path and plays it from the start. What played before ends without a call of
    /// `finished`.
    void Play(const std::string& path);
    /// The picture goes away, and `finished` is not called.
    void Stop();
    /// Tells the end once for each Play, in a later frame, also when the file is missing or damaged. A video that loops
    /// never ends.
    Signal<> finished;

    bool Loops() const { return loops_; }
    void SetLoops(bool loops) { loops_ = loops; }

    /// True from Play until the video has finished or was stopped.
    bool Playing() const { return playing_; }
    /// The times in milliseconds. The duration is known right after Play.
    std::int64_t CurrentTime() const;
    std::int64_t Duration() const;
    /// Seeking to the end finishes it in the next frame. Has no effect once it has finished.
    void Seek(std::int64_t milliseconds);

    std::shared_ptr<const Texture> GetTexture() const override;
    void OnDestroyed() override { Stop(); }
    static void Describe(Fields& fields);

private:
    friend class Videos;
    void BuildMesh(Mesh& mesh) override;
    void Advance(double seconds);
    void Show(Pixels picture);

    std::unique_ptr<VideoDecoder> decoder_;
    std::shared_ptr<Texture> texture_;
    bool loops_ = false, playing_ = false;
    double time_ = 0, length_ = 0;
    /// The frame of the newest Play or Seek, in which nothing finishes.
    std::int64_t called_ = 0;
};

} // namespace engine
