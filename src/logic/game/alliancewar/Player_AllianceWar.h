#pragma once

#include "sample/island/Fleet.h"
#include "sample/officer/OfficerInfo.h"

#include <map>
#include <string>
#include <vector>

// A fighter in the alliances' war, with his ships and officers
class Player_AllianceWar : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer);
    void bytesReadFleetAndOfficer(client::IoBuffer* buffer); // reads the ships and officers, which follow what bytesRead reads

    const std::string& getName() const { return m_name; }
    int getPower() const { return m_power; }
    int getLevel() const { return m_level; }
    int getHeadSid() const { return m_headSid; }
    int getHeadFrameSid() const { return m_headFrameSid; }
    bool getIsDead() const { return m_isDead; } // whether the fighter is beaten
    const std::map<int, engine::Ref<Fleet>>& getTheFleetDic() const { return m_fleets; } // by the place in the fleet, from 0
    // Without entries for free places; the officers' locations count from 0.
    const std::vector<engine::Ref<OfficerInfo>>& getTheOfficerAarray() const { return m_officers; }

private:
    std::string m_name;
    int m_power = 0;
    int m_level = 0;
    int m_headSid = 0;
    int m_headFrameSid = 0;
    bool m_isDead = false;
    std::map<int, engine::Ref<Fleet>> m_fleets;
    std::vector<engine::Ref<OfficerInfo>> m_officers;
};
