#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// What a member has given to the ships of his alliance: all of one kind, as the ranking tells it.
struct DonateRankInfoItem : engine::Object {
    virtual void bytesRead(client::IoBuffer* buffer)
    {
        name = buffer->readUtf();
        readShips(*buffer);
    }

    std::string name; // of the member
    int sid = 0;
    int num = 0;

protected:
    void readShips(client::IoBuffer& buffer)
    {
        sid = buffer.readUnsignedShort();
        num = buffer.readInt();
    }
};

// The same at one time
struct DonateEventInfoItem : DonateRankInfoItem {
    void bytesRead(client::IoBuffer* buffer) override
    {
        name = buffer->readUtf();
        time = buffer->readInt();
        readShips(*buffer);
    }

    int time = 0; // seconds since 1 January 1970
};
