// What a frame costs a machine without a graphics card, at the usual size of the window: the time of all its
// processors together. Compare the scenes with each other.
#include <benchmark/benchmark.h>

#include "Veteran.h"
#include "cards/Open.h"
#include "engine/draw/Gl.h"
#include "missions/Open.h"
#include "shop/Open.h"

namespace game {
namespace {

void DrawScene(benchmark::State& state, void (*open)()) {
    constexpr int kWarmUp = 5; // the driver compiles its programs, and takes the pictures
    Veteran veteran;
    open();
    veteran.Settle();
    Renderer::Get().SetDrawsFrames(true);
    const auto draw = [&] {
        veteran.player_.Frames();
        glFinish();
    };
    for (int frame = 0; frame < kWarmUp; ++frame) draw();
    for (auto _ : state) draw();
    state.counters["batches"] = Renderer::Get().LastWork().batches;
    state.counters["quads"] = Renderer::Get().LastWork().quads;
}

void DrawCity(benchmark::State& state) {
    DrawScene(state, [] {});
}
BENCHMARK(DrawCity)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

void DrawCardList(benchmark::State& state) { DrawScene(state, OpenCardList); }
BENCHMARK(DrawCardList)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

void DrawShop(benchmark::State& state) { DrawScene(state, OpenShop); }
BENCHMARK(DrawShop)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

void DrawMap(benchmark::State& state) { DrawScene(state, OpenSandTable); }
BENCHMARK(DrawMap)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

} // namespace
} // namespace game
