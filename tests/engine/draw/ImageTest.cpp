#include "engine/draw/Image.h"
#include "stage/LogCapture.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Image, ADamagedPictureCostsOneLogLine)
{
    using namespace std::string_view_literals;
    for (std::string_view damaged : { ""sv, "no picture"sv,
             // Cut short in a part that the reader may leave out.
             "\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\0\0\x18\0\0\0\x18\x08\x06\0\0\0\xE0w=\xF8\0\0\0\x06"
             "bKGD\0\xFF\0"sv }) {
        LogCapture log;
        EXPECT_FALSE(Image::decode(damaged, "ship.png"));
        EXPECT_EQ(log.count("ship.png"), 1);
    }
}
