/*
 * Feeds SDL events made by hand to HostEvents and looks at what the engine makes of them: touches,
 * pasted text, pause, quitting and the size of the screen. Finger, Mouse and Tell hand an event
 * over at once, while Frame steps the engine and then writes down what Touches holds. Fingers and
 * the mouse come out as the same kind of touch, in pixels from the lower left corner.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/Screen.h"
#include "engine/input/HostEvents.h"
#include "engine/input/Touches.h"
#include "engine/ui/InputField.h"

namespace engine {
namespace {

class HostEventsTest : public testing::Test {
protected:
    void Finger(Uint32 type, SDL_FingerID finger, float x, float y) {
        // SDL gives the place of a finger as a share of the window, from 0 to 1 and counted from
        // the top; the mouse comes in pixels.
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = finger;
        event.tfinger.x = x;
        event.tfinger.y = y;
        host_.Handle(event);
    }
    void Mouse(Uint32 type, Uint32 device, int x, int y) {
        SDL_Event event{};
        event.type = type;
        // SDL_Event is a union, so only the part that belongs to the type may be filled.
        if (type == SDL_MOUSEMOTION) {
            event.motion.which = device, event.motion.x = x, event.motion.y = y;
        } else {
            event.button.which = device, event.button.x = x, event.button.y = y;
            event.button.button = SDL_BUTTON_LEFT;
        }
        host_.Handle(event);
    }
    void Tell(Uint32 type) {
        SDL_Event event{};
        event.type = type;
        host_.Handle(event);
    }
    /// "id x,y" of each touch in the next frame.
    std::string Frame() {
        // A touch that has ended is still listed for one frame, marked here by a minus.
        engine_.Step(1 / 60.0);
        std::string seen;
        for (const auto& touch : Touches::Get().All())
            seen += fmt::format("{}{} {},{}; ", touch.Over() ? "-" : "", touch.id, touch.position.x, touch.position.y);
        return seen;
    }

    Engine engine_{{.screenWidth = 1000, .screenHeight = 500, .draw = false}};
    HostEvents& host_ = HostEvents::Get();
};

TEST_F(HostEventsTest, AMinimisedWindowIsKnownAndDoesNotPauseTheGame) {
    for (const auto change : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        SDL_Event event{};
        event.window.type = SDL_WINDOWEVENT;
        event.window.event = change;
        host_.Handle(event);
        EXPECT_EQ(host_.Minimised(), change == SDL_WINDOWEVENT_MINIMIZED);
        EXPECT_FALSE(engine_.Paused());
    }
}

TEST_F(HostEventsTest, TheClipboardIsPastedIntoTheFieldWithTheFocus) {
    // The clipboard belongs to SDL's video part, and the offscreen driver needs no display. The
    // hint has to be set before the start.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    SDL_SetClipboardText("GIFT-42\n");
    const auto field = Node::Create("field")->Add<InputField>();
    field->Focus();
    SDL_Event event{};
    event.key.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_v;
    event.key.keysym.mod = KMOD_LCTRL;
    host_.Handle(event);
    // With the video part gone the clipboard can't be read any more, so Handle must have taken the
    // text already.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    Frame();
    EXPECT_EQ(field->GetText(), "GIFT-42");
}

TEST_F(HostEventsTest, FingersAreNumberedFromZeroAndCountPixelsFromBelow) {
    // On 1000 x 500 pixels, 0.1 and 0.2 give 100 from the left and 500 - 100 = 400 from below.
    Finger(SDL_FINGERDOWN, 77, 0.1f, 0.2f);
    Finger(SDL_FINGERDOWN, -5, 0.5f, 1);
    EXPECT_EQ(Frame(), "0 100,400; 1 500,0; ");
    Finger(SDL_FINGERUP, 77, 0.1f, 0.2f);
    EXPECT_EQ(Frame(), "-0 100,400; 1 500,0; ");
    // The new finger takes the number 0, which has become free, but stands behind the older one in
    // the list.
    Finger(SDL_FINGERDOWN, 78, 0, 0);
    Finger(SDL_FINGERMOTION, -5, 0.5f, 0.5f);
    EXPECT_EQ(Frame(), "1 500,250; 0 0,500; ");
}

TEST_F(HostEventsTest, TheMouseIsAFingerWhileItsButtonIsDown) {
    Mouse(SDL_MOUSEMOTION, 0, 10, 10);
    EXPECT_EQ(Frame(), "");
    Mouse(SDL_MOUSEBUTTONDOWN, 0, 10, 20);
    EXPECT_EQ(Frame(), "0 10,480; ");
    Mouse(SDL_MOUSEMOTION, 0, 30, 20);
    EXPECT_EQ(Frame(), "0 30,480; ");
    Mouse(SDL_MOUSEBUTTONUP, 0, 30, 20);
    EXPECT_EQ(Frame(), "-0 30,480; ");
    Mouse(SDL_MOUSEBUTTONDOWN, SDL_TOUCH_MOUSEID, 1, 1); // made of a touch that was told already
    EXPECT_EQ(Frame(), "");
}

TEST_F(HostEventsTest, TheBackgroundStopsFramesAndTouches) {
    Finger(SDL_FINGERDOWN, 1, 0, 0);
    Frame();
    Tell(SDL_APP_WILLENTERBACKGROUND);
    EXPECT_TRUE(engine_.Paused());
    const auto frame = engine_.FrameCount();
    engine_.Step(1);
    EXPECT_EQ(engine_.FrameCount(), frame);
    Tell(SDL_APP_DIDENTERFOREGROUND);
    // Going to the background ended the touch, and the first frame afterwards tells it.
    EXPECT_EQ(Frame(), "-0 0,500; ");
    Tell(SDL_QUIT);
    EXPECT_TRUE(engine_.Quitting());
}

TEST_F(HostEventsTest, TheScreenTakesTheNewSize) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_SIZE_CHANGED;
    event.window.data1 = 600;
    event.window.data2 = 300;
    host_.Handle(event);
    EXPECT_EQ(Screen::Get().Size(), (Vec2{600, 300}));
}

} // namespace
} // namespace engine
