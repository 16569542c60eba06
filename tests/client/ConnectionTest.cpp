/*
 * Drives the client's connections against a Peer that plays the server. The fixture connects
 * through a TcpConnectProducer, a Client writes down events and messages as text, and the tests
 * compare that text and the bytes that reach the peer. In that text 104 stands for a connection
 * made and 101 for one lost, while getConnect reports 1 or 0. The tests set the pace of time
 * through run and advanceClock. The connect factory is shared by the tests, so the fixture must
 * take its port out again.
 */
#include "client/ActionEvent.h"
#include "client/BuiltInPorts.h"
#include "client/ConnectFactory.h"
#include "client/Protocol.h"
#include "client/TcpConnectProducer.h"
#include "client/Timer.h"
#include "stage/Bytes.h"
#include "stage/Device.h"
#include "stage/LogCapture.h"
#include "stage/Peer.h"
#include "stage/Witness.h"

#include <dlfcn.h>
#include <gtest/gtest.h>

using namespace client;
using engine::make;
using engine::Ref;

namespace {

// Builds a frame as the server sends it: four bytes of length, two of port, then the payload. The
// length includes the port, so "abc" has length 5.
std::string frame(int port, std::string_view payload)
{
    IoBuffer buffer;
    buffer.writeInt(static_cast<int>(payload.size()) + 2);
    buffer.writeShort(port);
    buffer.write(payload.data(), static_cast<int>(payload.size()));
    return std::string(buffer.unread());
}

// Writes down in "heard" what connections, ports and events tell it.
struct Client : Witness, ActionListener, TransmitHandler {
    ~Client() override
    {
        if (connection)
            connection->close(); // otherwise the next test would hear that this connection has ended
    }
    void action(ActionEvent& event) override
    {
        heard += std::to_string(event.code) + event.errorMessage() + " ";
        // Keeps the connection of the latest event, so that the destructor can close it.
        connection = engine::as<Connect>(event.parameter());
    }
    void transmit(Connect&, IoBuffer& body) override { heard += std::string(body.unread()) + " "; }

    Ref<Connect> connection;
};

class ConnectionTest : public testing::Test {
protected:
    ConnectionTest()
    {
        init();
        getConnectFactory()->getPortService().setPort(3000, witness);
    }
    ~ConnectionTest() override
    {
        // Has to come before run, which then fires the event of the ended connection while the
        // witness is still there to take it.
        producer = nullptr;
        run(currentTimeMillis()); // fires the event that the connection has ended
        // The port service outlives the test and would otherwise still lead to this test's
        // witness.
        getConnectFactory()->getPortService().setPort(3000, nullptr);
    }
    bool connect()
    {
        producer = make<TcpConnectProducer>(peer.url());
        producer->setListener(witness.get());
        bool isConnected = peer.accept() && witness->hears("104 ");
        advanceClock(1000); // so that a connection that ends now doesn't count as a failed attempt
        return isConnected;
    }

    Peer peer;
    Ref<Client> witness = make<Client>();
    Ref<TcpConnectProducer> producer;
};

std::mutex nameServer; // while a test holds it, no name is found

} // namespace

// As on a device that has only IPv6, with a name server that knows nothing but "two.places", a server at 127.0.0.2 and 127.0.0.1.
extern "C" int getaddrinfo(const char* name, const char* port, const addrinfo* hints, addrinfo** found)
{
    // This definition takes the place of the library's function in the whole program; RTLD_NEXT
    // finds the library's own behind it.
    static const auto find = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    std::lock_guard lock(nameServer);
    // Besides "two.places", only names that begin with a digit are looked up, and only if the
    // caller doesn't ask for AI_ADDRCONFIG, which leaves out kinds of address that the device
    // itself lacks.
    if (std::string_view(name) != "two.places")
        return std::isdigit(*name) && !(hints->ai_flags & AI_ADDRCONFIG) ? find(name, port, hints, found) : EAI_NONAME;
    addrinfo number = *hints;
    number.ai_flags = AI_NUMERICHOST;
    return find("127.0.0.2", port, &number, found) || find("127.0.0.1", port, &number, &(*found)->ai_next);
}

