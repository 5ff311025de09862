#pragma once
#include <gtest/gtest.h>
#include <source_location>

#include "engine/Engine.h"
#include "engine/assets/Asset.h"
#include "engine/base/Log.h"
#include "engine/files/TestFolder.h"
#include "engine/testing/Driver.h"
#include "framework/Namespace.h"

namespace game {

/// A fresh client that draws nothing, with folders of its own. No singleton, table or port is left from another test.
class GameTest : public testing::Test {
public:
    /// Returns the folder for pictures of the pages, PICTURES in the environment. It is empty when none are wanted.
    static files::Path PictureFolder();

protected:
    explicit GameTest(const Engine::Options& options = {.draw = false});

    /// Returns the lines that were logged since the last call, each as "error: text\n", without those that are written
    /// although all is well.
    std::string TakeLog();
    /// Takes the log, and returns only its errors and exceptions, without those that are allowed. Each ends with the
    /// file and line that wrote it.
    std::string TakeErrors();
    /// Takes the lines that contain this text out of the log. The test fails when there is none.
    void ExpectError(std::string_view part, std::source_location line = std::source_location::current());
    /// Lets errors with this text pass, whenever they come.
    void AllowErrors(std::string part) { allowed_.push_back(std::move(part)); }

    /// Stores the bundles that the build has packed as an update would, and initialises the pool as start-up does.
    static void InstallContent();

    struct StoredAsset {
        AssetKind kind;
        std::string name, bytes;
    };
    /// Stores a bundle where the loaders find it, with or without InstallContent, in place of any of that name:
    ///
    ///     StoreBundle("rows.bundle", {{AssetKind::Template, "Row", R"({"children": [{"name": "Txt_Name"}]})"}});
    static void StoreBundle(const std::string& name, const std::vector<StoredAsset>& assets);

    TestFolder folder_;
    log::Capture log_;
    Engine engine_;
    Driver player_;

private:
    /// Moves the new lines of the capture into `untaken_`.
    void ReadLog();

    size_t read_ = 0;
    /// An entry may have several lines.
    std::vector<std::string> untaken_;
    std::vector<std::string> allowed_;
};

} // namespace game
