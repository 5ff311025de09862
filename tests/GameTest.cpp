#include "GameTest.h"

#include <cstdio>
#include <cstdlib>
#include <fmt/format.h>
#include <regex>
#include <sstream>

#include "InstallContent.h"
#include "engine/assets/BundleFile.h"
#include "engine/base/Dates.h"
#include "engine/draw/Renderer.h"
#include "framework/assets/AssetFolders.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/files/IOUtil.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

/// Returns a zone in which it is noon now. Such names count the hours from there to UTC.
std::string ZoneAtNoon() {
    constexpr std::int64_t kHour = 3'600'000;
    return fmt::format("NOON{:+}", DeviceTime() / kHour % 24 - 12);
}

/// Draws when pictures are asked for. `SCREEN` may name another size, such as "720x540", for tests that don't ask for
/// one of their own.
Engine::Options AbleToDrawPictures(Engine::Options options) {
    options.draw |= !GameTest::PictureFolder().empty();
    const Engine::Options ordinary;
    if (options.screenWidth != ordinary.screenWidth || options.screenHeight != ordinary.screenHeight) return options;

    const char* const size = std::getenv("SCREEN");
    int width = 0, height = 0;
    if (size && std::sscanf(size, "%dx%d", &width, &height) == 2) {
        options.screenWidth = width;
        options.screenHeight = height;
    }
    return options;
}

bool IsError(std::string_view entry) { return entry.starts_with("error: ") || entry.starts_with("exception: "); }
bool BeginsEntry(std::string_view line) {
    return IsError(line) || line.starts_with("warning: ") || line.starts_with("info: ");
}
/// Whether it is written although all is well: by the stand-in of the platform, by each web request, by a purchase that
/// names its goods by their id, by a fight or by the line-up for the arena.
bool IsRoutine(std::string_view entry) {
    constexpr std::string_view kRoutine[] = {
        "error: QXEditor.", "warning: HTTP Request", "error: Editor OnPay", "warning: ComBo倍率",
        "error: 反伤：",    "error: 设置角色",       "error: 交换卡牌",     "error: 没有找到对应的信息"};
    return std::ranges::any_of(kRoutine, [&](std::string_view beginning) { return entry.starts_with(beginning); });
}
/// Without the " [file:line]" at its end.
std::string WithoutPlace(const std::string& entry) {
    static const std::regex kPlace(R"( \[[\w/.]+:\d+\]\n$)");
    return std::regex_replace(entry, kPlace, "\n");
}

} // namespace

files::Path GameTest::PictureFolder() {
    const char* const folder = std::getenv("PICTURES");
    return folder ? folder : "";
}

GameTest::GameTest(const Engine::Options& options) : engine_(AbleToDrawPictures(options)) {
    files::SetPackaged({});    // what the build has packed
    SetTimeZone(ZoneAtNoon()); // so that no midnight brings the player a new day during a test
    MiscUtil::SeedRandom(1);   // so that a walk goes the same way each time
    if (engine_.GetOptions().draw && !options.draw) Renderer::Get().SetDrawsFrames(false);
}

std::string GameTest::TakeLog() {
    ReadLog();
    std::string entries;
    for (const auto& entry : std::exchange(untaken_, {})) entries += WithoutPlace(entry);
    return entries;
}

std::string GameTest::TakeErrors() {
    ReadLog();
    std::string errors;
    for (const auto& entry : std::exchange(untaken_, {})) {
        const auto occurs = [&](const std::string& part) { return entry.find(part) != entry.npos; };
        if (IsError(entry) && std::ranges::none_of(allowed_, occurs)) errors += entry;
    }
    return errors;
}

void GameTest::ExpectError(std::string_view part, std::source_location line) {
    ReadLog();
    if (std::erase_if(untaken_, [&](const std::string& entry) { return entry.find(part) != entry.npos; }) > 0) return;
    ADD_FAILURE_AT(line.file_name(), static_cast<int>(line.line()))
        << fmt::format("The log has no \"{}\", only:\n{}", part, fmt::join(untaken_, ""));
}

void GameTest::InstallContent() { game::InstallContent(); }

void GameTest::StoreBundle(const std::string& name, const std::vector<StoredAsset>& assets) {
    BundleWriter writer(name);
    for (const auto& asset : assets) writer.Add(asset.kind, asset.name, asset.bytes);
    std::ostringstream bytes;
    writer.Write(bytes);
    IOUtil::WriteCustomFile(SharedGlobalConstants::AssetLoadPath() / name, bytes.view());
}

void GameTest::ReadLog() {
    const auto all = log_.Text(true);
    std::istringstream lines(all.substr(std::exchange(read_, all.size())));
    for (std::string line; std::getline(lines, line);) {
        if (untaken_.empty() || BeginsEntry(line)) untaken_.emplace_back();
        untaken_.back().append(line).append("\n");
    }
    std::erase_if(untaken_, IsRoutine);
}

} // namespace game
