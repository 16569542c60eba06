#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

// What the alliance's shop sells for a member's own points.
class AllianceProp : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_propSid = buffer->readUnsignedShort();
        m_costIntegral = buffer->readInt();
        m_exchangeLimitCount = buffer->readUnsignedShort();
        m_exchangeCount = buffer->readUnsignedShort();
    }

    int getPropSid() const { return m_propSid; }
    int getCostIntegral() const { return m_costIntegral; }
    int getExchangeLimitCount() const { return m_exchangeLimitCount; }
    int getExchangeCount() const { return m_exchangeCount; } // how often the player has bought the prop today
    void setExchangeCount(int exchangeCount) { m_exchangeCount = exchangeCount; }

private:
    int m_propSid = 0;
    int m_costIntegral = 0;
    int m_exchangeLimitCount = 0;
    int m_exchangeCount = 0;
};
