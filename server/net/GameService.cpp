/*
 * Runs a game server's connections. Each `Client` reads a header, then a body, answers it and only
 * then reads the next frame. Answers and pushes become `Frame`s that either go out at once or wait
 * in `m_waiting` until `noteSave` releases them. The service keeps its clients in `m_clients`
 * until `end` or `dropConnections` takes them out. Requests are handled under the world's mutex.
 */
#include "server/net/GameService.h"

#include "client/ClientHelpers.h"
#include "client/ServerRandom.h"
#include "engine/base/Log.h"
#include "kit/OneLine.h"
#include "server/Command.h"
#include "server/LogFailure.h"
#include "server/login/Accounts.h"
#include "server/net/Connection.h"
#include "server/player/Looks.h"
#include "server/sea/Voyages.h"

#include <boost/asio.hpp>

namespace practice {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;
using client::IoBuffer;

namespace {

constexpr int echoPort = 1; // the server sends back what comes to this port; pings use it
constexpr int succeeded = 200;
constexpr int refused = 500;
// Two ints: the serial number and the length of the body.
constexpr std::size_t headerLength = 8;
// Longer frames end the connection; without a login less is allowed, or many connections would fill the memory.
constexpr int longestFrame = 1 << 20, longestOfStranger = 1 << 16;

} // namespace

// One object is both the connection, which owns the socket and the buffers, and the session, which
// commands see and which holds the login. Pending reads and writes share its ownership, so it can
// outlive its entry in `m_clients`.
class GameService::Client : public Connection, public Session {
public:
    Client(tcp::socket socket, GameService& service)
        : Connection(std::move(socket))
        , m_service(service)
    {
        realm = service.m_realm;
        // The client may have gone already. With an error code the call then yields an empty
        // endpoint instead of throwing.
        error_code ignored;
        address = this->socket().remote_endpoint(ignored).address().to_string();
    }

    void readFrame()
    {
        // `m_frame` holds first the header and then the body, so both ints are read before it is
        // resized.
        m_frame.resize(headerLength);
        read([this] {
            IoBuffer header(m_frame);
            int serial = header.readInt();
            int length = header.readInt();
            // A negative length has to be caught before the cast below, which would turn -1 into a
            // huge size. A length of 0 passes this check.
            if (serial != m_serials.serial() || length < 0 || length > (isKnown() ? longestFrame : longestOfStranger)) {
                engine::logWarning("a client sends frames that aren't its own");
                return end();
            }
            m_frame.resize(static_cast<std::size_t>(length));
            read([this] {
                IoBuffer body(m_frame);
                answer(body);
                readFrame();
            });
        });
    }

    bool isKnown() const override { return account != nullptr; }
    void push(int clientPort, const IoBuffer& payload) override { sendInTurn({ clientPort, payload }); }
    void end() override
    {
        close();
        m_service.m_isUsed = true;
        // Erasing a client that is no longer in the set does nothing, so `end` may run twice, for
        // example from a command and then from the read that fails on the closed socket.
        m_service.m_clients.erase(std::static_pointer_cast<Client>(shared_from_this()));
    }

    void noteSave(bool isSaved)
    {
        // The queue is emptied first, then sent in its old order. If saving fails with an answer
        // and a ping's echo in the queue, the answer becomes a refusal, while the echo goes out
        // unchanged.
        for (Frame& frame : std::exchange(m_waiting, {})) {
            if (frame.waitsForSave && !isSaved) {
                // `answer` has put the request's id at the front. It is kept, so that the refusal
                // still belongs to its request.
                const int request = frame.payload.readInt();
                frame.payload.clear();
                frame.payload.writeInt(request);
                refuse(frame.payload, "connect server error");
            }
            sendFrame(frame);
        }
    }

private:
    struct Frame {
        int clientPort;
        IoBuffer payload;
        std::optional<Fault> fault = {};
        bool waitsForSave = false;
    };

    template <class Next> void read(Next next)
    {
        // Fills the whole of `m_frame` before `next` runs. `self` keeps the object alive
        // meanwhile, since `next` uses a bare `this`.
        asio::async_read(socket(), asio::buffer(m_frame), [this, self = shared_from_this(), next](const error_code& error, std::size_t) {
            if (error)
                end();
            else
                next();
        });
    }

    void answer(IoBuffer& body)
    {
        int serverPort = body.readUnsignedShort();
        // A request for news is handled before the second port is read, as it gets no answer of
        // its own.
        if (serverPort == ServerPort::news) {
            std::lock_guard lock(m_service.m_world.mutex);
            return logFailure("what is new", [this] { pushNews(); });
        }
        int returnPort = body.readUnsignedShort();
        std::lock_guard lock(m_service.m_world.mutex);
        if (serverPort == echoPort) {
            push(returnPort, IoBuffer(body.unread()));
            return tellAll(); // a ping also brings what has changed since the last request
        }
        // Requests for news and pings have returned above, so they don't count as use.
        m_service.m_isUsed = true;
        World& world = m_service.m_world;
        std::optional<Fault> fault;
        // With a `faultyPort` of 0 the next fault hits any request that gets here. Otherwise
        // requests to other ports leave the queue of faults as it is.
        if (world.faultyPort == 0 || world.faultyPort == serverPort)
            fault = takeNext(world.faults);
        Frame answer { returnPort, {}, fault };
        answer.payload.writeInt(body.readInt()); // the answer begins with the request's id
        answer.waitsForSave = writeResult(serverPort, body, answer.payload, fault) && world.isKept;
        // The answer goes before the news, so the client gets them in that order. If the answer
        // has to wait, news for this client waits behind it.
        sendInTurn(answer);
        tellAll(); // tells each player what the request has changed
    }

