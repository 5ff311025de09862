/*
 * Writes bundles into strings and opens them again from memory, whole, cut or with a flipped byte,
 * to check what a reader gets and what is logged. Requests that load in the background are
 * answered from the frames of an engine that draws nothing, so each test steps it by hand and
 * looks at the answers after each step. Log captures turn the number and wording of the messages
 * into part of the result.
 */
#include <gtest/gtest.h>
#include <sstream>

#include "engine/Engine.h"
#include "engine/assets/AssetReader.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Log.h"
#include "engine/files/TestFolder.h"

namespace engine {
namespace {

std::string Stored(const BundleWriter& writer) {
    std::ostringstream out;
    writer.Write(out);
    return out.str();
}

std::shared_ptr<Bundle> OpenBytes(std::string bytes) {
    return Bundle::Open(std::make_unique<std::istringstream>(std::move(bytes)));
}

class BundleTest : public testing::Test {
protected:
    static BundleWriter Config() {
        BundleWriter writer("config.bundle");
        writer.Add(AssetKind::Text, "Tips", std::string(3000, 'x'));
        // The length is given because the text begins with a zero byte, at which a plain literal
        // would end. The line break shows that nothing is translated on the way.
        writer.Add(AssetKind::Text, "Raw", std::string("\0\xff\r\n", 4));
        writer.Add(AssetKind::Text, "Empty", "");
        writer.Add(AssetKind::Manifest, "Tips", R"({"b": ["a"], "c": ["a", "b"]})");
        return writer;
    }

    Engine engine_{{.draw = false}};
};

TEST_F(BundleTest, MegabytesOfTextsComeInTheirOrderWithoutTheDamagedOne) {
    BundleWriter writer("large.bundle");
    for (char name = 'a'; name <= 'f'; ++name) writer.Add(AssetKind::Text, {name}, std::string(1 << 20, name));
    auto bytes = Stored(writer);
    // The content of the last asset ends the bundle, so this flips one bit of f and leaves the
    // index and the other five texts whole.
    bytes.back() ^= 1;
    const auto bundle = OpenBytes(bytes);
    // Loaded ahead of the rest, c must still come third in the full list, as the same object and
    // not as a second copy.
    const auto early = bundle->Load<TextAsset>("c");

    const log::Capture log;
    const auto all = bundle->LoadAll<TextAsset>();
    ASSERT_EQ(all.size(), 5u);
    for (char name = 'a'; const auto& text : all) EXPECT_TRUE(text->Bytes() == std::string(1 << 20, name++));
    EXPECT_EQ(all[2], early);
    EXPECT_EQ(log.Text(), "error: large.bundle:f is damaged: its bytes are damaged\n");
}

TEST_F(BundleTest, GivesBackWhatWasStored) {
    const auto bundle = OpenBytes(Stored(Config()));
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->Name(), "config.bundle");
    EXPECT_EQ(bundle->Names(AssetKind::Text), (std::vector<std::string>{"Tips", "Raw", "Empty"}));
    EXPECT_EQ(bundle->Load<TextAsset>("Raw")->Bytes(), std::string("\0\xff\r\n", 4));
    EXPECT_EQ(bundle->Load<TextAsset>("Empty")->Bytes(), "");
    const auto tips = bundle->Load<TextAsset>("Tips");
    EXPECT_EQ(tips->Bytes(), std::string(3000, 'x'));
    EXPECT_EQ(tips->Name(), "Tips");
    EXPECT_EQ(bundle->Load<TextAsset>("Tips"), tips); // shared by all who ask
    EXPECT_EQ(bundle->Load<Asset>("Tips"), tips);
    // Here c needs a and b, and b needs a again, yet a is listed once.
    EXPECT_EQ(bundle->Load<Manifest>("Tips")->AllDependencies("c"), (std::vector<std::string>{"a", "b"}));
    EXPECT_TRUE(bundle->Load<Manifest>("Tips")->AllDependencies("none").empty());
    EXPECT_EQ(bundle->LoadAll<TextAsset>().size(), 3u);
    EXPECT_EQ(bundle->LoadAll<Asset>().size(), 4u);

