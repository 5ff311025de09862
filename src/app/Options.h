#pragma once
#include <filesystem>
#include <string>

namespace app {

/// What was asked for on the command line.
struct Options {
    bool headless = false, help = false;
    int width = 1171, height = 540;
    /// Where a run without a window leaves its pictures.
    std::filesystem::path pictures = "out";
    /// Holds what a phone would keep between two runs; empty for the usual place of the user.
    std::filesystem::path device;
    /// The station at which a run without a window ends; empty for the last one.
    std::string until;

    static const char* const kHelp;
    /// Throws std::invalid_argument, with a line for the user, for what it doesn't understand.
    static Options Read(int count, const char* const* words);
};

} // namespace app
