#pragma once

#include "sample/Consumer.h"

#include <vector>

class Player;

// What it costs to make one piece of something.
class Producer : public Consumer {
public:
    int getMoneyConsume() const override { return m_moneyConsume; }
    int getMetalConsume() const override { return m_metalConsume; }
    int getOilConsume() const override { return m_oilConsume; }
    int getSiliconConsume() const override { return m_siliconConsume; }
    int getUraniumConsume() const override { return m_uraniumConsume; }
    int getGemConsume() const override { return m_gemConsume; }
    std::vector<int> getPropConsumeArray() const override { return m_propConsumeArray; }
    int getTimeConsume() const override { return m_timeConsume; }
    int getExpReward() const override { return m_expReward; }

    // These functions check, take and give back what it costs to make so many pieces, also of a ship whose getters tell what its
    // upgrade costs.
    virtual bool checkProduceResource(Player* player, int count) const;
    virtual bool deductProduceResource(Player* player, int count) const;
    virtual bool payBackProduceResource(Player* player, int count) const; // gives back everything but the props
    // Overridden to give the player the pieces.
    virtual void finish(Player*, int) { }

    void setMoneyConsume(int moneyConsume) { m_moneyConsume = moneyConsume; }
    void setMetalConsume(int metalConsume) { m_metalConsume = metalConsume; }
    void setOilConsume(int oilConsume) { m_oilConsume = oilConsume; }
    void setSiliconConsume(int siliconConsume) { m_siliconConsume = siliconConsume; }
    void setUraniumConsume(int uraniumConsume) { m_uraniumConsume = uraniumConsume; }
    void setGemConsume(int gemConsume) { m_gemConsume = gemConsume; }
    void setPropConsumeArray(std::vector<int> propConsumeArray) { m_propConsumeArray = std::move(propConsumeArray); }
    void setTimeConsume(int timeConsume) { m_timeConsume = timeConsume; }
    void setExpReward(int expReward) { m_expReward = expReward; }

private:
    int m_moneyConsume = 0;
    int m_metalConsume = 0;
    int m_oilConsume = 0;
    int m_siliconConsume = 0;
    int m_uraniumConsume = 0;
    int m_gemConsume = 0;
    std::vector<int> m_propConsumeArray; // pairs of a prop's sid and a number
    int m_timeConsume = 0;
    int m_expReward = 0;
};
