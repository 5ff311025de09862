/*
 * Checks how command-line words become Options: the defaults, the values that are read, and the
 * words that are refused with std::invalid_argument. All cases go through one helper that puts a
 * program name in front, as main would receive it.
 */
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
    EXPECT_EQ(window.device, "");

    const Options headless = Read({"--headless", "--size", "2400x1080", "--pictures", "shots"});
    EXPECT_TRUE(headless.headless);
    EXPECT_EQ(headless.width, 2400);
    EXPECT_EQ(headless.height, 1080);
    EXPECT_EQ(headless.pictures, "shots");
    EXPECT_EQ(Read({"--device", "phone", "--headless"}).device, "phone");
}

TEST(OptionsTest, MistakesAreTold) {
    // Each list holds one mistake. A failure is labelled with the first word only, so the four
    // --size cases look alike in the output.
    for (const auto& words : std::vector<std::vector<const char*>>{{"--frame", "7"},
                                                                   {"--device"},
                                                                   {"--size", "0x9"},
                                                                   {"--size", "7x"},
                                                                   {"--size", "800"},
                                                                   {"--size", "9999x9"}})
        EXPECT_THROW(Read(words), std::invalid_argument) << words.front();
}

} // namespace
} // namespace app
