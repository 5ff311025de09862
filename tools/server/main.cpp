/*
 * Starts the game server from the command line and keeps it running until SIGINT or SIGTERM. Read
 * turns the words into Arguments, and Serve builds the server from them and polls it. Wrong
 * arguments and failures at the start arrive in main as exceptions, which end the program with
 * code 2.
 */
#include <csignal>
#include <fmt/format.h>
#include <span>

#include "engine/base/Numbers.h"
#include "engine/files/Files.h"
#include "server/LocalServer.h"

namespace {

// The defaults named here are set in Arguments and Read, and both places have to agree.
constexpr const char* kHelp = R"(A game server for this machine. It runs until it is interrupted.
  --web-port N     of the log-in service and the resource host; 7070 unless told, 0 takes a free one
  --game-port N    7071 unless told, 0 takes a free one
  --resources DIR  what the resource host serves; host/ beside this program unless told
  --content DIR    server list and notices; content/server/ unless told
  --players DIR    where the players are saved; without it they end with the server
  --net-file FILE  once it listens, writes there the file "net" that leads a client to it
  --verbose        names each message of the game socket
  --help           these lines
)";

struct Arguments {
    server::LocalServer::Options options{.webPort = 7070, .gamePort = 7071};
    std::filesystem::path netFile;
    bool help = false;
};

void Print(const std::string& line) {
    fmt::print("{}\n", line);
    // Output to a pipe or a file is buffered in blocks; flushing lets a waiting program see the
    // line at once.
    std::fflush(stdout);
}

int ReadPort(std::string_view text) {
    // The 16-bit type holds the result to 0 through 65535.
    const auto port = engine::ParseNumber<std::uint16_t>(text);
    if (!port) throw std::invalid_argument(fmt::format("\"{}\" is no port", text));
    return *port;
}

Arguments Read(std::span<char*> words) {
    Arguments arguments;
    auto& options = arguments.options;
    options.resources = engine::files::Packaged().parent_path() / "host";
    for (size_t i = 1; i < words.size(); ++i) {
        const std::string_view option = words[i];
        // Moves the loop's own index on, so the value isn't read as an option afterwards. It takes
        // whatever word comes next, even one that starts with dashes.
        const auto next = [&]() -> std::string_view {
            if (++i == words.size()) throw std::invalid_argument(fmt::format("{} needs a value", option));
            return words[i];
        };
        if (option == "--web-port") {
            options.webPort = ReadPort(next());
        } else if (option == "--game-port") {
            options.gamePort = ReadPort(next());
        } else if (option == "--resources") {
            options.resources = next();
        } else if (option == "--content") {
            options.content = next();
        } else if (option == "--players") {
            options.players = next();
        } else if (option == "--net-file") {
            arguments.netFile = next();
        } else if (option == "--verbose") {
            options.log = Print;
        } else if (option == "--help") {
            arguments.help = true;
        } else {
            throw std::invalid_argument(fmt::format("unknown option {}", option));
        }
    }
    return arguments;
}

void Serve(const Arguments& arguments) {
    // Blocked before the threads begin, so that they reach none of them.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    server::LocalServer server(arguments.options);
    // Written after the server is built, because a port given as 0 is known only then.
    if (!arguments.netFile.empty()) engine::files::Write(arguments.netFile, server.NetFile());
    Print(fmt::format("log-in and resources at {}, game on port {}", server.Web().Url(), server.Game().Port()));
    // With no time to wait, the call just asks whether a blocked signal is pending and returns a
    // negative number if not. Each round then polls for 100 milliseconds. Leaving the loop lets
    // the server's destructor run, which a signal with its default action would prevent.
    constexpr timespec kNoWait{};
    while (sigtimedwait(&ends, nullptr, &kNoWait) < 0) server.Poll(std::chrono::milliseconds(100));
}

} // namespace

int main(int count, char** words) {
    try {
        const auto arguments = Read({words, static_cast<size_t>(count)});
        arguments.help ? fmt::print("{}", kHelp) : Serve(arguments);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 2;
    }
}
