/*
 * Accepts clients on the loopback address and answers their requests in frames. A Connection reads
 * a header, then a body, runs the command for its server port and writes the result, then reads
 * on. Commands run under the world's mutex. Pending reads, writes and timers hold a shared pointer
 * to their connection, so it outlives its removal from m_connections until they finish. Faults
 * queued in the world spoil one answer each, on purpose.
 */
#include "server/GameService.h"

#include "client/ServerRandom.h"
#include "engine/base/Log.h"
#include "server/Command.h"

#include <boost/asio.hpp>

#include <optional>

namespace practice {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;
using client::IoBuffer;

namespace {

constexpr int echoPort = 1; // what is sent there comes back; pings use it
constexpr int pushPort = 2000;
constexpr int succeeded = 200;
constexpr int refused = 500;
// Two ints of four bytes: the serial and the length of the body.
constexpr std::size_t headerLength = 8;
constexpr int longestFrame = 1 << 20;
constexpr auto delay = std::chrono::seconds(1);

void (*commandOf(int serverPort))(Visit&)
{
    for (const Commands* commands : { &loginCommands, &updateCommands, &testCommands })
        if (auto found = commands->find(serverPort); found != commands->end())
            return found->second;
    return nullptr;
}

// Takes the fault out of the queue, so it strikes a single request. The caller must hold the
// world's mutex.
std::optional<Fault> nextFault(World& world)
{
    if (world.faults.empty())
        return {};
    Fault fault = world.faults.front();
    world.faults.pop_front();
    return fault;
}

} // namespace

class GameService::Connection : public std::enable_shared_from_this<Connection> {
public:
    Connection(tcp::socket socket, GameService& service)
        : m_socket(std::move(socket))
        , m_service(service)
    {
    }

    void close()
    {
        error_code ignored;
        m_socket.close(ignored);
    }

    void readFrame()
    {
        m_frame.resize(headerLength);
        read([this] {
            IoBuffer header(m_frame);
            int serial = header.readInt();
            int length = header.readInt();
            // Tested before the buffer grows, so a header can't ask for more than 1,048,576 bytes.
            if (serial != m_serials.serial() || length < 0 || length > longestFrame) {
                engine::logWarning("a client sends frames that aren't its own");
                return end();
            }
            m_frame.resize(static_cast<std::size_t>(length));
            read([this] {
                IoBuffer body(m_frame);
                answer(body);
                // The next read starts only after the answer has been worked out, because both use
                // m_frame.
                readFrame();
            });
        });
    }

private:
    // Fills m_frame to its present size, so callers resize it first. Their lambdas hold a bare
    // this, which self keeps alive.
    template <class Next> void read(Next next)
    {
        asio::async_read(m_socket, asio::buffer(m_frame), [self = shared_from_this(), next](const error_code& error, std::size_t) {
            if (error)
                self->end();
            else
                next();
        });
    }

    // May run twice, for example after a failed read and a failed write: the second close and
    // erase change nothing.
    void end()
    {
        close();
        m_service.m_connections.erase(shared_from_this());
    }

    void answer(IoBuffer& body)
    {
        int serverPort = body.readUnsignedShort();
        if (serverPort == pushPort) // there is nothing to push yet
            return;
        IoBuffer frame;
        frame.writeShort(body.readUnsignedShort()); // the client port that waits
        // An echo needs no world: it takes no lock, uses up no fault and carries no request id.
        if (serverPort == echoPort) {
            frame.write(body.unread().data(), body.length());
            return send(frame, {});
        }
        std::lock_guard lock(m_service.m_world.mutex);
        std::optional<Fault> fault = nextFault(m_service.m_world);
        frame.writeInt(body.readInt()); // the request's id
        writeResult(serverPort, body, frame, fault);
        send(frame, fault);
    }

    void writeResult(int serverPort, IoBuffer& body, IoBuffer& frame, std::optional<Fault> fault)
    {
        // The reply has its own buffer, so a command that refuses halfway leaves none of its
        // output in the frame, just the status and the text.
        IoBuffer reply;
        try {
            auto* command = commandOf(serverPort);
            // A Refuse fault strikes before the command runs, so the world stays unchanged. With
            // the other faults the command has done its work and only the answer suffers.
            if (!command || fault == Fault::Refuse)
                throw Refusal("connect server error");
            Visit visit { m_service.m_world, m_seed, body, reply };
            command(visit);
            frame.writeShort(succeeded);
            frame.write(reply.unread().data(), reply.length());
        } catch (const Refusal& refusal) {
            frame.writeShort(refused);
            frame.writeUtf(refusal.what());
        }
    }

    void send(const IoBuffer& frame, std::optional<Fault> fault)
    {
        IoBuffer length;
        // The length doesn't count its own four bytes.
        length.writeInt(frame.length());
        std::string bytes = std::string(length.unread()) + std::string(frame.unread());
        if (fault == Fault::LoseReply)
            return;
        if (fault == Fault::DelayReply) {
            auto timer = std::make_shared<asio::steady_timer>(m_socket.get_executor(), delay);
            // The handler holds the timer too, since destroying it would end the wait early.
            timer->async_wait([self = shared_from_this(), timer, bytes](const error_code&) { self->write(bytes); });
        } else if (fault == Fault::CutReply) {
            // The length still promises the missing byte, and the connection closes after this
            // write, so the client waits in vain for the rest.
            write(bytes.substr(0, bytes.size() - 1));
            m_endsAfterWrite = true;
        } else {
            write(bytes);
        }
    }

    void write(const std::string& bytes)
    {
        // Only one async_write may run at a time, or parts of two answers could mix. Further bytes
        // gather in m_unsent, while m_sending must stay untouched until the handler clears it.
        m_unsent += bytes;
        if (!m_sending.empty() || !m_socket.is_open())
            return;
        m_sending.swap(m_unsent);
        asio::async_write(m_socket, asio::buffer(m_sending), [self = shared_from_this()](const error_code& error, std::size_t) {
            self->m_sending.clear();
            if (error || (self->m_unsent.empty() && self->m_endsAfterWrite))
                self->end();
            else if (!self->m_unsent.empty())
                self->write({});
        });
    }

    tcp::socket m_socket;
    GameService& m_service;
    client::NormalSerialNumHandle m_serials;
    std::string m_frame;
    std::string m_unsent;
    std::string m_sending;
    bool m_endsAfterWrite = false;
    int m_seed = 0;
};

GameService::GameService(asio::io_context& context, int port, World& world)
    : m_acceptor(context, { asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port) })
    , m_world(world)
{
    accept();
}

GameService::~GameService() { dropConnections(); }

void GameService::dropConnections()
{
    // The set is emptied before the loop, so that end() can't erase from the set being walked.
    for (const auto& connection : std::exchange(m_connections, {}))
        connection->close();
}

void GameService::accept()
{
    m_acceptor.async_accept([this](const error_code& error, tcp::socket socket) {
        // Comes before any use of this, since the handler also runs with an error after the
        // acceptor is destroyed.
        if (error)
            return;
        auto connection = std::make_shared<Connection>(std::move(socket), *this);
        m_connections.insert(connection);
        connection->readFrame();
        accept();
    });
}

} // namespace practice
