#pragma once

#include "game/alliance/PaychecksRecord.h"

#include <vector>

// The alliance's red envelopes: those that were sent, and what is left of the last one.
class PaychecksManager {
public:
    void bytesRead(client::IoBuffer* buffer);

    int getNum() const { return m_num; } // shares left in the last envelope
    int getTime() const { return m_time; } // until when members can take a share, by the server's clock
    bool getCanGet() const { return m_canGet; }
    bool isWaiting() const; // whether the player can take a share now
    const std::vector<engine::Ref<PaychecksRecord>>& getRecords() const { return m_records; }

private:
    int m_num = 0;
    int m_time = 0;
    bool m_canGet = false;
    std::vector<engine::Ref<PaychecksRecord>> m_records;
};
