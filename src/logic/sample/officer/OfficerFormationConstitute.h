#pragma once

#include "engine/base/Object.h"

// A place in a formation, and the officer who belongs there.
class OfficerFormationConstitute : public engine::Object {
public:
    int getTheOfficerSid() const { return m_theOfficerSid; }
    void setTheOfficerSid(int theOfficerSid) { m_theOfficerSid = theOfficerSid; }
    bool getIsActivate() const { return m_isActivate; }
    void setIsActivate(bool isActivate) { m_isActivate = isActivate; }
    int getThePositionX() const { return m_thePositionX; }
    void setThePositionX(int thePositionX) { m_thePositionX = thePositionX; }
    int getThePositionY() const { return m_thePositionY; }
    void setThePositionY(int thePositionY) { m_thePositionY = thePositionY; }

private:
    int m_theOfficerSid = 0;
    bool m_isActivate = false; // the player has the officer who belongs in this place
    int m_thePositionX = 0;
    int m_thePositionY = 0;
};
