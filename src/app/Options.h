#pragma once
#include <string>

namespace app {

/// What was asked for on the command line.
struct Options {
    bool headless = false, help = false;
    int width = 1171, height = 540;
    /// Ends after so many frames; 0 goes on until the window is closed.
    int frames = 0;
    /// Where the last frame is written to; empty for nowhere.
    std::string picture;

    static const char* const kHelp;
    /// Throws std::invalid_argument, with a line for the user, for what it doesn't understand.
    static Options Read(int count, const char* const* words);
};

} // namespace app
