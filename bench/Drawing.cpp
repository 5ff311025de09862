// A frame with a full page that nobody touches, next to drawing the same quads and nothing else: it may take twice as
// long at most. The screen is tiny, so that the time goes into the work on quads and not into filling pixels.
#include <benchmark/benchmark.h>

#include "engine/draw/QuadProgram.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

constexpr Engine::Options kTinyScreen{.screenWidth = 64, .screenHeight = 32};

/// 250 pictures and 250 texts in a grid.
Ref<Canvas> MakePage() {
    const auto page = Node::Create("page");
    const auto canvas = page->Add<Canvas>();
    const auto grid = page->Add<GridGroup>();
    grid->SetCellSize({90, 40});
    for (int i = 0; i < 500; ++i) {
        const auto node = Node::Create("widget", page);
        node->SetSizeDelta({80, 30});
        if (i % 2 == 0)
            node->Add<Image>()->SetSprite(Sprite::White());
        else
            node->Add<Text>()->SetText(fmt::format("Hero {}", i));
    }
    return canvas;
}

void ReportWork(benchmark::State& state) {
    state.counters["batches"] = Renderer::Get().LastWork().batches;
    state.counters["quads"] = Renderer::Get().LastWork().quads;
}

void UnchangedPage(benchmark::State& state) {
    Engine engine(kTinyScreen);
    MakePage();
    engine.Step(0.016);
    for (auto _ : state) engine.Step(0.016);
    ReportWork(state);
}
BENCHMARK(UnchangedPage);

void SameQuads(benchmark::State& state) {
    Engine engine(kTinyScreen);
    const auto canvas = MakePage();
    engine.Step(0.016);
    const Quads& quads = *canvas->KeptQuads();
    const Matrix toClip = canvas->GetProjection().ToClip() * canvas->Owner().ToWorld();
    for (auto _ : state) QuadProgram::Get().Draw(quads, toClip);
    ReportWork(state);
}
BENCHMARK(SameQuads);

/// One widget moves: its page is packed anew from the meshes that it has.
void PageWithOneMove(benchmark::State& state) {
    Engine engine(kTinyScreen);
    const auto widget = MakePage()->Owner().Child(0);
    float turn = 0;
    for (auto _ : state) {
        widget->SetLocalRotation({0, 0, ++turn});
        engine.Step(0.016);
    }
    ReportWork(state);
}
BENCHMARK(PageWithOneMove);

} // namespace
} // namespace engine
