#pragma once

#include "sample/building/ResourceBuilding.h"

#include <string>
#include <vector>

// The main building. No other building can have a higher level.
class CommandCenter : public engine::Copying<CommandCenter, ResourceBuilding> {
public:
    static inline std::vector<int> capacityArray;
    static inline std::vector<int> produceRateArray; // how much of each resource the command centre makes in a minute, by level
    static std::vector<int>& getCapacityArray() { return capacityArray; }
    static std::vector<int>& getProduceRateArray() { return produceRateArray; }

    void bytesRead(client::IoBuffer* buffer) override;
    int getProduceRate() const;
    int getCapacity() const;
    bool checkUpgrade(Player* player) override;
    bool produce(Player* player, int now) override;
    std::string toString() const override;

    int getPretendType() const { return m_pretendType; }
    void setPretendType(int pretendType) { m_pretendType = pretendType; }
    bool isFight() const { return m_fights; }
    void setIsFight(bool fights) { m_fights = fights; }

private:
    int m_pretendType = 0; // 2 while the island is disguised
    bool m_fights = true; // the ships at home fight against attackers
};
