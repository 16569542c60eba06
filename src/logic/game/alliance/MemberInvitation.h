/*
 * A plain record that is filled once from the buffer and then only read.
 */
#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// A player whom the alliance could invite.
class MemberInvitation : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_name = buffer->readUtf();
        m_rank = buffer->readUnsignedByte();
        // The level takes two bytes here but one in MemberRequestInfo and MemberInfo, so the
        // reading code of these records can't be exchanged.
        m_level = buffer->readUnsignedShort();
        m_power = buffer->readInt();
    }

    const std::string& getName() const { return m_name; }
    int getRank() const { return m_rank; }
    int getLevel() const { return m_level; }
    int getPower() const { return m_power; }

private:
    std::string m_name;
    int m_rank = 0;
    int m_level = 0;
    int m_power = 0;
};
