/*
 * Tests how a practice server keeps accounts, passwords, mailed codes and roles. Simulated devices
 * send raw requests, a command byte followed by its fields, and the tests look at the first byte
 * of the reply or at the text of the failure. The fixture gives each test a server on a temporary
 * folder; to test a restart, the server is destroyed and another is made on the same folder, so
 * what the second one knows must have come from players.json. Several orders are sent twice,
 * because a game that has lost an answer asks again and must then hear that the thing is done.
 */
#include "server/login/Accounts.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/ServerPort.h"
#include "game/core/Global.h"
#include "game/core/TempPlayer.h"
#include "server/PlayerState.h"
#include "server/PracticeServer.h"
#include "stage/Device.h"
#include "stage/TemporaryFolder.h"

#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <thread>

using namespace client;
using engine::make;
using practice::PlayerState;
using practice::PracticeServer;

namespace {

class AccountsTest : public testing::Test {
protected:
    // The body runs after the members are made, so the server already exists when the client is
    // initialised. The tests make their devices only after that.
    AccountsTest() { client::init(); }

    // Declared before the server, so that it is made first and removed last: the server takes its
    // path from here and still writes to it while it is being destroyed.
    TemporaryFolder folder;
    // Reads the file anew at each call. While there is no file the stream has nothing to give, and
    // the result is an empty string, not an error.
    std::string kept() const
    {
        std::ifstream file(folder.path + "/players.json");
        return { std::istreambuf_iterator<char>(file), {} };
    }

    std::unique_ptr<PracticeServer> server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
};

// First byte of the reply to the commands 2, 10 and 11 of the account port.
constexpr char bound = 8, refused = 0;
// With this login name, logIn takes the name of the device where the password would stand.
const std::string guest = "@uid@";

} // namespace

TEST_F(AccountsTest, AGuestBindsHisRoleToAnAddressAndFindsItAgainAfterARestart)
{
    int role = Device(*server).logIn(guest, "device");
    ASSERT_GT(role, 0);
    {
        Device device(*server);
        device.logIn(guest, "device");
        EXPECT_EQ(
            device.ask(ServerPort::account, { char(2), "ann@sea.example", md5("secret"), "device", "sid", "0" })->reply.readByte(), bound);
        // The file has the new address already, in case somebody kills the server now.
        EXPECT_THAT(kept(), testing::HasSubstr("ann@sea.example"));
        // The first request changes the password. The second gives the old password with another
        // new one, so it is no repetition of the first and must fail.
        EXPECT_EQ(device.ask(ServerPort::account, { char(3), md5("secret"), md5("better") })->failure, "");
        EXPECT_EQ(device.ask(ServerPort::account, { char(3), md5("secret"), md5("worse") })->failure, "account_or_password_wrong");
    }
    // Has to come before the next line. An assignment alone would make the new server first and
    // destroy the old one afterwards, so that the new one would load the file before the old one
    // had finished with it.
    server = nullptr;
    server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
    Device other(*server);
    EXPECT_EQ(other.logIn("ann@sea.example", "secret"), -1);
    EXPECT_EQ(other.logIn("ann@sea.example", "better"), role);
    EXPECT_GT(other.logIn(guest, "device"), role); // the device now has a new guest
}

// Command 1 asks for a code and answers 1 for an address without an account, -1 when the code is
// on its way. Command 2 sets the password with that code: 4 means a wrong code, -1 success, and 0
// that the code has been used up for another password.
TEST_F(AccountsTest, WhoHasForgottenThePasswordIsMailedACode)
{
    server->addAccount("ann@sea.example", "secret");
    Device device(*server);
    EXPECT_EQ(device.ask(ServerPort::forgottenPassword, { char(1), "bob@sea.example", "device" })->reply.readByte(), 1);
    EXPECT_EQ(device.ask(ServerPort::forgottenPassword, { char(1), "ann@sea.example", "device" })->reply.readByte(), -1);
    auto change = [&](const std::string& code, const std::string& password = "new") {
        return device.ask(ServerPort::forgottenPassword, { char(2), "ann@sea.example", md5(password), code })->reply.readByte();
    };
    std::string code = server->mailedCode("ann@sea.example");
    EXPECT_EQ(change("no code"), 4);
    EXPECT_EQ(change(code), -1);
    EXPECT_EQ(change(code), -1); // asked again, as after a lost answer, it succeeds once more
    EXPECT_EQ(change(code, "other"), 0); // the code was good for one password
    EXPECT_GT(device.logIn("ann@sea.example", "new"), 0);
}

