/*
 * Checks in which order scenes come and go by letting their components write a diary into one
 * shared string. SceneProbe adds "+name " when it wakes and "-name " when it is destroyed, and
 * Told hands the diary over and empties it, so an expectation covers just what happened since the
 * last call. SetUp writes the bundle the scenes are loaded from. Background loads and packaged
 * reads give their answers during engine_.Step, not inside the call that starts them.
 */
#include <gtest/gtest.h>
#include <sstream>

#include "engine/Engine.h"
#include "engine/assets/PackagedFile.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Log.h"
#include "engine/files/TestFolder.h"
#include "engine/motion/Tween.h"

namespace engine {
namespace {

// It outlives the fixture, so SetUp has to clear what an earlier test left.
std::string told;

class SceneProbe final : public Component {
public:
    Ref<SceneProbe> partner;
    bool survives = false;
    // The scene to load from OnStart; empty means none.
    std::string next;

    void OnWake() override {
        // The "!" marks a partner that is not set yet, so a diary without it proves that
        // references are resolved before the first OnWake.
        told += fmt::format("+{}{} ", Owner().Name(), partner ? "" : "!");
        if (survives) Owner().SurviveScenes();
    }
    void OnStart() override {
        if (!next.empty()) Scenes::Get().Load(next);
    }
    void OnDestroyed() override { told += fmt::format("-{} ", Owner().Name()); }
    static void Describe(Fields& fields) {
        fields.Add<SceneProbe>("partner", &SceneProbe::partner)
            .Add<SceneProbe>("survives", &SceneProbe::survives)
            .Add<SceneProbe>("next", &SceneProbe::next);
    }
};
ENGINE_COMPONENT(SceneProbe);

/// The built-in bundle of these tests has the scenes "first", with the roots a and b, and "second", with c.
class ScenesTest : public testing::Test {
protected:
    void SetUp() override {
        told.clear();
        BundleWriter writer("builtin.bundle");
        writer.Add(AssetKind::Scene, "first", R"([
            {"name": "a", "components": [{"type": "SceneProbe", "partner": "ref:b", "survives": true}]},
            {"name": "b", "components": [{"type": "SceneProbe", "partner": "ref:a", "next": ""}]}])");
        writer.Add(AssetKind::Scene, "second",
                   R"([{"name": "c", "components": [{"type": "SceneProbe", "partner": "ref:c"}]}])");
        // Its root asks for "second" while it is starting itself.
        writer.Add(AssetKind::Scene, "hasty",
                   R"([{"name": "h", "components": [{"type": "SceneProbe", "partner": "ref:h", "next": "second"}]}])");
        std::ostringstream out;
        writer.Write(out);
        files::Write(files::Packaged("builtin.bundle"), out.str());
    }
    static std::string Told() { return std::exchange(told, {}); }

