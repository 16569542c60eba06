#pragma once

#include "client/IoBuffer.h"

// What an alliance's banner is made of: sids in the tables of Player.
struct AllianceBanner {
    int pictureSid = 0; // the emblem
    int colorSid = 0; // of the cloth
    int modelSid = 0; // its shape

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
