/*
 * Runs the client's own networking code against a practice server held by the fixture, and checks
 * how logins, echoed requests and deliberately caused faults turn out. The fixture connects in its
 * set-up, and a Witness records what happens to the connection as text that the tests compare
 * with. Requests counts answers by the number a request carries both as its action id and as its
 * payload, so a lost or doubled answer shows as a count other than one. Where time matters, a test
 * moves the clock by hand instead of waiting.
 */
#include "server/PracticeServer.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "common/ServerPort.h"
#include "game/login/Certify.h"
#include "server/PlayerState.h"
#include "server/mail/MailboxState.h"
#include "stage/LogCapture.h"
#include "stage/Pump.h"
#include "stage/Witness.h"

#include <gtest/gtest.h>

using namespace client;
using engine::make;
using engine::Ref;
using practice::Fault;
using practice::PracticeServer;

namespace {

constexpr int echoPort = 9;

// Counts the answers to each request.
struct Requests : engine::Object, DataAccessCallBack {
    // An echoed number that differs from the action id would mean that a reply went to the wrong
    // request. Size results before asking, since the index isn't checked.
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
        // A fatal failure here keeps the test's body from running, so the tests can rely on an
        // open connection.
        ASSERT_TRUE(connected->hears("104 "));
    }

    // Returns the player's id; 0 where the login fails.
    int logIn(const std::string& account, const std::string& password)
    {
        auto witness = make<Witness>();
        auto attempt = make<Certify>(connection.get(), account, password, witness.get(), server.gameAddress());
        attempt->run();
        EXPECT_TRUE(witness->hears(" "));
        // A success is heard as the code, a colon and the id: "303:12 " gives 12, since stoi stops
        // at the space.
        return witness->heard.starts_with("303:") ? std::stoi(witness->heard.substr(4)) : 0;
    }

    // The connection's initialiser asks the server for its address, so the server must be declared
    // first.
    PracticeServer server;
    Ref<Witness> connected = make<Witness>();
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

    const LogCapture log; // so that the test doesn't print a line for each request that times out
    server.misbehave(Fault::LoseReply, 5);
    server.misbehave(Fault::Refuse, 5);
    ask(0, 400);
    // Five lost replies leave 395 of 400. The five refused requests count as answered, since their
    // errors reach action() too.
    ASSERT_TRUE(pumpUntil([&] { return answered() >= 395; }));
    advanceClock(1000); // a connection that ends within its first second would count as a failed attempt
    server.stop();
    ask(400, 500);
    server.start();
    // The text goes back to SetUp: the first 104 is from there, 101 is the end of that connection,
    // and the second 104 is the new one.
    ASSERT_TRUE(connected->hears("104 101 104 "));
    EXPECT_GT(logIn("anna", "secret"), 0);
    ask(500, 1000);
    // The hundred requests asked during the stop may still be open, so 1000 - 100 - 5 = 895
    // answers are enough here.
    ASSERT_TRUE(pumpUntil([&] { return answered() >= 895; }));
    advanceClock(DataAccessHandler::replyTimeout);
    ASSERT_TRUE(pumpUntil([&] { return answered() == 1000; }));

    EXPECT_EQ(requests->results, std::vector<int>(1000, 1));
    EXPECT_EQ(requests->failures["connect server error"], 5);
    EXPECT_GE(requests->failures["time out"], 5);
    // At most the five lost replies and the hundred requests from the stop run out of time.
    EXPECT_LE(requests->failures["time out"], 105);
}

TEST_F(PracticeServerTest, CanLeaveAReplyUnfinished)
{
    auto requests = make<Requests>();
    requests->results.assign(1, 0);
    advanceClock(1000);
    server.misbehave(Fault::CutReply);
    IoBuffer payload;
    payload.writeInt(0);
    dataAccessHandler()->access(connection.get(), echoPort, &payload, requests.get(), 0);
    ASSERT_TRUE(connected->hears("104 101 104 "));
    EXPECT_GT(logIn("device@uid@", "device id"), 0);
    EXPECT_EQ(requests->results[0], 0);
    // The request has had no answer, so its callback is withdrawn before requests goes out of
    // scope.
    dataAccessHandler()->clearCallBack(requests.get());
}

TEST_F(PracticeServerTest, AFaultCostsTheRequestAnErrorAndTheServerALineInItsLog)
{
    server.addAccount("anna", "secret");
    ASSERT_GT(logIn("anna", "secret"), 0);
    int damaged = 0;
    // The id leaves the edit through the captured reference, so that the request below can name
    // the damaged mail.
    server.edit("anna",
        [&damaged](practice::PlayerState& anna) { damaged = addMail(anna, { .type = MailType::Report, .details = "no digits" }).id; });
    constexpr int readReport = 10;
    LogCapture log;
    auto requests = make<Requests>();
    requests->results.assign(1, 0);
    IoBuffer payload;
    payload.writeByte(readReport);
    payload.writeInt(damaged);
    dataAccessHandler()->access(connection.get(), ServerPort::mail, &payload, requests.get(), 0);
    ASSERT_TRUE(pumpUntil([&] { return requests->results[0] == 1; }));
    EXPECT_EQ(requests->failures["connect server error"], 1);
    EXPECT_EQ(log.count("port 1012 has failed"), 1);
    EXPECT_GT(logIn("anna", "secret"), 0);
}
