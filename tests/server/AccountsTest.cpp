#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/core/TempPlayer.h"
#include "server/PlayerState.h"
#include "server/PracticeServer.h"
#include "stage/Device.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace client;
using engine::make;
using practice::PracticeServer;

namespace {

class AccountsTest : public testing::Test {
protected:
    AccountsTest() { client::init(); }

    TemporaryFolder folder;
    std::unique_ptr<PracticeServer> server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
};

constexpr char bound = 8;
const std::string guest = "@uid@";

} // namespace

TEST_F(AccountsTest, AGuestBindsHisRoleToAnAddressAndFindsItAgainAfterARestart)
{
    int role = Device(*server).logIn(guest, "device");
    ASSERT_GT(role, 0);
    {
        Device device(*server);
        device.logIn(guest, "device");
        EXPECT_EQ(device.ask(1004, { char(2), "ann@sea.example", md5("secret"), "device", "sid", "0" })->reply.readByte(), bound);
        EXPECT_EQ(device.ask(1004, { char(3), md5("secret"), md5("better") })->failure, "");
        EXPECT_EQ(device.ask(1004, { char(3), md5("secret"), md5("worse") })->failure, "account_or_password_wrong");
    }
    server = nullptr;
    server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
    Device other(*server);
    EXPECT_EQ(other.logIn("ann@sea.example", "secret"), -1);
    EXPECT_EQ(other.logIn("ann@sea.example", "better"), role);
    EXPECT_GT(other.logIn(guest, "device"), role); // the device's guest is somebody new
}

TEST_F(AccountsTest, WhoHasForgottenThePasswordIsMailedACode)
{
    server->addAccount("ann@sea.example", "secret");
    Device device(*server);
    EXPECT_EQ(device.ask(1025, { char(1), "bob@sea.example", "device" })->reply.readByte(), 1);
    EXPECT_EQ(device.ask(1025, { char(1), "ann@sea.example", "device" })->reply.readByte(), -1);
    auto change = [&](const std::string& code) {
        return device.ask(1025, { char(2), "ann@sea.example", md5("new"), code })->reply.readByte();
    };
    std::string code = server->mailedCode("ann@sea.example");
    EXPECT_EQ(change("no code"), 4);
    EXPECT_EQ(change(code), -1);
    EXPECT_EQ(change(code), 0); // it was good for once
    EXPECT_GT(device.logIn("ann@sea.example", "new"), 0);
}

TEST_F(AccountsTest, AFullDiskCostsNobodyHisAccount)
{
    server->addAccount("ann", "secret");
    server = nullptr;
    server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
    server->addAccount("bob", "secret");
    const std::string inTheWay = folder.path + "/players.json.new"; // nothing can be written there
    std::filesystem::create_directory(inTheWay);
    server = nullptr;
    std::filesystem::remove(inTheWay);
    server = std::make_unique<PracticeServer>(practice::Options { .players = folder.path });
    EXPECT_GT(Device(*server).logIn("ann", "secret"), 0);
    EXPECT_EQ(std::filesystem::status(folder.path + "/players.json").permissions(),
        std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST_F(AccountsTest, EachServerHasItsOwnRoles)
{
    server->addAccount("ann", "secret", { "Ann", "Annabel" });
    Device here(*server);
    int annabel = here.logIn("ann", "secret");
    ASSERT_EQ(Global::playersInfo.size(), 2u);
    int ann = Global::playersInfo[0]->playerId;
    EXPECT_EQ(here.ask(1010, { char(33), ann })->failure, "");
    EXPECT_EQ(here.logIn("ann", "secret"), ann);
    EXPECT_NE(ann, annabel);
    EXPECT_EQ(Device(*server, 1).logIn("ann", "secret"), 0);
}

TEST_F(AccountsTest, NamesAreTheSameInWhateverLetters)
{
    server->addAccount("ann@sea.example", "secret", { "Ann" });
    server->addAccount("bob@sea.example", "secret", { "Bob" });
    server->edit("bob@sea.example", [](practice::PlayerState& bob) { bob.props[900] = 1; });
    EXPECT_EQ(Device(*server).logIn("Ann@Sea.example", "other"), -1);
    EXPECT_GT(Device(*server).logIn("Ann@Sea.example", "secret"), 0);
    Device bob(*server);
    ASSERT_GT(bob.logIn("Bob@sea.example", "secret"), 0);
    const std::pair<std::string, std::string> names[] { { "aNN", "role_name_taken" }, { "Bob", "name_unchanged" },
        { "Bobby from the cape", "name_too_long" }, { "BOB", "" } };
    for (const auto& [name, failure] : names)
        EXPECT_EQ(bob.ask(1029, { char(1), name })->failure, failure) << name;
}
