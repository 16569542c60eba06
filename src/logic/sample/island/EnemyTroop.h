#pragma once

#include "engine/base/Object.h"

#include <vector>

// Enemy ships of one kind, in one slot of their fleet.
class EnemyTroop : public engine::Copying<EnemyTroop, engine::Object> {
public:
    // The text has "slot,sid,attack,life,count" for each kind of ship. The function leaves an incomplete last kind out.
    static std::vector<engine::Ref<EnemyTroop>> parse(const char* text);

    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }
    int getSid() const { return m_sid; }
    void setSid(int sid) { m_sid = sid; }
    int getAttackPower() const { return m_attackPower; }
    void setAttackPower(int attackPower) { m_attackPower = attackPower; }
    int getLife() const { return m_life; }
    void setLife(int life) { m_life = life; }
    int getNumber() const { return m_number; }
    void setNumber(int number) { m_number = number; }
    int getTotalNumber() const { return m_totalNumber; }
    void setTotalNumber(int totalNumber) { m_totalNumber = totalNumber; }

private:
    int m_index = 0; // the ships' slot in the enemy's fleet
    int m_sid = 0;
    int m_attackPower = 0;
    int m_life = 0;
    int m_number = 0; // how many ships are left
    int m_totalNumber = 0;
};

using CheckPointTroopInfo = EnemyTroop;
using WorldBossTroopInfo = EnemyTroop;
