/*
 * Checks sound at three depths: how clips are read and measured, how a source keeps its state as
 * the engine steps, and which samples really come out. For the last, HeardTest has SDL write its
 * output to a file, and its helpers measure the loudness and the sudden falls in it. A test there
 * changes the source first and then calls Loudest, which waits for samples written after the
 * change.
 */
#include <SDL.h>
#include <filesystem>
#include <fstream>

#include "Tone.h"
#include "engine/Engine.h"
#include "engine/assets/AssetReader.h"
#include "engine/base/Log.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioSource.h"
#include "engine/video/MediaFile.h"

namespace engine {
namespace {

TEST(AudioClip, KnowsItsLengthWithoutAnyDevice) {
    const auto read = FindAssetReader(AssetKind::Audio);
    const auto wav = Tone(0.5f);
    const auto clip = std::dynamic_pointer_cast<AudioClip>(read({"tone", wav, {}}));
    EXPECT_FLOAT_EQ(clip->Length(), 0.5f);
    for (const std::string_view damaged : {"", "nonsense", "RIFF", "OggS\0\2 and nothing more"})
        EXPECT_ANY_THROW(read({"damaged", damaged, {}})) << damaged;
}

/// An MP3 of silence. Its header tells of so many frames, of which each lasts 26 ms.
std::string Silence(int announced, int frames) {
    // The lengths are given because the texts hold zero bytes, at which a plain literal would end.
    std::string header("\xFF\xFB\x90\x00", 4);
    header.resize(36);
    header += std::string("Info\0\0\0\1", 8);
    // Writes the count with its highest byte first.
    for (int shift = 24; shift >= 0; shift -= 8) header += static_cast<char>(announced >> shift);
    header.resize(417);
    std::string frame("\xFF\xFB\x90\x00", 4), file = header;
    frame.resize(417);
    for (int i = 0; i < frames; ++i) file += frame;
    return file;
}

TEST(AudioClip, TheDataMayHoldMoreThanTheHeaderSays) {
    // At 26 ms each, 38 frames last about 1 s and 3800 about 99 s, though both headers announce
    // 38.
    const auto honest = Silence(38, 38), dishonest = Silence(38, 3800);
    EXPECT_NEAR(MediaFile::Read(honest).Length(), 1, 0.1);
    // Length goes by the header, so it takes LastsLongerThan to find out that more data follow.
    EXPECT_NEAR(MediaFile::Read(dishonest).Length(), 1, 0.1);
    EXPECT_FALSE(MediaFile::Read(honest).LastsLongerThan(1.1));
    EXPECT_TRUE(MediaFile::Read(dishonest).LastsLongerThan(90));
}

class AudioSourceTest : public testing::Test {
protected:
    Engine engine_{{.draw = false}};
    std::shared_ptr<const AudioClip> clip_ = std::make_shared<AudioClip>(Tone(1));
    Ref<Node> node_ = Node::Create("speaker");
};

TEST_F(AudioSourceTest, PlaysForTheLengthOfItsClipInRealTime) {
    const auto source = node_->Add<AudioSource>(), other = node_->Add<AudioSource>();
    source->Play();
    EXPECT_FALSE(source->Playing()) << "silent without a clip";
    source->SetClip(clip_);
    source->Play();
    // Sound must go on while the game's time stands still.
    engine_.SetTimeScale(0);
    engine_.Step(0.6);
    EXPECT_TRUE(source->Playing());
    EXPECT_FALSE(other->Playing());
    source->Pause();
    engine_.Step(3);
    source->Resume();
    // The 3 s of the pause do not count: 0.6 + 0.3 is still within the clip's 1 s, and the next
    // 0.2 goes past it.
    engine_.Step(0.3);
    EXPECT_TRUE(source->Playing());
    engine_.Step(0.2);
    EXPECT_FALSE(source->Playing());

    source->SetLoops(true);
    source->Play();
    engine_.Step(5);
    EXPECT_TRUE(source->Playing());
    source->SetClip(nullptr);
    EXPECT_FALSE(source->Playing());
    source->SetClip(clip_);
    source->Play();
    node_->SetActive(false);
    // A source stopped by its node does not start again with it.
    node_->SetActive(true);
    EXPECT_FALSE(source->Playing());
}

/// Plays into a file in place of a loudspeaker.
class HeardTest : public testing::Test {
protected:
    HeardTest() {
        // The variables must be set before the engine opens the audio device, which is why the
        // engine is made here and not as a plain member.
        SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
        SDL_setenv("SDL_DISKAUDIODELAY", "1", 1);
        SDL_setenv("SDL_DISKAUDIOFILE", file_.c_str(), 1);
        engine_ = std::make_unique<Engine>(Engine::Options{.draw = false});
    }
    ~HeardTest() override {
        // The engine goes first, as it writes to the file until its device is closed.
        engine_.reset();
        for (const char* name : {"SDL_AUDIODRIVER", "SDL_DISKAUDIODELAY", "SDL_DISKAUDIOFILE"}) unsetenv(name);
        std::filesystem::remove(file_);
    }

