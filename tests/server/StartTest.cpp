/*
 * Tests what a server does as it starts: how it treats a damaged or unreadable file of players,
 * clocks that don't agree with the present, a long pause and a port in use. Tests that only ask
 * whether a start succeeds go through whyItDoesntStart(), which turns the exception into text.
 * Others keep the server and look at what a caller or the next reader of the file finds. The
 * client's clock is shared by the whole process, so a test that moves it has to move it back.
 */
#include "client/ClientHelpers.h"
#include "kit/timeKit.h"
#include "server/PracticeServer.h"
#include "server/login/Accounts.h"
#include "stage/TemporaryFolder.h"

#include <boost/asio.hpp>
#include <gmock/gmock.h>

#include <thread>

using engine::Files;
using practice::PracticeServer;

namespace {

// A server that starts is destroyed again before the function returns, so its port and files are
// free for the next call.
std::string whyItDoesntStart(const practice::Options& options)
{
    try {
        PracticeServer server(options);
    } catch (const std::exception& fault) {
        return fault.what();
    }
    return "it does";
}

} // namespace

TEST(ServerStart, LosesNoPlayersWhoCantBeRead)
{
    TemporaryFolder folder;
    const std::string file = folder.path + "players.json";
    std::filesystem::create_symlink(file, file); // a link to itself, which nobody can open
    EXPECT_THAT(whyItDoesntStart({ .players = folder.path }), testing::HasSubstr("players.json can't be read: "));
    EXPECT_TRUE(std::filesystem::is_symlink(file));
    std::filesystem::remove(file);

    // This is valid JSON, so the fault shows only while the accounts are read, after anna's came
    // through.
    const char* halfRead = R"({ "accounts": { "anna": { "roles": [{ "id": 1001 }] }, "bob": { "chosen": [5] } } })";
    for (const char* damaged : { "no players", halfRead }) {
        Files::write(file, damaged);
        EXPECT_EQ(whyItDoesntStart({ .players = folder.path }), "it does");
    }
    EXPECT_EQ(Files::instance().read(file + ".damaged"), "no players");
    // The second damaged file gets a number of its own, or it would overwrite the first.
    EXPECT_EQ(Files::instance().read(file + ".damaged2"), halfRead);
}

// If the server began before the time in its file, nothing would be built or earned until its clock got there.
TEST(ServerStart, NeverGoesBackInTime)
{
    TemporaryFolder folder;
    const int now = client::currentTimeSeconds();
    // The latest clock in the file wins, but never one behind the present: 1000 and 5000 seconds
    // ahead give 5000, while two clocks in the past give 0.
    const std::pair<std::array<int, practice::realmCount>, int> cases[] { { { 1000, 5000 }, 5000 }, { { -1000, -5000 }, 0 } };
    for (const auto& [clocks, ahead] : cases) {
        std::string realms;
        for (int clock : clocks)
            realms += (realms.empty() ? "" : ",") + std::string(R"({ "clock": )") + std::to_string(now + clock) + " }";
        Files::write(folder.path + "players.json", R"({ "accounts": {}, "realms": [)" + realms + "] }");
        EXPECT_EQ(whyItDoesntStart({ .players = folder.path }), "it does");
        EXPECT_NEAR(client::currentTimeSeconds(), now + ahead, 60);
        // Takes back in milliseconds what the start added, since both cases are measured against
        // the same `now`.
        client::advanceClock(-1000 * ahead);
    }
}

TEST(ServerStart, KeepsAGuestWhoCouldNotComeBackMeanwhile)
{
    const std::string guest = practice::guestOf("phone");
    // Forty days in milliseconds are 3,456,000,000, too many for a 32-bit int, hence the LL.
    const std::int64_t pause = 40 * 1000LL * secondsADay;
    const int end = client::currentTimeSeconds();
    TemporaryFolder folder;
    {
        practice::World world;
        practice::Account& account = world.accounts[guest];
        practice::PlayerState& role = addRole(world, account, 0, "guest1001", practice::PlayerState::newcomer(end));
        role.isCreated = false;
        role.taskMark = 5;
        account.seenAt = end - secondsADay;
        world.realms[1]->clock = end;
        practice::PlayersFile(folder.path).save(world);
    }
    client::advanceClock(pause);
    {
        PracticeServer server({ .players = folder.path });
        EXPECT_NO_THROW(server.edit(guest, [](practice::PlayerState&) {}));
    }
    practice::World later;
    practice::PlayersFile(folder.path).load(later);
    // The guest was seen a day before the pause, and forty days later it still counts as one day.
    EXPECT_NEAR(client::currentTimeSeconds() - later.accounts[guest].seenAt, secondsADay, 60);
    client::advanceClock(-pause);
}

TEST(ServerStart, RefusesCallersUntilItHasMadeUpForAPause)
{
    using namespace std::chrono_literals;
    PracticeServer server;
    server.addAccount("anna", "anna", { "Anna" });
    server.stop();
    std::thread start;
    // server.edit() locks the server's data. The start has to wait for them, and nobody may connect until then.
    server.edit("anna", [&](practice::PlayerState&) {
        start = std::thread([&server] { server.start(); });
        boost::asio::io_context context;
        boost::system::error_code error;
        // Twenty attempts, 10 ms apart, give the other thread time to open its port too early.
        for (int i = 0; i < 20; ++i) {
            std::this_thread::sleep_for(10ms);
            boost::asio::ip::tcp::socket caller(context);
            caller.connect({ boost::asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(server.updatePort()) }, error);
            EXPECT_EQ(error, boost::asio::error::connection_refused);
        }
    });
    // Joining inside edit() would never end: start() waits for the lock that edit() holds.
    start.join();
}

TEST(ServerStart, NamesAPortThatIsTaken)
{
    PracticeServer other;
    const int port = other.updatePort();
    EXPECT_THAT(whyItDoesntStart({ .updatePort = port }), testing::StartsWith("port " + std::to_string(port) + " is taken."));
}
