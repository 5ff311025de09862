/*
 * Sends log lines to a replaceable sink or, when none is set, to standard error. Lines pass
 * through Write, which shortens and counts them, drops those of too low a level and hands on the
 * rest. Level and sink are shared by the threads behind one mutex, while the error count belongs
 * to each thread. Capture installs a sink that stores lines and puts the former one back at its
 * end.
 */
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

// Built on first use, so that logging works even while static objects of other files are being set
// up.
State& TheState() {
    static State state;
    return state;
}

thread_local int errorsSoFar = 0;

std::string Entry(Level level, std::string_view line, std::string_view place) {
    const auto* const name = kNames[static_cast<size_t>(level)];
    return place.empty() ? fmt::format("{}: {}\n", name, line) : fmt::format("{}: {} [{}]\n", name, line, place);
}

} // namespace

void SetLowestLevel(Level level) {
    std::lock_guard lock(TheState().mutex);
    TheState().lowest = level;
}

Sink SetSink(Sink sink) {
    std::lock_guard lock(TheState().mutex);
    return std::exchange(TheState().sink, std::move(sink));
}

void Write(Level level, std::string_view line, std::string_view place) {
    line = line.substr(0, kLongest);
    // Counted before the level is checked, so errors that are dropped count too.
    errorsSoFar += level >= Level::Error;
    Sink sink;
    {
        // The sink is copied here and called after the lock is released, so it may itself write or
        // set a sink without a deadlock.
        std::lock_guard lock(TheState().mutex);
        if (level < TheState().lowest) return;
        sink = TheState().sink;
    }
    if (sink) return sink(level, line, place);
    std::fputs(Entry(level, line, place).c_str(), stderr);
}

std::string PlaceOf([[maybe_unused]] const std::source_location& location) {
#ifdef NDEBUG
    return {};
#else
    // Merged sources include the real ones by a path that leads up and down again.
    const std::string_view file = location.file_name();
    // Cut after the last "../": "build/../src/A.cpp" becomes "src/A.cpp".
    const auto up = file.rfind("../");
    return fmt::format("{}:{}", up == file.npos ? file : file.substr(up + 3), location.line());
#endif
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

// Shared with the sink, since another thread may have copied that and still call it when the
// capture is gone.
struct Capture::Lines {
    mutable std::mutex mutex;
    struct Line {
        Level level;
        std::string text, place;
    };
    std::vector<Line> all;
    /// Took the lines before this capture, and takes them again after it.
    Sink around;
};

Capture::Capture() : lines_(std::make_shared<Lines>()) {
    lines_->around = SetSink([lines = lines_](Level level, std::string_view line, std::string_view place) {
        std::lock_guard lock(lines->mutex);
        lines->all.push_back({level, std::string(line), std::string(place)});
    });
}

// Captures must end in the reverse order of their start, or the sink of an ended one is set again.
Capture::~Capture() { SetSink(std::move(lines_->around)); }

std::string Capture::Text(bool places) const {
    std::lock_guard lock(lines_->mutex);
    std::string text;
    for (const auto& [level, line, place] : lines_->all) text += Entry(level, line, places ? place : "");
    return text;
}

// Counts this level alone: exceptions are not among the errors.
int Capture::Count(Level level) const {
    std::lock_guard lock(lines_->mutex);
    int count = 0;
    for (const auto& line : lines_->all) count += line.level == level;
    return count;
}

} // namespace engine::log