TEST(FrameReader, CutsFramesHoweverTheBytesArrive)
{
    std::string large(3000, 'x');
    std::string stream = frame(1, "") + frame(2, large) + frame(3, "abc");
    // Steps of 1 and 3 split even the length of a frame, and the last step delivers all three
    // frames at once.
    for (std::size_t step : { std::size_t { 1 }, std::size_t { 3 }, std::size_t { 1024 }, stream.size() }) {
        FrameReader reader;
        Ref<IoBuffer> body;
        std::vector<std::string> bodies;
        for (std::size_t at = 0; at < stream.size(); at += step) {
            reader.append(std::string_view(stream).substr(at, step));
            // A piece can complete several frames or none. Each body still begins with its port,
            // two bytes that are cut off here.
            while (reader.next(body))
                bodies.emplace_back(body->unread().substr(2));
        }
        EXPECT_EQ(bodies, std::vector<std::string>({ "", large, "abc" })) << step;
    }
}

TEST(FrameReader, RefusesLengthsThatCantBeTrue)
{
    // A length includes the port's two bytes, so 1 is too short. At the other end, one byte more
    // than 16 MiB is refused.
    for (int length : { -1, 0, 1, (16 << 20) + 1, -2147483647 - 1 }) {
        FrameReader reader;
        reader.append(frame(1, "good") + bytesOf({ length }) + "rest");
        Ref<IoBuffer> body;
        // The good frame before the damaged length is still handed out.
        EXPECT_TRUE(reader.next(body));
        EXPECT_FALSE(reader.next(body));
        EXPECT_TRUE(reader.isDamaged()) << length;
    }
}

TEST(ServerRandom, IsTheMinimalStandardGenerator)
{
    ServerRandom random(12345);
    std::int64_t expected = 12345;
    for (int i = 0; i < 1000; ++i) {
        // The product can exceed 32 bits, hence the 64-bit variable.
        expected = (expected ^ 123459876) * 16807 % 2147483647;
        ASSERT_EQ(random.randomInt(), expected);
    }
    ServerRandom same(7), other(7);
    // The upper bound is excluded and bounds in the wrong order are exchanged, so each call can
    // only give 5.
    EXPECT_EQ(same.randomInt(5, 5) + same.randomInt(5, 6) + same.randomInt(6, 5), 15);
    EXPECT_EQ(same.randomInt(), other.randomInt()); // the three calls before had only one possible result, so they drew no number
    for (int i = 0; i < 100; ++i) {
        int value = same.randomInt(9, 3);
        EXPECT_TRUE(value >= 3 && value < 9);
    }
    // Even the smallest int as seed must not lead to a negative number.
    EXPECT_GE(ServerRandom(-2147483647 - 1).randomInt(), 0);

    // next uses up one number just as serial does, so both handles then give their second one.
    NormalSerialNumHandle serials, skipping;
    serials.serial();
    skipping.next();
    EXPECT_EQ(skipping.serial(), serials.serial());
}

TEST(URL, IsReadWithoutRegardToCase)
{
    URL url("TCP://MyHost:7000");
    // Comparison and address ignore case, but getUrl keeps the spelling that was given.
    EXPECT_TRUE(url.equals(URL("tcp://myhost:7000")));
    EXPECT_EQ(url.getUrl(), "TCP://MyHost:7000");
    EXPECT_EQ(url.address() + " " + url.port(), "myhost 7000");
    EXPECT_EQ(URL("nonsense").port(), "");
}

TEST_F(ConnectionTest, FramesGoBothWays)
{
    ASSERT_TRUE(connect());
    IoBuffer payload(std::string_view("ab"));
    producer->send(payload);
    producer->send(payload);
    const Protocol& protocol = Protocol::current();
    // The first serial number is fixed by the protocol; the second is the first draw of a
    // generator seeded with serialState.
    int second = ServerRandom(protocol.serialState).randomInt();
    // A frame to the server is a serial number, the payload's length and the payload: 4 + 4 + 2 =
    // 10 bytes, twice.
    EXPECT_EQ(peer.read(20), bytesOf({ protocol.firstSerial, 2 }) + "ab" + bytesOf({ second, 2 }) + "ab");

    // Nobody listens on ports 9 and 65535, and their frames must not disturb the others. Port 1
    // sends its payload back.
    peer.send(frame(3000, "one") + frame(9, "nobody") + frame(65535, "") + frame(3000, "two") + frame(1, "echo"));
    EXPECT_EQ(peer.read(12).substr(4), bytesOf({ 4 }) + "echo");
    // The echo was sent last, so once it is back the frames before it have been handled.
    EXPECT_EQ(witness->heard, "104 one two ");
}

