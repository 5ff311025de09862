// All tables are read at every start. With a set as large as a real game's (183 tables, 60,000 rows, 12 MB) that may
// cost three times as much as a scan that only finds the cells of the same bytes.
#include <benchmark/benchmark.h>
#include <sstream>

#include "engine/assets/BundleFile.h"
#include "engine/base/Random.h"
#include "engine/files/TestFolder.h"
#include "framework/assets/AssetFolders.h"
#include "framework/files/IOUtil.h"
#include "tables/CsvDataManager.h"

namespace game {
namespace {

constexpr int kRows = 60000;

struct File {
    std::string name, bytes;
};

/// Cells like those of real tables: short numbers, many a "0", keys, paths, lists, and sentences in Chinese.
std::string MakeCell(const std::type_info& type, Random& random) {
    const int number = random.Int(0, 100000);
    if (type == typeid(int) || type == typeid(std::int64_t)) return std::to_string(number >> random.Int(0, 18));
    if (type == typeid(float)) return fmt::format("{}.{}", number % 100, number % 7);
    if (type == typeid(bool)) return number % 2 ? "TRUE" : "FALSE";
    if (type == typeid(LocalText)) return fmt::format("Mission_Description_{}", number);
    if (random.Int(0, 8) == 0) return "0";
    if (type != typeid(std::string)) return fmt::format("\"1,2,{};3,{},5;3,10{},1\"", number, number / 7, number / 9);
    if (random.Int(0, 8) == 0) return "明天一早出发，还差三名护卫，报名的人请在今晚之前到公会大厅集合。";
    if (number % 3 == 0) return fmt::format("ui_icon_{}", number);
    return fmt::format("texture/big/15_hurdle_pic/ui_pic_chapter_{}.bundle", number);
}

std::vector<File> MakeFiles() {
    const Engine engine({.draw = false});
    const auto names = CsvDataManager::csvFileName();
    Random random(1);
    std::vector<File> files;
    for (const auto name : names) {
        const auto columns = TableBase::Named(name)->Columns();
        std::string bytes = "#\r\n#\r\n#\r\n";
        for (size_t row = 1; row <= kRows / names.size() + 1; ++row) {
            bytes += fmt::format("+,{}", 1000 + row);
            for (const auto& column : columns.subspan(1)) bytes += ',' + MakeCell(*column.type, random);
            bytes += "\r\n";
        }
        files.push_back({std::string(name), std::move(bytes)});
    }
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
    const Engine engine({.draw = false});
    std::map<std::string_view, BundleWriter> bundles;
    for (const auto& [name, bytes] : Files()) {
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
