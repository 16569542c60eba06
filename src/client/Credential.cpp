/*
 * Turns credentials into text and back. Encoding mixes the bytes with a key drawn from the seed,
 * then writes Base64 and cuts the padding; decoding takes the same steps in reverse order. Both
 * sides need the same seed, as the key itself isn't part of the text.
 */
#include "client/Credential.h"

#include "client/IoBuffer.h"
#include "client/ServerRandom.h"

#include <openssl/evp.h>

namespace client {

namespace {

// An exclusive or, so a second call with the same seed restores the bytes.
std::string mask(std::string bytes, int seed)
{
    ServerRandom random(seed);
    IoBuffer key;
    // The key grows by four bytes at a time: five bytes need two random numbers.
    while (key.top() < static_cast<int>(bytes.size()))
        key.writeInt(random.randomInt());
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] ^= key.getArray()[i];
    return bytes;
}

} // namespace

std::string b64encode(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // the library ends it with a zero
    int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
        static_cast<int>(bytes.size()));
    text.resize(static_cast<std::size_t>(length));
    return text;
}

std::string b64decode(std::string_view text)
{
    while (text.ends_with('='))
        text.remove_suffix(1);
    // Taken before padding, as the decoder counts padding as zero bytes: 7 characters hold 5
    // bytes, but 8 decode to 6.
    std::size_t length = text.size() * 3 / 4;
    std::string padded(text);
    padded.append((4 - text.size() % 4) % 4, '=');
    std::string bytes(padded.size() / 4 * 3, '\0');
    int decoded = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(padded.data()),
        static_cast<int>(padded.size()));
    bytes.resize(decoded < 0 ? 0 : length);
    return bytes;
}

std::string encodeCredential(std::string_view credential, int seed)
{
    std::string text = b64encode(mask(std::string(credential), seed));
    text.erase(text.find_last_not_of('=') + 1);
    return text;
}

std::string decodeCredential(std::string_view text, int seed) { return mask(b64decode(text), seed); }

} // namespace client
