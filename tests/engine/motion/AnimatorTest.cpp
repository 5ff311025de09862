/*
 * Drives an Animator through a small state machine and compares the states and clip events of each
 * frame with an expected string. The data take the whole way that assets take: JSON is written to
 * a bundle in memory, loaded as a template and instantiated as a node with a ClipProbe and an
 * Animator. Tests then set flags and triggers or call Play, and Run() steps the engine in frames
 * of 0.2 seconds. The probe collects its text in a static string, which each reading empties.
 */
#include <gtest/gtest.h>
#include <sstream>

#include "ClipProbe.h"
#include "engine/Engine.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"

namespace engine {
namespace {

ENGINE_COMPONENT(ClipProbe);

constexpr std::string_view kHit = R"({"length": 0.4, "events": [[0.4, "Hit"]],
                                      "curves": [{"value": "pos.x", "keys": [[0, 4], [0.4, 0]]}]})";
// Two details carry the expectations below: the transition for Death is listed before that for
// Hurt and wins while both are set, and "gate" has no clip, so it is over after one frame.
constexpr std::string_view kUnit = R"({
    "flags": ["Walk", "Death"], "triggers": ["Hurt", "Enter"], "start": "idle",
    "states": {
        "idle": {"clip": {"length": 1, "loop": true}},
        "walk": {"clip": {"length": 1, "loop": true, "events": [[1, "Mark"]]}, "speed": 2},
        "hit": {"clip": "hit"},
        "death": {"clip": {"length": 1, "events": [[1, "Deed"]]}},
        "gate": {}, "into": {"clip": "hit"}
    },
    "transitions": [
        {"from": "*", "to": "death", "on": "Death"},
        {"from": "*", "to": "hit", "on": "Hurt"},
        {"from": "hit", "to": "idle", "on": "end"},
        {"from": "idle", "to": "gate", "on": "Enter"},
        {"from": "gate", "to": "into", "on": "end"},
        {"from": "idle", "to": "walk", "on": "Walk"},
        {"from": "walk", "to": "idle", "on": "!Walk"}
    ]
})";
constexpr std::string_view kFigure = R"({"components": [{"type": "ClipProbe"}, {"type": "Animator", "data": "unit"}]})";

class AnimatorTest : public testing::Test {
protected:
    // The names tie the assets together: the figure asks for "unit", and states of kUnit ask for
    // the clip "hit". The bundle's own name returns in the error lines of DamagedDataAreOneLine.
    static std::shared_ptr<Bundle> Pack(std::string_view animator) {
        BundleWriter writer("unit.bundle");
        writer.Add(AssetKind::Clip, "hit", kHit);
        writer.Add(AssetKind::Animator, "unit", animator);
        writer.Add(AssetKind::Template, "figure", kFigure);
        auto stream = std::make_unique<std::stringstream>();
        writer.Write(*stream);
        return Bundle::Open(std::move(stream));
    }
    void SetUp() override {
        node_ = Pack(kUnit)->Load<Template>("figure")->Instantiate();
        animator_ = node_->Get<Animator>();
        // Drops what an earlier test may have left in the static text.
        ClipProbe::Told();
    }
    /// The states after each of so many frames of 0.2 seconds, and what the events called.
    std::string Run(int frames) {
        std::string all;
        for (int i = 0; i < frames; ++i) {
            engine_.Step(0.2);
            all += fmt::format("{} {}", animator_->State(), ClipProbe::Told());
        }
        return all;
    }

    Engine engine_{{.draw = false}};
    Ref<Node> node_;
    Ref<Animator> animator_;
};

TEST_F(AnimatorTest, GoesFromStateToState) {
    EXPECT_EQ(animator_->State(), "idle");
    animator_->SetTrigger("Hurt");
    EXPECT_EQ(animator_->Playing()->Name(), "idle"); // it acts in the next update
    // The clip of 0.4 seconds already advances in the frame that enters it, so its event comes in
    // the second frame; the transition on "end" follows one frame later.
    EXPECT_EQ(Run(4), "hit hit hit0 idle idle ");
    animator_->SetFlag("Walk", true);
    // At speed 2 a frame covers 0.4 seconds: 0.4, 0.8, 1.2, 1.6. The mark at 1 is passed in the
    // third frame, and the next one at 2.0 in the Run(1) below.
    EXPECT_EQ(Run(4), "walk walk walk mark walk ");
    animator_->SetTrigger("Enter"); // kept until somebody uses it
    EXPECT_EQ(Run(1), "walk mark ");
    animator_->SetFlag("Walk", false);
    // One transition a frame: walk to idle, then idle to gate by the kept trigger, then into.
    // Nothing leads out of "into", so it stays there after its clip has ended.
    EXPECT_EQ(Run(6), "idle gate into into hit0 into into ");
    animator_->SetFlag("Death", true);
    animator_->SetTrigger("Hurt"); // the flag holds it in death
    EXPECT_EQ(Run(7), "death death death death death deed death death ");
    animator_->SetFlag("Death", false);
    EXPECT_EQ(Run(1), "hit ");
}

