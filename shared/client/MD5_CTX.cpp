#include "client/MD5_CTX.h"

#include <openssl/evp.h>

namespace client {

MD5_CTX::MD5_CTX()
    : m_context(EVP_MD_CTX_new(), EVP_MD_CTX_free)
{
    MD5Init();
}

void MD5_CTX::MD5Init() { EVP_DigestInit_ex(m_context.get(), EVP_md5(), nullptr); }

void MD5_CTX::MD5Update(std::string_view bytes) { EVP_DigestUpdate(m_context.get(), bytes.data(), bytes.size()); }

std::string MD5_CTX::MD5Final()
{
    std::string digest(16, '\0');
    EVP_DigestFinal_ex(m_context.get(), reinterpret_cast<unsigned char*>(digest.data()), nullptr);
    MD5Init();
    return digest;
}

} // namespace client
