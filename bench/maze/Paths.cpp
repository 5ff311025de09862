// The search for the way across an open map, from one corner to the opposite one. On 30 by 30 boxes it is to take less
// than 1 ms.
#include <benchmark/benchmark.h>

#include "maze/model/MazeRules.h"

namespace game {

namespace {

/// The ids count from 1, row by row.
MarzeMapBoxCSVData::Graph OpenMapOf(int side) {
    MarzeMapBoxCSVData::Graph graph;
    for (int id = 1; id <= side * side; ++id) {
        Ints neighbours;
        if (id > side) neighbours.push_back(id - side);
        if (id % side != 1) neighbours.push_back(id - 1);
        if (id % side != 0) neighbours.push_back(id + 1);
        if (id <= side * (side - 1)) neighbours.push_back(id + side);
        graph.push_back({id, std::move(neighbours)});
    }
    return graph;
}

void PathAcrossAnOpenMaze(benchmark::State& state) {
    const int side = static_cast<int>(state.range(0));
    const auto graph = OpenMapOf(side);
    if (std::ssize(FindMazePath(graph, 1, side * side)) != 2 * side - 1) return state.SkipWithError("a wrong path");
    for (auto _ : state) benchmark::DoNotOptimize(FindMazePath(graph, 1, side * side));
}
BENCHMARK(PathAcrossAnOpenMaze)->Arg(30)->Arg(100)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace game
