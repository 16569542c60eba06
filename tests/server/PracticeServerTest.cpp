#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "game/login/Certify.h"
#include "server/PracticeServer.h"
#include "support/Pump.h"

#include <gtest/gtest.h>

using namespace client;
using engine::make;
using engine::Ref;
using practice::Fault;
using practice::PracticeServer;

namespace {

constexpr int echoPort = 9;

struct LoginWitness : engine::Object, ChangeListener {
    void changeO(engine::Object*, int code, engine::Object* failure) override
    {
        outcome = code;
        text = static_cast<ServerException*>(failure)->message;
    }
    void changeOO(engine::Object*, int code, engine::Object* id, engine::Object*) override
    {
        outcome = code;
        playerId = engine::as<engine::Integer>(id)->value;
    }
    int outcome = 0;
    int playerId = 0;
    std::string text;
};

struct ConnectionWitness : engine::Object, ChangeListener {
    void change(engine::Object*, int code) override { connections += code == TcpConnectProducer::eventConnected; }
    int connections = 0;
};

// Counts what comes for each request.
struct Requests : engine::Object, DataAccessCallBack {
    void action(ActionEvent& event) override
    {
        auto number = static_cast<std::size_t>(event.actionId());
        ++results[number];
        if (event.code == ActionEvent::succeeded)
            EXPECT_EQ(event.reply()->readInt(), event.actionId());
        else
            ++failures[event.errorMessage()];
    }
    void clear() override { }
    std::vector<int> results;
    std::map<std::string, int> failures;
};

class PracticeServerTest : public testing::Test {
protected:
    void SetUp() override
    {
        init();
        connection->setListener(connected.get());
        awaitConnection(1);
    }

    void awaitConnection(int number)
    {
        ASSERT_TRUE(pumpUntil([&] { return connected->connections >= number; }));
    }

    int logIn(const std::string& account, const std::string& password)
    {
        auto witness = make<LoginWitness>();
        auto attempt = make<Certify>(connection.get(), account, password, witness.get(), server.gameAddress());
        attempt->run();
        EXPECT_TRUE(pumpUntil([&] { return witness->outcome != 0; }));
        return witness->playerId;
    }

    PracticeServer server;
    Ref<ConnectionWitness> connected = make<ConnectionWitness>();
    Ref<TcpConnectProducer> connection = make<TcpConnectProducer>(server.gameAddress());
};

} // namespace

TEST_F(PracticeServerTest, LetsInWhoKnowsThePassword)
{
    server.addAccount("anna", "secret");
    int anna = logIn("anna", "secret");
    EXPECT_GT(anna, 0);
    EXPECT_EQ(logIn("anna", "guess"), 0);
    EXPECT_EQ(logIn("nobody", "secret"), 0);
    int guest = logIn("device@uid@", "device id");
    EXPECT_GT(guest, 0);
    EXPECT_NE(guest, anna);
    EXPECT_EQ(logIn("device@uid@", "device id"), guest);
}

TEST_F(PracticeServerTest, GivesEachOfAThousandRequestsOneResultThroughARestart)
{
    server.addAccount("anna", "secret");
    ASSERT_GT(logIn("anna", "secret"), 0);
    auto requests = make<Requests>();
    requests->results.assign(1000, 0);
    auto ask = [&](int first, int last) {
        for (int number = first; number < last; ++number) {
            IoBuffer payload;
            payload.writeInt(number);
            dataAccessHandler()->access(connection.get(), echoPort, &payload, requests.get(), number);
        }
    };
    auto answered = [&] { return std::count_if(requests->results.begin(), requests->results.end(), [](int count) { return count > 0; }); };

    server.misbehave(Fault::LoseReply, 5);
    server.misbehave(Fault::Refuse, 5);
    ask(0, 400);
    ASSERT_TRUE(pumpUntil([&] { return answered() >= 395; }));
    server.stop();
    ask(400, 500);
    server.start();
    awaitConnection(2);
    EXPECT_GT(logIn("anna", "secret"), 0);
    ask(500, 1000);
    ASSERT_TRUE(pumpUntil([&] { return answered() >= 895; }));
    advanceClock(DataAccessHandler::replyTimeout);
    ASSERT_TRUE(pumpUntil([&] { return answered() == 1000; }));

    EXPECT_EQ(requests->results, std::vector<int>(1000, 1));
    EXPECT_EQ(requests->failures["connect server error"], 5);
    EXPECT_GE(requests->failures["time out"], 5);
    EXPECT_LE(requests->failures["time out"], 105);
}

TEST_F(PracticeServerTest, CanLeaveAReplyUnfinished)
{
    auto requests = make<Requests>();
    requests->results.assign(1, 0);
    server.misbehave(Fault::CutReply);
    IoBuffer payload;
    payload.writeInt(0);
    dataAccessHandler()->access(connection.get(), echoPort, &payload, requests.get(), 0);
    awaitConnection(2);
    EXPECT_GT(logIn("device@uid@", "device id"), 0);
    EXPECT_EQ(requests->results[0], 0);
    dataAccessHandler()->clearCallBack(requests.get());
}
