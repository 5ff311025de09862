#include <gtest/gtest.h>

#include "app/Options.h"

namespace app {
namespace {

Options Read(std::vector<const char*> words) {
    words.insert(words.begin(), "client");
    return Options::Read(static_cast<int>(words.size()), words.data());
}

TEST(OptionsTest, AreRead) {
    const Options window = Read({});
    EXPECT_FALSE(window.headless);
    EXPECT_EQ(window.frames, 0);

    const Options headless = Read({"--headless", "--size", "2400x1080", "--picture", "shot.png"});
    EXPECT_EQ(headless.frames, 60);
    EXPECT_EQ(headless.width, 2400);
    EXPECT_EQ(headless.height, 1080);
    EXPECT_EQ(headless.picture, "shot.png");
    EXPECT_EQ(Read({"--frames", "7", "--headless"}).frames, 7);
}

TEST(OptionsTest, MistakesAreTold) {
    for (const auto& words : std::vector<std::vector<const char*>>{{"--frame", "7"},
                                                                   {"--frames"},
                                                                   {"--frames", "0"},
                                                                   {"--frames", "7x"},
                                                                   {"--size", "800"},
                                                                   {"--size", "9999x9"}})
        EXPECT_THROW(Read(words), std::invalid_argument) << words.front();
}

} // namespace
} // namespace app
