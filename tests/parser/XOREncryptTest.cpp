/*
 * Pins down how text is scrambled with a repeated key: where the key starts, which bytes stay as
 * they are, and what an empty key does.
 */
#include "parser/XOREncrypt.h"

#include "stage/LogCapture.h"

#include <gtest/gtest.h>

static std::string scrambled(const std::string& key, std::string text)
{
    XOREncrypt(key).encrypt(text);
    return text;
}

TEST(XOREncrypt, StartsAtTheKeyByteThatTheLengthNames)
{
    // the key, repeated, is used from the text's length on: place 13 holds its fourth byte
    EXPECT_EQ(scrambled("!#%&*+-/:=", "aaaaaaaaaaaaa").front(), 'a' ^ '&');
    // Twenty places are two whole rounds of the ten-byte key, so the first byte meets '!'.
    EXPECT_EQ(scrambled("!#%&*+-/:=", std::string(20, 'a')).front(), 'a' ^ '!');
}

TEST(XOREncrypt, KeepsBytesThatEqualTheirKeyByte)
{
    // '!' ^ '!' would be 0, so that byte stays unchanged.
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
