#pragma once
#include <exception>
#include <fmt/format.h>
#include <functional>
#include <memory>
#include <source_location>
#include <string>
#include <string_view>

/// The one log of the client. Callable from any thread.
namespace engine::log {

enum class Level { Info, Warning, Error, Exception };

/// Lines below this level are dropped. At first everything is written.
void SetLowestLevel(Level level);

/// Takes the lines instead of the standard error stream, until an empty sink is set. For tests. `place` is the file and
/// line that wrote it, when that is known. Returns the sink before it.
using Sink = std::function<void(Level, std::string_view line, std::string_view place)>;
Sink SetSink(Sink sink);

/// Writes a line exactly as given; nothing in it is read as a format. After 4000 bytes it is cut, since a damaged file
/// can have endless names.
void Write(Level level, std::string_view line, std::string_view place = {});

/// A format that knows where it stands in the code. Only development builds tell that place.
template <class... Args>
struct FormatAt {
    template <class Text>
    consteval FormatAt(const Text& text, std::source_location place = std::source_location::current())
        : format(text), location(place) {}

    fmt::format_string<Args...> format;
    std::source_location location;
};
/// "src/ui/pages/UIBase.cpp:40"; empty in a release build.
std::string PlaceOf(const std::source_location& location);

template <class... Args>
void Info(fmt::format_string<Args...> format, Args&&... args) {
    Write(Level::Info, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Warning(FormatAt<std::type_identity_t<Args>...> line, Args&&... args) {
    Write(Level::Warning, fmt::format(line.format, std::forward<Args>(args)...), PlaceOf(line.location));
}
template <class... Args>
void Error(FormatAt<std::type_identity_t<Args>...> line, Args&&... args) {
    Write(Level::Error, fmt::format(line.format, std::forward<Args>(args)...), PlaceOf(line.location));
}

/// Returns the message of an exception.
std::string MessageOf(std::exception_ptr error);
/// Writes what was thrown, with the name of the callback that it ended.
void Exception(std::string_view where, std::exception_ptr error);

/// How many errors and exceptions this thread has written so far. Tells whether a piece of work complained.
int ErrorsSoFar();

/// Keeps the lines written during its life, in place of printing them. For tests.
class Capture {
public:
    Capture();
    ~Capture();
    Capture(const Capture&) = delete;
    Capture& operator=(const Capture&) = delete;

    /// Returns all lines so far, each as "error: text", one below the other. With `places`, each line ends with "
    /// [file:line]" where that is known.
    std::string Text(bool places = false) const;
    int Count(Level level) const;

private:
    struct Lines;
    std::shared_ptr<Lines> lines_;
};

} // namespace engine::log

namespace engine {

/// Runs a callback so that an exception ends the callback and nothing else. Tells whether it came to its end.
template <class Callback>
bool Fenced(std::string_view where, Callback&& callback) {
    try {
        std::forward<Callback>(callback)();
        return true;
    } catch (...) {
        log::Exception(where, std::current_exception());
        return false;
    }
}

} // namespace engine
