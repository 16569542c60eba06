/*
 * Tests how the server is put together from areas: their commands are joined into one table, a
 * request finds its command there, each area's part of a player moves with the clock, and a whole
 * world is saved and loaded again. No server runs; the tests build their own PlayerState and World
 * and hand in the time as seconds from a fixed start, so nothing has to wait. A player is first
 * advanced to a moment and then asked for the news of that moment, and asking takes the news away.
 */
#include "server/Area.h"
#include "server/login/Accounts.h"
#include "server/marquee/MarqueeState.h"
#include "server/player/PlayersFile.h"
#include "server/quartermaster/QuartermasterState.h"
#include "server/sea/Voyages.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <sstream>

using namespace practice;

namespace {

constexpr int start = 1'000'000'000;
// Eight hours, or 28800 seconds. After that the shop has new goods and forgets what was bought.
constexpr int quartermasterPeriod = 8 * 3600;

// The first unread byte of a push tells its type, so each push must have at least one byte.
bool hasPush(const std::vector<Push>& pushes, int type)
{
    return std::ranges::any_of(pushes, [type](const Push& push) { return push.payload.unread().front() == type; });
}

// Changes only the first occurrence. If there is none, the assertion leaves this function but not
// the test that called it, which goes on with the text unchanged.
void replace(std::string& text, std::string_view part, std::string_view other)
{
    std::size_t place = text.find(part);
    ASSERT_NE(place, std::string::npos) << part;
    text.replace(place, part.size(), other);
}

} // namespace

TEST(AreasTest, TwoThatAnswerTheSameRequestStopTheServer)
{
    auto answer = [](CommandRequest&) {};
    const Area shop { .name = "shop", .commands = { { { 1007, 10 }, answer }, { { 1007, 11 }, answer } } };
    const Area port { .name = "port", .commands = { { { 1007, 10 }, answer } } };
    const Area wholePort { .name = "whole port", .commands = { { { 1007 }, answer } } };
    const Area other { .name = "other", .commands = { { { 1008 }, answer } } };
    // Two commands of the shop and one of the other area.
    EXPECT_EQ(joined({ &shop, &other }).size(), 3u);
    EXPECT_THROW(joined({ &shop, &port }), std::logic_error);
    // No key is repeated here, but a bare 1007 also covers the requests for 1007 with 10 or 11,
    // and that counts as a clash too. The area between the two must not hide it.
    EXPECT_THROW(joined({ &wholePort, &other, &shop }), std::logic_error);
    // The server's real areas go through the same check.
    EXPECT_NO_THROW(everyCommand());
}

TEST(AreasTest, ARequestFindsItsCommandByTheBytesThatTellItApart)
{
    // Each command writes its name, and how many bytes of the request it gets.
    const Commands commands {
        { { 1010, 20, 9 }, [](CommandRequest& request) { request.reply.writeUtf("pick " + std::to_string(request.body.length())); } },
        { { 1010, 20 }, [](CommandRequest& request) { request.reply.writeUtf("draw " + std::to_string(request.body.length())); } },
        { { 1009 }, [](CommandRequest& request) { request.reply.writeUtf("port " + std::to_string(request.body.length())); } },
    };
    World world;
    std::shared_ptr<Session> nobody;
    auto answer = [&](int port, std::string_view bytes) {
        client::IoBuffer request(bytes);
        client::IoBuffer reply;
        CommandRequest asked { world, nobody, request, reply };
        // Finding the command also takes the bytes that the command doesn't need off the request,
        // so it has to happen before the command runs.
        Command command = commandFor(commands, port, request);
        if (command)
            command(asked);
        return command ? reply.readUtf() : "nobody";
    };
    // 0x14 is 20. The longest key that fits wins, so 20 and 9 lead to "pick" and 20 with another
    // byte to "draw". Only the 20 is taken off: the 9 helps to choose but stays in the body, hence
    // "pick 1". A key with the port alone takes nothing, hence "port 2".
    EXPECT_EQ(answer(1010, "\x14\x09"), "pick 1");
    EXPECT_EQ(answer(1010, "\x14\x01"), "draw 1");
    EXPECT_EQ(answer(1010, "\x14"), "draw 0");
    EXPECT_EQ(answer(1010, "\x15"), "nobody");
    EXPECT_EQ(answer(1010, ""), "nobody");
    EXPECT_EQ(answer(1009, "\x14\x09"), "port 2");
}

