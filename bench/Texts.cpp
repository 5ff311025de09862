// Lists measure thousands of texts before they are shown, and a page builds hundreds at once. Compared with walking
// through the characters of the same text, which is the least that anybody could do.
#include <benchmark/benchmark.h>

#include "engine/base/Text.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

const std::string kMessage =
    "The caravan leaves at dawn: <color=#e8b04b>3 guards</color> are still missing. 明天一早出发，还差三名护卫，"
    "报名的人请在今晚之前到公会大厅集合，过时不候。";

void WalkThroughText(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(utf8::Count(kMessage));
}
BENCHMARK(WalkThroughText);

void MeasureText(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Measure({.size = 24}, 600, kMessage));
}
BENCHMARK(MeasureText);

void BuildTextMesh(benchmark::State& state) {
    Engine engine({.draw = false});
    const auto node = Node::Create("text");
    node->SetSizeDelta({600, 300});
    const auto text = node->Add<Text>();
    text->SetText(kMessage);
    for (auto _ : state) {
        text->MarkDirty();
        benchmark::DoNotOptimize(text->GetMesh());
    }
}
BENCHMARK(BuildTextMesh);

} // namespace
} // namespace engine
