#pragma once

#include "engine/base/Object.h"

// Enemy ships in a stage that an alliance fights together.
class ChallengeTroop : public engine::Copying<ChallengeTroop, engine::Object> {
public:
    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }
    int getShipSid() const { return m_shipSid; }
    void setShipSid(int shipSid) { m_shipSid = shipSid; }
    int getNum() const { return m_num; }
    void setNum(int num) { m_num = num; }
    int getTotalNum() const { return m_totalNum; }
    void setTotalNum(int totalNum) { m_totalNum = totalNum; }
    int getAttack() const { return m_attack; }
    void setAttack(int attack) { m_attack = attack; }
    int getLife() const { return m_life; }
    void setLife(int life) { m_life = life; }

private:
    int m_index = 0; // the ships' slot in the enemy's fleet
    int m_shipSid = 0;
    int m_num = 0;
    int m_totalNum = 0;
    int m_attack = 0;
    int m_life = 0;
};
