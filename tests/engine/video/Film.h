/*
 * Makes a small film for the video tests with the libraries of FFmpeg and removes it again.
 * WriteFilm opens the container and the encoder, sends the pictures through both and closes them
 * in turn; Film ties the file to the life of an object.
 */
#pragma once
#include <array>
#include <filesystem>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <string>
#include <unistd.h>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace engine {

/// Writes a film of 64 by 32 pixels: a second of red, then a second of green, 10 pictures each.
inline void WriteFilm(const std::string& path) {
    AVFormatContext* file = nullptr;
    avformat_alloc_output_context2(&file, nullptr, nullptr, path.c_str());
    const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_MPEG4);
    AVCodecContext* encoder = avcodec_alloc_context3(codec);
    encoder->width = 64, encoder->height = 32;
    encoder->pix_fmt = AV_PIX_FMT_YUV420P;
    encoder->time_base = {1, 10};
    encoder->gop_size = 5;
    // Has to be set before the encoder is opened, because containers such as MP4 keep its headers
    // apart from the pictures.
    if (file->oformat->flags & AVFMT_GLOBALHEADER) encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    ASSERT_EQ(avcodec_open2(encoder, codec, nullptr), 0);
    AVStream* stream = avformat_new_stream(file, nullptr);
    avcodec_parameters_from_context(stream->codecpar, encoder);
    stream->time_base = encoder->time_base;
    ASSERT_GE(avio_open(&file->pb, path.c_str(), AVIO_FLAG_WRITE), 0);
    ASSERT_GE(avformat_write_header(file, nullptr), 0);

    AVFrame* frame = av_frame_alloc();
    AVPacket* packet = av_packet_alloc();
    frame->format = encoder->pix_fmt, frame->width = 64, frame->height = 32;
    av_frame_get_buffer(frame, 0);
    // The pass after the last picture sends null, which makes the encoder give out what it still
    // holds.
    for (int i = 0; i <= 20; ++i) {
        // The encoder may still refer to the buffer of the last picture.
        av_frame_make_writable(frame);
        const std::array<int, 3> red{81, 90, 240}, green{145, 54, 34};
        // One value for each plane: brightness, then the two colour planes, which have half the
        // height, 16 rows.
        for (size_t plane = 0; plane < 3; ++plane)
            std::fill_n(frame->data[plane], frame->linesize[plane] * (plane ? 16 : 32), (i < 10 ? red : green)[plane]);
        frame->pts = i;
        avcodec_send_frame(encoder, i < 20 ? frame : nullptr);
        while (avcodec_receive_packet(encoder, packet) == 0) {
            packet->duration = 1;
            // Writing the header may have changed the time base of the stream, so times in tenths
            // are converted.
            av_packet_rescale_ts(packet, encoder->time_base, stream->time_base);
            av_interleaved_write_frame(file, packet);
        }
    }
    av_write_trailer(file);
    av_packet_free(&packet);
    av_frame_free(&frame);
    avcodec_free_context(&encoder);
    avio_closep(&file->pb);
    avformat_free_context(file);
}

struct Film {
    Film() { WriteFilm(path); }
    ~Film() { std::filesystem::remove(path); }
    // The process id keeps test programs that run side by side from sharing a file.
    std::string path = (std::filesystem::temp_directory_path() / fmt::format("film{}.mp4", getpid())).string();
};

} // namespace engine
