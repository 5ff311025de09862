// Every start compares the list of the host with that of the device. For 20,000 files that has to stay below 50 ms.
// Compared with cutting both lists into lines, which is the least that anybody could do.
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "engine/base/Text.h"
#include "framework/files/IOUtil.h"
#include "startup/update/FileList.h"

namespace game {
namespace {

constexpr int kFiles = 20'000;

/// Each tenth file changes with the revision.
std::string List(int revision) {
    auto text = FileListParser::MakeHeadInfo(kFiles, FileListParser::MakeVersion(1, 0, revision), true) + "\n";
    for (int i = 0; i < kFiles; ++i) {
        const auto name = fmt::format("uiprefab/activities/page_{}.bundle", i);
        const auto md5 = IOUtil::Md5FromString(name + std::to_string(i % 10 == 0 ? revision : 0));
        text += FileListParser::MakeMD5FileInfo(md5, 100'000 + i, md5 + ".DA", name) + "\n";
    }
    return text;
}

void CutTwoFileLists(benchmark::State& state) {
    const auto local = List(1), host = List(2);
    for (auto _ : state) benchmark::DoNotOptimize(Split(local, "\n").size() + Split(host, "\n").size());
}
BENCHMARK(CutTwoFileLists)->Unit(benchmark::kMillisecond);

void CompareTwoFileLists(benchmark::State& state) {
    const FileListParser local(List(1)), host(List(2));
    std::int64_t size = 0;
    for (auto _ : state) benchmark::DoNotOptimize(host.Check(&local, nullptr, size));
}
BENCHMARK(CompareTwoFileLists)->Unit(benchmark::kMillisecond);

void ReadAndCompareTwoFileLists(benchmark::State& state) {
    const auto localText = List(1), hostText = List(2);
    std::int64_t size = 0;
    for (auto _ : state) {
        const FileListParser local(localText), host(hostText);
        benchmark::DoNotOptimize(host.Check(&local, nullptr, size));
    }
}
BENCHMARK(ReadAndCompareTwoFileLists)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
