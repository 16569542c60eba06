#pragma once

#include <vector>

// Something that the player pays and waits for: a building's next level, a prop, a ship, a technology.
class Consumer {
public:
    virtual ~Consumer() = default;
    virtual int getMoneyConsume() const = 0;
    virtual int getMetalConsume() const = 0;
    virtual int getOilConsume() const = 0;
    virtual int getSiliconConsume() const = 0;
    virtual int getUraniumConsume() const = 0;
    virtual int getGemConsume() const = 0;
    virtual std::vector<int> getPropConsumeArray() const = 0; // pairs of a prop's sid and a number
    virtual int getTimeConsume() const = 0; // seconds
    virtual int getExpReward() const = 0;
};