TEST(AreasTest, APlayerMovesWithTheClockAndTellsItOnce)
{
    constexpr int pushGoods = 97;
    PlayerState player = PlayerState::newcomer(start);
    player.advance(start + 1);
    EXPECT_FALSE(hasPush(player.takeNews(start + 1), pushGoods));
    // At a newcomer's level there was no push; the goods appear only after this rise and the next
    // advance.
    player.level = 8;
    player.advance(start + 2);
    player.part<QuartermasterState>().bought = { 2021 };
    EXPECT_TRUE(hasPush(player.takeNews(start + 2), pushGoods));
    // The same moment again: the first call has already taken the push.
    EXPECT_FALSE(hasPush(player.takeNews(start + 2), pushGoods));
    player.advance(start + quartermasterPeriod);
    EXPECT_TRUE(player.part<QuartermasterState>().bought.empty());
    EXPECT_TRUE(hasPush(player.takeNews(start + quartermasterPeriod), pushGoods)) << "the next goods";
}

TEST(AreasTest, AllIsKeptAndWhoIsOlderThanAnAreaBeginsThere)
{
    TemporaryFolder folder;
    World world;
    PlayerState& anna = addRole(world, world.accounts["admiral"], 0, "Anna", PlayerState::veteran(start));
    anna.part<QuartermasterState>().bought = { 2021, -4003 };
    world.accounts["admiral"].device = "phone"; // the device by which a game master can ban the player
    world.accounts["admiral"].seenAt = start;
    Voyages(world, 0).settle(start + 1);
    PlayersFile(folder.path).save(world);

    // Reads the file into an empty world and gives the role for changing, since find alone offers
    // it only for reading.
    auto load = [&](World& into) -> PlayerState& {
        PlayersFile(folder.path).load(into);
        return into.realms[0]->changeable(*into.realms[0]->find("Anna"));
    };
    World same;
    PlayerState& known = load(same);
    EXPECT_EQ(known.part<QuartermasterState>().bought, anna.part<QuartermasterState>().bought);
    EXPECT_EQ(known.realm, same.realms[0]);
    EXPECT_EQ(same.accounts.at("admiral").device, "phone");
    EXPECT_EQ(same.accounts.at("admiral").seenAt, start);
    EXPECT_EQ(same.realms[0]->part<MarqueeState>().period, world.realms[0]->part<MarqueeState>().period);
    EXPECT_TRUE(same.realms[0]->begunAreas.contains("marquee"));

    std::ostringstream text;
    text << std::ifstream(folder.path + "players.json").rdbuf();
    std::string before = text.str();
    EXPECT_EQ(std::ranges::count(before, '\n'), 0) << "it would be twice as large";
    // With its name changed, the area's data looks like something that the server doesn't know,
    // and its own name is missing, just as in a file from before the area existed. Loading must
    // get past both.
    replace(before, "\"quartermaster\"", "\"unknown\"");
    replace(before, "\"past\"", "\"unknownPast\"");
    // The stream is a temporary and closes at the end of this line, so the file is complete before
    // it is loaded.
    std::ofstream(folder.path + "players.json") << before;
    World older;
    PlayerState& old = load(older);
    EXPECT_EQ(old.past, Past::Veteran);
    // Without saved data the part has its initial values; the shop opens at the next advance.
    EXPECT_FALSE(old.part<QuartermasterState>().isOpen);
    old.advance(start + 2);
    EXPECT_TRUE(old.part<QuartermasterState>().isOpen);
    EXPECT_FALSE(old.part<QuartermasterState>().hasOpened); // a veteran has known the shop for long, so the game doesn't announce it
}
