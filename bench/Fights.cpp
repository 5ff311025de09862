// A whole automatic fight of six cards against three waves is to take about a millisecond.
#include <benchmark/benchmark.h>

#include "SampleGame.h"
#include "battle/FightDriver.h"

namespace game {
namespace {

void SixCardsAgainstThreeWaves(benchmark::State& state) {
    const SampleGame game;
    const auto init = FightDriver::InitOf(3011, {.level = 12, .cards = {1001, 1002, 1003, 1004, 1007, 1008}});
    std::uint64_t seed = 0;
    double turns = 0, wins = 0;
    for (auto _ : state) {
        const auto outcome = FightDriver::Run(init, {.seed = ++seed});
        turns += outcome.record.turn();
        wins += outcome.won;
    }
    state.counters["turns"] = {turns, benchmark::Counter::kAvgIterations};
    state.counters["wins"] = {wins, benchmark::Counter::kAvgIterations};
}
BENCHMARK(SixCardsAgainstThreeWaves)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
