/*
 * Speaks the game's protocol to a practice server over plain sockets and checks the bytes that
 * come back: answers, pushed news, refusals, and the end of the connection for clients that break
 * the rules. RawClient puts a serial number and a length before what it sends, and takes apart the
 * frames it receives; the fixture supplies a server with one account. Answers and news share one
 * stream, so a test has to read the answer to a login before it can look at what follows.
 */
#include "client/ClientHelpers.h"
#include "client/Credential.h"
#include "client/IoBuffer.h"
#include "client/ServerRandom.h"
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "server/PlayerState.h"
#include "server/PracticeServer.h"
#include "stage/Bytes.h"
#include "stage/LogCapture.h"
#include "stage/TemporaryFolder.h"

#include <boost/asio.hpp>
#include <gtest/gtest.h>

#include <poll.h>
#include <sys/resource.h>

#include <stdexcept>
#include <thread>

using boost::asio::ip::tcp;
using client::IoBuffer;
using practice::PracticeServer;

namespace {

constexpr int echoPort = 9;
constexpr int accountPort = 10;
constexpr int returnPort = 4;
constexpr int requestId = -7;
constexpr int connectionEnded = -1;

// A client that writes and reads the bytes of the protocol by hand.
class RawClient {
public:
    explicit RawClient(const PracticeServer& server)
    {
        std::string address = server.gameAddress();
        int port = std::stoi(address.substr(address.rfind(':') + 1));
        m_socket.connect({ boost::asio::ip::address_v4::loopback(), static_cast<unsigned short>(port) });
    }

    // Adds no header, so that a test can send one that is wrong on purpose.
    void sendBytes(std::string_view bytes) { boost::asio::write(m_socket, boost::asio::buffer(bytes)); }
    void send(std::string_view payload)
    {
        // The server ends a connection whose serial is out of step, so each frame has to take
        // exactly one number from m_serials.
        sendBytes(bytesOf({ m_serials.serial(), static_cast<int>(payload.size()) }) + std::string(payload));
    }
    void ask(int serverPort, std::string_view payload = {})
    {
        // The first number packs two ports, the server's in the upper half and the one for the
        // answer in the lower: port 9 gives 0x00090004. The id comes back in the answer.
        send(bytesOf({ serverPort << 16 | returnPort, requestId }) + std::string(payload));
    }

    // Returns the client port and the payload of the next frame.
    std::pair<int, IoBuffer> read()
    {
        IoBuffer length(readBytes(4));
        IoBuffer body(readBytes(static_cast<std::size_t>(length.readInt())));
        // An empty body counts as the end of the connection, so a frame of length 0 would look the
        // same.
        int port = body.length() ? body.readUnsignedShort() : connectionEnded;
        return { port, body };
    }
    // Returns what follows the status in the next answer, and expects this status.
    IoBuffer result(int status = 200)
    {
        // Takes the very next frame, whatever it is. Where news may come first, a test has to call
        // read() in a loop instead.
        auto [port, reply] = read();
        EXPECT_EQ(port, returnPort);
        EXPECT_EQ(reply.readInt(), requestId);
        EXPECT_EQ(reply.readUnsignedShort(), status);
        return reply;
    }

    // The credential is encoded with a seed that the server gives out first. The answer to the
    // credential itself stays unread, so the caller has to fetch it with result().
    void login(const std::string& account, const std::string& secret)
    {
        ask(ServerPort::seed);
        IoBuffer payload;
        payload.writeUtf(client::encodeCredential(account + ":" + secret, result().readInt()));
        ask(ServerPort::credential, payload.unread());
    }

private:
    // Returns fewer bytes where the connection ends.
    std::string readBytes(std::size_t count)
    {
        std::string bytes(count, '\0');
        std::size_t have = 0;
        boost::system::error_code error;
        pollfd readable { m_socket.native_handle(), POLLIN, 0 };
        while (have < count && !error) {
            // Reading would block for as long as the server is silent, so each wait is limited to
            // ten seconds and then fails the test with an exception.
            if (poll(&readable, 1, 10000) != 1)
                throw std::runtime_error("the server says nothing, and doesn't end the connection either");
            // When the connection ends, this sets the error and adds nothing, which ends the loop
            // with the bytes that have come so far.
            have += m_socket.read_some(boost::asio::buffer(bytes.data() + have, count - have), error);
        }
        bytes.resize(have);
        return bytes;
    }