    /// Gives the loudest sample of a tenth of a second, after the time in which a stopped sound runs out.
    int Loudest() {
        const auto size = [this] { return std::filesystem::file_size(file_); };
        // A frame of two 16-bit channels has 4 bytes, so the start is rounded down to a whole
        // frame: 10 + 32768 becomes 32776. The 32768 bytes skipped are about 0.19 s at 44100
        // frames a second.
        const auto begin = (size() + 32768) / 4 * 4, end = begin + 4410 * 4;
        // Gives up after some 5 s, so that a device that writes nothing cannot hang the test.
        for (int i = 0; i < 5000 && size() < end; ++i) SDL_Delay(1);
        std::ifstream in(file_, std::ios::binary);
        in.seekg(static_cast<std::streamoff>(begin));
        std::int16_t sample = 0;
        int loudest = 0;
        for (int i = 0; i < 4410 * 2 && in.read(reinterpret_cast<char*>(&sample), 2); ++i)
            loudest = std::max(loudest, std::abs(int{sample}));
        return loudest;
    }

    /// Gives the greatest fall from one sample to the next in all that has been played.
    int GreatestFall() const {
        std::ifstream in(file_, std::ios::binary);
        std::int16_t frame[2] = {};
        int last = 0, greatest = 0;
        // Compares the first channel alone. A rise gives a negative difference and does not count,
        // so the start of a sound from silence is no fall.
        for (; in.read(reinterpret_cast<char*>(frame), sizeof frame); last = frame[0])
            greatest = std::max(greatest, last - frame[0]);
        return greatest;
    }

    // The process number keeps tests that run at the same time out of each other's file.
    std::string file_ = (std::filesystem::temp_directory_path() / fmt::format("heard{}", getpid())).string();
    std::unique_ptr<Engine> engine_;
};

TEST_F(HeardTest, VolumePauseAndStop) {
    const auto node = Node::Create("speaker");
    for (const float length : {1.f, 30.f}) { // a long one is decoded while it plays
        const auto source = node->Add<AudioSource>();
        source->SetClip(std::make_shared<AudioClip>(Tone(length)));
        source->SetLoops(true);
        source->SetVolume(0.5f);
        source->Play();
        // Half the volume gives 10000 and a quarter 5000, so the tone has its peak at about 20000.
        EXPECT_NEAR(Loudest(), 10000, 300);
        source->SetVolume(0.25f);
        EXPECT_NEAR(Loudest(), 5000, 300);
        source->Pause();
        EXPECT_EQ(Loudest(), 0);
        source->Resume();
        EXPECT_NEAR(Loudest(), 5000, 300);
        Destroy(source);
        EXPECT_EQ(Loudest(), 0);
    }
}

/// A sound that stays at one level, so that every cut is a step.
constexpr int kLevel = 0x4040;
std::shared_ptr<const AudioClip> Level(float seconds) {
    auto wav = Tone(seconds);
    // Both bytes of the level are 0x40, so filling byte by byte makes every sample 0x4040, or
    // 16448. The first 44 bytes hold the WAV header and stay.
    std::fill(wav.begin() + 44, wav.end(), char{kLevel & 0xFF});
    return std::make_shared<AudioClip>(wav);
}

TEST_F(HeardTest, AStoppedSoundRunsOutWithoutATick) {
    const auto source = Node::Create("speaker")->Add<AudioSource>();
    source->SetLoops(true);
    // The file keeps all that was played, so the short sound with its stricter bound of 164 has to
    // come before the long one with 4112.
    for (const auto& [length, step] : {std::pair(1.f, kLevel / 100), {30.f, kLevel / 4}}) {
        source->SetClip(Level(length));
        source->Play();
        EXPECT_NEAR(Loudest(), kLevel, 2);
        source->Stop();
        EXPECT_EQ(Loudest(), 0);
        EXPECT_LT(GreatestFall(), step) << length;
    }
}

TEST_F(HeardTest, MusicBeginsWhenTheLastOneHasRunOut) {
    const auto source = Node::Create("speaker")->Add<AudioSource>();
    source->SetLoops(true);
    source->SetClip(Level(30));
    source->Play();
    EXPECT_NEAR(Loudest(), kLevel, 2);
    source->SetClip(Level(40));
    source->SetVolume(0.5f);
    source->Play();
    // The result does not matter: the call waits until the old music has run out, and the step
    // after it lets the new one begin.
    Loudest();
    engine_->Step(0.02);
    EXPECT_NEAR(Loudest(), kLevel / 2, 2);
    // A direct change from 16448 to half of it would be a fall of 8224, twice the bound.
    EXPECT_LT(GreatestFall(), kLevel / 4);
}

TEST_F(HeardTest, ASoundThatIsMuchLongerThanItsHeaderSaysStaysSilent) {
    const log::Capture lines;
    const auto source = Node::Create("speaker")->Add<AudioSource>();
    for (const int frames : {38, 3800}) {
        source->SetClip(std::make_shared<AudioClip>(Silence(38, frames)));
        source->Play();
    }
    // The first sound keeps to its header, so the one warning is for the second.
    EXPECT_EQ(lines.Count(log::Level::Warning), 1);
}

} // namespace
} // namespace engine
