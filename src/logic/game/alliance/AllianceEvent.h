#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// An entry of the alliance's log.
class AllianceEvent : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_type = buffer->readUnsignedByte();
        m_createTime = buffer->readInt();
        m_playerName = buffer->readUtf();
        m_passiveName = buffer->readUtf();
        m_info = buffer->readUtf();
    }

    int getType() const { return m_type; } // which sentence tells the event
    int getCreateTime() const { return m_createTime; }
    // The member who caused the event; in some events, his alliance or a sid
    const std::string& getPlayerName() const { return m_playerName; }
    // The other player or alliance in the event. In some events, a number stands in place of the name.
    const std::string& getPassiveName() const { return m_passiveName; }
    const std::string& getInfo() const { return m_info; }
    std::string getSentence() const; // the whole event as players read it in the log

private:
    int m_type = 0;
    int m_createTime = 0;
    std::string m_playerName;
    std::string m_passiveName;
    std::string m_info;
};