    const log::Capture lines;
    EXPECT_FALSE(bundle->Load<TextAsset>("tips"));
    EXPECT_FALSE(bundle->Load<Manifest>("Raw")); // there, but of another kind
    EXPECT_EQ(lines.Text(), "");
}

TEST_F(BundleTest, WhatIsShownOutlivesTheBundle) {
    const TestFolder empty; // or the bundle of that name that the build has packed would be found
    auto bundle = OpenBytes(Stored(Config()));
    const auto tips = bundle->Load<TextAsset>("Tips");
    // An open bundle can be found by its name, but the register does not keep it alive: once the
    // last owner lets go, it is gone, while its texts live on.
    EXPECT_EQ(Bundles::Get().Find("config.bundle"), bundle);
    bundle.reset();
    EXPECT_FALSE(Bundles::Get().Find("config.bundle"));
    EXPECT_EQ(tips->Bytes().size(), 3000u);
}

TEST_F(BundleTest, ACutBundleIsAbsentWithOneLine) {
    const std::string whole = Stored(Config());
    // Even a bundle that lacks only its last byte is refused on opening, so a cut is noticed
    // before an asset is asked for.
    for (size_t length = 0; length < whole.size(); ++length) {
        const log::Capture lines;
        EXPECT_FALSE(OpenBytes(whole.substr(0, length))) << length;
        EXPECT_EQ(std::ranges::count(lines.Text(), '\n'), 1) << lines.Text();
    }
}

TEST_F(BundleTest, AFlippedByteCostsOneAssetAtMost) {
    const std::string whole = Stored(Config());
    for (size_t place = 0; place < whole.size(); ++place) {
        std::string damaged = whole;
        // Inverting all eight bits changes the byte for certain. Either the bundle does not open,
        // or one of its four assets is lost and three remain. Both cases log one line.
        damaged[place] = static_cast<char>(~damaged[place]);
        const log::Capture lines;
        const auto bundle = OpenBytes(damaged);
        if (bundle) {
            EXPECT_EQ(bundle->LoadAll<Asset>().size(), 3u) << place;
            EXPECT_EQ(bundle->LoadAll<Asset>().size(), 3u) << place; // told once, not at each request
        }
        EXPECT_EQ(std::ranges::count(lines.Text(), '\n'), 1) << place << lines.Text();
    }
}

/// What a request has answered so far: "-" none, else the length of the text.
struct Answers {
    std::string told;
    // The answer keeps a pointer to this object, which must therefore outlive the requests it is
    // handed to.
    auto Taker() {
        return [this](const std::shared_ptr<TextAsset>& text) {
            told += text ? fmt::format("{} ", text->Bytes().size()) : "- ";
        };
    }
};

TEST_F(BundleTest, RequestsAnswerOnceAndInALaterFrame) {
    const log::Capture lines;
    auto bundle = OpenBytes(Stored(Config()));
    Answers answers;
    // A request made inside a frame is not answered in that frame, whichever phase comes next.
    engine_.During(Phase::Clocks, [&, asked = false]() mutable {
        // The function runs in each frame, so the flag limits the requests to the first one.
        if (std::exchange(asked, true)) return;
        bundle->LoadAsync<TextAsset>("Tips", answers.Taker());
        bundle->LoadAsync<TextAsset>("None", answers.Taker());
        bundle->LoadAsync<TextAsset>("Tips", answers.Taker());
        bundle.reset(); // the requests hold what they need
    });
    engine_.Step(0.01);
    EXPECT_EQ(answers.told, "");
    engine_.Step(0.01);
    EXPECT_EQ(answers.told, "3000 - 3000 ");
    engine_.Step(0.01);
    EXPECT_EQ(answers.told, "3000 - 3000 ");
    EXPECT_EQ(lines.Text(), "warning: config.bundle has no text named None\n");
}

TEST_F(BundleTest, WhatIsThereComesInsideTheCall) {
    const auto bundle = OpenBytes(Stored(Config()));
    Answers answers;
    size_t all = 0;
    const auto takeAll = [&](const std::vector<std::shared_ptr<TextAsset>>& texts) { all = texts.size(); };
    bundle->LoadAllAsync<TextAsset>(takeAll);
    EXPECT_EQ(all, 0u);
    engine_.Step(0.01);
    // Setting the number back to 0 proves that the 3 below comes from the second request, which is
    // answered before the call returns.
    EXPECT_EQ(std::exchange(all, 0), 3u);

    bundle->LoadAllAsync<TextAsset>(takeAll);
    EXPECT_EQ(all, 3u);
    bundle->LoadAsync<TextAsset>("Raw", answers.Taker());
    EXPECT_EQ(answers.told, "4 ");
    engine_.Step(0.01);
    EXPECT_EQ(answers.told, "4 ");
}

TEST_F(BundleTest, AnAnswerThatThrowsEndsAlone) {
    const log::Capture lines;
    const auto bundle = OpenBytes(Stored(Config()));
    Answers answers;
    // Both requests are answered in the same step. The exception is logged and leaves neither the
    // step nor the second answer undone.
    bundle->LoadAsync<TextAsset>("Raw", [](const auto&) { throw std::runtime_error("broken"); });
    bundle->LoadAsync<TextAsset>("Raw", answers.Taker());
    engine_.Step(0.01);
    EXPECT_EQ(answers.told, "4 ");
    EXPECT_EQ(lines.Text(), "exception: loaded: broken\n");
}

TEST(BundleWriter, RefusesTwoOfOneName) {
    BundleWriter writer("b");
    writer.Add(AssetKind::Text, "a", "1");
    // A name is taken only within its kind, so this manifest may share it with the text. The third
    // one repeats both and is refused when it is added.
    writer.Add(AssetKind::Manifest, "a", "{}");
    EXPECT_THROW(writer.Add(AssetKind::Text, "a", "2"), std::invalid_argument);
}

} // namespace
} // namespace engine
