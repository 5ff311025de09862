/*
 * Turns each move into a touch by player_ followed by Settle, so that the next line of a test
 * finds a client at rest. EnterGame has to come first: it sets account_, by which OnServer finds
 * the player and Roam gets back in after a log-out. What another thread or a file brings is
 * awaited by the real clock, in Until and Settle; what the client does by itself is awaited in its
 * own seconds, through player_. Toasts pile up in toasts_ from an event until a test takes them.
 */
#include "WalkTest.h"

#include <chrono>
#include <thread>

#include "PlayFight.h"
#include "RestlessPlayer.h"
#include "app/Client.h"
#include "engine/assets/Scenes.h"
#include "engine/draw/UnreadPictures.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "framework/audio/GameAudioMgr.h"
#include "net/NetworkManager.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "player/city/CityPopups.h"
#include "proto/system.pb.h"
#include "startup/boot/AppController.h"
#include "startup/boot/Apploader.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using RealClock = std::chrono::steady_clock;

constexpr auto kRealPatience = 20s;
constexpr const char *kCityPage = "Page_MainCity", *kLoginPage = "Page_Login", *kWaitMask = "Page_NetMask";

const NetClient& Socket() { return NetworkManager::Instance().Client(); }

// A value that doesn't begin with a number makes std::stoi throw, which ends the test.
int NumberFromEnvironment(const char* name, int fallback) {
    const char* const value = std::getenv(name);
    return value ? std::stoi(value) : fallback;
}

/// Whether the text has the pieces between the placeholders of the pattern, in their order.
bool FitsPattern(std::string_view text, std::string_view pattern) {
    while (true) {
        // With the pattern "Got {0} gems" and the text "Got 5 gems", the first round finds "Got "
        // and leaves " gems" to look for in "5 gems", and the second finds that and ends. An @ is
        // a whole placeholder by itself. Text before the first piece or after the last one does no
        // harm.
        const auto piece = pattern.substr(0, pattern.find_first_of("{@"));
        const size_t at = text.find(piece);
        if (at == text.npos) return false;
        text.remove_prefix(at + piece.size());
        const size_t next = pattern.find_first_of("}@", piece.size());
        if (next == pattern.npos) return true;
        pattern.remove_prefix(next + 1);
    }
}

/// The name of a list may be that of its content, of its scroll view or of a frame around that.
Ref<ScrollView> ScrollViewOf(const Node& list) {
    const auto above = list.GetInParents<ScrollView>();
    // Asked first, since a row of this content may hold a scroll view of its own, which the search
    // below would find.
    if (above && above->Content().Get() == &list) return above;
    const auto below = list.GetBelow<ScrollView>(Node::Which::Active);
    return below.empty() ? above : below.front();
}

Ref<Node> InSightIn(const ScrollView& scroll, const Thing& what) {
    for (const auto& node : what.Find()) {
        // The center has to show, not just an edge: of a row 100 high, 60 in sight are enough and
        // 40 are not.
        const auto whole = sight::ScreenRect(*node), part = sight::VisiblePart(*node);
        if (node->IsBelow(scroll.Owner()) && whole && part && part->Contains(whole->Center())) return node;
    }
    return {};
}

} // namespace

Thing SayingKey(std::string_view key, Thing::Line line) {
    return Saying(LocalizationManager::GetLocalString(key), line);
}

// Since the resources are named here, ServerTest hosts this folder beside the packaged files and
// makes no temporary one.
WalkTest::WalkTest(const Engine::Options& options)
    : Watched(server::LocalServer::Options{.resources = files::Packaged().parent_path() / "host"}, options) {
    if (!engine_.GetOptions().draw) LeavePicturesUnread();
    server_.ConnectDirectly();
    // The screen is not at rest while messages go back and forth.
    engine_.During(Phase::Late, [this, traffic = std::uint32_t()]() mutable {
        // The sum of both counters is compared with that of the last frame, which the lambda
        // keeps. Only a difference matters, so an overflow does no harm.
        const std::uint32_t now = Socket().Req() + Socket().Rec();
        if (std::exchange(traffic, now) != now) watch_.Disturb();
    });
    // listening_ is the last member and so is destroyed before toasts_, into which this handler
    // writes.
    listening_.Listen(EventManagerEx::Instance(), SharedEventMsg::RefreshHurryTemplate,
                      [this](const Event& event) { toasts_.push_back(event.Data<std::string>()); });

    // What the logo and the update would have done.
    app::ConnectClient();
    InstallContent();
    Node::Create("AppController")->Add<AppController>();
    Node::Create("Apploader")->Add<Apploader>();
}