    // The socket is built on the context, so the context must be declared before it.
    boost::asio::io_context m_context;
    tcp::socket m_socket { m_context };
    client::NormalSerialNumHandle m_serials;
};

class ProtocolTest : public testing::Test {
protected:
    ProtocolTest() { server.addAccount("anna", "secret"); }
    PracticeServer server;
    // A client sends the MD5 digest in place of the password, while addAccount() takes the
    // password itself.
    std::string digest = client::md5("secret");
};

} // namespace

TEST_F(ProtocolTest, AnswersPingsAndRequests)
{
    RawClient client(server);
    // A ping goes to port 1 and names port 2 for the answer, which repeats the number.
    client.send(bytesOf({ 0x00010002, 4711 }));
    auto [port, code] = client.read();
    EXPECT_EQ(port, 2);
    EXPECT_EQ(code.unread(), bytesOf({ 4711 }));
    client.ask(echoPort, "hello");
    EXPECT_EQ(client.result().unread(), "hello");
    client.ask(9999);
    EXPECT_EQ(client.result(500).readUtf(), "connect server error");
    client.ask(ServerPort::credential); // the request lacks its text
    EXPECT_NE(client.result(500).readUtf(), "");
}

TEST_F(ProtocolTest, WhatIsDueForEverybodyIsToldThoughNobodyAsks)
{
    constexpr int marquee = 56;
    constexpr std::int64_t period = 600'000;
    RawClient client(server);
    client.login("anna", digest);
    client.result();
    client::advanceClock(period);
    auto [port, news] = client.read();
    // The type byte is read only from frames that are news, and the loop leaves news just behind
    // that byte, where the text starts.
    while (port != ClientPort::news || news.readByte() != marquee)
        std::tie(port, news) = client.read();
    // The clock doesn't belong to the fixture, so the shift is taken back for the tests that
    // follow.
    client::advanceClock(-period);
    EXPECT_NE(news.readUtf(), "");
}

