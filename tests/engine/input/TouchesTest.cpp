/*
 * Checks how touch events that arrive between frames are spread over the frames, and which finger
 * drives the primary pointer. Each test feeds raw events to the shared Touches object, then calls
 * Frame(), which steps the engine once and returns what is visible as text. Every such call uses
 * up a frame, so the number and order of the calls matter.
 */
#include <gtest/gtest.h>

#include "engine/input/Touches.h"

namespace engine {
namespace {

class TouchesTest : public testing::Test {
protected:
    /// What per-frame code sees in the next frame, as "id phase x,y", and the edges of the primary pointer.
    std::string Frame() {
        engine_.Step(1 / 60.0);
        std::string seen;
        for (const auto& touch : touches_.All()) {
            // Indexed by the numeric value of the phase, so the order must match the enum.
            constexpr const char* kPhases[] = {"began", "moved", "stays", "ended", "cancelled"};
            seen += fmt::format("{} {} {},{}; ", touch.id, kPhases[static_cast<int>(touch.phase)], touch.position.x,
                                touch.position.y);
        }
        if (touches_.Pressed()) seen += "pressed ";
        if (touches_.Released()) seen += "released ";
        return seen;
    }

    Engine engine_{{.draw = false}};
    Touches& touches_ = Touches::Get();
};

TEST_F(TouchesTest, ATapShorterThanAFrameShowsAllItsPhases) {
    touches_.Down(0, {1, 2});
    touches_.Move(0, {3, 4});
    touches_.Up(0, {5, 6});
    touches_.Down(0, {7, 8});
    // The first frame shows where the finger came down. The move to 3,4 is never seen, since the
    // end at 5,6 follows it, and the second Down waits for the third frame.
    EXPECT_EQ(Frame(), "0 began 1,2; pressed ");
    EXPECT_EQ(Frame(), "0 ended 5,6; released ");
    EXPECT_EQ(Frame(), "0 began 7,8; pressed ");
    EXPECT_EQ(Frame(), "0 stays 7,8; ");
    touches_.Move(0, {7, 9});
    touches_.Move(0, {7, 10});
    EXPECT_EQ(Frame(), "0 moved 7,10; ");
    // Both moves fall into one frame and add up: from 7,8 to 7,10 is 0,2.
    EXPECT_EQ(touches_.All().front().delta, (Vec2{0, 2}));
    touches_.Up(0, {7, 10});
    EXPECT_EQ(Frame(), "0 ended 7,10; released ");
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(touches_.Position(), (Vec2{7, 10}));
}

TEST_F(TouchesTest, ThePrimaryPointerIsTheFingerThatCameAlone) {
    touches_.Down(4, {1, 1});
    EXPECT_EQ(Frame(), "4 began 1,1; pressed ");
    touches_.Down(2, {2, 2});
    EXPECT_EQ(Frame(), "4 stays 1,1; 2 began 2,2; ");
    touches_.Up(4, {1, 1});
    // Finger 2 does not inherit the primary pointer, so Held() is false below though it is still
    // down.
    EXPECT_EQ(Frame(), "4 ended 1,1; 2 stays 2,2; released ");
    touches_.Move(2, {3, 3});
    EXPECT_EQ(Frame(), "2 moved 3,3; ");
    EXPECT_FALSE(touches_.Held());
    touches_.Down(4, {5, 5});
    EXPECT_EQ(Frame(), "2 stays 3,3; 4 began 5,5; pressed ");
}

TEST_F(TouchesTest, NothingStaysDownThatTheSystemTookAway) {
    touches_.Down(0, {1, 1});
    Frame();
    touches_.Down(1, {2, 2});
    touches_.CancelAll();
    // Touch 1 came down within this frame, so it shows its beginning first and its cancellation a
    // frame later.
    EXPECT_EQ(Frame(), "0 cancelled 1,1; 1 began 2,2; released ");
    EXPECT_EQ(Frame(), "1 cancelled 2,2; ");
    EXPECT_EQ(Frame(), "");
    // The end of a touch got lost, then ends come of touches that nobody knows.
    touches_.Down(0, {1, 1});
    Frame();
    touches_.Down(0, {3, 3});
    EXPECT_EQ(Frame(), "0 cancelled 1,1; released ");
    EXPECT_EQ(Frame(), "0 began 3,3; pressed ");
    touches_.Up(7, {1, 1});
    touches_.Move(7, {1, 1});
    EXPECT_EQ(Frame(), "0 stays 3,3; ");
}

} // namespace
} // namespace engine
