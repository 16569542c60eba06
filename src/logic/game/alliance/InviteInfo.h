/*
 * Holds one invitation to an alliance as it was read from the buffer, with no setters to change it
 * later.
 */
#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

class InviteInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_allianceLevel = buffer->readInt();
        m_allianceName = buffer->readUtf();
        m_name = buffer->readUtf();
        // Stored as an age, not turned into a moment, so it doesn't grow while the record is kept
        // and is right only for the time of reading.
        m_time = buffer->readInt();
    }

    int getAllianceLevel() const { return m_allianceLevel; }
    const std::string& getAllianceName() const { return m_allianceName; }
    const std::string& getName() const { return m_name; } // the player who sent the invitation
    int getTime() const { return m_time; } // seconds since the invitation

private:
    int m_allianceLevel = 0;
    std::string m_allianceName;
    std::string m_name;
    int m_time = 0;
};
