#pragma once

#include <string>
#include <string_view>

namespace client {

// Base64 as in RFC 4648.
std::string b64encode(std::string_view bytes);
// The padding may be missing. Empty where the text is no Base64.
std::string b64decode(std::string_view text);

// How a login's credential travels: mixed with the random numbers that both sides draw from the server's seed,
// in Base64 without padding.
std::string encodeCredential(std::string_view credential, int seed);
std::string decodeCredential(std::string_view text, int seed);

} // namespace client