TEST_F(ConnectionTest, ConnectsAgainAndSendsWhatWasHeldOnce)
{
    ASSERT_TRUE(connect());
    IoBuffer first(std::string_view("held")), second(std::string_view("dropped"));
    // Ends the connection, sends two payloads while there is none, lets one attempt fail, and then
    // lets the client connect again. sofar is all that the witness has heard up to the loss, since
    // its text isn't cleared between rounds.
    auto loseAndRegain = [&](const std::string& sofar) {
        LogCapture log;
        peer.stop();
        peer.hangUp();
        EXPECT_TRUE(witness->hears(sofar));
        producer->send(first);
        producer->send(second);
        EXPECT_TRUE(pumpUntil([&] { return log.count("连接状态") == 1; })); // the peer refuses the connection
        peer.startAgain();
        // After a failed attempt the client waits before it tries again; this runs the timers as
        // of three seconds later.
        run(currentTimeMillis() + 3000);
        bool isConnected = peer.accept() && witness->hears(sofar + "104 ");
        advanceClock(1000);
        return isConnected;
    };
    ASSERT_TRUE(loseAndRegain("104 101 "));
    EXPECT_EQ(peer.read(12).substr(4), bytesOf({ 4 }) + "held");
    // Nothing follows "held": of the payloads sent without a connection, only the first was kept.
    EXPECT_EQ(peer.unread(), 0u);

    producer->setAgeLimit(-1); // any payload that is kept is too old then
    ASSERT_TRUE(loseAndRegain("104 101 104 101 "));
    EXPECT_EQ(peer.unread(), 0u);
}

TEST_F(ConnectionTest, WhatWasHeldFollowsTheLogin)
{
    struct Login : engine::Object, ChangeListener {
        // Sends "hello" from within the event of a new connection, and "order" on the loss of the
        // old one, when there is no connection to carry it.
        void change(engine::Object* source, int code) override
        {
            IoBuffer payload(std::string_view(code == TcpConnectProducer::eventConnected ? "hello" : "order"));
            engine::as<TcpConnectProducer>(source)->send(payload);
        }
    };
    ASSERT_TRUE(connect());
    auto login = make<Login>();
    producer->setListener(login.get());
    peer.hangUp();
    ASSERT_TRUE(peer.accept());
    // "order" was sent first, yet it must arrive after "hello". Each frame has 4 + 4 + 5 = 13
    // bytes.
    EXPECT_EQ(peer.read(13).substr(8), "hello");
    EXPECT_EQ(peer.read(13).substr(8), "order");
}

TEST_F(ConnectionTest, RetryTakesAFreshConnection)
{
    ASSERT_TRUE(connect());
    producer->retry();
    EXPECT_TRUE(peer.isAbandoned()); // the connection was cut off, so that an order that the client gave up isn't carried out later
    ASSERT_TRUE(peer.accept());
    EXPECT_TRUE(witness->hears("104 101 104 "));
}

TEST_F(ConnectionTest, AServerThatHangsUpAtOnceIsAskedAgainLater)
{
    ASSERT_TRUE(connect());
    peer.hangUp();
    ASSERT_TRUE(peer.accept()); // the client reconnects at once
    LogCapture log;
    // The clock hasn't been advanced since this connection was made, unlike in connect, so its end
    // counts as a failed attempt and the next one has to wait.
    peer.hangUp();
    ASSERT_TRUE(witness->hears("104 101 104 101 "));
    EXPECT_EQ(log.count("创建连接"), 0);
    run(currentTimeMillis() + 3000);
    EXPECT_EQ(log.count("创建连接"), 1);
    EXPECT_TRUE(peer.accept());
}

TEST_F(ConnectionTest, AServerThatReadsNothingIsLeft)
{
    ASSERT_TRUE(connect());
    LogCapture log;
    IoBuffer payload(std::string(1 << 20, 'x'));
    // The peer reads nothing, so the payloads of 1 MiB pile up until the client gives up and logs
    // it; 100 rounds are the limit if it never does.
    for (int i = 0; i < 100 && log.lines.empty(); ++i)
        producer->send(payload);
    EXPECT_EQ(log.count("unread: the connection ends"), 1);
    EXPECT_TRUE(witness->hears("101 "));
}

