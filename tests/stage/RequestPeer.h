#pragma once

#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "game/core/Global.h"
#include "stage/Peer.h"

// Takes the place of the game server, for tests of what requests look like byte by byte.
class RequestPeer {
public:
    RequestPeer()
    {
        client::init();
        Global::connect = engine::make<client::TcpConnectProducer>(m_peer.url());
        m_peer.accept();
    }
    ~RequestPeer() { Global::connect = nullptr; }

    // The next request: its server port and its content in hexadecimal, such as "1012 0a00000007"
    std::string next()
    {
        constexpr int pingPort = 9;
        for (;;) {
            client::IoBuffer header(m_peer.read(8));
            header.readInt(); // skips the request's serial number
            client::IoBuffer body(m_peer.read(static_cast<std::size_t>(header.readInt())));
            int port = body.readUnsignedShort();
            if (port == pingPort)
                continue;
            body.readUnsignedShort(); // skips the number of the client port that gets the answer
            body.readInt();
            std::string text = std::to_string(port) + " ";
            for (char byte : body.unread())
                for (int digit : { static_cast<unsigned char>(byte) >> 4, byte & 15 })
                    text += "0123456789abcdef"[digit];
            return text;
        }
    }

private:
    Peer m_peer;
};
