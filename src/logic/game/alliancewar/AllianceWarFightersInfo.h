#pragma once

#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// A member who fights on an island of the bidding war
class AllianceWarFightersInfo : public engine::Object {
public:
    static constexpr int Fighting = 1; // a fighter with any other status is beaten

    void bytesRead(client::IoBuffer* buffer);
    bool isBefore(const AllianceWarFightersInfo& other) const;

    int getId() const { return m_id; }
    const std::string& getName() const { return m_name; }
    void setName(const std::string& name) { m_name = name; }
    int getBattlePower() const { return m_battlePower; }
    int getStatus() const { return m_status; }
    void setStatus(int status) { m_status = status; }

private:
    int m_id = 0;
    std::string m_name;
    int m_battlePower = 0;
    int m_status = 0;
};