TEST_F(AnimatorTest, EventsComeAtAnySpeed) {
    animator_->SetSpeed(1000);
    animator_->SetTrigger("Hurt");
    EXPECT_EQ(Run(2), "hit hit0 idle ");
    animator_->Play("death");
    EXPECT_EQ(Run(2), "death deed death ");
    animator_->Play("death");
    animator_->SetSpeed(0);
    // Play starts the state again from 0 even if it is the current one; otherwise no second deed
    // could come once the speed is back at 1.
    EXPECT_EQ(Run(9), "death death death death death death death death death ");
    animator_->SetSpeed(1);
    EXPECT_EQ(Run(5), "death death death death death deed ");
}

TEST_F(AnimatorTest, PlaysStatesByName) {
    animator_->Play("hit");
    EXPECT_EQ(animator_->State(), "hit");
    // The first pose is applied by Play itself, without a frame: the key at 0 sets x to 4.
    EXPECT_EQ(node_->LocalPosition().x, 4);
    const log::Capture lines;
    animator_->Play("fly");
    animator_->SetTrigger("Fly");
    // Hurt is declared as a trigger, and flags and triggers are looked up separately.
    animator_->SetFlag("Hurt", true);
    EXPECT_EQ(lines.Text(),
              "warning: animator unit has no state fly\nwarning: animator unit has no trigger Fly\n"
              "warning: animator unit has no flag Hurt\n");
    EXPECT_EQ(animator_->State(), "hit");

    std::string clips;
    for (const auto& clip : animator_->Clips()) clips += fmt::format("{}:{:g} ", clip->Name(), clip->length);
    // Sorted by name, and "hit" is listed once though two states use it. A clip written inside a
    // state bears the name of that state.
    EXPECT_EQ(clips, "death:1 hit:0.4 idle:1 walk:1 ");
}

TEST_F(AnimatorTest, StandsStillWhileItIsOff) {
    animator_->Play("hit");
    Run(1);
    node_->SetActive(false);
    EXPECT_EQ(Run(3), "hit hit hit ");
    node_->SetActive(true);
    // The 0.2 seconds from before the pause still count, so the first frame reaches 0.4 and the
    // event.
    EXPECT_EQ(Run(2), "hit hit0 idle ");
    animator_->SetEnabled(false);
    animator_->Play("death");
    EXPECT_EQ(Run(5), "death death death death death ");
    animator_->SetEnabled(true);
    EXPECT_EQ(Run(5), "death death death death death deed ");
}

TEST_F(AnimatorTest, WithoutDataAllIsHarmless) {
    const auto data = animator_->Data();
    animator_->SetData(nullptr);
    animator_->Play("hit");
    animator_->SetTrigger("Hurt");
    // Without data the state is empty, which leaves just the separating space of each frame.
    EXPECT_EQ(Run(2), "  ");
    EXPECT_TRUE(animator_->Clips().empty());
    EXPECT_FALSE(animator_->Playing());
    animator_->SetData(data);
    EXPECT_EQ(Run(1), "hit "); // what was set counts once they are there
}

TEST_F(AnimatorTest, DamagedDataAreOneLine) {
    for (
        const auto* json : {
            R"({"start": "a"})",
            R"({"start": "b", "states": {"a": {}}})",
            R"({"start": "a", "states": {"a": {"clip": {"lenght": 1}}}})",
            R"({"start": "a", "states": {"a": {}}, "transitions": [{"from": "a", "to": "b", "on": "end"}]})",
            R"({"start": "a", "states": {"a": {}}, "transitions": [{"from": "a", "to": "a", "on": "Walk"}]})",
            R"({"start": "a", "triggers": ["T"], "states": {"a": {}}, "transitions": [{"from": "a", "to": "a", "on": "!T"}]})",
            R"({"start": "a", "states)",
        }) {
        // Made anew for each text, so the count of one line holds for each damaged asset by
        // itself.
        const log::Capture lines;
        EXPECT_FALSE(Pack(json)->Load<AnimatorData>("unit")) << json;
        EXPECT_TRUE(lines.Text().starts_with("error: unit.bundle:unit is damaged: ")) << lines.Text();
        EXPECT_EQ(std::ranges::count(lines.Text(), '\n'), 1) << lines.Text();
    }
}

} // namespace
} // namespace engine
