// Fights post dozens of events in a frame. Compared with calling the same ten handlers from a plain list; that a post
// asks for no memory is held by a test.
#include <benchmark/benchmark.h>

#include "framework/base/EventManager.h"

namespace game {
namespace {

void CallTenHandlers(benchmark::State& state) {
    int sum = 0;
    const std::vector<std::function<void(int)>> handlers(10, [&](int value) { sum += value; });
    for (auto _ : state)
        for (const auto& handler : handlers) handler(1);
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(CallTenHandlers);

void PostToTenHandlers(benchmark::State& state) {
    const Engine engine({.draw = false});
    std::array<int, 10> sums{};
    for (int& sum : sums)
        EventManager::Instance().RegisterEventMsg("MgrToUI_UpdateHp", &sum,
                                                  [&](const Event& e) { sum += e.Data<int>(); });
    for (auto _ : state) EventManager::Instance().PostNotification("MgrToUI_UpdateHp", 1);
    benchmark::DoNotOptimize(sums);
}
BENCHMARK(PostToTenHandlers);

} // namespace
} // namespace game
