#pragma once

#include "engine/base/Object.h"

#include <array>
#include <string>

namespace client {
class IoBuffer;
}

// A fight in the list of the bidding war
class AllianceWarFightReport : public engine::Object {
public:
    struct Challenger {
        std::string name;
        std::string allianceName;
    };
    enum Result { SecondWins, FirstWins }; // any other number means that nobody has won

    void bytesRead(client::IoBuffer* buffer);

    int getId() const { return m_id; }
    int getFightTime() const { return m_fightTime; }
    int getFightResult() const { return m_fightResult; }
    const std::array<Challenger, 2>& getChallengers() const { return m_challengers; }

private:
    int m_id = 0;
    int m_fightTime = 0;
    int m_fightResult = 0;
    std::array<Challenger, 2> m_challengers;
};