TEST_F(ConnectionTest, AnAnswerBehindMuchNewsWinsOverItsTimeOut)
{
    ASSERT_TRUE(connect());
    auto answer = make<Answer>();
    dataAccessHandler()->access(producer.get(), 1010, nullptr, answer.get(), 0);
    // The id comes after the serial number, the length and four more bytes. The answer has to
    // repeat it.
    const std::string request = peer.read(16).substr(12); // the request's id
    std::string news;
    for (int i = 0; i < 40; ++i)
        news += frame(9, std::string(1000, '.'));
    // The explicit length is needed because the text begins with a zero byte; together the two
    // bytes are the number 200.
    constexpr std::string_view succeeded("\0\xc8", 2);
    // The answer lies behind 40 frames of 1006 bytes, about 40 KB, and the time-out is already due
    // when the client gets to read. It must read as far as the answer before it lets the time-out
    // fire.
    peer.deliver(news + frame(4, request + std::string(succeeded)));
    run(currentTimeMillis() + DataAccessHandler::replyTimeout);
    EXPECT_TRUE(answer->isThere);
    EXPECT_EQ(answer->failure, "");
}

TEST_F(ConnectionTest, AServerThatNeverStopsSendingDoesNotHoldUpTheFrame)
{
    static constexpr int never = 1000;
    struct Chatter : engine::Object, TransmitHandler {
        explicit Chatter(Peer& peer)
            : peer(peer)
        {
        }
        void transmit(Connect&, IoBuffer&) override
        {
            // Each frame that is handled makes the peer send another, so reading until nothing is
            // left would go on for as long as this limit allows. The limit lets the test end even
            // then.
            if (++frames < never)
                peer.send(frame(3000, "and"));
        }
        Peer& peer;
        int frames = 0;
    };
    ASSERT_TRUE(connect());
    auto chatter = make<Chatter>(peer);
    getConnectFactory()->getPortService().setPort(3000, chatter);
    peer.deliver(frame(3000, "once"));
    run(currentTimeMillis());
    // One run must handle some of the frames but return before the peer stops sending.
    EXPECT_GT(chatter->frames, 0);
    EXPECT_LT(chatter->frames, never);
}

TEST_F(ConnectionTest, AServerMayReseedTheSerialNumbers)
{
    ASSERT_TRUE(connect());
    getConnectFactory()->getPortService().setPort(3001, make<SnPort>());
    // SnPort takes 77 as the next serial number. The empty frame to port 1 makes the client send
    // something, which shows that number with a length of 0.
    peer.send(frame(3001, bytesOf({ 77 })) + frame(1, ""));
    EXPECT_EQ(peer.read(8), bytesOf({ 77, 0 }));
}

TEST_F(ConnectionTest, ADamagedStreamEndsTheConnection)
{
    ASSERT_TRUE(connect());
    LogCapture log;
    peer.send(frame(3000, "last") + bytesOf({ -5 }));
    // The frame before the damaged length still arrives; only then does the connection end, and
    // the client makes a new one.
    EXPECT_TRUE(witness->hears("last 101 "));
    EXPECT_EQ(log.count("frame of -5 bytes"), 1);
    EXPECT_TRUE(peer.accept());
}

TEST_F(ConnectionTest, OneConnectionServesAllWhoAskForAPlace)
{
    auto other = make<Client>(), late = make<Client>(), gone = make<Client>();
    ConnectFactory& factory = *getConnectFactory();
    // Four requests for one place lead to a single connection. The witness asks twice but hears of
    // it once, and gone is taken off the list before the connection stands.
    for (const auto& waiting : { witness, gone, other, witness })
        factory.getConnect(URL(peer.url()), waiting.get());
    factory.clearCallBack(gone.get(), URL(peer.url()));
    ASSERT_TRUE(peer.accept());
    ASSERT_TRUE(other->hears("1 "));
    EXPECT_EQ(witness->heard + gone->heard, "1 ");
    // openConnect makes a connection of its own, although one to this place exists.
    factory.openConnect(URL(peer.url()), gone.get());
    EXPECT_TRUE(peer.accept() && gone->hears("1 "));
    // The place is recognised in lower case too, and as its connection stands, the answer comes at
    // once.
    factory.getConnect(URL(strlwr(peer.url())), late.get());
    EXPECT_EQ(late->heard, "1 ");
    // From here on requests are answered at once with 0.
    factory.stop();
    factory.getConnect(URL(peer.url()), late.get());
    EXPECT_EQ(late->heard, "1 0 ");
}

