/*
 * Decodes a video's pictures on a background thread and hands them out by time. Run waits for room
 * in the queue or an ordered seek, lets Work read, decode and convert the next picture, and queues
 * it; Take removes those that are due, which makes room again. The mutex guards the queue, the
 * ordered seek, the known end and the stop flag, and one condition variable wakes both sides. Work
 * has no lock: once it is built, the thread alone calls it, and the destructor joins the thread
 * before Work goes.
 */
#include "engine/video/VideoDecoder.h"

#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include "engine/base/Log.h"

namespace engine {
namespace {

constexpr size_t kAhead = 3;

// Turns a C free function into a deleter. Some, like av_frame_free, take the address of the
// pointer, others, like sws_freeContext, the pointer itself.
template <auto Free>
struct Freer {
    template <class T>
    void operator()(T* thing) const {
        if constexpr (std::is_invocable_v<decltype(Free), T**>)
            Free(&thing);
        else
            Free(thing);
    }
};

} // namespace

/// The part that runs on the thread: reads, decodes and converts one picture at a time.
class VideoDecoder::Work {
public:
    explicit Work(MediaFile file) : file_(std::move(file)) {
        auto& format = file_.Format();
        const AVCodec* codec = nullptr;
        stream_ = av_find_best_stream(&format, AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0);
        if (stream_ < 0 || !codec) throw std::runtime_error("no video in it");
        const AVStream& stream = *format.streams[stream_];
        second_ = av_q2d(stream.time_base);
        // Streams needn't begin at 0. The times handed out count from here, and Seek adds it
        // again.
        if (stream.start_time != AV_NOPTS_VALUE) start_ = stream.start_time;

        codec_.reset(avcodec_alloc_context3(codec));
        codec_->max_pixels = std::int64_t{Pixels::kMaxSide} * Pixels::kMaxSide;
        codec_->thread_count = 2;
        if (avcodec_parameters_to_context(codec_.get(), stream.codecpar) < 0 ||
            avcodec_open2(codec_.get(), codec, nullptr) < 0)
            throw std::runtime_error("the video can't be decoded");
    }

    // Lands on a key frame at or before the time; Next then drops what ends before skipTo_. With
    // ticks of 1/1000 s and a start of 100, 2.5 s becomes tick 2600. Without the flush, pictures
    // of the old place could still come out.
    void Seek(double time) {
        av_seek_frame(&file_.Format(), stream_, start_ + std::llround(time / second_), AVSEEK_FLAG_BACKWARD);
        avcodec_flush_buffers(codec_.get());
        skipTo_ = time;
    }

    /// Returns none at the end of the data, or where they are damaged for good. Throws when there never was one.
    std::optional<Picture> Next() {
        for (;;) {
            const int received = avcodec_receive_frame(codec_.get(), frame_.get());
            if (received == 0) {
                seen_ = true;
                const auto stamp = frame_->best_effort_timestamp;
                const double time = stamp == AV_NOPTS_VALUE ? end_ : static_cast<double>(stamp - start_) * second_;
                end_ = time + static_cast<double>(frame_->pkt_duration) * second_;
                // After a seek to 1.01 at 25 pictures a second, the one from 0.96 to 1.00 is
                // dropped unconverted, and the one from 1.00 to 1.04 is returned.
                if (end_ >= skipTo_) return Picture{time, Convert()};
            } else if (received != AVERROR(EAGAIN) || !Feed()) {
                // Dropped pictures count as seen too, so a seek past the last one is an ordinary
                // end and no error.
                if (!seen_) throw std::runtime_error("no picture of it can be read");
                return std::nullopt;
            }
        }
    }

    /// Of the last picture.
    double End() const { return end_; }

private:
    /// Gives the decoder more to do. A damaged packet is skipped.
    bool Feed() {
        while (av_read_frame(&file_.Format(), packet_.get()) >= 0) {
            const bool fed = packet_->stream_index == stream_ && avcodec_send_packet(codec_.get(), packet_.get()) >= 0;
            av_packet_unref(packet_.get());
            if (fed) return true;
        }
        return avcodec_send_packet(codec_.get(), nullptr) >= 0; // hands out what it still holds
    }

