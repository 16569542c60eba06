#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>

namespace assets {

// A file that the game is given, named as the game names it.
struct File {
    std::string name;
    std::string content;
};

// What is wrong with a source, in one line.
struct Fault : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::string readFile(const std::filesystem::path& path);
void writeFile(const std::filesystem::path& path, const std::string& content);

} // namespace assets
