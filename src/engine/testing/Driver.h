#pragma once
#include <functional>
#include <map>
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Pixels.h"
#include "engine/input/Keyboard.h"
#include "engine/scene/Node.h"
#include "engine/testing/Sight.h"

namespace engine {

/// What a test speaks of: a node, or names with "/" between, each somewhere below the one before:
/// "Page_Mail/Btn_Close". Of several things with the same names the first one counts that the player can see or touch.
/// Knows the line of the test.
class Thing {
public:
    using Line = std::source_location;
    Thing(const char* names, Line line = Line::current()) : names_(names), line_(line) {}
    Thing(std::string names, Line line = Line::current()) : names_(std::move(names)), line_(line) {}
    Thing(Ref<Node> node, Line line = Line::current()) : node_(node), line_(line) {}
    template <std::derived_from<Component> T>
    Thing(const Ref<T>& component, Line line = Line::current())
        : node_(component ? Ref<Node>(component->Owner()) : Ref<Node>()), line_(line) {}

    /// Returns all nodes that the name can mean, in the order of the hierarchy. Only active nodes count.
    std::vector<Ref<Node>> Find() const;
    std::string Name() const;
    const Line& Where() const { return line_; }
    /// Ends the test with the line, the name, what is wrong, and what is on the screen instead.
    [[noreturn]] void Fail(std::string_view what) const;
    /// Ends the test in the same way for something that Find doesn't give.
    [[noreturn]] void FailAsMissing() const;

private:
    friend Thing Saying(std::string text, Line line);
    bool Means(const Node& node) const;

    std::string names_, text_;
    Ref<Node> node_;
    Line line_;
};

/// Whatever shows exactly this text: player.Tap(Saying("Claim all")).
Thing Saying(std::string text, Thing::Line line = Thing::Line::current());

/// Thrown when the player can't do or read what the test wants.
class MoveFailed : public std::runtime_error {
    using runtime_error::runtime_error;
};

/// Plays the client in a test: lets frames pass, touches what the player would touch, reads what they would read.
///
///     Driver player;
///     player.Tap("Page_City/Btn_Mail");
///     player.WaitFor("Page_Mail");
///     player.Drag("List_Mails", {0, 300});
///     player.Tap(Saying("Claim all"));
///     player.WaitForText("Txt_Gold", "500");
///     EXPECT_EQ(player.Text("Txt_Title"), "Mail");
///
/// What is not there yet, or still covered, it waits for like a player would. What fails ends the test and tells what
/// is on the screen.
class Driver {
public:
    static constexpr double kFrame = 1 / 60.0;
    /// Seconds of the client after which it gives up waiting.
    double patience = 10;

    // --- Time --------------------------------------------------------------------------------------------------------
    void Frames(int count = 1);
    void Wait(double seconds);
    /// Waits as long as a player needs to see what a tap has opened. A second tap at the same place, if it comes
    /// sooner, is taken for half of a double tap.
    void Look() { Wait(0.3); }
    /// Lets frames pass until the thing can be seen, and gives it.
    Ref<Node> WaitFor(const Thing& thing);
    void WaitUntilGone(const Thing& thing);
    void WaitForText(const Thing& thing, std::string_view text);
    /// `what` says in the message for what it waited in vain.
    void WaitUntil(const Thing& what, const std::function<bool()>& condition);

    // --- Moves. Each ends with the frame in which the client has answered it -----------------------------------------
    /// They touch the thing where nothing lies over it.
    void Tap(const Thing& thing);
    void Hold(const Thing& thing, double seconds);
    /// The way is in pixels of the screen, up and to the right.
    void Drag(const Thing& thing, Vec2 way, double seconds = 0.25);
    void DragOnto(const Thing& thing, const Thing& target, double seconds = 0.25);
    void Type(std::string_view text);
    void Press(Key key);

    // --- Single fingers, for what the moves above don't say. They take effect in the next frame ----------------------
    void Down(Vec2 screen, int finger = 0);
    void Down(const Thing& thing, int finger = 0) { Down(PointOf(thing), finger); }
    void Move(Vec2 screen, int finger = 0);
    void MoveBy(Vec2 way, int finger = 0) { Move(fingers_[finger] + way, finger); }
    void Up(int finger = 0);
    /// The point of the screen at which the player would touch a thing.
    Vec2 PointOf(const Thing& thing) { return Reach(thing, sight::Aim::Itself); }

    // --- What the player sees ----------------------------------------------------------------------------------------
    /// Whether it is drawn somewhere on the screen, be it behind other things.
    bool Sees(const Thing& thing) const { return !All(thing).empty(); }
    /// Returns all things that the name can mean and that can be seen, in the order of the hierarchy.
    std::vector<Ref<Node>> All(const Thing& thing) const;
    /// The text that the thing shows, or the first one below it.
    std::string Text(const Thing& thing) const;
    /// Returns all texts on the thing and below it, in the order of the hierarchy.
    std::vector<std::string> Texts(const Thing& thing) const;
    /// The screen as the last frame left it.
    Pixels Picture() const;

private:
    bool Happens(const std::function<bool()>& condition);
    Vec2 Reach(const Thing& thing, sight::Aim aim);

    std::map<int, Vec2> fingers_;
};

} // namespace engine
