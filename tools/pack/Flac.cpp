/*
 * Compresses samples into a FLAC file in memory with FFmpeg. The encoder is opened first, since
 * the stream in the file takes its parameters from it. Header, packets and trailer then go in this
 * order to a growing buffer, whose bytes become the returned string.
 */
#include "pack/Flac.h"

#include <algorithm>
#include <memory>
#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace pack {
namespace {

// FFmpeg's free functions take the address of a pointer to set it to null; here that is the
// deleter's own copy.
template <class T, void (*Free)(T**)>
using Owned = std::unique_ptr<T, decltype([](T* thing) { Free(&thing); })>;

void Check(int result) {
    if (result < 0) throw std::runtime_error("the sound can't be compressed");
}

/// Encodes the frame, or with null what the encoder still holds, and writes what comes out.
void Encode(AVCodecContext& encoder, const AVFrame* frame, AVFormatContext& file) {
    // One frame may yield no packet or several, so packets are taken until the encoder has none
    // ready.
    const Owned<AVPacket, av_packet_free> packet(av_packet_alloc());
    Check(avcodec_send_frame(&encoder, frame));
    while (avcodec_receive_packet(&encoder, packet.get()) == 0) Check(av_write_frame(&file, packet.get()));
}

} // namespace

std::string FlacOf(std::span<const std::int16_t> samples, int samplesPerSecond) {
    const Owned<AVCodecContext, avcodec_free_context> encoder(
        avcodec_alloc_context3(avcodec_find_encoder(AV_CODEC_ID_FLAC)));
    encoder->sample_fmt = AV_SAMPLE_FMT_S16;
    encoder->sample_rate = samplesPerSecond;
    av_channel_layout_default(&encoder->ch_layout, 1);
    Check(avcodec_open2(encoder.get(), nullptr, nullptr));

    AVFormatContext* made = nullptr;
    Check(avformat_alloc_output_context2(&made, nullptr, "flac", nullptr));
    const std::unique_ptr<AVFormatContext, decltype(&avformat_free_context)> file(made, avformat_free_context);
    file->flags |= AVFMT_FLAG_BITEXACT; // without the version of the library
    Check(avcodec_parameters_from_context(avformat_new_stream(file.get(), nullptr)->codecpar, encoder.get()));
    Check(avio_open_dyn_buf(&file->pb));
    Check(avformat_write_header(file.get(), nullptr));

    const Owned<AVFrame, av_frame_free> frame(av_frame_alloc());
    frame->format = encoder->sample_fmt;
    frame->sample_rate = samplesPerSecond;
    av_channel_layout_default(&frame->ch_layout, 1);
    // Cuts the samples into blocks of the encoder's frame size, the last one shorter: 10000
    // samples at a size of 4096 give 4096, 4096 and 1808.
    for (size_t at = 0; at < samples.size(); at += static_cast<size_t>(frame->nb_samples)) {
        frame->nb_samples = static_cast<int>(std::min(samples.size() - at, static_cast<size_t>(encoder->frame_size)));
        frame->pts = static_cast<std::int64_t>(at);
        Check(av_frame_get_buffer(frame.get(), 0));
        std::ranges::copy(samples.subspan(at, static_cast<size_t>(frame->nb_samples)),
                          reinterpret_cast<std::int16_t*>(frame->data[0]));
        Encode(*encoder, frame.get(), *file);
        // The next av_frame_get_buffer needs a frame without a buffer. The encoder has its own
        // reference to this one if it still needs it.
        av_buffer_unref(&frame->buf[0]);
    }
    // Drains the encoder, which has to happen before the trailer ends the file.
    Encode(*encoder, nullptr, *file);
    Check(av_write_trailer(file.get()));

    std::uint8_t* bytes = nullptr;
    // Closing hands the buffer over to the caller, and the string copies it before it is freed.
    const int size = avio_close_dyn_buf(file->pb, &bytes);
    const std::unique_ptr<std::uint8_t, decltype(&av_free)> buffer(bytes, av_free);
    return {reinterpret_cast<const char*>(bytes), static_cast<size_t>(size)};
}

} // namespace pack
