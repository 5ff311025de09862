// A frame with a thousand running tweens and a thousand routines, next to one without. The counter says how much of a
// 60 Hz frame the whole takes: it must stay below 10 percent.
#include <benchmark/benchmark.h>
#include <chrono>

#include "engine/Engine.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

class Walker final : public Component {
public:
    Routine Walk() {
        while (true) co_await NextFrame();
    }
    Routine Wait() { co_await NextFrame(); }
    Routine Tick() {
        while (true) co_await Seconds(0.1f);
    }
};

void Motion(benchmark::State& state) {
    Engine engine({.draw = false});
    for (int i = 0; i < state.range(0); ++i) {
        const auto walker = Node::Create("walker")->Add<Walker>();
        walker->StartRoutine(i % 2 ? walker->Walk() : walker->Tick());
        const Ref<Node> node = walker->Owner();
        const auto tween = i % 2 ? MoveTo(node, {100, 100}, 1) : ScaleTo(node, 2, 1);
        tween.Ease(Ease::InOutSine).Loops(kEndless, Loop::BackAndForth);
    }
    constexpr double kFrame = 1.0 / 60;
    const auto start = std::chrono::steady_clock::now();
    for (auto _ : state) engine.Step(kFrame);
    const std::chrono::duration<double> all = std::chrono::steady_clock::now() - start;
    state.counters["percent"] = all.count() / static_cast<double>(state.iterations()) / kFrame * 100;
}
BENCHMARK(Motion)->Arg(0)->Arg(1000);

/// What it costs to start tweens with callbacks, and to let them end.
void StartTweens(benchmark::State& state) {
    Engine engine({.draw = false});
    const auto node = Node::Create("node");
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); ++i)
            MoveTo(node, {1, 1}, 0).OnComplete([node] { benchmark::DoNotOptimize(node); });
        engine.Step(0.1);
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(StartTweens)->Arg(10)->Arg(100);

/// The same for routines.
void StartRoutines(benchmark::State& state) {
    Engine engine({.draw = false});
    const auto walker = Node::Create("walker")->Add<Walker>();
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); ++i) walker->StartRoutine(walker->Wait());
        engine.Step(0.1);
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(StartRoutines)->Arg(10)->Arg(1000);

} // namespace
} // namespace engine
