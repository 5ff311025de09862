// Every way into a page, with the veteran's data in it. The first opening is to take at most 50 ms of the main thread,
// a later one 16 ms, and a frame at rest 1 ms.
// PAGES=1 prints all pages, once for each of the two ways in which they are opened.
#include <algorithm>
#include <benchmark/benchmark.h>

#include "PageTimes.h"
#include "Veteran.h"
#include "activities/Open.h"
#include "battle_ui/Open.h"
#include "card_detail/Open.h"
#include "cards/Open.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "guild/Open.h"
#include "maze/Open.h"
#include "missions/Open.h"
#include "player/Open.h"
#include "roles/Open.h"
#include "shop/Open.h"
#include "social/Open.h"

namespace game {
namespace {

using Page = std::pair<std::string, PageTimes::Page>;

std::vector<Action> WaysIn() {
    const auto card = [] { return CardManager::Instance().AllCards().front()->Uid; };
    return {[] { OpenActivities(0); },
            [] { OpenActivities(1); },
            [] { OpenLimitGift(1); },
            &OpenWeeklyCard,
            [] { OpenArena(); },
            [] { OpenArenaTeam(); },
            [=] { OpenCardInfo(card()); },
            [=] { OpenCardInfo(card(), CardInfoTapType::Strengthen); },
            [=] { OpenFetters(card()); },
            [] { OpenHandBook(); },
            [] { OpenCardList(); },
            [] { OpenCardDraw(); },
            [] { OpenCardPreview(1001); },
            [] { OpenGoldBuy(); },
            [] { OpenPhysicalBuy(); },
            [] { OpenExecutionBuy(); },
            [] { GoToDormitory(); },
            [] { OpenGuild(); },
            [] { OpenFort(); },
            [] { OpenFloatIsland(); },
            [] { OpenMaze(); },
            [] { OpenSandTable(); },
            [] { OpenDungeons(); },
            [] { OpenDailyMission(); },
            [] { OpenExpMission(); },
            [] { OpenLineDungeons(); },
            [] { OpenChallenges(); },
            [] { OpenWorldBoss(); },
            [] { OpenStories(); },
            [] { OpenProfile(); },
            [] { OpenAssistCards(); },
            [] { OpenReplaceAssistant(); },
            [] { OpenMonthSign(); },
            [] { OpenNewPlayerBook(); },
            [] { FightEntry().Open(); },
            [] { OpenRoleInfo(); },
            [] { OpenBackpack(); },
            [] { OpenShop(); },
            [] { OpenMall({}); },
            [] { OpenSkinShop(); },
            [] { OpenTasks(); },
            [] { OpenTalents(); },
            [] { OpenFriends(); },
            [] { OpenMail(); },
            [] { OpenPrivateLetters(); },
            [] { OpenLocalChat(); },
            [] { OpenRanks(); }};
}

/// Plays with a client of its own, and gives the times of the pages that were shown.
std::vector<Page> Measure(void (*play)(Veteran& veteran)) {
    Veteran veteran;
    const PageTimes times;
    play(veteran);
    return {times.Pages().begin(), times.Pages().end()};
}

/// Opens each page twice from the city, and leaves it open for a while.
void OpenAllPages(Veteran& veteran) {
    constexpr double kSecondsToLook = 1.5;
    for (const auto& open : WaysIn())
        for (int time = 0; time < 2; ++time) {
            Engine::Post(open); // so that it belongs to a frame
            veteran.player_.Frames();
            veteran.Settle();
            veteran.player_.Wait(kSecondsToLook);
            veteran.pages_.CloseAllSuperPositionUI();
            if (const auto top = veteran.pages_.GetTopUI(); top && top->Type().Name() != "Page_MainCity") top->Close();
            veteran.Settle();
        }
}

/// The restless player finds the pages to which only taps lead. Should he find a fault, the pages so far count.
void TapAround(Veteran& veteran) {
    try {
        veteran.Roam(2000);
    } catch (const MoveFailed& fault) {
        fmt::print(stderr, "{}\n", fault.what());
    }
}

/// Reports the page with the highest value.
void ReportWorst(benchmark::State& state, const std::vector<Page>& pages, const std::string& what,
                 const std::function<double(const PageTimes::Page& page)>& value) {
    const auto& [name, worst] =
        *std::ranges::max_element(pages, {}, [&](const Page& page) { return value(page.second); });
    state.counters[fmt::format("{} {}", what, name)] = value(worst);
}

void PagesOfTheVeteran(benchmark::State& state) {
    for (auto _ : state) {
        auto pages = Measure(OpenAllPages);
        std::ranges::copy(Measure(TapAround), std::back_inserter(pages));
        ReportWorst(state, pages, "first", [](const auto& page) { return page.first; });
        ReportWorst(state, pages, "again", [](const auto& page) { return page.again; });
        ReportWorst(state, pages, "rest", [](const auto& page) { return page.Rest(); });
        if (!std::getenv("PAGES")) continue;
        for (const auto& [name, page] : pages)
            fmt::print("{:30} {:8.2f} {:8.2f} {:8.2f}\n", name, page.first, page.again, page.Rest());
    }
}
BENCHMARK(PagesOfTheVeteran)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
