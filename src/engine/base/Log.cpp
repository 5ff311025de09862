#include "engine/base/Log.h"

#include <array>
#include <cstdio>
#include <mutex>
#include <utility>
#include <vector>

namespace engine::log {
namespace {

constexpr size_t kLongest = 4000;
constexpr std::array<const char*, 4> kNames{"info", "warning", "error", "exception"};

struct State {
    std::mutex mutex;
    Level lowest = Level::Info;
    Sink sink;
};

State& TheState() {
    static State state;
    return state;
}

thread_local int errorsSoFar = 0;

} // namespace

void SetLowestLevel(Level level) {
    std::lock_guard lock(TheState().mutex);
    TheState().lowest = level;
}

void SetSink(Sink sink) {
    std::lock_guard lock(TheState().mutex);
    TheState().sink = std::move(sink);
}

void Write(Level level, std::string_view line) {
    line = line.substr(0, kLongest);
    errorsSoFar += level >= Level::Error;
    Sink sink;
    {
        std::lock_guard lock(TheState().mutex);
        if (level < TheState().lowest) return;
        sink = TheState().sink;
    }
    if (sink) return sink(level, line);
    std::fprintf(stderr, "%s: %.*s\n", kNames[static_cast<size_t>(level)], static_cast<int>(line.size()), line.data());
}

std::string MessageOf(std::exception_ptr error) {
    try {
        std::rethrow_exception(std::move(error));
    } catch (const std::exception& e) {
        return e.what();
    } catch (...) {
        return "unknown exception";
    }
}

void Exception(std::string_view where, std::exception_ptr error) {
    Write(Level::Exception, fmt::format("{}: {}", where, MessageOf(std::move(error))));
}

int ErrorsSoFar() { return errorsSoFar; }

struct Capture::Lines {
    mutable std::mutex mutex;
    std::vector<std::pair<Level, std::string>> all;
};

Capture::Capture() : lines_(std::make_shared<Lines>()) {
    SetSink([lines = lines_](Level level, std::string_view line) {
        std::lock_guard lock(lines->mutex);
        lines->all.emplace_back(level, line);
    });
}

Capture::~Capture() { SetSink({}); }

std::string Capture::Text() const {
    std::lock_guard lock(lines_->mutex);
    std::string text;
    for (const auto& [level, line] : lines_->all)
        text += fmt::format("{}: {}\n", kNames[static_cast<size_t>(level)], line);
    return text;
}

int Capture::Count(Level level) const {
    std::lock_guard lock(lines_->mutex);
    int count = 0;
    for (const auto& line : lines_->all) count += line.first == level;
    return count;
}

} // namespace engine::log
