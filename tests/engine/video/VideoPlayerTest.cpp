/*
 * Plays the two-second film and watches time, the finished event and the log; the last test looks
 * at pixels as well. The fixture counts finished events in finished_, and Step moves the time on
 * by so many seconds. The event comes out of a later frame, never out of the call to Play or Seek,
 * so each test steps before it counts.
 */
#include <fstream>

#include "../draw/PictureTest.h"
#include "Film.h"
#include "engine/base/Log.h"
#include "engine/video/VideoPlayer.h"

namespace engine {
namespace {

class VideoPlayerTest : public testing::Test {
protected:
    VideoPlayerTest() {
        player_->finished.Add([this] { ++finished_; });
    }

    Film file_;
    // Refers into file_, which therefore has to be declared first.
    const std::string& film_ = file_.path;
    Engine engine_{{.draw = false}};
    Ref<VideoPlayer> player_ = Node::Create("video")->Add<VideoPlayer>();
    int finished_ = 0;
};

TEST_F(VideoPlayerTest, FinishesOnceAfterItsLengthInRealTime) {
    player_->Play(film_);
    EXPECT_EQ(player_->Duration(), 2000);
    EXPECT_EQ(player_->CurrentTime(), 0);
    // The film runs on although game time stands still, and below also while its node is inactive.
    engine_.SetTimeScale(0);
    engine_.Step(0.5);
    EXPECT_EQ(player_->CurrentTime(), 500);
    player_->Owner().SetActive(false);
    // 0.5 and 1.4 make 1.9 seconds, just short of the end; the next 0.2 pass it, and the time
    // stops at 2000.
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
    // Two whole rounds take 4 of the 4.5 seconds, which leaves 500 milliseconds.
    engine_.Step(4.5);
    EXPECT_EQ(player_->CurrentTime(), 500);
    EXPECT_EQ(finished_, 1) << "not after a stop, and not while it loops";
}

TEST_F(VideoPlayerTest, DamagedAndMissingFilesFinishToo) {
    std::ifstream in(film_, std::ios::binary);
    // Read completely before the loop, which overwrites the same file.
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
    // Still the count of the last case: a failure within a frame is told in the following one, not
    // in the same.
    EXPECT_EQ(finished_, 1);
    engine_.Step(0);
    EXPECT_EQ(finished_, 2);
}

TEST_F(VideoPlayerTest, AHandlerMayPlayTheNext) {
    player_->finished.Add([this] {
        // The fixture's handler was added first and has counted already, so 1 means the first end.
        // Without the condition the film would start again forever.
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
    // The film is twice as wide as high, yet it fills the square to its corners.
    ExpectSeen({{{-95, -95}, red}, {{95, 95}, red}, {{105, 0}, kBlack}});
    player->Seek(1500);
    player->SetColor({1, 1, 1, 0.5f});
    // Green at half alpha over black leaves half the green.
    ExpectSeen({{{0, 0}, {0, 0.5f, 0, 1}}});
    engine.Step(1);
    ExpectSeen({{{0, 0}, {0, 0.5f, 0, 1}}}); // the last picture stays
    player->Stop();
    ExpectSeen({{{0, 0}, kBlack}});
}

} // namespace
} // namespace engine
