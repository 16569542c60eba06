#pragma once

#include <string>
#include <string_view>

namespace client {

int getEncodeLength(int bytes); // length of the Base64 text, with a final zero byte
int getDecodeLength(int characters); // length of the decoded bytes, for a text without "=" at its end
std::string b64encode(std::string_view bytes);
// Accepts texts without the padding "=" at their end. Returns an empty string if the text isn't Base64.
std::string b64decode(std::string_view text);

// Masks a login's credential for its way to the server: each byte is mixed with random numbers that both sides draw
// from the same seed, and the result is Base64 without padding.
std::string encodeCredential(std::string_view credential, int seed);
std::string decodeCredential(std::string_view text, int seed);
// Mixes (XOR) count bytes from the position on with the key, which is used from keyOffset on and repeated. Calling it
// again with the same arguments restores the bytes.
void coding(std::string& bytes, std::size_t position, std::size_t count, std::string_view key, std::size_t keyOffset);

// The MD5 digest of the value's decimal digits, which are filled up with zero bytes to a length of 20.
std::string createMd5Code(int value);

} // namespace client
