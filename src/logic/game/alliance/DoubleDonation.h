#pragma once

namespace client {
class IoBuffer;
}

// While double donation is on, donations cost and bring twice as much. An officer begins it for his alliance. A
// promotion can do the same for everybody, and both add up.
class DoubleDonation {
public:
    void bytesRead(client::IoBuffer* buffer);

    int getOpeningEnd() const { return m_openingEnd; } // when double donation ends, by the server's clock
    int getCoolDownEnd() const { return m_coolDownEnd; } // when an officer can open double donation again
    bool isOpen() const;
    bool isCoolingDown() const; // double donation is over, and officers can't open it again yet
    bool isOn() const { return getFactor() > 1; }

    int getFactor() const; // by how much the price and the points of a donation are multiplied
    int getRewardFactor() const; // by how much the other rewards of a donation are multiplied
    int getPointLimit() const; // most points that a player can get for his donations in a day

private:
    int m_openingEnd = 0;
    int m_coolDownEnd = 0;
};
