#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// A red envelope that a member has sent.
class PaychecksRecord : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_recordId = buffer->readInt();
        m_packerName = buffer->readUtf();
        m_packchecksSid = buffer->readUnsignedShort();
    }

    int getRecordId() const { return m_recordId; }
    const std::string& getPackerName() const { return m_packerName; } // who has sent the red envelope
    int getPackchecksSid() const { return m_packchecksSid; } // sid of the prop that is the envelope

private:
    int m_recordId = 0;
    std::string m_packerName;
    int m_packchecksSid = 0;
};
