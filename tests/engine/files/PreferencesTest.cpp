/*
 * Checks that preferences survive a restart of the engine, when they reach the disk and what a
 * broken file does. The fixture runs an engine without drawing on a fresh folder; Restart ends it
 * and starts another, which has only the file to go by.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/files/Preferences.h"
#include "engine/files/TestFolder.h"

namespace engine {
namespace {

class PreferencesTest : public testing::Test {
protected:
    static Preferences& Values() { return Preferences::Get(); }
    void Restart() {
        // The old engine has to go first: the assignment alone would build the new one while the
        // old still lives.
        engine_.reset();
        engine_ = std::make_unique<Engine>(Engine::Options{.draw = false});
    }

    // The order of the members counts: the folder must be set up before file_ and the engine are
    // made, and it outlives both.
    const TestFolder folder_;
    const files::Path file_ = files::Persistent("preferences.json");
    std::unique_ptr<Engine> engine_ = std::make_unique<Engine>(Engine::Options{.draw = false});
};

TEST_F(PreferencesTest, ValuesReadBackAtOnceAndInTheNextRun) {
    Values().SetInt("level", -3);
    Values().SetFloat("volume", 0.3f);
    Values().SetFloat("full", 1);
    Values().SetText("account", "水\n\xFF");
    EXPECT_EQ(Values().GetInt("level"), -3);
    Restart();
    EXPECT_EQ(Values().GetInt("level"), -3);
    EXPECT_EQ(Values().GetFloat("volume"), 0.3f);
    EXPECT_EQ(Values().GetFloat("full"), 1);
    // The byte FF isn't valid UTF-8 and comes back from the file as the replacement character
    // U+FFFD.
    EXPECT_EQ(Values().GetText("account"), "水\n\xEF\xBF\xBD");
    EXPECT_EQ(Values().GetInt("full", 7), 7); // another kind
    EXPECT_EQ(Values().GetText("none", "default"), "default");
    EXPECT_FALSE(Values().Has("none"));

    Values().Delete("level");
    EXPECT_FALSE(Values().Has("level"));
    Values().DeleteAll();
    Restart();
    EXPECT_FALSE(Values().Has("account"));
}

TEST_F(PreferencesTest, SavingWaitsForTheEndOfTheFrame) {
    Values().SetInt("a", 1);
    engine_->Step(0.1);
    EXPECT_FALSE(files::Exists(file_));
    Values().Save();
    EXPECT_FALSE(files::Exists(file_));
    engine_->Step(0.1);
    EXPECT_TRUE(files::Exists(file_));

    engine_->SetPaused(true);
    Values().SetInt("b", 1);
    Values().Save(); // who knows whether there will be another frame
    EXPECT_NE(files::Read(file_).find("\"b\""), std::string::npos);
}

TEST_F(PreferencesTest, ADamagedFileIsToldAndStartsAnew) {
    // The engine runs already, so the damage is met only because the file is read when a value is
    // first asked for.
    files::Write(file_, "{\"a\": 1");
    const log::Capture lines;
    EXPECT_FALSE(Values().Has("a"));
    EXPECT_EQ(lines.Count(log::Level::Exception), 1);
    Values().SetInt("a", 2);
    Restart();
    EXPECT_EQ(Values().GetInt("a"), 2);
}

} // namespace
} // namespace engine