    void tellAll()
    {
        logFailure("what is new", [this] {
            pushNews();
            tellNewLooks(m_service.m_world, realm);
            Voyages(m_service.m_world, realm).tellOthers(this, client::currentTimeSeconds());
            m_service.pushLate();
        });
    }

    void pushNews()
    {
        // Before the login, or without a role on this realm, there is no player to tell anything.
        PlayerState* player = account ? roleOn(*account, realm) : nullptr;
        if (!player)
            return;
        int now = client::currentTimeSeconds();
        Voyages(m_service.m_world, realm).settle(now);
        tellNews(*this, *player, now);
    }

    // Carries out the request, and writes its answer. Returns whether the answer has to wait until the players are
    // saved.
    bool writeResult(int serverPort, IoBuffer& body, IoBuffer& answer, std::optional<Fault> fault)
    {
        // The command writes to a buffer of its own. If it throws halfway, that text is dropped,
        // and the answer holds just the id, the code 500 and the reason.
        IoBuffer reply;
        try {
            auto* command = commandFor(everyCommand(), serverPort, body);
            if (!command)
                engine::logWarning("practice server: there is no command for port %d, byte %d", serverPort, byteOf(body, 0));
            // `Fault::Refuse` strikes before the command runs, so the world stays as it was. With
            // `Fault::LoseReply` the command does run, and `send` drops the answer.
            if (!command || fault == Fault::Refuse)
                throw Refusal("connect server error");
            // Shares ownership with the connection but points to the `Session` part of the same
            // object, which `shared_from_this` can't return, being of the other base class.
            std::shared_ptr<Session> session(shared_from_this(), this);
            CommandRequest request { m_service.m_world, session, body, reply };
            command(request);
            // This can be checked only after the command, whose reads show whether the body was
            // long enough.
            if (body.hasFailed()) {
                engine::logError("practice server: the request to port %d is too short", serverPort);
                throw Refusal("connect server error");
            }
            answer.writeShort(succeeded);
            answer.write(reply.unread().data(), reply.length());
            return request.waitsForSave;
        } catch (const Refusal& refusal) {
            refuse(answer, refusal.what());
        } catch (const std::exception& fault) {
            // The client sees the reason of a `Refusal`. The text of other exceptions goes to the
            // log, and the client gets a general message.
            engine::logError("practice server: a request to port %d has failed: %s", serverPort, onOneLine(fault.what()).c_str());
            refuse(answer, "connect server error");
        }
        return false;
    }

    static void refuse(IoBuffer& answer, const char* reason)
    {
        answer.writeShort(refused);
        answer.writeUtf(reason);
    }

    // Sends an answer, or lets it wait for the next save. Answers behind a waiting one wait, too, so that their order
    // stays.
    void sendInTurn(const Frame& frame)
    {
        if (frame.waitsForSave || !m_waiting.empty())
            m_waiting.push_back(frame);
        else
            sendFrame(frame);
    }

    void sendFrame(const Frame& frame)
    {
        IoBuffer bytes;
        // The length counts the two bytes of the port as well: a payload of 10 bytes gives 12.
        bytes.writeInt(frame.payload.length() + 2);
        bytes.writeShort(frame.clientPort);
        bytes.write(frame.payload.unread().data(), frame.payload.length());
        send(std::string(bytes.unread()), frame.fault);
    }

    GameService& m_service;
    client::NormalSerialNumHandle m_serials;
    std::string m_frame;
    std::vector<Frame> m_waiting; // answers that wait for the next save
};

GameService::GameService(asio::io_context& context, int port, World& world, std::size_t realm)
    : m_world(world)
    , m_realm(realm)
    , m_listener(context, port, [this](tcp::socket socket) {
        // The client has to be in the set before it reads, because a failed read calls `end`,
        // which takes it out.
        auto client = std::make_shared<Client>(std::move(socket), *this);
        m_clients.insert(client);
        client->readFrame();
        return client;
    })
{
}

void GameService::pushLate()
{
    // `push` may close a connection that has too much waiting, but it doesn't erase the client, so
    // the loop over the set stays valid. The failing read calls `end` later.
    for (const auto& client : m_clients)
        for (const auto& [clientPort, payload] : std::exchange(client->later, {}))
            client->push(clientPort, payload);
}

void GameService::noteSave(bool isSaved)
{
    for (const auto& client : m_clients)
        client->noteSave(isSaved);
    m_isUsed = false;
}

GameService::~GameService() { dropConnections(); }

void GameService::dropConnections()
{
    // Closes the sockets directly, as `end` would erase from the set client by client. The
    // exchanged set keeps the clients alive during the loop.
    for (const auto& client : std::exchange(m_clients, {}))
        client->close();
}

} // namespace practice
