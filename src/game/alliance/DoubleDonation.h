#pragma once

namespace client {
class IoBuffer;
}

// While it is on, donations cost and bring twice as much. An officer begins it for his alliance. A promotion does the same
// for everybody, and both add up.
class DoubleDonation {
public:
    static constexpr int pointsADay = 105;

    void bytesRead(client::IoBuffer* buffer);

    int getOpeningEnd() const { return m_openingEnd; } // by the server's clock
    int getCoolDownEnd() const { return m_coolDownEnd; } // when the next one can begin
    bool isOpen() const;
    bool isCoolingDown() const; // closed, and can't be opened yet
    bool isOn() const { return getFactor() > 1; }

    int getFactor() const; // of the price and the points
    int getRewardFactor() const; // of what else a donation brings
    int getPointLimit() const; // of the day

private:
    int m_openingEnd = 0;
    int m_coolDownEnd = 0;
};
