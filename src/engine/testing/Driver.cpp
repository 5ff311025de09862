/*
 * Lets a test act as a player: it finds nodes by name or text, steps the engine frame by frame,
 * and feeds touches and keys into it. Waiting goes through Happens, which steps until a condition
 * holds or patience runs out. Moves first ask Reach for a point that a finger can get at, then put
 * the finger down, let frames pass and lift it. Failures throw MoveFailed with the line of the
 * test and an outline of the screen.
 */
#include "engine/testing/Driver.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/draw/Screen.h"
#include "engine/input/Touches.h"
#include "engine/ui/ShowsText.h"

namespace engine {
namespace {

// Compares from the last name backwards. For "Page_Mail/Btn_Close" the node must be called
// Btn_Close, and then each node above is tried as "Page_Mail", so other nodes may lie between.
bool IsNamed(const Node& node, std::string_view names) {
    const size_t slash = names.rfind('/');
    if (node.Name() != names.substr(slash + 1)) return false;
    if (slash == std::string_view::npos) return true;
    for (auto above = node.Parent(); above; above = above->Parent())
        if (IsNamed(*above, names.substr(0, slash))) return true;
    return false;
}

// Rounds up to whole frames. The small subtraction keeps a rounding error from adding one: 0.3 s
// is 18 frames, even if the division gives a hair more.
int FramesIn(double seconds) { return static_cast<int>(std::ceil(seconds / Driver::kFrame - 1e-6)); }

} // namespace

// --- Things ---------------------------------------------------------------------------------------------------------

Thing Saying(std::string text, Thing::Line line) {
    Thing thing("", line);
    thing.text_ = std::move(text);
    return thing;
}

bool Thing::Means(const Node& node) const {
    if (text_.empty()) return IsNamed(node, names_);
    const auto shown = node.Get<ShowsText>();
    return shown && shown->ShownText() == text_;
}

std::vector<Ref<Node>> Thing::Find() const {
    if (node_) return node_->Active() ? std::vector{node_} : std::vector<Ref<Node>>();
    std::vector<Ref<Node>> found;
    for (const auto& root : RootNodes())
        root->Visit([&](Node& node) {
            if (node.Active() && Means(node)) found.emplace_back(node);
            // False keeps the visit from going below an inactive node, where nothing can be
            // active.
            return node.Active();
        });
    return found;
}

std::string Thing::Name() const {
    if (node_) return node_->Path();
    if (!text_.empty()) return fmt::format("\"{}\"", text_);
    return names_.empty() ? "a thing that was destroyed" : names_;
}

void Thing::Fail(std::string_view what) const {
    throw MoveFailed(fmt::format("{}:{}: {} {}. On the screen:\n{}",
                                 std::filesystem::path(line_.file_name()).filename().string(), line_.line(), Name(),
                                 what, sight::Outline()));
}

// Searches once more, this time among inactive nodes too, to tell a hidden thing from one that
// doesn't exist.
void Thing::FailAsMissing() const {
    Ref<Node> hidden = node_;
    for (const auto& root : RootNodes())
        root->Visit([&](Node& node) {
            if (!hidden && Means(node)) hidden = node;
            return !hidden;
        });
    if (!hidden) Fail("is not there");
    // Climbs to the node that is itself switched off. This ends only because Find gave nothing, so
    // that one on the way up must be off.
    auto off = hidden;
    while (off->ActiveSelf()) off = off->Parent();
    Fail(off == hidden ? "is hidden" : fmt::format("is hidden with {}", off->Path()));
}

// --- Time -----------------------------------------------------------------------------------------------------------

void Driver::Frames(int count) {
    for (int i = 0; i < count; ++i) Engine::Get().Step(kFrame);
}

void Driver::Wait(double seconds) { Frames(FramesIn(seconds)); }

bool Driver::Happens(const std::function<bool()>& condition) {
    // Checks before the first frame and again after the last. With a patience of 10 that makes up
    // to 600 frames and 601 checks.
    for (int left = FramesIn(patience); !condition(); --left) {
        if (left <= 0) return false;
        Frames();
        // Files, other threads and the server don't go by the clock of the client.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

Ref<Node> Driver::WaitFor(const Thing& thing) {
    WaitUntil(thing, [&] { return Sees(thing); });
    // Not empty, since no frame has passed since the condition held.
    return All(thing).front();
}

void Driver::WaitUntilGone(const Thing& thing) {
    if (!Happens([&] { return !Sees(thing); })) thing.Fail(fmt::format("did not go within {} s", patience));
}

// Any visible match may say the text, while Text reads only the first one. The text must be equal
// as a whole.
void Driver::WaitForText(const Thing& thing, std::string_view text) {
    const auto says = [text](const auto& node) {
        const auto texts = sight::Texts(*node);
        return !texts.empty() && texts.front() == text;
    };
    if (!Happens([&] { return std::ranges::any_of(All(thing), says); }))
        thing.Fail(fmt::format("did not say \"{}\" within {} s", text, patience));
}

void Driver::WaitUntil(const Thing& what, const std::function<bool()>& condition) {
    if (!Happens(condition)) what.Fail(fmt::format("did not come within {} s", patience));
}

// --- Moves ----------------------------------------------------------------------------------------------------------

void Driver::Tap(const Thing& thing) { Hold(thing, kFrame); }

void Driver::Hold(const Thing& thing, double seconds) {
    Down(thing);
    Wait(seconds);
    Up();
    // The finger's lifting takes effect in the next frame, so one more must pass before the test
    // goes on.
    Frames();
}

void Driver::Drag(const Thing& thing, Vec2 way, double seconds) {
    const Vec2 from = Reach(thing, sight::Aim::Anywhere);
    Down(from);
    Frames();
    // Even a drag of 0 seconds moves once. Each point is reckoned from the start, so rounding
    // doesn't add up and the last one is `from + way`: 300 pixels in 15 steps go 20 at a time.
    const int steps = std::max(1, static_cast<int>(seconds / kFrame));
    for (int i = 1; i <= steps; ++i) {
        Move(from + way * (static_cast<float>(i) / static_cast<float>(steps)));
        Frames();
    }
    Up();
    Frames();
}

// The way is fixed before the finger goes down: from (100, 50) to (400, 250) it is (300, 200).
void Driver::DragOnto(const Thing& thing, const Thing& target, double seconds) {
    const Vec2 to = Reach(target, sight::Aim::Anywhere);
    Drag(thing, to - Reach(thing, sight::Aim::Anywhere), seconds);
}

void Driver::Type(std::string_view text) {
    Keyboard::Get().Type(text);
    Frames();
}

void Driver::Press(Key key) {
    Keyboard::Get().Press(key);
    Frames();
}

// The last point of each finger is remembered, for Up to lift it there and for MoveBy to go on
// from.
void Driver::Down(Vec2 screen, int finger) { Touches::Get().Down(finger, fingers_[finger] = screen); }
void Driver::Move(Vec2 screen, int finger) { Touches::Get().Move(finger, fingers_[finger] = screen); }
void Driver::Up(int finger) { Touches::Get().Up(finger, fingers_[finger]); }

Vec2 Driver::Reach(const Thing& thing, sight::Aim aim) {
    std::optional<Vec2> point;
    std::string why;
    const auto reach = [&] {
        // Only the reason of the latest try may remain. If there is none, the thing counts as
        // missing.
        why.clear();
        for (const auto& node : thing.Find())
            if (!point) point = sight::PointOf(*node, aim, why);
        return point.has_value();
    };
    if (Happens(reach)) return *point;
    if (why.empty()) thing.FailAsMissing();
    thing.Fail(why);
}

// --- What the player sees -------------------------------------------------------------------------------------------

std::vector<Ref<Node>> Driver::All(const Thing& thing) const {
    auto all = thing.Find();
    std::erase_if(all, [](const auto& node) { return !sight::Sees(*node); });
    return all;
}

std::string Driver::Text(const Thing& thing) const {
    const auto texts = Texts(thing);
    if (texts.empty()) thing.Fail("shows no text");
    return texts.front();
}

std::vector<std::string> Driver::Texts(const Thing& thing) const {
    const auto seen = All(thing);
    if (!seen.empty()) return sight::Texts(*seen.front());
    // Something that Find gives but nobody can see gets a message of its own.
    if (thing.Find().empty()) thing.FailAsMissing();
    thing.Fail("is not on the screen");
}

Pixels Driver::Picture() const { return Screen::Get().Picture(); }

} // namespace engine
