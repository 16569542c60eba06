#pragma once

#include "sample/building/QueueBuilding.h"

#include <vector>

// A yard or a workshop, which makes props or ships.
class PropBuilding : public engine::Copying<PropBuilding, QueueBuilding> {
public:
    void bytesRead(client::IoBuffer* buffer) override;
    void readDateFromProt(client::IoBuffer* buffer) override;
    bool checkProduce(Player* player, int sid, int count) override;

    std::vector<int>& getBuildPropSid() { return m_buildPropSid; }

protected:
    void deliver(Player* player, const Product& order) override;
    int startAfter(const Product& delivered, int now) const override;

private:
    std::vector<int> m_buildPropSid; // pairs: the level that the building needs, and the sid of what it can make then
};
