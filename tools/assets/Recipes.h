#pragma once

#include "tools/assets/File.h"

#include <string>
#include <vector>

namespace assets {

// What the game is given for a source file. Throws a Fault when the source is damaged.
std::vector<File> makeFiles(const std::string& name, const std::string& content, const std::vector<std::string>& kit);

} // namespace assets