    // Members are built in this order and destroyed in reverse, so the folder is there before the
    // engine and outlasts it. SetUp runs after all three, which means the bundle is written once
    // the engine already exists.
    const TestFolder folder_;
    Engine engine_{{.draw = false}};
    Scenes& scenes_ = Scenes::Get();
};

TEST_F(ScenesTest, TheOldOneGoesBeforeTheNewOneWakes) {
    EXPECT_TRUE(scenes_.Load(0));
    EXPECT_EQ(Told(), "+a +b "); // a finds b although b wakes later
    EXPECT_TRUE(scenes_.Load("second"));
    EXPECT_EQ(Told(), "-b +c "); // a survives
    EXPECT_TRUE(scenes_.Load("second", Scenes::Mode::Additive));
    EXPECT_EQ(Told(), "+c ");
    // The surviving a and two nodes named c, since the additive load left the first one in place.
    EXPECT_EQ(RootNodes().size(), 3u);

    const log::Capture lines;
    EXPECT_FALSE(scenes_.Load("third"));
    // The bundle has three scenes, so 3 is one past the last index.
    EXPECT_FALSE(scenes_.Load(3));
    EXPECT_FALSE(scenes_.Load(-1));
    EXPECT_EQ(lines.Count(log::Level::Error), 3);
    // A load that fails leaves the current scene alone.
    EXPECT_EQ(Told(), "");
}

TEST_F(ScenesTest, WhatMovesComesToItsEndBeforeTheOldSceneGoes) {
    scenes_.Load("second");
    Told();
    const auto survivor = Node::Create("survivor");
    survivor->SurviveScenes();
    MoveXTo(survivor, 8, 1);
    // The callback looks for c to tell whether it runs before the nodes are destroyed.
    MoveXTo(FindActive("c"), 8, 1).OnComplete([&] { told += FindActive("c") ? "completed " : "too late "; });
    // An additive load destroys nothing and does not end the running tweens either.
    scenes_.Load("second", Scenes::Mode::Additive);
    EXPECT_EQ(Told(), "+c ");
    scenes_.Load("second");
    EXPECT_EQ(Told(), "completed -c -c +c ");
    // No frame has passed, so the load itself took the tween to its end, even on a node that
    // stays.
    EXPECT_EQ(survivor->LocalPosition().x, 8);
}

TEST_F(ScenesTest, ASceneMayReplaceItselfWhileItStarts) {
    scenes_.Load("hasty");
    engine_.Step(0.01);
    // h is gone before c wakes, although the load was called from h's own OnStart.
    EXPECT_EQ(Told(), "+h -h +c ");
}

TEST_F(ScenesTest, InTheBackgroundTheOldSceneGoesOnUntilTheNewOneIsThere) {
    scenes_.Load("second");
    Told();
    for (int round = 0; round < 2; ++round) { // the second time the scene has been loaded before
        const auto load = scenes_.LoadAsync(BuiltIn(), "first", Scenes::Mode::Alone, [](const SceneLoad& ended) {
            told += fmt::format("done {} ", ended.Progress());
        });
        EXPECT_FALSE(load->Done());
        EXPECT_FALSE(scenes_.AllLoaded());
        EXPECT_LT(load->Progress(), 1);
        EXPECT_EQ(Told(), "");
        for (int frame = 0; frame < 3; ++frame) engine_.Step(0.01);
        EXPECT_TRUE(load->Done());
        EXPECT_FALSE(load->Failed());
        EXPECT_TRUE(scenes_.AllLoaded());
        // In round 1 the a of round 0 survives and only b goes, while a new a wakes beside the old
        // one. The callback comes last, when the new nodes are awake.
        EXPECT_EQ(Told(), round == 0 ? "-c +a +b done 1 " : "-b +a +b done 1 ");
    }
}

TEST_F(ScenesTest, AMissingSceneIsDoneTooAndChangesNothing) {
    const log::Capture lines;
    scenes_.Load("second");
    int calls = 0;
    const auto load = scenes_.LoadAsync(BuiltIn(), "third", Scenes::Mode::Alone, [&](const auto&) { ++calls; });
    for (int frame = 0; frame < 3; ++frame) engine_.Step(0.01);
    EXPECT_TRUE(load->Failed());
    // A failed load no longer counts as pending, so waiting for AllLoaded comes to an end.
    EXPECT_TRUE(scenes_.AllLoaded());
    EXPECT_EQ(calls, 1);
    // c stays although the mode is Alone: the old scene is not given up before the new one is
    // found.
    EXPECT_EQ(Told(), "+c ");
    EXPECT_EQ(std::ranges::count(lines.Text(), '\n'), 1) << lines.Text();
}

TEST_F(ScenesTest, PackagedFilesAnswerInALaterFrame) {
    std::vector<PackagedFile> answers;
    for (const auto* name : {"builtin.bundle", "Assets/filelist.DA", "../passwd"})
        ReadPackaged(name, [&](PackagedFile file) { answers.push_back(std::move(file)); });
    EXPECT_TRUE(answers.empty());
    engine_.Step(0.01);
    // Requests that fail are answered too, in the order they were made; an empty error means
    // success.
    ASSERT_EQ(answers.size(), 3u);
    EXPECT_TRUE(answers[0].bytes.starts_with("BUNDLE1"));
    EXPECT_EQ(answers[0].error, "");
    EXPECT_NE(answers[1].error, "");
    EXPECT_NE(answers[2].error, "");
}

} // namespace
} // namespace engine
