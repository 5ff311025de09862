/*
 * Drives a freshly started client from the logo to the end of the tutorial by taps and waits, and
 * reports stations on the way. Play runs the legs in order, and each needs the screen on which the
 * one before it ended. Besides the waits of the driver, two loops step the engine: Until keeps to
 * real time, and HurryUntil rushes through fights. Both give up with Fail when their condition
 * doesn't come true in time.
 */
#include "app/Tour.h"

#include <chrono>
#include <ctime>
#include <map>
#include <set>
#include <thread>

#include "battle/BattleDataBorad.h"
#include "common/model/PlayerGuideManager.h"
#include "engine/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "player/city/CityPopups.h"
#include "ui/pages/UIManagerEx.h"

namespace app {

using namespace engine;
using namespace std::chrono_literals;

namespace {

/// The stations of the tutorial. Each is passed at the first step on its page.
const std::map<std::string, std::string> kStationOfPage{
    {"Page_Battle", "fight"},  {"Page_Balance", "result"},         {"Page_SandTable", "map"},
    {"Page_MainCity", "city"}, {"Page_ExtractCard", "draw"},       {"Page_CardRecruit", "new-card"},
    {"Page_Group", "team"},    {"Page_SandtableEnter", "mission"}, {"Page_CardList", "cards"},
    {"Page_CardInfo", "card"},
};

/// The component on the first active thing of that name; absent when there is none.
template <class T>
Ref<T> Of(const Thing& thing) {
    const auto nodes = thing.Find();
    return nodes.empty() ? Ref<T>() : nodes.front()->Get<T>();
}

} // namespace

void Tour::Play(const std::string& until) {
    // Stations lie in the middle of the legs, so the last one is left by an exception.
    struct Arrived {};
    Tour tour([&](const std::string& station) {
        // Reports before it throws, so the caller still gets the last station. The legs run on a
        // second Tour, whose callback wraps the one of this object.
        station_(station);
        if (station == until) throw Arrived();
    });
    try {
        tour.Update();
        // A new player each time: the server may remember those of earlier tours.
        tour.LogOn(fmt::format("guest{:x}", std::time(nullptr)));
        tour.ChooseServer();
        tour.WatchOpening();
        tour.FollowTutorial();
    } catch (const Arrived&) {
        return;
    }
    // Reached only when no station has matched. With an empty name that is the normal end of a
    // full tour.
    if (!until.empty()) throw std::invalid_argument("the tour has passed no station " + until);
}

void Tour::Update() {
    player_.Wait(0.8);
    station_("logo");

    // Where nothing has changed, the bar may be gone before it moves.
    const auto downloading = [] {
        const auto bar = Of<Slider>("UpdateProgress/Slider");
        return bar && bar->Value() > 0;
    };
    // The bar is looked for on each round of the wait, but only its first sight is reported. Where
    // no bar moves, the station is left out and the wait still ends at the notices.
    bool shown = false;
    Until("Page_Notice", [&] {
        if (downloading() && !std::exchange(shown, true)) station_("update");
        return player_.Sees("Page_Notice");
    });
    // Their banners come from the server too.
    Linger(1);
    station_("notices");
}

void Tour::LogOn(const std::string& account) {
    player_.Tap("Page_Notice/GO_Close");
    if (!account.empty()) {
        player_.Tap("Page_Login/Ipt_Account");
        player_.Type(account);
    }
    player_.Wait(0.5);
    station_("log-in");
    player_.Tap("Page_Login/GO_EnterLogin");
    UntilSeen("Page_Login/GO_curServer");
}

void Tour::ChooseServer() {
    player_.Look(); // on a narrow screen, the button lies close to the one of the log-in
    player_.Tap("Page_Login/GO_curServer");
    player_.Wait(0.5);
    station_("servers");
    player_.Tap("Page_LoginServerList/GO_Select");
    player_.Wait(0.5);
    station_("enter");
}

void Tour::EnterCity() {
    game::CityPopups::Instance().muted = true;
    player_.Look(); // the button lies where the one of the log-in was
    player_.Tap("Page_Login/GO_EnterGamebtn");
    // A bar that has begun to fill shows that loading is under way, so the station isn't reported
    // on an empty bar.
    Until("LoadingUI", [] {
        const auto bar = Of<Image>("LoadingUI/Slider");
        return bar && bar->Fill() > 0;
    });
    station_("loading");
    UntilSeen("MainScene");
    // The page exists before it has faded in, so its presence alone isn't enough.
    player_.WaitUntil("Page_MainCity", [] {
        const auto page = Of<FadeGroup>("Page_MainCity");
        return page && page->Alpha() == 1;
    });
    station_("city");
}

void Tour::WatchOpening() {
    game::CityPopups::Instance().muted = true;
    player_.Tap("Page_Login/GO_EnterGamebtn");
    UntilSeen("Page_Caption/skip");
    player_.Wait(4);
    station_("opening");
}

void Tour::FollowTutorial(const std::function<bool()>& enough) {
    const auto& guide = game::PlayerGuideManager::Instance();
    // An empty `enough` is never called; then only the end of the steps counts.
    const auto done = [&] { return guide.Steps.empty() || (enough && enough()); };
    std::set<std::string> passed;
    while (true) {
        // The wait ends for either of two reasons, so done is asked again before anything is
        // tapped.
        HurryUntil("The next step of the tutorial", [&] { return done() || PointedAt(); });
        if (done()) break;
        player_.Wait(0.3);
        const auto page = game::UIManagerEx::Instance().GetTopUI();
        const auto station = kStationOfPage.find(page ? page->Type().Name() : "");
        // A page can come back many times in the tutorial. The set lets each station be reported
        // once, and a page without an entry, or no page at all, reports none.
        if (station != kStationOfPage.end() && passed.insert(station->second).second) station_(station->second);
        // Asked anew, since the target may have changed or gone during the short wait. Then the
        // loop just goes round again.
        if (const char* pointed = PointedAt()) player_.Tap(pointed);
    }
    // When `enough` has ended the loop with steps left, there is no farewell.
    if (guide.Steps.empty()) station_("farewell");
}

const char* Tour::PointedAt() const {
    // The order decides what is tapped when several are visible: the skip buttons of the opening
    // and of a talk come before the guide.
    if (player_.Sees("Page_Caption/skip")) return "Page_Caption/skip";
    if (player_.Sees("Page_TalkRoot/Tran_Skipbar")) return "Page_TalkRoot/Tran_Skipbar";
    // While this page is up, nothing of the guide is tapped, but the skip buttons above still are.
    if (player_.Sees("Page_backMask")) return nullptr;
    // The finger only shows that a tap is wanted; the tap itself goes to clickTag. Without a
    // finger, Tran_GoOn asks for a tap on the mask.
    if (player_.Sees("Page_PlayerGuide/finger")) return "Page_PlayerGuide/clickTag";
    return player_.Sees("Page_PlayerGuide/Tran_GoOn") ? "Page_PlayerGuide/mask" : nullptr;
}

void Tour::HurryUntil(const Thing& what, const std::function<bool()>& condition) {
    constexpr double kLongestFight = 300, kFightFrame = 0.05;
    for (const double end = Engine::Get().RealTime() + kLongestFight; !condition();) {
        if (Engine::Get().RealTime() > end) what.Fail("was waited for in vain");
        const bool fighting = game::Board().IsFighting;
        if (!fighting) std::this_thread::sleep_for(1ms); // for the server
        // Fights take longer steps and no sleep: 10 seconds of steps are 200 frames of 0.05,
        // played as fast as they can be computed.
        Engine::Get().Step(fighting ? kFightFrame : Driver::kFrame);
    }
}

// Needs the city on the screen, and ends where Update ends, so LogOn can follow.
void Tour::LogOut() {
    player_.Tap("Page_MainCity/Tran_NameSeting");
    player_.Tap("Page_User/Btn_Setting");
    player_.Tap("Page_Setting/Btn_LogOut");
    UntilSeen("Page_Notice");
}

void Tour::Until(const Thing& what, const std::function<bool()>& condition) {
    // Measured on the clock of the machine and not of the engine, so the limit of 60 seconds holds
    // even when frames are slow.
    const auto end = std::chrono::steady_clock::now() + 60s;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) what.Fail("was waited for in vain");
        std::this_thread::sleep_for(std::chrono::duration<double>(Driver::kFrame));
        Engine::Get().Step(Driver::kFrame);
    }
}

void Tour::UntilSeen(const Thing& thing) const {
    Until(thing, [&] { return player_.Sees(thing); });
}

void Tour::Linger(double seconds) {
    // The end is worked out once, when the lambda is made. The time asked for must stay below the
    // 60 seconds after which Until gives up.
    Until("the time", [end = Engine::Get().RealTime() + seconds] { return Engine::Get().RealTime() >= end; });
}

} // namespace app
