/*
 * Turns the words of the command line into Options, in one pass from left to right. What isn't
 * given keeps the default of the struct, and a repeated option takes its last value. The first
 * word that can't be understood ends the reading with an exception.
 */
#include "app/Options.h"

#include <charconv>
#include <fmt/format.h>
#include <span>
#include <stdexcept>
#include <string_view>

namespace app {
namespace {

/// Reads the width or height of --size.
int ReadPixels(std::string_view text) {
    constexpr int kMost = 4096;
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must fill the whole text, since from_chars stops quietly at the first character
    // that doesn't fit: "540px" fails, as do an empty text, 0 and 4097.
    if (error != std::errc() || end != text.data() + text.size() || number < 1 || number > kMost)
        throw std::invalid_argument(fmt::format("--size: \"{}\" is no number from 1 to {}", text, kMost));
    return number;
}

} // namespace

const char* const Options::kHelp = R"(Options:
  --headless      without a window: plays by itself from a first start to the end of the tutorial
  --pictures DIR  where it then leaves a picture of each station; out/ unless told
  --until STATION where it then ends, by the name of its picture, such as log-in or city
  --size WxH      pixels of the window or the pictures; 1171x540 unless told
  --device DIR    what the client keeps between its runs; files/net in there names the server
  --help          these lines
)";

Options Options::Read(int count, const char* const* words) {
    Options options;
    const std::span all(words, static_cast<size_t>(count));
    // Starts at 1, because the first word is the name of the program.
    for (size_t i = 1; i < all.size(); ++i) {
        const std::string_view option = all[i];
        // Moves the index of the loop itself, so that the value isn't read as an option
        // afterwards. A value is taken as it stands, even with dashes: after "--until --help" the
        // station is "--help".
        const auto next = [&]() -> std::string_view {
            if (++i == all.size()) throw std::invalid_argument(fmt::format("{} needs a value", option));
            return all[i];
        };
        if (option == "--headless") {
            options.headless = true;
        } else if (option == "--device") {
            options.device = next();
        } else if (option == "--pictures") {
            options.pictures = next();
        } else if (option == "--until") {
            options.until = next();
        } else if (option == "--size") {
            const std::string_view size = next();
            // Splits at the first x. Of 1171x540x2, the height would be "540x2", which ReadPixels
            // refuses.
            const auto cross = size.find('x');
            if (cross == size.npos) throw std::invalid_argument("--size wants something like 1171x540");
            options.width = ReadPixels(size.substr(0, cross));
            options.height = ReadPixels(size.substr(cross + 1));
        } else if (option == "--help") {
            options.help = true;
        } else {
            throw std::invalid_argument(fmt::format("unknown option {}", option));
        }
    }
    return options;
}

} // namespace app
