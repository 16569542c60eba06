// Measures the game's network library beside the bare work: while many frames arrive, and while nothing happens.

#include "bench/Rounds.h"
#include "bench/Times.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/ConnectFactory.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "client/Timer.h"

#include <boost/asio.hpp>

#include <thread>

using namespace client;
namespace asio = boost::asio;
using asio::ip::tcp;

namespace {

// Both clients wait for exactly this many frames after each request, so the server has to send no
// fewer.
constexpr int frameCount = 100000;
constexpr int port = 3000;

// A server that sends all frames whenever it gets a byte.
class Server {
public:
    Server()
        : m_thread([this] { run(); })
    {
    }
    // run() ends when the client's connection closes or fails, and the join waits for that. The
    // benchmarks therefore declare a server before its client, so that the client is destroyed
    // first.
    ~Server() { m_thread.join(); }
    tcp::endpoint place() const { return m_place; }

private:
    void run()
    {
        IoBuffer stream;
        for (int i = 0; i < frameCount; ++i) {
            // The length 14 counts what follows it: 2 bytes for the port, 8 and 4 for the two
            // numbers. With its own 4 bytes a frame takes 18, the step in which PlainConnection
            // cuts its bytes.
            stream.writeInt(14);
            stream.writeShort(port);
            stream.writeLongLong(i);
            stream.writeInt(i);
        }
        tcp::socket socket = m_acceptor.accept();
        boost::system::error_code error;
        std::array<char, 256> request;
        // A client sends its next request after it has received the whole stream, so one read
        // never has to answer two requests. A closed connection gives 0 bytes and ends the loop.
        while (socket.read_some(asio::buffer(request), error) > 0)
            asio::write(socket, asio::buffer(stream.getArray(), static_cast<std::size_t>(stream.top())), error);
    }

    asio::io_context m_service;
    // Port 0 lets the system choose a free one, so two servers can run side by side. The clients
    // get the chosen port from place().
    tcp::acceptor m_acceptor { m_service, { asio::ip::address_v4::loopback(), 0 } };
    tcp::endpoint m_place = m_acceptor.local_endpoint();
    // Has to stay the last member: members are initialized in this order, and the thread uses
    // m_acceptor as soon as it starts.
    std::thread m_thread;
};

struct Counter : engine::Object, TransmitHandler {
    void transmit(Connect&, IoBuffer& body) override
    {
        // Reads a part of the body too, so that the measurement covers more than the delivery.
        sum += body.readLongLong();
        ++frames;
    }
    int frames = 0;
    long long sum = 0;
};

// Connects to the server with the game's own network library.
class Connection {
public:
    explicit Connection(const Server& server)
        : m_producer(engine::make<TcpConnectProducer>("tcp://127.0.0.1:" + std::to_string(server.place().port())))
    {
        init();
        getConnectFactory()->getPortService().setPort(port, m_counter);
        // The first round belongs to the setup, so that connecting doesn't count in the
        // measurement.
        receiveAll();
    }
    void receiveAll()
    {
        IoBuffer request(std::string_view("x"));
        m_producer->send(request);
        // Polls without a pause and returns when the last frame is counted, so the time covers the
        // whole stream.
        for (m_counter->frames = 0; m_counter->frames < frameCount;)
            run(currentTimeMillis());
    }

private:
    engine::Ref<Counter> m_counter = engine::make<Counter>();
    engine::Ref<TcpConnectProducer> m_producer;
};

struct Idler : engine::Object, TimerListener {
    void onTimer(TimerEvent&) override { }
};

// Reads the same bytes as a Connection in a plain loop, and copies each frame into a buffer of its own.
class PlainConnection {
public:
    explicit PlainConnection(const Server& server) { m_socket.connect(server.place()); }
    void receiveAll()
    {
        m_frames = 0;
        asio::write(m_socket, asio::buffer("x", 1));
        read();
        // Once run() has no more work, the context counts as stopped, and without this the next
        // run() would return at once.
        m_service.restart();
        m_service.run();
    }

private:
    // Each completed read starts the next one until the frames are complete. Then no work is left,
    // which lets run() in receiveAll() return; an error ends it the same way.
    void read()
    {
        m_socket.async_read_some(asio::buffer(m_chunk), [this](const auto& error, std::size_t count) {
            if (error)
                return;
            m_pending.append(m_chunk.data(), count);
            std::size_t offset = 0;
            // A chunk can end within a frame: a full one of 16384 bytes holds 910 frames and 4
            // bytes of the next, which stay in m_pending until more arrive.
            for (; m_pending.size() - offset >= 18; offset += 18, ++m_frames) {
                std::vector<char> frame(
                    m_pending.begin() + static_cast<long>(offset) + 4, m_pending.begin() + static_cast<long>(offset) + 18);
                benchmark::DoNotOptimize(frame.data());
            }
            m_pending.erase(0, offset);
            if (m_frames < frameCount)
                read();
        });
    }

    asio::io_context m_service;
    tcp::socket m_socket { m_service };
    std::array<char, 16384> m_chunk;
    std::string m_pending;
    int m_frames = 0;
};

// Returns how many times as long as the bare work the game's takes. Both are measured by turns, so that other programs slow
// down both.
double compare(benchmark::State& state, const std::function<void()>& work, const std::function<void()>& bareWork)
{
    std::vector<double> times;
    std::vector<double> bareTimes;
    for (auto _ : state) {
        times.push_back(secondsFor(work));
        state.PauseTiming();
        // The bare work runs while the benchmark's own timer is paused, so the reported time is
        // that of the game's work alone.
        bareTimes.push_back(secondsFor(bareWork));
        state.ResumeTiming();
    }
    // Medians keep a few slow rounds from deciding the result. With 200 rounds each is the time at
    // index 100 of the sorted list.
    return percentile(times, 50) / percentile(bareTimes, 50);
}

void frames(benchmark::State& state)
{
    Server server;
    // A server accepts a single connection, so each client needs its own.
    Server plainServer;
    Connection connection(server);
    PlainConnection plain(plainServer);
    auto receive = [&connection] { connection.receiveAll(); };
    auto receivePlainly = [&plain] { plain.receiveAll(); };
    state.counters["middle"] = compare(state, receive, receivePlainly); // has no limit, since it also depends on how busy the machine is
}
BENCHMARK(frames)->Iterations(rounds(200))->Unit(benchmark::kMicrosecond);

void idlePump(benchmark::State& state)
{
    constexpr int polls = 1000;
    Server server;
    Connection connection(server);
    auto idler = engine::make<Idler>();
    for (int id = 1; id <= 500; ++id)
        getTimer()->add(TimerEvent(idler.get(), id, nullptr, 1000, TimerEvent::endless, 1000000000, false));
    run(currentTimeMillis());
    // Each run() in pump gets this same time, so the loop doesn't ask for the clock itself.
    const std::int64_t now = currentTimeMillis();

    asio::io_context service;
    tcp::acceptor acceptor(service, { asio::ip::address_v4::loopback(), 0 });
    // Nobody connects, so the accept stays pending and poll() has a socket to check. Without
    // pending work poll() would return at once.
    acceptor.async_accept([](const auto&, tcp::socket) {});
    auto pump = [now] {
        for (int i = 0; i < polls; ++i)
            run(now);
    };
    auto poll = [&service] {
        for (int i = 0; i < polls; ++i) {
            service.restart();
            service.poll();
        }
    };
    limit(state, "middle", compare(state, pump, poll), 1.5);
    getTimer()->remove(idler.get());
}
BENCHMARK(idlePump)->Iterations(rounds(200))->Unit(benchmark::kMicrosecond);

} // namespace
