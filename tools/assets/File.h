#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>

namespace assets {

// An asset that was made for the game, with its path in the assets.
struct File {
    std::string name;
    std::string content;
};

// Says in one line what is wrong with a source file.
struct Fault : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::string readFile(const std::filesystem::path& path);
void writeFile(const std::filesystem::path& path, const std::string& content);

} // namespace assets
