// Ten thousand objects without anything to do, next to an empty scene: both must take the same time.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

class Idle final : public Component {};

void Frame(benchmark::State& state) {
    Engine engine({.draw = false});
    for (int i = 0; i < state.range(0); ++i) {
        const auto node = Node::Create("idle");
        node->Add<Idle>();
        node->Add<Animator>();
        node->SetActive(i % 2 == 0);
    }
    engine.Step(0.016);
    for (auto _ : state) engine.Step(0.016);
}
BENCHMARK(Frame)->Arg(0)->Arg(10000);

} // namespace
} // namespace engine
