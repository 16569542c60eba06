#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "game/core/Global.h"
#include "game/core/TempPlayer.h"
#include "game/login/Certify.h"
#include "server/PracticeServer.h"
#include "stage/Pump.h"
#include "stage/TemporaryFolder.h"
#include "stage/Witness.h"

#include <gtest/gtest.h>

#include <variant>

using namespace client;
using engine::make;
using practice::PracticeServer;

namespace {

using Field = std::variant<char, int, std::string>; // a byte, an int, a text

struct Answer : engine::Object, DataAccessCallBack {
    void action(ActionEvent& event) override
    {
        isThere = true;
        reply = event.reply() ? *event.reply() : IoBuffer();
        failure = event.errorMessage();
    }
    void clear() override { }
    bool isThere = false;
    IoBuffer reply;
    std::string failure;
};

// A device that plays on one of the game servers.
class Device {
public:
    Device(const PracticeServer& server, std::size_t realm = 0)
        : m_address(server.gameAddress(realm))
        , m_connection(make<TcpConnectProducer>(m_address))
    {
    }
    // Returns the role's id, 0 for none, or -1.
    int logIn(const std::string& account, const std::string& password)
    {
        auto witness = make<Witness>();
        auto attempt = make<Certify>(m_connection.get(), account + "|device", password, witness.get(), m_address);
        attempt->run();
        EXPECT_TRUE(witness->hears(" "));
        return witness->heard.starts_with("303:") ? std::stoi(witness->heard.substr(4)) : -1;
    }
    engine::Ref<Answer> ask(int port, const std::vector<Field>& fields)
    {
        IoBuffer request;
        for (const Field& field : fields) {
            if (auto* byte = std::get_if<char>(&field))
                request.writeByte(*byte);
            else if (auto* number = std::get_if<int>(&field))
                request.writeInt(*number);
            else
                request.writeUtf(std::get<std::string>(field));
        }
        auto answer = make<Answer>();
        dataAccessHandler()->access(m_connection.get(), port, &request, answer.get(), 0);
        EXPECT_TRUE(pumpUntil([&] { return answer->isThere; }));
        return answer;
    }

private:
    std::string m_address;
    engine::Ref<TcpConnectProducer> m_connection;
};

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
