#pragma once
#include <chrono>
#include <optional>
#include <string>

#include "framework/Namespace.h"

/// A stack of stopwatches for developers: push a mark before a stretch of code and pop it behind. For the main thread.
namespace game::TimePointer {

struct Pointer {
    explicit Pointer(std::string point) : Point(std::move(point)) {}
    /// Milliseconds since it was made.
    double DeltaTime() const;

    std::string Point;
    std::chrono::system_clock::time_point Time = std::chrono::system_clock::now();
};

void Push(std::string point);

// Each of these takes the newest mark off the stack.
std::optional<Pointer> PopPointer();
/// Returns the mark's name and its time in words, or "None Info".
std::string PopInfo();
/// Logs those words: level 2 as a warning, 3 as an error, any other as information.
void Pop(int level = 1);
void PopAll(int level = 1);

} // namespace game::TimePointer
