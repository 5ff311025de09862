// All tables are read at every start. With a set as large as a real game's (183 tables, 60,000 rows, 12 MB) that may
// cost three times as much as a scan that only finds the cells of the same bytes.
#include <benchmark/benchmark.h>
#include <sstream>

#include "RealSizeTables.h"
#include "engine/assets/BundleFile.h"
#include "engine/files/TestFolder.h"
#include "framework/assets/AssetFolders.h"
#include "framework/files/IOUtil.h"
#include "tables/CsvDataManager.h"

namespace game {
namespace {

struct File {
    std::string name, bytes;
};

std::vector<File> MakeFiles() {
    const Engine engine({.draw = false});
    Random random(1);
    std::vector<File> files;
    for (const auto name : CsvDataManager::csvFileName())
        files.push_back({std::string(name), "#\r\n#\r\n#\r\n" + MakeRows(name, 1000, random)});
    return files;
}

const std::vector<File>& Files() {
    static const auto files = MakeFiles();
    return files;
}

void CountBytes(benchmark::State& state) {
    for (const auto& file : Files()) state.counters["MB"] += static_cast<double>(file.bytes.size()) / 1e6;
}

void FindCellsOfAllTables(benchmark::State& state) {
    CountBytes(state);
    std::vector<std::string_view> cells;
    for (auto _ : state) {
        for (const auto& [name, bytes] : Files()) {
            bool quoted = false;
            for (size_t at = 0, start = 0; at < bytes.size(); ++at) {
                const char byte = bytes[at];
                if (byte == '"') quoted = !quoted;
                if (byte != '\n' && (byte != ',' || quoted)) continue;
                cells.emplace_back(&bytes[start], at - start);
                start = at + 1;
                if (byte != '\n') continue;
                benchmark::DoNotOptimize(cells.data());
                cells.clear();
            }
        }
    }
}
BENCHMARK(FindCellsOfAllTables)->Unit(benchmark::kMillisecond);

/// From bytes in memory.
void ReadAllTables(benchmark::State& state) {
    CountBytes(state);
    for (auto _ : state) {
        std::optional<Engine> engine(std::in_place, Engine::Options{.draw = false});
        for (const auto& [name, bytes] : Files()) TableBase::Named(name)->loadData(name, bytes);
        state.PauseTiming();
        engine.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(ReadAllTables)->Unit(benchmark::kMillisecond);

/// Stores the bundles of the tables as an update does.
void StoreFiles() {
    const auto& tables = Files(); // they are made with an engine of their own
    const Engine engine({.draw = false});
    std::map<std::string_view, BundleWriter> bundles;
    for (const auto& [name, bytes] : tables) {
        const auto bundle = TableBase::Named(name)->BundleName();
        bundles.try_emplace(bundle, std::string(bundle)).first->second.Add(AssetKind::Text, name, bytes);
    }
    for (const auto& [name, bundle] : bundles) {
        std::ostringstream out;
        bundle.Write(out);
        IOUtil::WriteCustomFile(files::Inside(SharedGlobalConstants::AssetLoadPath(), name), out.str());
    }
}

/// The whole way, from the stored bundles.
void LoadAllTables(benchmark::State& state) {
    const TestFolder folder;
    StoreFiles();
    CountBytes(state);
    for (auto _ : state) {
        std::optional<Engine> engine(std::in_place, Engine::Options{.draw = false});
        CsvDataManager::Instance().LoadAll();
        state.PauseTiming();
        engine.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace game
