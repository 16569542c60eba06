#pragma once

#include "client/IoBuffer.h"

// What an alliance's banner is made of. The sids stand in tables of Player.
struct AllianceBanner {
    int pictureSid = 0; // the banner's emblem
    int colorSid = 0; // colour of the banner's cloth
    int modelSid = 0; // shape of the banner's cloth

    void bytesRead(client::IoBuffer* buffer)
    {
        pictureSid = buffer->readUnsignedShort();
        colorSid = buffer->readUnsignedShort();
        modelSid = buffer->readUnsignedShort();
    }
    void write(client::IoBuffer& buffer) const
    {
        for (int sid : { pictureSid, colorSid, modelSid })
            buffer.writeShort(sid);
    }
    bool operator==(const AllianceBanner&) const = default;
};
