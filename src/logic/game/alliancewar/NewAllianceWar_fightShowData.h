#pragma once

#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// A fight in the alliances' war, between a member of the player's alliance and an enemy
class NewAllianceWar_fightShowData : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer);

    int getRounds() const { return m_rounds; }
    int getFields() const { return m_fields; } // the fight's number in its round
    int getFightEmailId() const { return m_fightEmailId; } // id of the fight's report
    bool getIsFirst() const { return m_isFirst; } // whether the player's alliance has attacked
    bool getIsWin() const { return m_isWin; } // whether the player's alliance has won
    int getLv_my() const { return m_my.level; }
    int getLv_enemy() const { return m_enemy.level; }
    const std::string& getName_my() const { return m_my.name; }
    const std::string& getName_enemy() const { return m_enemy.name; }
    int getHeadSid_my() const { return m_my.headSid; }
    int getHeadSid_enemy() const { return m_enemy.headSid; }
    int getHeadFrameSid_my() const { return m_my.headFrameSid; }
    int getHeadFrameSid_enemy() const { return m_enemy.headFrameSid; }

private:
    struct Fighter {
        int level = 0;
        std::string name;
        int headSid = 0;
        int headFrameSid = 0;
    };

    int m_rounds = 0;
    int m_fields = 0;
    int m_fightEmailId = 0;
    bool m_isFirst = false;
    bool m_isWin = false;
    Fighter m_my;
    Fighter m_enemy;
};