// --- The way in ------------------------------------------------------------------------------------------------------

void WalkTest::EnterCity(const std::string& account, PlayerChange change) {
    // Set before the log-in, so that it holds by the time the city opens.
    CityPopups::Instance().muted = true;
    EnterGame(account, std::move(change));
    CloseGreetings();
    // CloseGreetings may also stop while another page covers the city, and then this wait is left
    // out.
    if (IsOpen(kCityPage)) player_.WaitFor("Page_MainCity/Tran_NameSeting");
}

void WalkTest::EnterGame(const std::string& account, PlayerChange change) {
    account_ = account;
    // The log-in page opens with a request of its own, and the mask is gone once that is answered.
    Until([this] { return pages_.GetContextByName(kLoginPage) && !IsOpen(kWaitMask); });
    if (change) change(OnServer()); // not earlier, since the server needs the tables
    // The page asks for the server list. A second request could overtake that one and make its key void.
    QXEditor::SetAccountId(account);
    QXBridge::Instance().Logon();
    // Waits for the list that belongs to the new account. The next request builds on it.
    Until([this] { return !IsOpen(kWaitMask) && !Thing("Page_Login/GO_EnterGamebtn").Find().empty(); });
    LoginDataManager::Instance().SendHttpGameServer();
    Until([] { return GameSceneManager::Instance().CurrentScene == SceneType::MAIN; });
    Settle();
}

void WalkTest::CloseGreetings() {
    // A limit, so that a page that keeps coming back can't hold the loop for ever.
    constexpr int kMostGreetings = 10;
    for (int closed = 0; closed < kMostGreetings; ++closed) {
        const auto top = pages_.GetTopUI();
        if (!top || top->Type().Name() == kCityPage) return;
        top->Close();
        Settle();
    }
}

// --- Moves -----------------------------------------------------------------------------------------------------------

void WalkTest::Tap(const Thing& thing) { Hold(thing, Driver::kFrame); }

void WalkTest::Hold(const Thing& thing, double seconds) {
    player_.Look();
    player_.Hold(thing, seconds);
    // The line of the caller goes along, so that a screen that stays blocked is reported at the
    // move that caused it.
    Settle(thing.Where());
}

void WalkTest::Drag(const Thing& thing, Vec2 way) {
    player_.Drag(thing, way);
    Settle(thing.Where());
}

void WalkTest::DragOnto(const Thing& thing, const Thing& target) {
    player_.DragOnto(thing, target);
    Settle(thing.Where());
}

void WalkTest::Type(const Thing& field, std::string_view text) {
    player_.Tap(field);
    const auto focused = Keyboard::Get().Focused();
    // The tap must have given the focus to an input field. Anything else that took it, or nothing,
    // ends the test here.
    const auto input = focused ? focused->Owner().Get<InputField>() : nullptr;
    if (!input) field.Fail("can't be written in");
    // Backspace deletes what stands before the cursor, so the cursor goes to the end first.
    Keyboard::Get().Press(Key::End);
    // Counts characters and not bytes, as each press deletes one character. The count is taken
    // once, before the first press.
    for (int left = utf8::Count(input->GetText()); left > 0; --left) Keyboard::Get().Press(Key::Backspace);
    player_.Type(text);
    Keyboard::Get().DropFocus();
    Settle(field.Where());
}

Ref<Node> WalkTest::ScrollTo(const Thing& list, const Thing& what) {
    const auto scroll = ScrollViewOf(*player_.WaitFor(list));
    if (!scroll || !scroll->Content()) list.Fail("is no list");
    // What is in sight already is returned without moving the list.
    if (const auto found = InSightIn(*scroll, what)) return found;

    const auto axis = scroll->Vertical() ? &Vec2::y : &Vec2::x;
    for (float part = 0;;) {
        // A list that still glides from an earlier move would leave the position set next.
        scroll->Stop();
        // `part` runs from 0 at the start to 1 at the end. The vertical position runs the other
        // way, so the start is {0, 1} and the end {1, 0}.
        scroll->SetPosition({part, 1 - part});
        player_.Frames(2);
        // The frames may have rebuilt the page, and the list with it.
        if (!scroll) list.Fail("has gone while it was scrolled");
        if (const auto found = InSightIn(*scroll, what)) return found;
        // Measured anew in each round, since the content may grow while it is scrolled. `way` is
        // how far it can move.
        const float window = scroll->Viewport()->Size().*axis, way = scroll->Content()->Size().*axis - window;
        if (part >= 1 || way <= 0 || window <= 0) what.Fail("is nowhere in " + list.Name());
        // Each step is half a window, so that what is cut off at the edge in one round is further
        // in at the next. With a window of 400 and a content of 1200, `way` is 800 and the step
        // 0.25, which makes five looks, the last one at exactly 1.
        part = std::min(1.f, part + window / 2 / way);
    }
}

