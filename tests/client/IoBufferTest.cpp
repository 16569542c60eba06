#include "client/IoBuffer.h"
#include "stage/LogCapture.h"

#include <gtest/gtest.h>

using client::IoBuffer;

TEST(IoBuffer, WritesBigEndianAndReadsBack)
{
    IoBuffer buffer;
    buffer.writeShort(70000);
    buffer.writeLongLong(-2);
    EXPECT_EQ(buffer.unread(), std::string_view("\x11\x70\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFE", 10));
    buffer.writeFloat(-1.5f);
    buffer.writeDouble(1e300);
    buffer.writeByte(200);
    buffer.writeBoolean(true);
    EXPECT_EQ(buffer.readUnsignedShort(), 0x1170);
    EXPECT_EQ(buffer.readLongLong(), -2);
    EXPECT_EQ(buffer.readFloat(), -1.5f);
    EXPECT_EQ(buffer.readDouble(), 1e300);
    EXPECT_EQ(buffer.readByte(), -56);
    EXPECT_TRUE(buffer.readBoolean());
    EXPECT_EQ(buffer.length(), 0);

    buffer.writeInt(0x7FC00000); // the bits of NaN
    EXPECT_EQ(buffer.readFloat(), std::numeric_limits<float>::infinity());
}

TEST(IoBuffer, LengthsTakeAsFewBytesAsTheyNeed)
{
    const std::pair<int, std::string> cases[] = { { 0, "\x80" }, { 127, "\xFF" }, { 128, "\x40\x80" }, { 16383, "\x7F\xFF" },
        { 16384, std::string("\x20\0\x40\0", 4) }, { 0x1FFFFFFF, "\x3F\xFF\xFF\xFF" } };
    for (const auto& [length, bytes] : cases) {
        IoBuffer buffer;
        buffer.writeLength(length);
        EXPECT_EQ(buffer.unread(), bytes);
        EXPECT_EQ(buffer.readLength(), length);
    }
}

TEST(IoBuffer, TextsAndBlocks)
{
    IoBuffer buffer;
    buffer.writeUtf(nullptr, 0);
    buffer.writeUtf("");
    buffer.writeUtf("Admiral Łódź 🚢");
    buffer.writeData("\0\1", 2);
    buffer.writeData(nullptr, 0);
    buffer.writeData("", 0);
    EXPECT_EQ(buffer.unread().substr(0, 2), "\x80\x81");
    std::string text = "a";
    EXPECT_EQ(buffer.readUtf(text), "a");
    EXPECT_EQ(buffer.readUtf(text), "a");
    EXPECT_EQ(buffer.readUtf(text), "aAdmiral Łódź 🚢");
    EXPECT_EQ(buffer.readData()->unread(), std::string_view("\0\1", 2));
    EXPECT_EQ(buffer.readData()->length(), 0);
    EXPECT_EQ(buffer.readData()->unread(), std::string_view("\0", 1));

    std::string longest(409600, 'x');
    buffer.writeUtf(longest);
    buffer.writeUtf(longest + "y");
    EXPECT_TRUE(buffer.readUtf() == longest);
    EXPECT_TRUE(buffer.readUtf() == "readData, data overflow" + longest + "y");
}

TEST(IoBuffer, ReadingPastTheEndGivesNothingAndIsToldOnce)
{
    LogCapture log;
    IoBuffer buffer(std::string_view("\x7F\xFFshort"));
    EXPECT_EQ(buffer.readUtf(), "");
    EXPECT_TRUE(buffer.hasFailed());
    EXPECT_EQ(buffer.readInt(), 0);
    EXPECT_EQ(buffer.readUtf(), "");
    EXPECT_EQ(buffer.readData()->length(), 0);
    EXPECT_EQ(log.lines.size(), 1u);

    IoBuffer counted(std::string_view("\x7F\xFF\xFF\xFF....", 8));
    EXPECT_EQ(counted.limitCount(counted.readInt(), 2), 2);
}
