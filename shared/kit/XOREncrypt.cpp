#include "kit/XOREncrypt.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <utility>

XOREncrypt::XOREncrypt(std::string key)
    : m_key(std::move(key))
{
}

XOREncrypt XOREncrypt::forDataFiles() { return XOREncrypt(MARIVO_DATA_KEY); }

void XOREncrypt::encrypt(unsigned char* buffer, unsigned long length) const
{
    if (m_key.empty()) {
        engine::logError("XOREncrypt::encrypt failed - encrypt key error!");
        return;
    }
    // Repeats the key, so that the compiler can process many bytes in one step.
    constexpr std::size_t repeats = 64;
    std::string stretch;
    for (std::size_t i = 0; i < repeats * m_key.size(); ++i)
        stretch += m_key[(length + i) % m_key.size()];
    for (std::size_t start = 0; start < length; start += stretch.size()) {
        std::size_t count = std::min<std::size_t>(length - start, stretch.size());
        for (std::size_t i = 0; i < count; ++i) {
            auto key = static_cast<unsigned char>(stretch[i]);
            unsigned char byte = buffer[start + i];
            // a zero byte would end the text, so a byte that is equal to the key's isn't changed
            buffer[start + i] = byte == key ? byte : byte ^ key;
        }
    }
}

void XOREncrypt::decrypt(unsigned char* buffer, unsigned long length) const { encrypt(buffer, length); }
