// A frame with a thousand running tweens and a thousand waiting routines, next to one without. The counter "frames"
// says which part of a 60 Hz frame the whole takes: it must stay below 0.1.
#include <benchmark/benchmark.h>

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
    for (auto _ : state) engine.Step(kFrame);
    state.counters["frames"] = benchmark::Counter(static_cast<double>(state.iterations()) * kFrame,
                                                  benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(Motion)->Arg(0)->Arg(1000);

/// What it costs to start a tween with a callback, and to let it end.
void StartTween(benchmark::State& state) {
    Engine engine({.draw = false});
    const auto node = Node::Create("node");
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i) MoveTo(node, {1, 1}, 0).OnComplete([node] { benchmark::DoNotOptimize(node); });
        engine.Step(0.1);
    }
    state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(StartTween);

} // namespace
} // namespace engine
