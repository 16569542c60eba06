/*
 * Checks the client's small helpers against fixed examples: text encodings and digests, times that
 * stay within an int, the making of folders, and Base64 with the mask for credentials. The tests
 * share no state, and the one for folders works below a temporary folder.
 */
#include "client/ClientHelpers.h"

#include "client/Credential.h"
#include "client/MD5_CTX.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <limits>

using namespace client;

TEST(ClientHelpers, EncodeAndDigest)
{
    EXPECT_EQ(urlEncode("a b&~\xE4-._"), "a+b%26%7E%E4-._");
    EXPECT_EQ(charHex("\x0F\xA0"), "0FA0");
    // Only A to Z change; the bytes of Ä stay as they are.
    EXPECT_EQ(strlwr("AbÄ9Z"), "abÄ9z");
    EXPECT_EQ(md5(""), "D41D8CD98F00B204E9800998ECF8427E");
    for (auto [version, good] : { std::pair("1.0", true), { "2.x", false }, { "1.2b", true }, { "4.9.0_old", false } })
        EXPECT_EQ(checkFormat(version), good) << version;
}

TEST(ClientHelpers, TimesStopAtTheLastOne)
{
    constexpr int last = std::numeric_limits<int>::max();
    constexpr std::int64_t forever = std::numeric_limits<std::int64_t>::max();
    // Results stay between 0 and last: 1000 + last would overflow an int and gives last, while
    // 1000 - last - 1 is negative and gives 0.
    for (auto [seconds, from, time] : { std::tuple<std::int64_t, int, int>(30, 1000, 1030), { -30, 1000, 970 }, { last, 1000, last },
             { forever, last, last }, { -last - 1LL, 1000, 0 }, { -forever, 0, 0 }, { 5, -last, 0 } })
        EXPECT_EQ(timeIn(seconds, from), time) << seconds;
}

TEST(ClientHelpers, DigestsPieces)
{
    MD5_CTX digest;
    // The second round expects the same digest, so MD5Final must leave the object ready for a new
    // text.
    for (int i = 0; i < 2; ++i) {
        digest.MD5Update("ab");
        digest.MD5Update("c");
        EXPECT_EQ(charHex(digest.MD5Final()), "900150983CD24FB0D6963F7D28E17F72");
    }
    // The digest covers 20 bytes: the number's digits, filled up with zeros.
    EXPECT_EQ(createMd5Code(7), md5(std::string("7").append(19, '\0')));
}

TEST(ClientHelpers, MakesFolders)
{
    TemporaryFolder folder;
    // Fails because the parent "a" is missing; createDir makes the whole chain.
    EXPECT_FALSE(mk_dir(folder.path + "a/b"));
    EXPECT_TRUE(createDir(folder.path + "a/b/c/"));
    // A folder that already exists counts as success, but a file of that name doesn't.
    EXPECT_TRUE(mk_dir(folder.path + "a/b/c"));
    engine::Files::write(folder.path + "file", "");
    EXPECT_FALSE(mk_dir(folder.path + "file"));
    EXPECT_FALSE(createDir(folder.path + "file/a"));
    EXPECT_FALSE(createDir("name"));
    EXPECT_FALSE(std::filesystem::exists("name"));
}

TEST(Credential, Base64AndItsMask)
{
    for (auto [plain, text] : { std::pair("", ""), { "f", "Zg==" }, { "fo", "Zm8=" }, { "foo", "Zm9v" }, { "foob", "Zm9vYg==" } }) {
        EXPECT_EQ(b64encode(plain), text);
        EXPECT_EQ(b64decode(text), plain);
    }
    // Missing padding is accepted, while the damaged texts below give an empty result.
    EXPECT_EQ(b64decode("Zm9vYg"), "foob");
    for (const char* damaged : { "Zm9*", "Zg==Zg==", "Zg===", " Zm9v", "Zm9v\n", "Z" })
        EXPECT_EQ(b64decode(damaged), "") << damaged;
    // Five bytes make eight Base64 characters, the last of them "=".
    EXPECT_EQ(encodeCredential("12345", 7).size(), 7u); // without the padding "="
    EXPECT_NE(encodeCredential("12345", 7), encodeCredential("12345", 8));
    EXPECT_EQ(decodeCredential(encodeCredential("12345", -7), -7), "12345");
    std::string mixed = "aaaa";
    // Starts at index 1 and stops at the end of the text, although 9 characters are asked for. The
    // key starts at 3 % 2 = 1, so the characters are combined with 2, 1, 2: "a" becomes "c", "`",
    // "c".
    coding(mixed, 1, 9, "\1\2", 3);
    // An offset at the end of the text changes nothing, and neither does an empty key.
    coding(mixed, 4, 1, "\1", 0);
    coding(mixed, 0, 1, "", 0);
    EXPECT_EQ(mixed, "ac`c");
}
