#pragma once

#include "tools/assets/File.h"

#include <string>
#include <vector>

namespace assets {

// Makes the game's files out of a source file. Throws a Fault if the source is damaged.
std::vector<File> makeFiles(const std::string& name, const std::string& content, const std::vector<std::string>& kit);

} // namespace assets
