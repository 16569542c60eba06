#pragma once

#include <string>
#include <string_view>

namespace client {

// Base64 as in RFC 4648.
int getEncodeLength(int bytes); // with the zero that ends a C text
int getDecodeLength(int characters); // the padding may have been cut
std::string b64encode(std::string_view bytes);
// The padding may be missing. Empty where the text is no Base64.
std::string b64decode(std::string_view text);

// How a login's credential travels: mixed with the random numbers that both sides draw from the server's seed,
// in Base64 without padding.
std::string encodeCredential(std::string_view credential, int seed);
std::string decodeCredential(std::string_view text, int seed);
// Mixes so many bytes from the position on with the key, which repeats from its offset on. Once more undoes it.
void coding(std::string& bytes, std::size_t position, std::size_t count, std::string_view key, std::size_t keyOffset);

// The digest of the number's digits, filled up with zeros to 20 bytes.
std::string createMd5Code(int value);

} // namespace client