// Command 54 mails a code for the player who is logged in, and command 55 hands it in.
TEST_F(AccountsTest, WhoseCodeNoLongerWorksIsToldToAskForANewOne)
{
    const std::string again = "input_captcha_again";
    server->addAccount("ann@sea.example", "secret");
    Device device(*server);
    device.logIn("ann@sea.example", "secret");
    auto unlock = [&](const std::string& code) { return device.ask(ServerPort::player, { char(55), code })->failure; };
    EXPECT_EQ(unlock("123456"), again); // the server has no code, as after a restart
    ASSERT_EQ(device.ask(ServerPort::player, { char(54), "device" })->failure, "");
    const std::string code = server->mailedCode("ann@sea.example");
    // Four wrong tries leave the code alive. The fifth, after the loop, ends it, and from then on
    // even the right code is turned down.
    for (int triesLeft = 4; triesLeft > 0; --triesLeft)
        EXPECT_EQ(unlock("no code"), "wrong_captcha");
    EXPECT_EQ(unlock("no code"), again);
    EXPECT_EQ(unlock(code), again);
}

TEST_F(AccountsTest, WhoOrdersAgainAfterALostAnswerHearsThatItIsDone)
{
    const std::string ann = "ann@sea.example", bob = "bob@sea.example";
    // The order for this address below gives its right password, so a wrong password can't be the
    // cause of the refusal.
    server->addAccount(bob, "secret");
    Device device(*server);
    device.logIn(guest, "device");
    // Command 2 binds the guest to an address and command 11 moves him to another one. Both take
    // the same fields.
    auto link = [&](char command, const std::string& address, const std::string& password) {
        return device.ask(ServerPort::account, { command, address, md5(password), "device", "sid", "0" })->reply.readByte();
    };
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(link(2, ann, "secret"), bound);
    // Each of these two differs from the order that succeeded in one thing, first the address and
    // then the password. An order counts as repeated only if both are the same.
    EXPECT_EQ(link(2, bob, "secret"), refused);
    EXPECT_EQ(link(2, ann, "other"), refused);

    ASSERT_EQ(device.ask(ServerPort::player, { char(54), "device" })->failure, "");
    const std::string code = server->mailedCode(ann);
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(device.ask(ServerPort::player, { char(55), code })->failure, "");
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(link(11, "anna@sea.example", "secret"), bound);
    // The role now belongs to the new address. Going back to the former one is a new order and no
    // repetition, so it is refused.
    EXPECT_EQ(link(11, ann, "secret"), refused);
    // The second time, "secret" is no longer the password. The order still succeeds, because the
    // new password that it asks for is already the one in force.
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(device.ask(ServerPort::account, { char(3), md5("secret"), md5("better") })->failure, "");
}

TEST_F(AccountsTest, WhoMovesTheDevicesPortAgainHearsThatItIsDone)
{
    // The empty list leaves the account without a role, so logging in gives 0 below instead of the
    // number of a role.
    server->addAccount("ann", "secret", {});
    const int role = Device(*server).logIn(guest, "device");
    Device device(*server);
    ASSERT_EQ(device.logIn("ann", "secret"), 0);
    auto move = [&](const std::string& password) {
        // This command takes the password as it is, while the commands 2, 3 and 11 take its md5.
        return device.ask(ServerPort::account, { char(10), "ann", password, "device", "sid", "0" })->reply.readByte();
    };
    EXPECT_EQ(move("guess"), refused);
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(move("secret"), bound);
    // Even when the move has been made, a repetition must bring the right password.
    EXPECT_EQ(move("guess"), refused);
    EXPECT_EQ(device.logIn("ann", "secret"), role);
}

// A binding is confirmed only once it is in the file. If the file can't be written, the player
// hears of a failure and not of a success that a restart would undo.
TEST_F(AccountsTest, NobodyIsToldThatItIsDoneWhereNothingCanBeKept)
{
    Device device(*server);
    device.logIn(guest, "device");
    std::filesystem::create_directory(folder.path + "/players.json.new"); // the server can't write its file while this folder is in the way
    EXPECT_EQ(device.ask(ServerPort::account, { char(2), "ann@sea.example", md5("secret"), "device", "sid", "0" })->failure,
        "connect server error");
}

