/*
 * Keeps named marks with the moment they were made in one shared list, and takes the newest off
 * first, so nested stretches are measured from the inside out. PopAll, Pop, PopInfo and PopPointer
 * each build on the next.
 */
#include "framework/time/TimePointer.h"

#include "engine/base/Log.h"
#include "framework/base/Singleton.h"

namespace game::TimePointer {
namespace {

std::vector<Pointer>& Pointers() { return Singleton<std::vector<Pointer>>::Instance(); }

} // namespace

double Pointer::DeltaTime() const {
    return std::chrono::duration<double, std::milli>(std::chrono::system_clock::now() - Time).count();
}

void Push(std::string point) { Pointers().emplace_back(std::move(point)); }

std::optional<Pointer> PopPointer() {
    // Taking the last element of an empty vector is undefined, so this test must come first.
    if (Pointers().empty()) return {};
    Pointer newest = std::move(Pointers().back());
    Pointers().pop_back();
    return newest;
}

std::string PopInfo() {
    const auto pointer = PopPointer();
    return pointer ? fmt::format("Pointer<{}> Pass Time : {}", pointer->Point, pointer->DeltaTime()) : "None Info";
}

void Pop(int level) {
    // With no mark left it still writes a line, "None Info".
    log::Write(level == 2 ? log::Level::Warning : level == 3 ? log::Level::Error : log::Level::Info, PopInfo());
}

void PopAll(int level) {
    while (!Pointers().empty()) Pop(level);
}

} // namespace game::TimePointer
