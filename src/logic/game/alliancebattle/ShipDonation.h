#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// The kind of ships of which a member has given most, as the ranking tells it
struct DonateRankInfoItem : engine::Object {
    virtual void bytesRead(client::IoBuffer* buffer)
    {
        name = buffer->readUtf();
        readShips(*buffer);
    }

    std::string name;
    int sid = 0;
    int num = 0;

protected:
    void readShips(client::IoBuffer& buffer)
    {
        sid = buffer.readUnsignedShort();
        num = buffer.readInt();
    }
};

// Ships that a member has given at one time, as the list of donations tells them
struct DonateEventInfoItem : DonateRankInfoItem {
    void bytesRead(client::IoBuffer* buffer) override
    {
        name = buffer->readUtf();
        time = buffer->readInt();
        readShips(*buffer);
    }

    int time = 0; // when the member gave the ships, in seconds since 1970
};
