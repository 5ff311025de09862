#pragma once
#include "ServerTest.h"
#include "WatchedTest.h"

namespace game {

/// Names a widget by the key of its text: Tap(SayingKey("UI_OK")).
Thing SayingKey(std::string_view key, Thing::Line line = Thing::Line::current());

/// The whole client, headless, played by touch against a local server of its own. tests/README.md is the guide.
///
///     TEST_F(WalkTest, TheProfileLeadsToTheSettings) {
///         EnterCity();
///         Tap("Page_MainCity/Tran_NameSeting");
///         Tap("Page_User/Btn_Setting");
///         ExpectPage("Page_Setting");
///     }
///
/// Each move waits for its widget, and ends when the server has answered and the screen is at rest. One that fails ends
/// the test, and tells its line and what is on the screen. `player_` has the same moves without the rest after them.
class WalkTest : public Watched<ServerTest> {
protected:
    using Line = Thing::Line;
    using PlayerChange = std::function<void(server::Player& player)>;
    /// The account that has played for long. Any other name is a newcomer.
    static constexpr const char* kVeteran = server::kVeteran;

    explicit WalkTest(const Engine::Options& options = {.draw = false});

    // --- The way in, without logo and update -------------------------------------------------------------------------

    /// Logs in, closes the popups that greet the player, and returns when the city can be seen. `change` edits the
    /// server's player before that.
    void EnterCity(const std::string& account = kVeteran, PlayerChange change = {});
    void EnterCity(PlayerChange change) { EnterCity(kVeteran, std::move(change)); }
    /// Enters the city and leaves its popups open. Both functions also lead back in after a log-out.
    void EnterGame(const std::string& account = kVeteran, PlayerChange change = {});

    // --- Moves -------------------------------------------------------------------------------------------------------

    void Tap(const Thing& thing);
    void Hold(const Thing& thing, double seconds = 1);
    /// Moves the finger by so many pixels of the screen. They count to the right and up.
    void Drag(const Thing& thing, Vec2 way);
    void DragOnto(const Thing& thing, const Thing& target);
    /// Replaces the text of an input field, and ends the writing.
    void Type(const Thing& field, std::string_view text);
    /// Scrolls the list from its start until `what` is in sight in it, and returns that.
    Ref<Node> ScrollTo(const Thing& list, const Thing& what);
    /// Scrolls to `what`, and taps it or the button of this name in the same row.
    void TapRow(const Thing& list, const Thing& what, std::string_view button = {});
    /// Waits for a popup that closes at any tap, such as the reward window, and taps it.
    void Dismiss(const std::string& page, Line line = Line::current());

    // --- Time --------------------------------------------------------------------------------------------------------

    /// Waits until the server has answered, no scene is being loaded and the screen is at rest.
    void Settle(Line line = Line::current());
    /// Lets seconds of the client pass, which takes much less real time. The clock of the server doesn't follow.
    void Wait(double seconds);
    /// Sets the clock of the server forwards to a moment, such as a midnight or a deadline. The client follows.
    void PassTo(std::int64_t moment);
    /// Waits for so many seconds of the client at most, until the page is open and not covered by a full-screen one.
    void ExpectPage(const std::string& page, double seconds = 10, Line line = Line::current());
    void ExpectClosed(const std::string& page, double seconds = 10, Line line = Line::current());

    // --- What the player sees ----------------------------------------------------------------------------------------

    bool Sees(const Thing& thing) const { return player_.Sees(thing); }
    int Count(const Thing& thing) const { return static_cast<int>(player_.All(thing).size()); }
    /// These return the first text on the widget or below it, and all of them.
    std::string TextOf(const Thing& thing) const { return player_.Text(thing); }
    std::vector<std::string> TextsOf(const Thing& thing) const { return player_.Texts(thing); }
    /// Returns the toasts since the last call.
    std::vector<std::string> TakeToasts() { return std::exchange(toasts_, {}); }
    /// Returns the name of the music that plays.
    static std::string Music();
    /// Takes the toasts, of which one must have the text of this key. Its placeholders match anything.
    void ExpectToast(std::string_view key, Line line = Line::current());

    // --- The server --------------------------------------------------------------------------------------------------

    /// Sends a game-master command; tools/server/README.md lists them.
    void Gm(const std::string& command);
    void Push(const Message& message);
    /// Returns the server's side of the player who has entered. What its Push has queued arrives by the next Settle.
    server::Player& OnServer() { return server_.PlayerOf(account_); }
    /// Returns the requests of this type that have arrived, the oldest first.
    template <messages::WithId Request>
    std::vector<Request> Received() {
        return server_.Game().Received<Request>();
    }
    /// Answers the next such request with only this result: Refuse<pb::ReqReceiveMail>(pb::ResReceiveMail::BAG_FULL).
    template <messages::WithId Request>
    void Refuse(int result) {
        server_.RefuseNext<Request>(result);
    }
    /// Lets the server hang up, and waits until the client is back in. The test expects the errors of that.
    void CutConnection(Line line = Line::current());
    /// Taps something that sends a request, or else ends the test. The server handles that, and hangs up in place of
    /// its answer. Returns when the client is back in.
    void TapAndLoseAnswer(const Thing& thing);

    // --- The restless player -----------------------------------------------------------------------------------------

    /// Lets a RestlessPlayer make so many moves, from a fixed seed. It is kept near the page that `wayIn` opens from
    /// the city; without one it goes everywhere. MOVES and SEED in the environment take the place of both numbers. Each
    /// further call takes the next seed.
    void Roam(int moves, const Action& wayIn = {});
    /// Is asked after each move of the restless player. What it returns is a finding, unless it is empty.
    std::function<std::string()> inspect_;

private:
    bool Loading() const;
    void CloseGreetings();

    std::string account_;
    std::vector<std::string> toasts_;
    int roams_ = 0;
    Scope listening_;
};

} // namespace game
