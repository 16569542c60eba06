#pragma once

#include <memory>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

namespace client {

class MD5_CTX {
public:
    MD5_CTX();
    void MD5Update(std::string_view bytes);
    std::string MD5Final(); // returns the digest's 16 bytes and starts a new digest

private:
    void MD5Init();

    std::unique_ptr<evp_md_ctx_st, void (*)(evp_md_ctx_st*)> m_context;
};

} // namespace client
