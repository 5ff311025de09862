#include <filesystem>
#include <fstream>

#include "../draw/PictureTest.h"
#include "engine/base/Log.h"
#include "engine/video/VideoPlayer.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace engine {
namespace {

/// Writes a film of 64 by 32 pixels: a second of red, then a second of green, 10 pictures each.
void WriteFilm(const std::string& path) {
    AVFormatContext* file = nullptr;
    avformat_alloc_output_context2(&file, nullptr, nullptr, path.c_str());
    const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_MPEG4);
    AVCodecContext* encoder = avcodec_alloc_context3(codec);
    encoder->width = 64, encoder->height = 32;
    encoder->pix_fmt = AV_PIX_FMT_YUV420P;
    encoder->time_base = {1, 10};
    encoder->gop_size = 5;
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
    for (int i = 0; i <= 20; ++i) {
        av_frame_make_writable(frame);
        const std::array<int, 3> red{81, 90, 240}, green{145, 54, 34};
        for (size_t plane = 0; plane < 3; ++plane)
            std::fill_n(frame->data[plane], frame->linesize[plane] * (plane ? 16 : 32), (i < 10 ? red : green)[plane]);
        frame->pts = i;
        avcodec_send_frame(encoder, i < 20 ? frame : nullptr);
        while (avcodec_receive_packet(encoder, packet) == 0) {
            packet->duration = 1;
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
    std::string path = (std::filesystem::temp_directory_path() / fmt::format("film{}.mp4", getpid())).string();
};

class VideoPlayerTest : public testing::Test {
protected:
    VideoPlayerTest() {
        player_->finished.Add([this] { ++finished_; });
    }

    Film file_;
    const std::string& film_ = file_.path;
    Engine engine_{{.draw = false}};
    Ref<VideoPlayer> player_ = Node::Create("video")->Add<VideoPlayer>();
    int finished_ = 0;
};

TEST_F(VideoPlayerTest, FinishesOnceAfterItsLengthInRealTime) {
    player_->Play(film_);
    EXPECT_EQ(player_->Duration(), 2000);
    EXPECT_EQ(player_->CurrentTime(), 0);
    engine_.SetTimeScale(0);
    engine_.Step(0.5);
    EXPECT_EQ(player_->CurrentTime(), 500);
    player_->Owner().SetActive(false);
    engine_.Step(1.4);
    EXPECT_EQ(finished_, 0);
    engine_.Step(0.2);
    EXPECT_EQ(finished_, 1);
    EXPECT_EQ(player_->CurrentTime(), 2000);
    player_->Seek(player_->Duration());
    engine_.Step(5);
    EXPECT_EQ(finished_, 1);
}

TEST_F(VideoPlayerTest, ASeekToTheEndFinishesInTheNextFrame) {
    player_->Play(film_);
    player_->Seek(player_->Duration());
    EXPECT_EQ(finished_, 0);
    engine_.Step(0);
    EXPECT_EQ(finished_, 1);

    player_->Play(film_);
    player_->Stop();
    engine_.Step(5);
    player_->SetLoops(true);
    player_->Play(film_);
    engine_.Step(4.5);
    EXPECT_EQ(player_->CurrentTime(), 500);
    EXPECT_EQ(finished_, 1) << "not after a stop, and not while it loops";
}

TEST_F(VideoPlayerTest, DamagedAndMissingFilesFinishToo) {
    std::ifstream in(film_, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(in), {});
    const std::pair<const char*, std::string> cases[] = {
        {"empty", ""}, {"no video", "nonsense"}, {"cut", bytes.substr(0, bytes.size() / 2)}};
    for (const auto& [what, content] : cases) {
        log::Capture lines;
        std::ofstream(film_, std::ios::binary) << content;
        finished_ = 0;
        player_->Play(film_);
        EXPECT_EQ(finished_, 0) << "never inside the call";
        EXPECT_EQ(lines.Count(log::Level::Error), 1) << what;
        engine_.Step(0);
        EXPECT_EQ(finished_, 1) << what;
    }
    log::Capture lines;
    // Called from a place of the frame that lies before the players' own.
    Engine::Post([this] { player_->Play("/nowhere/film.mp4"); });
    engine_.Step(0);
    EXPECT_EQ(finished_, 1);
    engine_.Step(0);
    EXPECT_EQ(finished_, 2);
}

TEST_F(VideoPlayerTest, AHandlerMayPlayTheNext) {
    player_->finished.Add([this] {
        if (finished_ == 1) player_->Play(film_);
    });
    player_->Play(film_);
    engine_.Step(3);
    EXPECT_TRUE(player_->Playing());
    engine_.Step(3);
    EXPECT_EQ(finished_, 2);
}

TEST_F(PictureTest, AVideoCoversItsRectangle) {
    const Film film;
    const auto player = AddNode(page, {0, 0}, {200, 200})->Add<VideoPlayer>();
    player->Play(film.path);
    engine.Step(0.5);
    const Color red{0.993f, 0, 0, 1}; // as the film has it
    ExpectSeen({{{-95, -95}, red}, {{95, 95}, red}, {{105, 0}, kBlack}});
    player->Seek(1500);
    player->SetColor({1, 1, 1, 0.5f});
    ExpectSeen({{{0, 0}, {0, 0.5f, 0, 1}}});
    engine.Step(1);
    ExpectSeen({{{0, 0}, {0, 0.5f, 0, 1}}}); // the last picture stays
    player->Stop();
    ExpectSeen({{{0, 0}, kBlack}});
}

} // namespace
} // namespace engine
