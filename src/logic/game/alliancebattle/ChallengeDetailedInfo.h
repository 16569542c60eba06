#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// A member's fight against a stage of the alliance's challenge.
class ChallengeDetailedInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_isKiller = buffer->readBoolean();
        if (m_isKiller) {
            m_lvUpPoint = buffer->readInt();
        } else {
            m_hurt = buffer->readFloat();
            m_hurtPercent = buffer->readDouble();
        }
        m_killerName = buffer->readUtf();
        m_time = buffer->readInt();
    }

    bool getIsKiller() const { return m_isKiller; } // whether the fight sank the stage's last ship
    int getLvUpPoint() const { return m_lvUpPoint; } // points that the alliance got for beating the stage
    double getHurt() const { return m_hurt; } // number of ships that the fight sank; not sent if it sank the stage's last one
    double getHurtPercent() const { return m_hurtPercent; } // percent of the stage's ships that the fight sank
    const std::string& getKillerName() const { return m_killerName; } // name of the member who fought
    int getTime() const { return m_time; }

private:
    bool m_isKiller = false;
    int m_lvUpPoint = 0;
    float m_hurt = 0;
    double m_hurtPercent = 0;
    std::string m_killerName;
    int m_time = 0;
};