TEST_F(ConnectionTest, FailuresAreNamed)
{
    std::string url = peer.url();
    peer.stop();
    getConnectFactory()->getConnect(URL(url), witness.get());
    EXPECT_TRUE(witness->hears("0connect server error "));

    witness->heard.clear();
    getConnectFactory()->getConnect(URL("tcp://no.such.host.invalid:1"), witness.get());
    // An unknown name is reported as a time-out, not as a server error. Each turn runs the timers
    // as of a full connectTimeout later.
    EXPECT_TRUE(pumpUntil([&] {
        run(currentTimeMillis() + TcpConnect::connectTimeout);
        return witness->heard == "0connect time out ";
    }));
}

TEST_F(ConnectionTest, ASlowNameServerAndASilentAddressKeepNobodyOut)
{
    using boost::asio::ip::tcp;
    // Both addresses are tried with the same port, so the silent server has to take the peer's
    // port number on 127.0.0.2.
    const URL url("tcp://two.places:" + URL(peer.url()).port());
    boost::asio::io_context service;
    const tcp::endpoint place(boost::asio::ip::make_address("127.0.0.2"), static_cast<std::uint16_t>(std::stoi(url.port())));
    tcp::acceptor silent(service, place.protocol());
    silent.bind(place);
    silent.listen(0);
    // It fills the queue of length 0, so a further attempt there is neither accepted nor refused.
    tcp::socket only(service); // the silent one has no room for a second
    only.connect(place);

    auto waiting = make<Client>();
    // getaddrinfo above waits for this lock, so the name stays unresolved while the time for
    // connecting runs out.
    std::unique_lock slow(nameServer);
    getConnectFactory()->getConnect(url, waiting.get());
    run(currentTimeMillis() + TcpConnect::connectTimeout);
    slow.unlock();
    // The client must still be waiting after the late answer, and must get past the silent first
    // address to the peer at the second.
    EXPECT_TRUE(peer.accept());
    EXPECT_TRUE(waiting->hears("1 "));
}

TEST_F(ConnectionTest, AServerThatLeavesPingsUnansweredIsLeft)
{
    ASSERT_TRUE(connect());
    auto pingAfter = [](int milliseconds) {
        advanceClock(milliseconds);
        // fires as if the clock had been set back by an hour
        TimerEvent(getConnectFactory(), 0, nullptr, 0).fire(currentTimeMillis() - 3600000);
    };
    pingAfter(0);
    std::string sent = peer.read(16);
    // The payload has 8 bytes. 0x00010002 is the shorts 1 and 2, and the answer below goes to port
    // 2 with the remaining four bytes.
    EXPECT_EQ(sent.substr(4, 8), bytesOf({ 8, 0x00010002 }));
    // The first answer doesn't match the ping and must do no harm. "pinged" comes last, so hearing
    // it means that both answers have been handled.
    peer.send(frame(2, "????") + frame(2, sent.substr(12)) + frame(3000, "pinged"));
    ASSERT_TRUE(witness->hears("pinged"));
    // This ping stays unanswered, but the silence is still 1000 ms short of the limit. The 1001 ms
    // below take it 1 ms beyond.
    pingAfter(ConnectFactory::longestSilence - 1000);
    run(currentTimeMillis());
    EXPECT_EQ(witness->heard, "104 pinged ");
    pingAfter(1001);
    EXPECT_TRUE(witness->hears("101 "));
}

TEST_F(ConnectionTest, ALoginElsewhereReachesTheListener)
{
    ASSERT_TRUE(connect());
    auto port = engine::as<LoginCollisionPort>(getConnectFactory()->getPortService().getPort(LoginCollisionPort::clientPort));
    ASSERT_TRUE(port);
    port->setListener(witness.get());
    IoBuffer texts;
    // The port skips the first text and reports the second, with code 250.
    texts.writeUtf("ignored");
    texts.writeUtf("another ship");
    peer.send(frame(LoginCollisionPort::clientPort, texts.unread()));
    EXPECT_TRUE(witness->hears("250:another ship "));
}
