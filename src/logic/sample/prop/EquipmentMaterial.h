#pragma once

#include "sample/Consumer.h"
#include "sample/prop/WorkshopItem.h"

#include <cstdint>
#include <memory>
#include <vector>

class Player;

// A thing with which the player advances equipment, or which he feeds to it.
class EquipmentMaterial : public engine::Copying<EquipmentMaterial, WorkshopItem>, public Consumer {
public:
    void bytesRead(client::IoBuffer* buffer) override;
    int getMoneyConsume() const override { return m_moneyConsume; }
    int getMetalConsume() const override { return 0; }
    int getOilConsume() const override { return 0; }
    int getSiliconConsume() const override { return 0; }
    int getUraniumConsume() const override { return 0; }
    int getGemConsume() const override { return 0; }
    std::vector<int> getPropConsumeArray() const override { return *m_consumeArray; }
    int getTimeConsume() const override { return 0; }
    int getExpReward() const override { return 0; }
    std::int64_t getMaxProduce(Player* player) const;

    void setLevelUpNum(int levelUpNum) { m_levelUpNum = levelUpNum; }
    void setMoneySell(int moneySell) { m_moneySell = moneySell; }
    void setMaxCount(int maxCount) { m_maxCount = maxCount; }
    void setNextSid(int nextSid) { m_nextSid = nextSid; }
    int getLastSid() const { return m_lastSid; }
    void setLastSid(int lastSid) { m_lastSid = lastSid; }
    int getSteps() const { return m_steps; }
    void setSteps(int steps) { m_steps = steps; }
    std::vector<int>& getConsumeArray() { return *m_consumeArray; }
    void setMoneyConsume(int moneyConsume) { m_moneyConsume = moneyConsume; }

private:
    // What it takes to make one: pairs of a sid and a number. A template shares the list with its copies.
    std::shared_ptr<std::vector<int>> m_consumeArray = std::make_shared<std::vector<int>>();

    int m_levelUpNum = 0;
    int m_moneySell = 0;
    int m_maxCount = 1;
    int m_nextSid = 0; // the sid of the same material one tier up
    int m_lastSid = 0; // the sid of the same material one tier down; 0: there is none
    int m_steps = 1; // the tier of the material
    int m_moneyConsume = 0;
};
