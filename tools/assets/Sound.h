#pragma once

#include <string>

namespace assets {

// Turns a score into the content of a WAV file. assets/README.md tells how scores are written.
std::string playScore(const std::string& score);

} // namespace assets
