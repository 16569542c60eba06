#include "client/ClientHelpers.h"

#include "client/Credential.h"

#include <gtest/gtest.h>

using namespace client;

TEST(ClientHelpers, EncodeAndDigest)
{
    EXPECT_EQ(urlEncode("a b&~\xE4-._"), "a+b%26%7E%E4-._");
    EXPECT_EQ(charHex("\x0F\xA0"), "0FA0");
    EXPECT_EQ(strlwr("AbÄ9Z"), "abÄ9z");
    EXPECT_EQ(md5(""), "D41D8CD98F00B204E9800998ECF8427E");
    for (auto [version, good] : { std::pair("1.0", true), { "2.x", false }, { "1.2b", true }, { "4.9.0_old", false } })
        EXPECT_EQ(checkFormat(version), good) << version;
}

TEST(Credential, Base64AndItsMask)
{
    for (auto [plain, text] : { std::pair("", ""), { "f", "Zg==" }, { "fo", "Zm8=" }, { "foo", "Zm9v" }, { "foob", "Zm9vYg==" } }) {
        EXPECT_EQ(b64encode(plain), text);
        EXPECT_EQ(b64decode(text), plain);
    }
    EXPECT_EQ(b64decode("Zm9vYg"), "foob");
    EXPECT_EQ(b64decode("Zm9*"), "");
    EXPECT_EQ(encodeCredential("12345", 7).size(), 7u); // no padding
    EXPECT_NE(encodeCredential("12345", 7), encodeCredential("12345", 8));
    EXPECT_EQ(decodeCredential(encodeCredential("12345", -7), -7), "12345");
}
