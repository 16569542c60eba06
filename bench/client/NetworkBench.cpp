#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/ConnectFactory.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "client/Timer.h"

#include <benchmark/benchmark.h>
#include <boost/asio.hpp>

#include <thread>

using namespace client;
namespace asio = boost::asio;
using asio::ip::tcp;

namespace {

constexpr int frameCount = 100000;
constexpr int port = 3000;

// A server that sends all frames whenever it gets a byte.
class Server {
public:
    Server()
        : m_thread([this] { run(); })
    {
    }
    ~Server() { m_thread.join(); }
    tcp::endpoint place() const { return m_place; }

private:
    void run()
    {
        IoBuffer stream;
        for (int i = 0; i < frameCount; ++i) {
            stream.writeInt(14);
            stream.writeShort(port);
            stream.writeLongLong(i);
            stream.writeInt(i);
        }
        tcp::socket socket = m_acceptor.accept();
        boost::system::error_code error;
        std::array<char, 256> request;
        while (socket.read_some(asio::buffer(request), error) > 0)
            asio::write(socket, asio::buffer(stream.getArray(), static_cast<std::size_t>(stream.top())), error);
    }

    asio::io_context m_service;
    tcp::acceptor m_acceptor { m_service, { asio::ip::address_v4::loopback(), 0 } };
    tcp::endpoint m_place = m_acceptor.local_endpoint();
    std::thread m_thread;
};

struct Counter : engine::Object, TransmitHandler {
    void transmit(Connect&, IoBuffer& body) override
    {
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
        receiveAll();
    }
    void receiveAll()
    {
        IoBuffer request(std::string_view("x"));
        m_producer->send(request);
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

} // namespace

// What the game's network library is compared with: a plain loop reads the same bytes and copies each frame into a
// buffer of its own.
static void framesOfPlainLoop(benchmark::State& state)
{
    Server server;
    asio::io_context service;
    tcp::socket socket(service);
    socket.connect(server.place());
    std::array<char, 16384> chunk;
    std::string pending;
    long long sum = 0;
    int frames = 0;
    std::function<void()> read = [&] {
        socket.async_read_some(asio::buffer(chunk), [&](const auto& error, std::size_t count) {
            if (error)
                return;
            pending.append(chunk.data(), count);
            std::size_t offset = 0;
            for (; pending.size() - offset >= 18; offset += 18, ++frames) {
                std::vector<char> frame(pending.begin() + static_cast<long>(offset) + 4, pending.begin() + static_cast<long>(offset) + 18);
                sum += frame[9];
            }
            pending.erase(0, offset);
            if (frames < frameCount)
                read();
        });
    };
    for (auto _ : state) {
        frames = 0;
        asio::write(socket, asio::buffer("x", 1));
        read();
        service.restart();
        service.run();
    }
    benchmark::DoNotOptimize(sum);
    state.SetItemsProcessed(state.iterations() * frameCount);
}
BENCHMARK(framesOfPlainLoop)->Unit(benchmark::kMillisecond)->UseRealTime();

static void frames(benchmark::State& state)
{
    Server server;
    Connection connection(server);
    for (auto _ : state)
        connection.receiveAll();
    state.SetItemsProcessed(state.iterations() * frameCount);
}
BENCHMARK(frames)->Unit(benchmark::kMillisecond)->UseRealTime();

static void emptyPoll(benchmark::State& state)
{
    asio::io_context service;
    tcp::acceptor acceptor(service, { asio::ip::address_v4::loopback(), 0 });
    acceptor.async_accept([](const auto&, tcp::socket) {});
    for (auto _ : state) {
        service.restart();
        service.poll();
    }
}
BENCHMARK(emptyPoll);

static void idlePump(benchmark::State& state)
{
    Server server;
    Connection connection(server);
    auto idler = engine::make<Idler>();
    for (int id = 1; id <= 500; ++id)
        getTimer()->add(TimerEvent(idler.get(), id, nullptr, 1000, TimerEvent::endless, 1000000000, false));
    run(currentTimeMillis());
    std::int64_t now = currentTimeMillis();
    for (auto _ : state)
        run(now);
    getTimer()->remove(idler.get());
}
BENCHMARK(idlePump);