TEST_F(ProtocolTest, WhoPlaysWhileNothingCanBeSavedIsToldSo)
{
    constexpr int marquee = 56;
    TemporaryFolder folder;
    std::filesystem::create_directory(folder.path + "players.json.new"); // in the way of the new file
    PracticeServer unsaved({ .players = folder.path });
    unsaved.addAccount("anna", "secret", { "Anna" });
    RawClient client(unsaved);
    client.login("anna", digest);
    client.result();
    client::advanceClock(60'000); // the harbour's own lines may come before
    auto [port, news] = client.read();
    // The conditions read on through the frame, first the type and then the text, so their order
    // must stay as it is.
    while (port != ClientPort::news || news.readByte() != marquee || !news.readUtf().starts_with("The server can't save"))
        std::tie(port, news) = client.read();
    client::advanceClock(-60'000);
}

TEST_F(ProtocolTest, WhatOneDoesToAnotherIsToldAtOnce)
{
    constexpr int gems = 38, amount = 7;
    server.addAccount("bob", "secret", { "Bob" });
    RawClient anna(server), bob(server);
    anna.login("anna", digest);
    anna.result();
    bob.login("bob", digest);
    bob.result();
    server.edit("bob", [](practice::PlayerState& player) { player.give({ .type = 7, .amount = amount }); });
    anna.ask(accountPort);
    auto [port, news] = bob.read();
    // Another port, such as that of an ended connection, also stops the loop; the expectation
    // below then reports it instead of the test waiting on.
    while (port == ClientPort::news && news.readByte() != gems)
        std::tie(port, news) = bob.read();
    EXPECT_EQ(port, ClientPort::news);
    EXPECT_TRUE(news.readBoolean());
    EXPECT_EQ(news.readInt(), amount);
}

TEST_F(ProtocolTest, WhoIsPassedInTheRankingOfAchievementsHearsOfIt)
{
    constexpr int achievement = 34, claim = 1, oldSalt = 1;
    server.addAccount("bob", "secret", { "Bob" });
    server.addAccount("carl", "secret", { "Carl" });
    RawClient carl(server), bob(server);
    for (auto [client, name] : { std::pair(&carl, "carl"), { &bob, "bob" } }) {
        client->login(name, digest);
        client->result();
    }
    // Carl's claim lifts him past Bob, who has sent nothing since his login and so must be told
    // unasked.
    IoBuffer payload;
    payload.writeByte(claim);
    payload.writeShort(oldSalt);
    carl.ask(ServerPort::achievement, payload.unread());
    auto [port, news] = bob.read();
    while (port != connectionEnded && (port != ClientPort::news || news.readByte() != achievement))
        std::tie(port, news) = bob.read();
    EXPECT_EQ(port, ClientPort::news);
}

TEST_F(ProtocolTest, ALoginIsThatOfTheAccountOnEveryDevice)
{
    RawClient phone(server), tablet(server);
    phone.ask(accountPort);
    EXPECT_EQ(phone.result(500).readUtf(), "not_logged_in");
    EXPECT_FALSE(server.push("anna", ClientPort::news, IoBuffer()));

    // The part behind the bar names the device. The account is the part before it, as the answer
    // from accountPort shows.
    phone.login("anna|phone", digest);
    phone.result();
    phone.ask(accountPort);
    EXPECT_EQ(phone.result().readUtf(), "anna");
    EXPECT_TRUE(server.push("anna", ClientPort::news, IoBuffer(std::string_view("news"))));
    auto [pushPort, news] = phone.read();
    EXPECT_EQ(pushPort, ClientPort::news);
    EXPECT_EQ(news.unread(), "news");

    tablet.login("anna|tablet", digest);
    tablet.result();
    // The second login takes the account away from the phone, which hears the account and the
    // address of the newcomer. Its connection stays open, but its next request is refused.
    auto [collisionPort, texts] = phone.read();
    EXPECT_EQ(collisionPort, 701);
    EXPECT_EQ(texts.readUtf(), "anna");
    EXPECT_EQ(texts.readUtf(), "127.0.0.1");
    phone.ask(accountPort);
    phone.result(500);
}

TEST_F(ProtocolTest, AnOldLoginThrowsNobodyOutWhoPlaysElsewhere)
{
    // Returns the third text of the answer, which is the login that comeBack() later presents in
    // place of a password.
    auto newLogin = [&](RawClient& client, const std::string& device) {
        client.login("anna|" + device, digest);
        IoBuffer reply = client.result();
        reply.readUtf();
        reply.readUtf();
        return reply.readUtf();
    };
    auto comeBack = [](RawClient& client, const std::string& login, int status) {
        IoBuffer payload;
        payload.writeUtf(login);
        client.ask(ServerPort::login, payload.unread());
        return client.result(status);
    };
    RawClient phone(server), tablet(server), phoneAgain(server), tabletAgain(server);
    // The variables are initialised in order, so the phone logs in first and the tablet then takes
    // the account over.
    const std::string onPhone = newLogin(phone, "phone"), onTablet = newLogin(tablet, "tablet");
    newLogin(tablet, "tablet"); // the tablet logs in twice, since the first answer was lost
    EXPECT_EQ(comeBack(phoneAgain, onPhone, 500).readUtf(), "login_in_use");
    tablet.ask(accountPort);
    EXPECT_EQ(tablet.result().readUtf(), "anna");
    // onTablet is the older of the tablet's two logins. It is accepted all the same, since the
    // account is in use on this very device, while the phone's was refused.
    comeBack(tabletAgain, onTablet, 200); // the tablet's old connection is still open
    tabletAgain.ask(accountPort);
    EXPECT_EQ(tabletAgain.result().readUtf(), "anna");
}

TEST_F(ProtocolTest, ACredentialCantBeUsedTwice)
{
    RawClient client(server);
    client.ask(ServerPort::seed);
    IoBuffer credential;
    credential.writeUtf(client::encodeCredential("anna|phone:" + digest, client.result().readInt()));
    client.ask(ServerPort::credential, credential.unread());
    client.result();
    // The same bytes without a new seed must fail, though the password in them is right.
    client.ask(ServerPort::credential, credential.unread());
    EXPECT_EQ(client.result(500).readUtf(), "account_or_password_wrong");
}

TEST_F(ProtocolTest, TakesTwentyNewGuestsAMinute)
{
    // The client is local, so its connection closes before the next guest comes.
    auto logIn = [&](int device, int status) {
        RawClient client(server);
        client.login("@uid@|device" + std::to_string(device), "secret");
        client.result(status);
    };
    for (int device = 0; device < 20; ++device)
        logIn(device, 200);
    // Devices 0 to 19 are the twenty; this is the twenty-first.
    logIn(20, 500);
    logIn(3, 200); // the server knows this device already
}

TEST_F(ProtocolTest, KeepsRoomForWhoeverLogsIn)
{
    RawClient anna(server);
    anna.login("anna", digest);
    anna.result();
    RawClient oldest(server);
    std::vector<std::unique_ptr<RawClient>> strangers;
    for (int i = 0; i < 200; ++i)
        strangers.push_back(std::make_unique<RawClient>(server));
    // Anna's connection is older still, but she has logged in, so the oldest one without a login
    // has to make way. The first of the strangers is next in line and must still answer below, so
    // no more are closed than needed.
    EXPECT_EQ(oldest.read().first, connectionEnded);
    for (RawClient* client : { &anna, strangers.front().get(), strangers.back().get() }) {
        client->ask(echoPort, "hello");
        EXPECT_EQ(client->result().unread(), "hello");
    }
}

TEST_F(ProtocolTest, GoesOnOnceTheSystemHasLinesAgain)
{
    rlimit usual {};
    ASSERT_EQ(getrlimit(RLIMIT_NOFILE, &usual), 0);
    // The limit holds for the whole process, so the test's own sockets can use up the files that
    // the server needs.
    const rlimit few { 200, usual.rlim_max };
    ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &few), 0);
    {
        // The block closes the sockets at its end, which frees their files before the new client
        // connects.
        boost::asio::io_context context;
        const std::string address = server.gameAddress();
        const tcp::endpoint place(
            boost::asio::ip::address_v4::loopback(), static_cast<unsigned short>(std::stoi(address.substr(address.rfind(':') + 1))));
        std::vector<tcp::socket> sockets;
        for (boost::system::error_code full; !full;)
            sockets.emplace_back(context).open(tcp::v4(), full);
        // The last socket is the one that failed to open. It holds no file, so removing it frees
        // none.
        sockets.pop_back();
        sockets.front().connect(place); // the server has no file left to accept this connection
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    setrlimit(RLIMIT_NOFILE, &usual);
    RawClient anna(server);
    anna.ask(echoPort, "hello");
    EXPECT_EQ(anna.result().unread(), "hello");
}

TEST_F(ProtocolTest, LeavesWhoNeverReads)
{
    constexpr int megabytes = 64;
    RawClient client(server);
    client.login("anna", digest); // without a login, the client may not send such long frames
    client.result();
    // With its four leading bytes, a frame has exactly 1 MiB. It is a ping, whose answer repeats
    // the payload, so answers of about the same size pile up while this client doesn't read them.
    const std::string frame = bytesOf({ 0x00010002 }) + std::string((1 << 20) - 4, 'x');
    auto sendAll = [&] {
        for (int i = 0; i < megabytes; ++i)
            client.send(frame);
    };
    // Once the server has ended the connection, a further write fails, and that is the exception
    // expected here.
    EXPECT_THROW(sendAll(), boost::system::system_error);
}

TEST_F(ProtocolTest, LeavesWhoSendsDamagedFrames)
{
    LogCapture log;
    // A new connection starts with the serial that a new handle gives first, so the number after
    // it is out of step.
    int serial = client::NormalSerialNumHandle().serial();
    const int tooLong = (1 << 16) + 1; // too long for a client that hasn't logged in
    // One header each for a wrong serial, a negative length and a length above the limit. No
    // payload follows, so the server has to decide by the header alone.
    for (const std::string& header : { bytesOf({ serial + 1, 8 }), bytesOf({ serial, -1 }), bytesOf({ serial, tooLong }) }) {
        RawClient client(server);
        client.sendBytes(header);
        EXPECT_EQ(client.read().first, connectionEnded);
    }
    EXPECT_EQ(log.count("frames that aren't its own"), 3);
}