void WalkTest::TapRow(const Thing& list, const Thing& what, std::string_view button) {
    auto target = ScrollTo(list, what);
    if (!button.empty()) {
        // The nearest one, since `what` may lie in a part of the row.
        auto around = target;
        while (around && !FindView(around, button)) around = around->Parent();
        if (!around) what.Fail(fmt::format("has no {} in its row", button));
        target = FindView(around, button);
    }
    // Made from the node that was found, and not from a name, which other rows may share.
    Tap({target, what.Where()});
}

void WalkTest::Dismiss(const std::string& page, Line line) {
    ExpectPage(page, 10, line);
    Wait(1.1); // some ignore taps while they come in
    Tap({page, line});
}

// --- Time ------------------------------------------------------------------------------------------------------------

void WalkTest::Settle(Line line) {
    // The mask may wait for a web reply, and a scene for its files: neither goes by the clock of the client.
    const auto blocked = [this] { return IsOpen(kWaitMask) || Loading(); };
    // One limit for the whole call, however often the loops below start again.
    const auto end = RealClock::now() + kRealPatience;
    // While the screen comes to rest, a new request or scene may begin, so the outer loop asks
    // once more after Rest. The inner one lets a frame pass before its first look, so that a touch
    // can take effect.
    do {
        for (player_.Frames(); blocked(); player_.Frames()) {
            if (RealClock::now() > end) Thing(Loading() ? "The loading screen" : "The wait mask", line).Fail("stays");
            // A reply needs real time, which the sleep gives. While only a scene loads, the thread
            // merely yields and goes on with the next frame.
            std::this_thread::sleep_for(IsOpen(kWaitMask) ? 4ms : 0ms);
        }
        Rest();
    } while (blocked());
}

void WalkTest::Wait(double seconds) {
    player_.Wait(seconds);
    Settle();
}

void WalkTest::PassTo(std::int64_t moment) {
    // The gap is added to the lead that is there already, so calls build on each other: with a
    // lead of 50 and 100 still to go, it becomes 150.
    server::timeAhead += moment - server::Now();
    Settle();
}

void WalkTest::ExpectPage(const std::string& page, double seconds, Line line) {
    // A page that is open already returns at once, and no frame passes.
    if (IsOpen(page)) return;
    // WaitUntil gives up after the player's patience, which is put back after this wait.
    const double usual = std::exchange(player_.patience, seconds);
    player_.WaitUntil({page, line}, [&] { return IsOpen(page); });
    player_.patience = usual;
    Settle(line);
}

void WalkTest::ExpectClosed(const std::string& page, double seconds, Line line) {
    // Asks for the context and not IsOpen, since a page that is only covered by another has not
    // closed.
    if (!pages_.GetContextByName(page)) return;
    const double usual = std::exchange(player_.patience, seconds);
    player_.WaitUntil({"The end of " + page, line}, [&] { return !pages_.GetContextByName(page); });
    player_.patience = usual;
    Settle(line);
}

bool WalkTest::Loading() const {
    const auto screen = GameSceneManager::Instance().Owner().FindBelow("UI_loading");
    // Either one counts: the loading screen may still be up when the files are there, and files
    // may load without it.
    return (screen && screen->Active()) || !Scenes::Get().AllLoaded();
}

// --- What the player sees --------------------------------------------------------------------------------------------

std::string WalkTest::Music() {
    // Looping tells music from the sounds that play once.
    for (const auto& source : GameAudioMgr::Instance().Owner().GetAll<AudioSource>())
        if (source->Loops() && source->Playing()) return source->Clip()->Name();
    return {};
}

void WalkTest::ExpectToast(std::string_view key, Line line) {
    const auto pattern = LocalizationManager::GetLocalString(key);
    // Takes all of them, even those that don't fit, so the next call sees only later ones.
    const auto toasts = TakeToasts();
    if (std::ranges::none_of(toasts, [&](const auto& toast) { return FitsPattern(toast, pattern); }))
        Saying(pattern, line).Fail(fmt::format("is not among the toasts [{}]", fmt::join(toasts, " | ")));
}

// --- The server ------------------------------------------------------------------------------------------------------

