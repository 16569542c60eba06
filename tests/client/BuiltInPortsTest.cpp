/*
 * Sends TestPort one message for each kind of value and compares what it prints; the first byte
 * selects the kind, and an unknown kind prints nothing.
 */
#include "client/BuiltInPorts.h"
#include "stage/Bytes.h"
#include "stage/ScriptedServer.h"

#include <gtest/gtest.h>

using namespace client;

TEST(TestPort, PrintsAValueOfEachKind)
{
    // Kinds 1 and 2 carry the same bits twice, read with a sign and then without. In kinds 5 and 7
    // the high half comes first, so 1, 0 is 2^32.
    const std::pair<std::string, const char*> cases[] = {
        { "\1\xFE\xFE", "-2\n254\n" },
        { "\2\xFF\xFE\xFF\xFE", "-2\n65534\n" },
        { "\3\x82\x30", ">>>>>>>>>:舰\n" },
        { "\4" + bytesOf({ -5 }), "-5\n" },
        { "\5" + bytesOf({ 1, 0 }), "4294967296\n" },
        { "\6" + bytesOf({ 0x3FC00000 }), "1.5\n" },
        { "\7" + bytesOf({ 0x3FF80000, 0 }), "1.5\n" },
        { "\x9rest", "" },
    };
    ScriptedServer connection;
    for (const auto& [bytes, printed] : cases) {
        IoBuffer body(bytes);
        testing::internal::CaptureStdout();
        TestPort().transmit(connection, body);
        EXPECT_EQ(testing::internal::GetCapturedStdout(), printed);
    }
}
