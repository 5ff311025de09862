#include "app/Tour.h"

#include <chrono>
#include <thread>

#include "battle/BattleDataBorad.h"
#include "engine/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "player/city/CityPopups.h"

namespace app {

using namespace engine;
using namespace std::chrono_literals;

namespace {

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
        station_(station);
        if (station == until) throw Arrived();
    });
    try {
        tour.Update();
        tour.LogOn("traveller");
        tour.ChooseServer();
        tour.EnterCity();
        tour.ChooseMission();
        tour.Fight();
    } catch (const Arrived&) {
        return;
    }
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
    player_.Tap("Page_Login/GO_curServer");
    player_.Wait(0.5);
    station_("servers");
    player_.Tap("Page_LoginServerList/GO_Select");
    player_.Wait(0.5);
    station_("enter");
}

void Tour::EnterCity() {
    game::CityPopups::Instance().muted = true;
    player_.Tap("Page_Login/GO_EnterGamebtn");
    Until("LoadingUI", [] {
        const auto bar = Of<Image>("LoadingUI/Slider");
        return bar && bar->Fill() > 0;
    });
    station_("loading");
    UntilSeen("MainScene");
    player_.WaitUntil("Page_MainCity", [] {
        const auto page = Of<FadeGroup>("Page_MainCity");
        return page && page->Alpha() == 1;
    });
    station_("city");
}

void Tour::ChooseMission() {
    player_.Tap("Page_MainCity/Tran_Adventure");
    player_.WaitFor("Page_SandTable");
    player_.WaitUntilGone("Page_backMask");
    station_("map");
    player_.Tap("Page_SandTable/10010001/Img_build");
    player_.Wait(1);
    station_("mission");
    player_.Tap("Page_SandtableEnter/Tran_Ensure");
    Linger(1);
    station_("team");
}

void Tour::Fight() {
    player_.Tap("Page_Group/GO_Fight");
    Until("the first turn", [] { return game::Board().FightStart; });
    player_.Wait(2);
    station_("fight");
    if (game::Board().CurOperation != game::eBattleOperation::Auto) player_.Tap("Page_Battle/Tran_AutoFight");
    UntilSeen("Page_Balance");
    player_.Wait(4);
    if (player_.Sees("Page_PlayerLevelUp")) {
        player_.Wait(2);
        station_("level-up");
        player_.Tap("Page_PlayerLevelUp");
        player_.Wait(1);
    }
    station_("result");
    player_.Tap("Page_Balance/GO_Continue");
    player_.Wait(5);
    station_("rewards");
}

void Tour::LogOut() {
    player_.Tap("Page_MainCity/Tran_NameSeting");
    player_.Tap("Page_User/Btn_Setting");
    player_.Tap("Page_Setting/Btn_LogOut");
    UntilSeen("Page_Notice");
}

void Tour::Until(const Thing& what, const std::function<bool()>& condition) {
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
    Until("the time", [end = Engine::Get().RealTime() + seconds] { return Engine::Get().RealTime() >= end; });
}

} // namespace app
