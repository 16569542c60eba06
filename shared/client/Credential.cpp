#include "client/Credential.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ServerRandom.h"

#include <openssl/evp.h>

#include <algorithm>

namespace client {

namespace {

constexpr const char* base64Characters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string mask(std::string bytes, int seed)
{
    ServerRandom random(seed);
    IoBuffer key;
    while (key.top() < static_cast<int>(bytes.size()))
        key.writeInt(random.randomInt());
    coding(bytes, 0, bytes.size(), key.unread(), 0);
    return bytes;
}

} // namespace

int getEncodeLength(int bytes) { return (bytes + 2) / 3 * 4 + 1; }
int getDecodeLength(int characters) { return characters / 4 * 3 + std::max(characters % 4 - 1, 0); }

std::string b64encode(std::string_view bytes)
{
    // one byte longer, as EVP_EncodeBlock appends a zero
    std::string text(static_cast<std::size_t>(getEncodeLength(static_cast<int>(bytes.size()))), '\0');
    int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
        static_cast<int>(bytes.size()));
    text.resize(static_cast<std::size_t>(length));
    return text;
}

std::string b64decode(std::string_view text)
{
    for (int i = 0; i < 2 && text.ends_with('='); ++i)
        text.remove_suffix(1);
    // checked here, since EVP_DecodeBlock accepts some malformed texts
    if (text.size() % 4 == 1 || text.find_first_not_of(base64Characters) != text.npos)
        return {};
    std::string padded(text);
    padded.append((4 - text.size() % 4) % 4, '=');
    std::string bytes(padded.size() / 4 * 3, '\0');
    EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(padded.data()),
        static_cast<int>(padded.size()));
    bytes.resize(static_cast<std::size_t>(getDecodeLength(static_cast<int>(text.size()))));
    return bytes;
}

void coding(std::string& bytes, std::size_t position, std::size_t count, std::string_view key, std::size_t keyOffset)
{
    if (key.empty() || position >= bytes.size())
        return;
    count = std::min(count, bytes.size() - position);
    for (std::size_t i = 0; i < count; ++i)
        bytes[position + i] ^= key[(keyOffset + i) % key.size()];
}

std::string createMd5Code(int value)
{
    std::string digits = std::to_string(value);
    digits.resize(20);
    return md5(digits);
}

std::string encodeCredential(std::string_view credential, int seed)
{
    std::string text = b64encode(mask(std::string(credential), seed));
    text.erase(text.find_last_not_of('=') + 1);
    return text;
}

std::string decodeCredential(std::string_view text, int seed) { return mask(b64decode(text), seed); }

} // namespace client
