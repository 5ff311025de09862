/*
 * Checks the particles by moving the engine's clock by hand and reading back what they would draw.
 * Seen paints a system into Places, which records middle, size and color of the quads in world
 * units. Since time passes only in Step and the flight has no spread, births, places and ends can
 * be worked out in advance and compared with numbers.
 */
#include "engine/Engine.h"
#include "engine/motion/ClipProbe.h"
#include "engine/particles/Particles.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

/// Keeps the places of what is drawn, in world units.
struct Places final : Painter {
    void Draw(const Mesh& mesh, const Matrix& toWorld, const std::shared_ptr<const Texture>&,
              const std::shared_ptr<const Material>&, Color) override {
        for (int quad = 0; quad < mesh.QuadCount(); ++quad) {
            // A quad is four vertices in a row, so quad 2 starts at vertex 8. Corners 0 and 2 lie
            // opposite each other, so their mean is the middle, while 0 to 1 is one edge and gives
            // the size.
            const auto corners = mesh.Vertices().subspan(static_cast<size_t>(quad) * 4, 4);
            middles.push_back(toWorld.Point((corners[0].position + corners[2].position) / 2).XY());
            sizes.push_back((toWorld.Point(corners[1].position) - toWorld.Point(corners[0].position)).Length());
            colors.push_back(corners[0].color);
        }
    }
    std::vector<Vec2> middles;
    std::vector<float> sizes;
    std::vector<Color> colors;
};

class ParticlesTest : public testing::Test {
protected:
    /// One every tenth of a second that flies straight to the right and lives for a second.
    Ref<Particles> Make(Ref<Node> parent = {}) {
        const auto made = Node::Create("sparks", parent)->Add<Particles>();
        Particles::Settings settings;
        settings.direction = settings.spread = 0;
        made->Set(settings);
        return made;
    }
    void Change(const Ref<Particles>& particles, auto&& change) {
        auto settings = particles->Get();
        change(settings);
        particles->Set(settings);
    }
    static Places Seen(const Ref<Particles>& particles) {
        Places places;
        particles->Paint(places);
        return places;
    }

    // Declared before sparks_, because Make needs a living engine.
    Engine engine_{{.draw = false}};
    Ref<Particles> sparks_ = Make();
};

TEST_F(ParticlesTest, FlyTheSameWhateverTheFramesAre) {
    engine_.Step(0.95);
    const auto once = Seen(sparks_);
    // Births at 0, 0.1 and so on to 0.9 make ten. The oldest has flown 0.95 seconds at 100 canvas
    // units a second, the youngest 0.05.
    ASSERT_EQ(once.middles.size(), 10u);
    EXPECT_NEAR(once.middles[0].x, 0.95f, 1e-5) << "the oldest; 100 canvas units are a world unit";
    EXPECT_NEAR(once.middles[9].x, 0.05f, 1e-5);
    EXPECT_NEAR(once.sizes[0], 0.2f, 1e-5);

    sparks_->Play();
    EXPECT_EQ(sparks_->Count(), 0) << "from the start";
    // Nineteen steps of 0.05 reach the same 0.95 seconds. The wider tolerance below leaves room
    // for the rounding they add up.
    for (int i = 0; i < 19; ++i) engine_.Step(0.05);
    const auto often = Seen(sparks_);
    ASSERT_EQ(often.middles.size(), 10u);
    for (size_t i = 0; i < 10; ++i) EXPECT_NEAR(often.middles[i].x, once.middles[i].x, 1e-4);

    // At ten a second this frame spans a hundred million births, but only those of the last second
    // are still alive.
    engine_.Step(1e7);
    EXPECT_NEAR(sparks_->Count(), 10, 1) << "a long frame costs no more than a short one";
    engine_.SetTimeScale(0);
    engine_.Step(1);
    EXPECT_NEAR(sparks_->Count(), 10, 1) << "they stand still with the time";
}

TEST_F(ParticlesTest, ABurstComesOnceAndEnds) {
    Change(sparks_, [](auto& s) { s.rate = 0, s.burst = 5, s.loop = false, s.delay = 0.5f; });
    sparks_->Play();
    // The burst is due at 0.5: nothing at 0.4, five at 0.6 and still at 1.4, and by 1.6 their
    // second of life is over. Without a loop that ends the playing.
    engine_.Step(0.4);
    EXPECT_EQ(sparks_->Count(), 0);
    engine_.Step(0.2);
    EXPECT_EQ(sparks_->Count(), 5);
    engine_.Step(0.8);
    EXPECT_EQ(sparks_->Count(), 5);
    engine_.Step(0.2);
    EXPECT_FALSE(sparks_->Playing());

    Change(sparks_, [](auto& s) { s.loop = true, s.most = 8, s.life = {3, 3}; });
    sparks_->Play();
    // A life of three seconds keeps the first burst alive when the second comes, so ten would fly
    // without the limit of eight.
    engine_.Step(1.6);
    EXPECT_EQ(sparks_->Count(), 8) << "two bursts, and never more than the most";
}