    Pixels Convert() {
        const AVFrame& frame = *frame_;
        Pixels pixels(frame.width, frame.height);
        // The call reuses the old scaler when sizes and formats match and frees it otherwise, so
        // ownership is given up to it first.
        scaler_.reset(sws_getCachedContext(scaler_.release(), frame.width, frame.height,
                                           static_cast<AVPixelFormat>(frame.format), frame.width, frame.height,
                                           AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
        if (!scaler_) throw std::runtime_error("unknown pixels");
        // Untagged pictures of 720 lines or more are taken as BT.709; smaller untagged ones get
        // the library's default.
        const int* colors = sws_getCoefficients(frame.colorspace == AVCOL_SPC_UNSPECIFIED && frame.height >= 720
                                                    ? SWS_CS_ITU709
                                                    : static_cast<int>(frame.colorspace));
        sws_setColorspaceDetails(scaler_.get(), colors, frame.color_range == AVCOL_RANGE_JPEG, colors, 1, 0, 1 << 16,
                                 1 << 16);
        std::uint8_t* out[] = {pixels.rgba.data()};
        const int stride[] = {frame.width * 4};
        sws_scale(scaler_.get(), frame.data, frame.linesize, 0, frame.height, out, stride);
        return pixels;
    }

    MediaFile file_;
    int stream_ = -1;
    bool seen_ = false;
    double second_ = 1, skipTo_ = 0, end_ = 0;
    std::int64_t start_ = 0;
    std::unique_ptr<AVCodecContext, Freer<avcodec_free_context>> codec_;
    std::unique_ptr<AVFrame, Freer<av_frame_free>> frame_{av_frame_alloc()};
    std::unique_ptr<AVPacket, Freer<av_packet_free>> packet_{av_packet_alloc()};
    std::unique_ptr<SwsContext, Freer<sws_freeContext>> scaler_;
};

// Work is built on the caller's thread, so its exceptions reach the caller before a thread exists.
// thread_ is the last member, so Run finds the others ready.
VideoDecoder::VideoDecoder(MediaFile file)
    : work_(std::make_unique<Work>(std::move(file))), thread_([this] { Run(); }) {}

VideoDecoder::~VideoDecoder() {
    {
        // Set under the lock, or Run could test over_, miss the notification and sleep on.
        const std::lock_guard lock(mutex_);
        over_ = true;
    }
    changed_.notify_all();
    thread_.join();
}

void VideoDecoder::Run() {
    std::unique_lock lock(mutex_);
    while (!over_) {
        if (!wanted_ && (end_ || ahead_.size() >= kAhead)) {
            changed_.wait(lock);
            continue;
        }
        const auto seek = std::exchange(wanted_, std::nullopt);
        std::optional<Picture> next;
        lock.unlock();
        Fenced("video", [&] {
            if (seek) work_->Seek(*seek);
            next = work_->Next();
        });
        lock.lock();
        if (wanted_) continue; // it belongs to the place before
        if (next)
            ahead_.push_back(std::move(*next));
        else
            end_ = work_->End();
        changed_.notify_all();
    }
}

std::optional<Pixels> VideoDecoder::Take(double time, std::chrono::milliseconds patience) {
    const auto deadline = std::chrono::steady_clock::now() + patience;
    std::optional<Pixels> newest;
    std::unique_lock lock(mutex_);
    do {
        // Late pictures are skipped: at 0.10 with 0.00, 0.04 and 0.08 queued, the last is
        // returned. The queue is then empty and a still newer one may be due, so the wait goes on
        // until a later picture, the end or the deadline settles it.
        for (; !ahead_.empty() && ahead_.front().time <= time; ahead_.pop_front())
            newest = std::move(ahead_.front().pixels);
        changed_.notify_all();
    } while (!end_ && ahead_.empty() && changed_.wait_until(lock, deadline) == std::cv_status::no_timeout);
    return newest;
}

// The old pictures and the old end go under one lock with the order, so Take can't return them
// afterwards. Run discards the picture it is just decoding when it finds wanted_ set.
void VideoDecoder::Seek(double time) {
    const std::lock_guard lock(mutex_);
    wanted_ = time;
    ahead_.clear();
    end_.reset();
    changed_.notify_all();
}

std::optional<double> VideoDecoder::End() {
    const std::lock_guard lock(mutex_);
    return end_;
}

} // namespace engine
