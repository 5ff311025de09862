// Each buff that fires evaluates a formula or two. A new evaluator for each text is compared with one that is kept.
#include <benchmark/benchmark.h>

#include "battle/formula/Evaluator.h"

namespace game::Tarnex::Evalator {
namespace {

constexpr std::string_view kFormulas[] = {"2000", "18400*0.12", "0-1320*0.25", "5230<18400*0.33"};

void EvaluateFourFormulasAfresh(benchmark::State& state) {
    for (auto _ : state)
        for (const auto formula : kFormulas) benchmark::DoNotOptimize(Evaluator().evaluate(formula));
}
BENCHMARK(EvaluateFourFormulasAfresh);

void EvaluateFourFormulasWithOneEvaluator(benchmark::State& state) {
    Evaluator evaluator;
    for (auto _ : state)
        for (const auto formula : kFormulas) benchmark::DoNotOptimize(evaluator.evaluate(formula));
}
BENCHMARK(EvaluateFourFormulasWithOneEvaluator);

} // namespace
} // namespace game::Tarnex::Evalator
