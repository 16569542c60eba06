#pragma once

#include "client/IoBuffer.h"

// A request to a server port that serves several. Its first byte is the request's number, and behind it come the values that are
// written here:
//
//   order(ServerPort::player, command(PlayerRequest::GiveGift).number(price).text(name).number16(propSid));
class Command : public client::IoBuffer {
public:
    explicit Command(int id)
        : id(id)
    {
        writeByte(id);
    }
    Command& byte(int value) { return writeByte(value), *this; }
    Command& number16(int value) { return writeShort(value), *this; }
    Command& number(int value) { return writeInt(value), *this; }
    Command& text(std::string_view value) { return writeUtf(value), *this; }

    const int id;
};

inline Command command(int id) { return Command(id); }
