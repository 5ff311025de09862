#pragma once
#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <string>

/// Reads the text of a file of this project, named by its path from the project's folder.
inline std::string ProjectFile(const std::filesystem::path& path) {
    std::ifstream file(std::filesystem::path(PROJECT_FOLDER) / path);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Calls back for each source and header below src/, with its path from there and its text.
inline void ForEachSource(const std::function<void(const std::filesystem::path&, const std::string&)>& look) {
    const auto sources = std::filesystem::path(PROJECT_FOLDER) / "src";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(sources))
        if (entry.path().extension() == ".h" || entry.path().extension() == ".cpp")
            look(entry.path().lexically_relative(sources), ProjectFile(entry.path()));
}
