#pragma once
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/assets/Asset.h"
#include "engine/base/Log.h"
#include "engine/files/TestFolder.h"
#include "engine/testing/Driver.h"
#include "framework/Namespace.h"

namespace game {

/// A fresh client that draws nothing, with folders of its own. No singleton, table or port is left from another test.
class GameTest : public testing::Test {
protected:
    explicit GameTest(const Engine::Options& options = {.draw = false});

    /// The lines that were logged since the last call, each as "error: text\n".
    std::string TakeLog();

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
    size_t taken_ = 0;
};

} // namespace game
