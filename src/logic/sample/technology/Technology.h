#pragma once

#include "sample/Consumer.h"
#include "sample/Described.h"
#include "sample/role/AttrAdjustment.h"

#include <memory>
#include <string>
#include <vector>

class Player;

// A lasting improvement that the player researches level by level.
class Technology : public engine::Copying<Technology, Described>, public Consumer, public AdjustmentsetUseable {
public:
    static engine::Ref<Technology> bytesReadTechnology(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;

    int getMoneyConsume() const override;
    int getMetalConsume() const override;
    int getOilConsume() const override;
    int getSiliconConsume() const override;
    int getUraniumConsume() const override;
    int getGemConsume() const override;
    std::vector<int> getPropConsumeArray() const override;
    int getTimeConsume() const override;
    int getExpReward() const override;
    int getPropConsume() const; // the sid of the prop that the next level costs; 0: none
    int getPreconditionSid() const;

    bool checkResearchResource(Player* player) const;
    bool deductResearchResource(Player* player) const;
    bool payBackResearchResource(Player* player) const;
    void finish() { ++m_level; }
    int getValue() const;
    void setChangeValue(AttrAdjustment& table) const override;
    std::string toString() const override;

    const std::string& getDescription1() const { return m_description1; }
    void setDescription1(std::string description1) { m_description1 = std::move(description1); }
    const std::string& getDescription2() const { return m_description2; }
    void setDescription2(std::string description2) { m_description2 = std::move(description2); }
    int getPercent() const { return m_percent; }
    void setPercent(int percent) { m_percent = percent; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    int getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    void setRequireLevel(int requireLevel) { m_requireLevel = requireLevel; }
    void setBaseType(int baseType) { m_baseType = baseType; }
    void setAttributeType(int attributeType) { m_attributeType = attributeType; }
    std::vector<int>& getValues() { return m_levels->values; }
    void setIsFix(bool isFix) { m_isFix = isFix; }

    // Each list is by level: entry 2 belongs to the research that leads from level 2 to level 3. The last entry counts
    // for all higher levels.
    std::vector<int>& getMoneyConsumeArray() { return m_levels->moneyConsumeArray; }
    std::vector<int>& getMetalConsumeArray() { return m_levels->metalConsumeArray; }
    std::vector<int>& getOilConsumeArray() { return m_levels->oilConsumeArray; }
    std::vector<int>& getSiliconConsumeArray() { return m_levels->siliconConsumeArray; }
    std::vector<int>& getUraniumConsumeArray() { return m_levels->uraniumConsumeArray; }
    std::vector<int>& getGemNumArray() { return m_levels->gemNumArray; }
    std::vector<int>& getPropConsumeSids() { return m_levels->propConsumeSids; }
    std::vector<int>& getTimeConsumeArray() { return m_levels->timeConsumeArray; }
    std::vector<int>& getExpRewardArray() { return m_levels->expRewardArray; }
    std::vector<int>& getPreconditionArray() { return m_levels->preconditionArray; }

private:
    // What the data says by level. A template shares it with its copies.
    struct Levels {
        std::vector<int> values;
        std::vector<int> moneyConsumeArray;
        std::vector<int> metalConsumeArray;
        std::vector<int> oilConsumeArray;
        std::vector<int> siliconConsumeArray;
        std::vector<int> uraniumConsumeArray;
        std::vector<int> gemNumArray;
        std::vector<int> propConsumeSids; // each level costs one prop with this sid
        std::vector<int> timeConsumeArray;
        std::vector<int> expRewardArray;
        std::vector<int> preconditionArray;
    };
    std::shared_ptr<Levels> m_levels = std::make_shared<Levels>();

    std::string m_description1; // the key of the text that tells what the current level does
    std::string m_description2; // the key of the text that tells what the next level does
    int m_percent = 0; // how many percent each level adds, as the screen shows it
    int m_level = 0;
    int m_maxLevel = 0;
    int m_requireLevel = 0;
    int m_baseType = 0;
    int m_attributeType = 0;
    bool m_isFix = false;
};