void WalkTest::Gm(const std::string& command) {
    pb::C2SNotifyGm message;
    message.set_gm(command);
    NetworkManager::Instance().Send(message);
    Settle();
}

void WalkTest::Push(const Message& message) {
    server_.Game().Push(message);
    Settle();
}

void WalkTest::CutConnection(Line line) {
    // Read before the server hangs up. Right after that the client may still believe in the old
    // connection, so Connected alone would prove nothing; the changed count shows that it has
    // noticed.
    const int changes = Socket().SocketClient().Changes();
    server_.Game().ForEach([](server::Session& session) { session.Close(); });
    Until([&] { return Socket().SocketClient().Changes() != changes; }, line);
    player_.WaitUntil({"The new connection", line}, [] { return NetworkManager::Instance().Connected(); });
    Settle(line);
    // The hang-up logs this error, which would otherwise count against the test.
    ExpectError("Socket receive", line);
}

void WalkTest::TapAndLoseAnswer(const Thing& thing) {
    player_.Look();
    // Not before the request has come, since the answer to a heart-beat would also end the connection.
    const auto sent = std::make_shared<bool>();
    server_.RefuseBy([this, sent](const Message&) {
        // Only the first request makes the server hang up. Later ones, such as those of the new
        // log-in, pass.
        if (!std::exchange(*sent, true)) {
            server_.Game().FailAfter(0, server::GameHost::Failure::HangUp);
            server_.Game().Recover(); // for the next connection
        }
        // No refusal, so the request is still carried out and only its answer gets lost.
        return 0;
    });
    player_.Tap(thing);
    Settle(thing.Where());
    // Taken off before the checks below, which may end the test.
    server_.RefuseBy({});
    if (!*sent) thing.Fail("sends no request");
    ExpectError("Socket receive", thing.Where());
}

// --- The restless player ---------------------------------------------------------------------------------------------

void WalkTest::Roam(int moves, const Action& wayIn) {
    // The page on which `wayIn` last ended. As long as it exists, even under others, the player is
    // left alone.
    std::string home;
    const auto topPage = [this] { return pages_.GetTopUI() ? pages_.GetTopUI()->Type().Name() : std::string(); };
    const auto comeBack = [&] {
        if (pages_.GetContextByName(kLoginPage)) EnterGame(account_);
        // Outside the city, such as in a fight, `wayIn` has nowhere to start from, so this waits
        // for a later move.
        if (!wayIn || pages_.GetContextByName(home) || !pages_.GetContextByName(kCityPage)) return;
        CloseGreetings();
        wayIn();
        Settle();
        home = topPage();
    };
    AllowErrors("select count is 0");  // from the button that feeds a card, while nothing is selected
    AllowErrors("------------------"); // from a guild's settings that are confirmed without a change
    // A fight never comes to rest, so the restless player touches its controls while it runs. It would rarely win one,
    // so the automatic player takes over after a while.
    auto fightOn = [moves = 0]() mutable {
        constexpr int kMovesByHand = 15;
        // Counts the moves of one fight and starts again at 0 outside. From the 16th on, the fight
        // is handed over as soon as it waits for the player.
        moves = Board().IsFighting ? moves + 1 : 0;
        if (moves > kMovesByHand && FightWaitsForPlayer()) FightByItself();
    };
    // Holds both steps by reference, so the home page and the count last from move to move.
    const auto beforeMove = [&] {
        comeBack();
        fightOn();
    };
    const auto settle = [this] {
        constexpr double kBetweenMovesInAFight = 0.4;
        // During a fight a fixed time has to do in place of rest, except while a scene loads or
        // the mask is up.
        Board().IsFighting && !Loading() && !IsOpen(kWaitMask) ? player_.Wait(kBetweenMovesInAFight) : Settle();
    };
    const auto findings = [this] {
        // The three texts are joined, and the player goes on only if all are empty. A failed
        // expectation thus stops him too, though it doesn't throw.
        const auto seen = inspect_ ? inspect_() : "";
        return seen + TakeErrors() + (HasFailure() ? "See the failure above.\n" : "");
    };

    // With SEED at 7, the first call in a test plays seed 7 and the second one seed 8.
    RestlessPlayer restless(player_, NumberFromEnvironment("SEED", 1) + roams_++,
                            {.beforeMove = beforeMove, .settle = settle, .findings = findings});
    restless.Play(NumberFromEnvironment("MOVES", moves));
    if (std::getenv("MOVES")) fmt::print("Pages that he saw: {}\n", fmt::join(restless.PagesSeen(), " "));
}

} // namespace game
