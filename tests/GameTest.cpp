#include "GameTest.h"

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fmt/format.h>
#include <regex>
#include <sstream>

#include "InstallContent.h"
#include "engine/assets/BundleFile.h"
#include "engine/draw/Renderer.h"
#include "framework/assets/AssetFolders.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/files/IOUtil.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

/// The tests run in a zone where it is noon, so that no midnight gives the player a new day in the middle of one.
const bool kNoon = [] {
    const auto hour = std::time(nullptr) / 3600 % 24;
    setenv("TZ", fmt::format("NOON{:+}", hour - 12).c_str(), 1);
    tzset();
    return true;
}();

/// Draws when pictures are asked for, and at another size when `SCREEN` names one, such as "720x540".
Engine::Options AbleToDrawPictures(Engine::Options options) {
    options.draw |= !GameTest::PictureFolder().empty();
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
    files::SetPackaged({});  // what the build has packed
    MiscUtil::SeedRandom(1); // so that a walk goes the same way each time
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
}

} // namespace game
