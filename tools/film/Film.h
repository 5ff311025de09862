/*
 * Encodes pictures that a caller paints into an MPEG-4 movie, using libavformat for the file and
 * libavcodec for the pictures. WriteFilm sets up the file and the encoder, then paints, encodes
 * and writes picture by picture, and ends with the trailer. Check ends the program at the first
 * step that fails.
 */
#pragma once
#include <cstdio>
#include <cstdlib>
#include <functional>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

inline void Check(bool done, const char* step) {
    if (done) return;
    std::fprintf(stderr, "%s failed\n", step);
    std::exit(1);
}

/// Writes a movie whose pictures `paint` fills, in YUV 4:2:0. A lower quantiser gives finer pictures.
inline void WriteFilm(const char* path, int width, int height, int perSecond, int frames, int quantiser,
                      const std::function<void(AVFrame& frame, int index)>& paint) {
    AVFormatContext* file = nullptr;
    Check(avformat_alloc_output_context2(&file, nullptr, nullptr, path) >= 0, "Choosing the format");
    const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_MPEG4);
    AVCodecContext* encoder = avcodec_alloc_context3(codec);
    encoder->width = width, encoder->height = height;
    encoder->pix_fmt = AV_PIX_FMT_YUV420P;
    encoder->time_base = {1, perSecond};
    // Equal limits fix the quantiser, so the quality stays even and the bit rate varies.
    encoder->qmin = encoder->qmax = quantiser;
    encoder->gop_size = perSecond;
    // Has to be set before the encoder is opened; the codec's headers then go into the stream's
    // parameters, which are copied after opening.
    encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    Check(avcodec_open2(encoder, codec, nullptr) == 0, "Opening the encoder");
    AVStream* stream = avformat_new_stream(file, nullptr);
    avcodec_parameters_from_context(stream->codecpar, encoder);
    stream->time_base = encoder->time_base;
    Check(avio_open(&file->pb, path, AVIO_FLAG_WRITE) >= 0, "Creating the file");
    Check(avformat_write_header(file, nullptr) >= 0, "Writing the header");

    AVFrame* frame = av_frame_alloc();
    AVPacket* packet = av_packet_alloc();
    frame->format = encoder->pix_fmt, frame->width = width, frame->height = height;
    av_frame_get_buffer(frame, 0);
    // The extra round sends null, which makes the encoder give out the pictures it still holds.
    // `paint` is called in that round too, so it must accept an index equal to `frames`; that
    // picture is dropped.
    for (int index = 0; index <= frames; ++index) {
        // The encoder may still refer to the last picture's buffer, which must not be painted
        // over.
        av_frame_make_writable(frame);
        paint(*frame, index);
        frame->pts = index;
        avcodec_send_frame(encoder, index < frames ? frame : nullptr);
        while (avcodec_receive_packet(encoder, packet) == 0) {
            packet->duration = 1;
            // Writing the header may have changed the stream's time base, so the encoder's ticks
            // of one picture are converted.
            av_packet_rescale_ts(packet, encoder->time_base, stream->time_base);
            Check(av_interleaved_write_frame(file, packet) >= 0, "Writing a picture");
        }
    }
    Check(av_write_trailer(file) == 0 && avio_closep(&file->pb) == 0, "Closing the file");
}
