// From the start to the log-in page, on a device that is up to date with 3,000 files and tables as large as a real
// game's: the processor time of the whole process, that of the local server included. LoadAllTables tells how much of
// it is the tables.
#include <benchmark/benchmark.h>
#include <sstream>
#include <thread>

#include "RealSizeTables.h"
#include "app/Client.h"
#include "engine/assets/BundleFile.h"
#include "engine/base/Log.h"
#include "engine/files/TestFolder.h"
#include "engine/testing/Driver.h"
#include "framework/assets/AssetFolders.h"
#include "framework/files/IOUtil.h"
#include "server/LocalServer.h"
#include "startup/update/StoredFiles.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using SharedGlobalConstants::AssetLoadPath;

constexpr size_t kFiles = 3000;

void StartToLoginPage() {
    app::StartClient();
    Driver player;
    player.WaitUntil("Page_Login", [] {
        std::this_thread::sleep_for(Driver::kFrame * 1s); // waiting for the server must not cost frames
        return static_cast<bool>(FindActive("Page_Login"));
    });
}

/// The tables of the sample game, each with the rows that it lacks of a real one.
std::string RealSizeConfig() {
    const BundleFile sample(std::make_unique<std::istringstream>(files::Read(files::Packaged("Assets/config.bundle"))));
    BundleWriter writer(sample.Name());
    Random random(1);
    for (const auto& entry : sample.Entries())
        writer.Add(entry.kind, entry.name, sample.Read(entry) + MakeRows(entry.name, 900'000'000, random));
    std::ostringstream bytes;
    writer.Write(bytes);
    return bytes.str();
}

/// Makes it seem that the device has been updated to a real game, which the host has too.
void Enlarge(const files::Path& host) {
    const auto sample = StoredFiles::ReadList(AssetLoadPath() / FileListUtil::FILE_LIST);
    auto text = FileListParser::MakeHeadInfo(kFiles, sample->Version(), true) + "\n";
    const auto store = [&](const std::string& name, const std::string& bytes) {
        const auto md5 = IOUtil::Md5FromString(bytes);
        IOUtil::WriteCustomFile(AssetLoadPath() / (md5 + ".DA"), bytes);
        text += FileListParser::MakeMD5FileInfo(md5, std::ssize(bytes), md5 + ".DA", name) + "\n";
    };
    for (const auto& row : sample->FileInfos()) {
        if (row.OriginFile == CONFIG_BUNDLE)
            store(row.OriginFile, RealSizeConfig());
        else
            text += FileListParser::MakeMD5FileInfo(row.MD5, row.Size, row.md5File, row.OriginFile) + "\n";
    }
    for (size_t i = sample->FileInfos().size(); i < kFiles; ++i)
        store(fmt::format("texture/big/picture_{}.bundle", i), std::to_string(i));

    const FileListParser list(text);
    StoredFiles::WriteList(list, AssetLoadPath() / FileListUtil::FILE_LIST);
    StoredFiles::WriteList(list, AssetLoadPath() / FileListUtil::FILE_LIST_BACKUP);
    StoredFiles::WriteList(list, host / sample->Version() / "Assets" / FileListUtil::FILE_LIST);
}

void StartToLogin(benchmark::State& state) {
    const TestFolder folder;
    const log::Capture quiet;
    files::SetPackaged({});
    const auto host = folder.Path() / "host";
    copy(files::Packaged().parent_path() / "host", host, std::filesystem::copy_options::recursive);
    const server::LocalServer server({.resources = host});
    files::Write(files::Persistent("net"), server.NetFile());
    {
        const Engine first({.draw = false});
        StartToLoginPage();
        Enlarge(host);
    }
    for (auto _ : state) {
        std::optional<Engine> engine(std::in_place, Engine::Options{.draw = false});
        StartToLoginPage();
        state.PauseTiming();
        state.counters["frames"] = static_cast<double>(engine->FrameCount());
        engine.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(StartToLogin)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(3);

} // namespace
} // namespace game
