#pragma once

#include "client/IoBuffer.h"

// Which players may join an alliance without asking an officer.
struct JoinRules {
    bool isAutomatic = false; // false: an officer decides on every request
    int level = 0;
    int power = 0;
    bool needsLevel = false;
    bool needsPower = false;

    void bytesRead(client::IoBuffer* buffer)
    {
        isAutomatic = buffer->readUnsignedByte() != 0;
        level = buffer->readUnsignedShort();
        power = buffer->readInt();
        needsLevel = buffer->readBoolean();
        needsPower = buffer->readBoolean();
    }
    void write(client::IoBuffer& buffer) const
    {
        buffer.writeByte(isAutomatic);
        buffer.writeShort(level);
        buffer.writeInt(power);
        buffer.writeBoolean(needsLevel);
        buffer.writeBoolean(needsPower);
    }
    bool operator==(const JoinRules&) const = default;
};
