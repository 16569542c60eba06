#pragma once

#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// A report about the islands that alliances fight for. Its alliances are known by their names; one that is empty is nobody.
class MessageInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer);

    int getId() const { return m_id; }
    int getTime() const { return m_time; } // seconds since 1 January 1970
    // What happened, for the members of an alliance that took part
    std::string getSentence() const;
    // Who holds an island now, for everybody
    std::string tellNewHolder() const;
    bool hasReplay() const; // a battle that can be watched

private:
    enum Type { NewHolder = 1, FailedAttack, Gain, StandOff = 6 };

    std::string getIslandName() const;

    int m_id = 0;
    int m_type = 0;
    int m_time = 0;
    int m_islandSid = 0;
    int m_gain = 0; // experience, for the skill or the alliance itself
    int m_skillSid = 0;
    std::string m_attacker;
    std::string m_defender;
    std::string m_leader; // of the player's side
    bool m_hasBattleBuff = false; // the defeat has spurred the alliance on
};
