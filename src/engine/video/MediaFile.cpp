/*
 * Opens sound and video through FFmpeg, from a path or from bytes in memory, and answers how long
 * they last. Open and Read differ only in the source: Read puts an I/O context over Memory in
 * place before both meet in Begin. Begin limits the formats, opens the input and throws a
 * runtime_error when that fails.
 */
#include "engine/video/MediaFile.h"

#include <cstring>
#include <stdexcept>

extern "C" {
#include <libavformat/avformat.h>
}

namespace engine {
namespace {

/// Play lists and the like could name other files; these formats hold all they need.
constexpr const char* kFormats = "mov,mp4,matroska,webm,avi,mpegts,wav,ogg,mp3,flac";
constexpr int kReadSize = 32 * 1024;

} // namespace

// The source behind FFmpeg's callbacks. It views the bytes without copying them, so they must
// outlive the MediaFile.
struct MediaFile::Memory {
    std::string_view bytes;
    std::int64_t at = 0;

    static int Read(void* self, std::uint8_t* out, int size) {
        auto& memory = *static_cast<Memory*>(self);
        const auto left = static_cast<std::int64_t>(memory.bytes.size()) - memory.at;
        const int count = static_cast<int>(std::min<std::int64_t>(size, left));
        // At the end FFmpeg expects this code rather than a count of 0.
        if (count <= 0) return AVERROR_EOF;
        std::memcpy(out, memory.bytes.data() + memory.at, static_cast<size_t>(count));
        memory.at += count;
        return count;
    }

    static std::int64_t Seek(void* self, std::int64_t offset, int whence) {
        auto& memory = *static_cast<Memory*>(self);
        const auto size = static_cast<std::int64_t>(memory.bytes.size());
        // With this flag FFmpeg only asks for the size, and the position must stay as it is.
        if (whence & AVSEEK_SIZE) return size;
        whence &= ~AVSEEK_FORCE;
        const std::int64_t base = whence == SEEK_CUR ? memory.at : whence == SEEK_END ? size : 0;
        // Compares against what is left on either side, so the sum can't overflow. At 40 of 100
        // bytes, a relative offset may run from -40 to 60; the end itself is a valid place.
        if (offset < -base || offset > size - base) return AVERROR(EINVAL);
        return memory.at = base + offset;
    }
};

void MediaFile::Closer::operator()(AVFormatContext* format) const { avformat_close_input(&format); }

void MediaFile::Closer::operator()(AVIOContext* io) const {
    // FFmpeg may have replaced the buffer since it was allocated, so the one the context now holds
    // is freed, and before the context, which doesn't free it.
    av_freep(&io->buffer);
    avio_context_free(&io);
}

// Defaulted here and not in the header, because Memory is a complete type only in this file.
MediaFile::MediaFile() = default;
MediaFile::MediaFile(MediaFile&&) noexcept = default;
MediaFile::~MediaFile() = default;

MediaFile MediaFile::Open(const std::string& path) {
    MediaFile file;
    file.Begin("file:" + path); // so that no path reads as another protocol
    return file;
}

MediaFile MediaFile::Read(std::string_view bytes) {
    MediaFile file;
    // On the heap, so that the address handed to FFmpeg stays valid when the MediaFile is moved.
    file.memory_ = std::make_unique<Memory>(bytes);
    file.io_.reset(avio_alloc_context(static_cast<unsigned char*>(av_malloc(kReadSize)), kReadSize, 0,
                                      file.memory_.get(), &Memory::Read, nullptr, &Memory::Seek));
    file.Begin({});
    return file;
}

void MediaFile::Begin(const std::string& name) {
    av_log_set_level(AV_LOG_QUIET); // what matters is thrown and logged once
    AVFormatContext* format = avformat_alloc_context();
    // Null for a path, in which case FFmpeg opens the file by its name.
    format->pb = io_.get();
    AVDictionary* options = nullptr;
    av_dict_set(&options, "format_whitelist", kFormats, 0);
    av_dict_set(&options, "protocol_whitelist", "file", 0);
    const int opened = avformat_open_input(&format, name.c_str(), nullptr, &options); // frees the format if it fails
    // Opening leaves the options it didn't use in the dictionary, so it is freed on success and on
    // failure alike.
    av_dict_free(&options);
    if (opened < 0) {
        char reason[AV_ERROR_MAX_STRING_SIZE];
        av_strerror(opened, reason, sizeof reason);
        throw std::runtime_error(fmt::format("no sound or video: {}", reason));
    }
    // Owned only from here on, since a failed opening has already freed it.
    format_.reset(format);
    // Most headers tell the length; else FFmpeg has to look into the data, which takes longer.
    if (format->duration <= 0 && avformat_find_stream_info(format, nullptr) < 0)
        throw std::runtime_error("no sound or video: damaged data");
}

double MediaFile::Length() const {
    // FFmpeg counts in millionths of a second: 2500000 becomes 2.5. An unknown length gives 0.
    return format_->duration > 0 ? static_cast<double>(format_->duration) / AV_TIME_BASE : 0;
}

// Adds up packet durations, each in the time base of its stream, and stops once the sum passes the
// limit, so a long file isn't read to its end. This moves the file's reading position on.
bool MediaFile::LastsLongerThan(double seconds) const {
    AVPacket* packet = av_packet_alloc();
    double read = 0;
    while (read <= seconds && av_read_frame(format_.get(), packet) >= 0) {
        read += static_cast<double>(packet->duration) * av_q2d(format_->streams[packet->stream_index]->time_base);
        av_packet_unref(packet);
    }
    av_packet_free(&packet);
    return read > seconds;
}

} // namespace engine
