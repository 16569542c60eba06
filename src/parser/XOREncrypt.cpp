/*
 * XORs a buffer in place with a repeating key, so the same pass both scrambles and restores.
 */
#include "parser/XOREncrypt.h"

#include "engine/base/Log.h"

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
    // The starting place in the key depends on the length: 10 bytes with a key of 4 start at key
    // byte 2. A buffer must therefore be restored whole, at the length it was scrambled with.
    std::size_t next = length % m_key.size();
    for (unsigned long i = 0; i < length; ++i) {
        auto key = static_cast<unsigned char>(m_key[next]);
        if (buffer[i] != key) // a zero byte would end the text
            buffer[i] ^= key;
        if (++next == m_key.size())
            next = 0;
    }
}

void XOREncrypt::decrypt(unsigned char* buffer, unsigned long length) const { encrypt(buffer, length); }
