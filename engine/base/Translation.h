#pragma once

#include <string>
#include <string_view>

namespace engine {

// Gives the text for a key. The program sets it once its texts are loaded.
inline std::string (*translator)(std::string_view key) = nullptr;

// The text in the user's language that has this key; a text that is no key is shown as it is.
inline std::string translated(std::string_view key) { return translator ? translator(key) : std::string(key); }

} // namespace engine