TEST_F(AccountsTest, PlayersAreSavedOnceAMinuteWhileNobodyDoesAnything)
{
    using namespace std::chrono_literals;
    {
        Device device(*server);
        device.logIn(guest, "device");
        server->edit(practice::guestOf("device"), [](PlayerState& player) { player.name = "Nelson"; }); // and at once he leaves
    }
    auto isKept = [this] { return kept().find("Nelson") != std::string::npos; };
    // Looks every 50 ms, for ten seconds at most, and goes on as soon as the name is there.
    for (int i = 0; i < 200 && !isKept(); ++i)
        std::this_thread::sleep_for(50ms);
    EXPECT_TRUE(isKept());
    constexpr int pingPort = 1;
    server->addAccount("ann", "ann");
    Device idle(*server); // belongs to a player who leaves her game open
    idle.logIn("ann", "ann");
    std::string before;
    // Ends when two readings 2.1 seconds apart are the same. The first reading is compared with an
    // empty string, so the loop runs at least once.
    for (int i = 0; i < 10 && kept() != before; ++i) { // until what they have done is saved
        before = kept();
        std::this_thread::sleep_for(2100ms);
    }
    // Only 20 seconds of the minute have passed, so the file must stay as it is. The 40 seconds
    // further down complete the minute, and then it must change although the player has done
    // nothing.
    advanceClock(20000);
    idle.ask(pingPort, { char(0), char(200) }); // comes back as it is, and so looks like an answer
    std::this_thread::sleep_for(1100ms);
    EXPECT_TRUE(kept() == before);
    advanceClock(40000);
    for (int i = 0; i < 100 && kept() == before; ++i)
        std::this_thread::sleep_for(50ms);
    EXPECT_FALSE(kept() == before);
    // Takes back the 20 and the 40 seconds, since the clock belongs to the whole program and not
    // to this fixture.
    advanceClock(-60000);
}

TEST_F(AccountsTest, AFullDiskCostsNobodyHisAccount)
{
    server->addAccount("ann", "secret");
    // This restart puts ann into the file while it can still be written. Only the later stop, with
    // bob added, meets the folder in the way, and it must leave the earlier file whole.
    server = nullptr;
    server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
    server->addAccount("bob", "secret");
    const std::string inTheWay = folder.path + "/players.json.new"; // the server can't write its file while a folder has this name
    std::filesystem::create_directory(inTheWay);
    server = nullptr;
    std::filesystem::remove(inTheWay);
    server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
    EXPECT_GT(Device(*server).logIn("ann", "secret"), 0);
    // Exactly these two permissions: nobody but the owner may read the file.
    EXPECT_EQ(std::filesystem::status(folder.path + "/players.json").permissions(),
        std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST_F(AccountsTest, EachServerHasItsOwnRoles)
{
    server->addAccount("ann", "secret", { "Ann", "Annabel" });
    Device here(*server);
    // Logging in enters one of the two roles, here the second. The first entry of playersInfo is
    // therefore the other one, and command 33 switches to it for the next login.
    int annabel = here.logIn("ann", "secret");
    ASSERT_EQ(Global::playersInfo.size(), 2u);
    int ann = Global::playersInfo[0]->playerId;
    EXPECT_EQ(here.ask(ServerPort::player, { char(33), ann })->failure, "");
    EXPECT_EQ(here.logIn("ann", "secret"), ann);
    EXPECT_NE(ann, annabel);
    // The same account, but on the server with index 1, where it has no role yet.
    EXPECT_EQ(Device(*server, 1).logIn("ann", "secret"), 0);
}

TEST_F(AccountsTest, TheServerPlaysNobodyWhomANeighboursPlayerHasBegunElsewhere)
{
    auto addAdmiral = [this] { server->addNeighbour("admiral", {}, PlayerState::veteran); };
    // Runs once before and once after the restart. The second time, the account has a role that a
    // player has begun on the other server, and the neighbour must not be set up over it.
    addAdmiral();
    {
        Device device(*server, 1);
        ASSERT_EQ(device.logIn("admiral", "admiral"), 0);
        ASSERT_EQ(device.ask(ServerPort::role, { "", "", "Anna", char(0), char(1) })->failure, "");
    }
    server = nullptr;
    server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
    addAdmiral();
    server->edit("admiral", [](PlayerState& anna) {
        EXPECT_EQ(anna.name, "Anna");
        // A fleet here would show that the server still plays this role itself.
        EXPECT_TRUE(anna.standingFleet.empty());
    });
}

TEST_F(AccountsTest, ANeighbourWhoseNameIsTakenGetsOneOfHisOwn)
{
    // Takes the plain name and the one with 2, the latter in small letters. Names that differ only
    // in their letters' case count as the same, so the first free one ends in 3.
    server->addAccount("ann@sea.example", "secret", { "Admiral Practice", "admiral practice 2" });
    server->addNeighbour("admiral", { "Admiral Practice" }, PlayerState::veteran);
    server->edit("admiral", [](PlayerState& admiral) { EXPECT_EQ(admiral.name, "Admiral Practice 3"); });
}

TEST_F(AccountsTest, LoginNamesAreTheSameInWhateverLetters)
{
    server->addAccount("ann@sea.example", "secret", { "Ann" });
    // Other letters in the name must not make a wrong password pass.
    EXPECT_EQ(Device(*server).logIn("Ann@Sea.example", "other"), -1);
    EXPECT_GT(Device(*server).logIn("Ann@Sea.example", "secret"), 0);
}