TEST_F(ParticlesTest, ActivatingPlaysFromTheStart) {
    engine_.Step(0.45);
    sparks_->Owner().SetActive(false);
    EXPECT_FALSE(sparks_->Playing());
    sparks_->Owner().SetActive(true);
    EXPECT_EQ(sparks_->Count(), 0);
    // Births at 0 to 0.4 make five. Ten would mean that the time before the deactivation still
    // counted.
    engine_.Step(0.45);
    EXPECT_EQ(sparks_->Count(), 5);
}

TEST_F(ParticlesTest, WhatEndsWhileItWakesHoldsUpNoOther) {
    const auto page = Node::Create("page");
    page->SetActive(false);
    const auto below = Make(page);
    // Plays and destroys the particles below while their page is still being activated. The system
    // made afterwards must get its steps all the same.
    page->Add<ClipProbe>()->whenEnabled = [&] {
        below->Play();
        Destroy(below);
    };
    page->SetActive(true);
    const auto later = Make();
    engine_.Step(0.45);
    EXPECT_EQ(later->Count(), 5);
}

TEST_F(ParticlesTest, StopAndClearReachTheNodesBelow) {
    const auto below = Make(sparks_->Owner());
    engine_.Step(0.45);
    sparks_->Stop();
    // At 0.65 the five born before the stop are all younger than a second. The step after that
    // outlasts the youngest, and then playing ends, whereas Clear ends it at once.
    engine_.Step(0.2);
    EXPECT_EQ(below->Count(), 5) << "what flies ends its life";
    engine_.Step(1);
    EXPECT_FALSE(below->Playing());

    sparks_->Play();
    engine_.Step(0.45);
    sparks_->Clear();
    EXPECT_FALSE(below->Playing() || sparks_->Playing());
    engine_.Step(0.45);
    EXPECT_EQ(below->Count(), 0);
}

TEST_F(ParticlesTest, ThoseThatStayMarkTheWay) {
    Change(sparks_, [](auto& s) { s.speed = {0, 0}, s.stays = true; });
    engine_.Step(0.15);
    sparks_->Owner().SetLocalPosition({10, 0});
    engine_.Step(0.5);
    const auto seen = Seen(sparks_);
    ASSERT_EQ(seen.middles.size(), 7u);
    // Two are born at 0 and 0.1, before the move. The next step runs from 0.15 to 0.65 while the
    // node goes from 0 to 10, and births are placed along that way: the one at 0.2 is a tenth
    // through, at 1, the one at 0.3 at 3.
    const float wanted[] = {0, 0, 1, 3, 5, 7, 9};
    for (size_t i = 0; i < 7; ++i) EXPECT_NEAR(seen.middles[i].x, wanted[i], 1e-3);
}

TEST_F(ParticlesTest, LooksChangeFromBirthToDeath) {
    Change(sparks_, [](auto& s) {
        s.rate = 0, s.burst = 1, s.loop = false, s.speed = {0, 0}, s.pull = {0, -100};
        s.sizes = {0, 1, 0}, s.colors = {kWhite, kWhite.WithAlpha(0)};
    });
    sparks_->Play();
    engine_.Step(0.75);
    const auto seen = Seen(sparks_);
    ASSERT_EQ(seen.sizes.size(), 1u);
    // At three quarters of its life the size is halfway from 1 back to 0, so half of 0.2. Alpha
    // has fallen to 0.25, and the pull gives -100 * 0.75 * 0.75 / 2 = -28.125 canvas units.
    EXPECT_NEAR(seen.sizes[0], 0.1f, 1e-5);
    EXPECT_NEAR(seen.colors[0].a, 0.25f, 1e-5);
    EXPECT_NEAR(seen.middles[0].y, -0.28125f, 1e-5);
}

TEST_F(ParticlesTest, OnPagesTheUnitsAreThoseOfThePage) {
    const auto canvas = Node::Create("page")->Add<Canvas>();
    const auto onPage = Make(canvas->Owner());
    engine_.Step(0.95);
    EXPECT_NEAR(Seen(onPage).middles.at(0).x, 0.95f, 1e-5) << "a canvas unit is a hundredth of a world unit";
}

TEST_F(ParticlesTest, ValuesFromTemplates) {
    const Json values =
        Json::parse(R"({"life": 2, "speed": [10, 20], "colors": ["#ff0000", "#00ff0000"], "burst": 3})");
    // Values are read by name through the type's field list. A single number fills both ends of a
    // range, and the last two of eight color digits are alpha.
    for (const auto& [name, value] : values.items()) sparks_->Type().Values().Find(name)->read(*sparks_, value, {});
    // Checking the copy shows that the settings also survive cloning.
    const auto copy = Clone(sparks_->Owner())->Get<Particles>();
    EXPECT_EQ(copy->Get().life, (Particles::Range{2, 2}));
    EXPECT_EQ(copy->Get().speed, (Particles::Range{10, 20}));
    EXPECT_EQ(copy->Get().colors.at(1), Color(0, 1, 0, 0));
    EXPECT_EQ(copy->Get().burst, 3);
}

} // namespace
} // namespace engine
