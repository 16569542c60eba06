/*
 * Sends malformed bodies to the commands that everyCommand() lists and checks that answers stay
 * below a size limit and that no resource of the player falls below zero. The bodies are built
 * once, and each is put behind the command's own bytes, so that only the arguments are odd. Both
 * player states get a world of their own, in which the effects of the requests add up.
 */
#include "server/Strangers.h"
#include "stage/Block.h"
#include "stage/LogCapture.h"
#include "stage/ServerGuest.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

namespace {

// Requests that no game sends: empty ones, too short or too long ones, huge or negative numbers, texts without an end
std::vector<std::string> oddBodies()
{
    constexpr int length = 64;
    // The zero byte needs its length, because a plain "\0" literal would become an empty string.
    std::vector<std::string> bodies { "", std::string(1, '\0'), std::string(1, '\1'), std::string(3, '\xff') };
    for (char byte : { '\0', '\1', '\x7f', '\x80', '\xff' })
        bodies.emplace_back(length, byte);
    // The lowest int is written as a difference because 2'147'483'648 does not fit into an int.
    for (int number : { 1, 2, 2'147'483'647, -2'147'483'647 - 1 }) {
        Block numbers, shorts;
        for (int i = 0; i < length / 4; ++i) {
            numbers.i(number);
            shorts.s(number);
        }
        bodies.emplace_back(numbers.buffer.unread());
        bodies.emplace_back(shorts.buffer.unread());
    }
    return bodies;
}

std::string bytesOf(const CommandKey& key)
{
    std::string bytes;
    // A command has one or two bytes: none marks an absent one and adds nothing.
    for (int byte : { key.command, key.next })
        if (byte != CommandKey::none)
            bytes += static_cast<char>(byte);
    return bytes;
}

} // namespace

TEST(OddRequestsTest, EachCommandRefusesThemOrDoesWhatItCan)
{
    constexpr int longestAnswer = 1 << 20;
    const std::vector<std::string> bodies = oddBodies();
    LogCapture log; // keeps the lines about requests that are too short out of the test's output
    for (auto begin : { PlayerState::settled, PlayerState::veteran }) {
        World world;
        addStrangers(world);
        ServerGuest anna(world, "anna", begin);
        for (const auto& [key, command] : everyCommand())
            for (std::size_t i = 0; i < bodies.size(); ++i) {
                SCOPED_TRACE(testing::Message() << "port " << key.serverPort << ", command " << key.command << ", body " << i);
                anna.player();
                anna.ask(key.serverPort, bytesOf(key) + bodies[i]);
                EXPECT_LT(anna.reply.length(), longestAnswer);
                anna.hearNews();
                EXPECT_GE(std::ranges::min(anna.player().resources), 0);
            }
    }
}
