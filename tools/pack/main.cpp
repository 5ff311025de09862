/*
 * Checks the command line, runs the packer over the content, and publishes the result only when
 * the run reports no problem. The exit code is 2 for a wrong number of arguments, 1 for problems
 * or an exception, and 0 otherwise.
 */
#include <cstdio>

#include "engine/Engine.h"
#include "pack/Packer.h"

// Usage: pack CONTENT OUT HOST [SOURCES]. Prints what is wrong with the content, and ends with 1 then.
int main(int count, char** arguments) {
    if (count != 4 && count != 5) {
        std::fputs("usage: pack CONTENT OUT HOST [SOURCES]\n", stderr);
        return 2;
    }
    try {
        // Declared before the packer, and so destroyed after it.
        engine::Engine engine({.draw = false});
        pack::Packer packer(arguments[1], arguments[2]);
        const auto problems = packer.Run(count == 5 ? arguments[4] : "");
        for (const auto& line : problems) std::fprintf(stderr, "%s\n", line.c_str());
        if (!problems.empty()) return 1;
        if (!packer.Written().empty()) std::printf("packed %zu files\n", packer.Written().size());
        pack::Publish(packer.Resources(), arguments[2], arguments[3]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "pack: %s\n", error.what());
        return 1;
    }
}
