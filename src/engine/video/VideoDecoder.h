#pragma once
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/draw/Pixels.h"
#include "engine/video/MediaFile.h"

namespace engine {

/// Decodes the pictures of a video on a thread of its own, a few ahead of the one that is shown.
class VideoDecoder {
public:
    /// Throws when there is no video in the file that can be decoded.
    explicit VideoDecoder(MediaFile file);
    ~VideoDecoder();

    /// The newest picture that is due at this time, in seconds; none when there is no new one yet, or when the wait for
    /// it takes too long.
    std::optional<Pixels> Take(double time, std::chrono::milliseconds patience);
    void Seek(double time);
    /// Returns the time at which the data end, once that is known.
    std::optional<double> End();

private:
    struct Picture {
        double time;
        Pixels pixels;
    };
    class Work;
    void Run();

    std::unique_ptr<Work> work_;
    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<Picture> ahead_;
    std::optional<double> wanted_, end_;
    bool over_ = false;
    std::thread thread_;
};

} // namespace engine
