#pragma once
#include <deque>
#include <map>
#include <optional>
#include <vector>

#include "engine/Engine.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// A finger on the screen, or the mouse while its button is down, as it stands in this frame.
struct Touch {
    int id = 0;
    /// Screen pixels from the bottom left; delta is the way since the last frame.
    Vec2 position, delta;
    TouchPhase phase = TouchPhase::Began;
    bool Over() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }
};

/// The fingers, for code that looks at them each frame; most things listen to pointer events instead (Pointer.h).
///
/// Every touch shows its beginning and its end for a frame each, however short it was: what the screen reports at once
/// is spread over as many frames as it takes.
class Touches final : public System {
public:
    static Touches& Get() { return Engine::Get().Part<Touches>(); }
    Touches();

    /// All touches in the order in which the fingers came down. A touch that is over stays in the list for one last
    /// frame.
    const std::vector<Touch>& All() const { return touches_; }
    int Count() const { return static_cast<int>(touches_.size()); }
    bool SeveralFingers() const { return Count() >= 2; }

    // --- The primary pointer: the finger that came down while there was none ----------------------------------------
    /// True in the frame in which the finger came down, or went up.
    bool Pressed() const { return pressed_; }
    bool Released() const { return released_; }
    bool Held() const { return primary_ && !released_; }
    /// The place of the finger now, or where it was last.
    Vec2 Position() const { return position_; }

    // --- What the screen reports: the host in play, the driver in tests ---------------------------------------------
    void Down(int id, Vec2 position);
    void Move(int id, Vec2 position);
    void Up(int id, Vec2 position);
    /// The system took the touches away, as it does when the application leaves the screen.
    void CancelAll();

private:
    struct Report {
        TouchPhase phase;
        Vec2 position;
    };
    using Reports = std::deque<Report>;

    void BeginFrame();
    static void Advance(Touch& touch, Reports& reports);
    void FollowPrimary();

    std::vector<Touch> touches_;
    std::map<int, Reports> reported_;
    std::optional<int> primary_;
    Vec2 position_;
    bool pressed_ = false, released_ = false;
};

} // namespace engine
