#include "client/ClientHelpers.h"
#include "server/Accounts.h"
#include "server/Command.h"
#include "server/Looks.h"
#include "server/Strangers.h"
#include "server/Voyages.h"
#include "stage/Block.h"
#include "stage/LogCapture.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

namespace {

struct Line : Session {
    void push(int, const client::IoBuffer&) override { }
};

// What no game sends: nothing at all, too little, too much, numbers that are huge or negative, texts without an end.
std::vector<std::string> oddBodies()
{
    constexpr int length = 64;
    std::vector<std::string> bodies { "", std::string(1, '\0'), std::string(1, '\1'), std::string(3, '\xff') };
    for (char byte : { '\0', '\1', '\x7f', '\x80', '\xff' })
        bodies.emplace_back(length, byte);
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

// One who plays on a server full of others
struct Player {
    explicit Player(PlayerState (*begin)(int now))
        : begin(begin)
    {
        addStrangers(world);
    }
    // Again, where a request has cleared his account or logged him out
    PlayerState& logIn()
    {
        if (!line->account)
            line->account = &world.accounts["anna"];
        if (PlayerState* role = roleOn(*line->account, 0))
            return *role;
        return addRole(world, *line->account, 0, "Anna", begin(client::currentTimeSeconds()));
    }
    // How long the answer is
    int ask(const CommandKey& key, const std::string& body)
    {
        std::string bytes;
        for (int byte : { key.command, key.next })
            if (byte != CommandKey::none)
                bytes += static_cast<char>(byte);
        client::IoBuffer request(bytes + body), reply;
        try {
            Visit visit { world, line, request, reply };
            commandFor(everyCommand(), key.serverPort, request)(visit);
        } catch (const Refusal&) {
        }
        return reply.length();
    }
    // What has changed for him and others, as after each request
    void tellAll()
    {
        const int now = client::currentTimeSeconds();
        tellNews(*line, logIn(), now);
        tellNewLooks(world, 0);
        Voyages(world, 0).tellOthers(line.get(), now);
    }

    World world;
    std::shared_ptr<Session> line = std::make_shared<Line>();
    PlayerState (*begin)(int now);
};

} // namespace

TEST(OddRequestsTest, EachCommandRefusesThemOrDoesWhatItCan)
{
    constexpr int longestAnswer = 1 << 20;
    const std::vector<std::string> bodies = oddBodies();
    LogCapture log; // has a line for each that is too short
    for (auto begin : { PlayerState::settled, PlayerState::veteran }) {
        Player player(begin);
        for (const auto& [key, command] : everyCommand())
            for (std::size_t i = 0; i < bodies.size(); ++i) {
                player.logIn();
                SCOPED_TRACE(testing::Message() << "port " << key.serverPort << ", command " << key.command << ", body " << i);
                EXPECT_LT(player.ask(key, bodies[i]), longestAnswer);
                player.tellAll();
                EXPECT_GE(std::ranges::min(player.logIn().resources), 0);
            }
    }
}
