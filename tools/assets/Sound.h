#pragma once

#include <string>

namespace assets {

// Plays a score into a WAV file's content. assets/README.md tells how a score is written.
std::string playScore(const std::string& score);

} // namespace assets
