#include "kit/XOREncrypt.h"

#include "stage/LogCapture.h"

#include <gtest/gtest.h>

static std::string scrambled(const std::string& key, std::string text)
{
    XOREncrypt(key).encrypt(text);
    return text;
}

TEST(XOREncrypt, StartsAtTheKeyByteThatTheLengthNames)
{
    // the text's length says at which key byte to start: 13 bytes and a key of 10 start at the fourth
    EXPECT_EQ(scrambled("!#%&*+-/:=", "aaaaaaaaaaaaa").front(), 'a' ^ '&');
    EXPECT_EQ(scrambled("!#%&*+-/:=", std::string(20, 'a')).front(), 'a' ^ '!');
}

TEST(XOREncrypt, KeepsBytesThatEqualTheirKeyByte)
{
    EXPECT_EQ(scrambled("!", "a!b"), std::string({ 'a' ^ '!', '!', 'b' ^ '!' }));
    std::string text = "<objects>!! Schöne Grüße, 港口 !!</objects>";
    EXPECT_NE(scrambled("!#%", text), text);
    EXPECT_EQ(scrambled("!#%", scrambled("!#%", text)), text);
}

TEST(XOREncrypt, ReportsAnEmptyKey)
{
    LogCapture log;
    EXPECT_EQ(scrambled("", "text"), "text");
    EXPECT_EQ(log.count("XOREncrypt::encrypt failed - encrypt key error!"), 1);
}
