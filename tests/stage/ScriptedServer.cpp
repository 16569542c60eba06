/*
 * Plays the server's part in memory: send takes a request apart and stores it, and answer builds a
 * reply frame and passes it to the handler.
 */
#include "stage/ScriptedServer.h"

#include "client/TransmitHandler.h"

using client::IoBuffer;

void ScriptedServer::send(IoBuffer& payload)
{
    // Reading from a second buffer leaves the read position of the caller's payload alone.
    IoBuffer frame(payload.unread());
    int serverPort = frame.readUnsignedShort();
    int clientPort = frame.readUnsignedShort();
    int id = frame.readInt();
    requests.push_back({ serverPort, clientPort, id, frame });
}

void ScriptedServer::answer(client::TransmitHandler& handler, int id, int status, const IoBuffer& payload)
{
    auto body = engine::make<IoBuffer>();
    body->writeInt(id);
    body->writeShort(status);
    body->write(payload.unread().data(), payload.length());
    handler.transmit(*this, *body);
}
