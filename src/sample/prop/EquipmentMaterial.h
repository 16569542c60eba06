#pragma once

#include "sample/Consumer.h"
#include "sample/Sample.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class Player;

// What equipment is advanced with, or fed.
class EquipmentMaterial : public engine::Copying<EquipmentMaterial, Sample>, public Consumer {
public:
    static constexpr int produceCap = 10; // the most that are made at once

    void bytesRead(client::IoBuffer* buffer) override;
    int getMoneyConsume() const override { return m_moneyConsume; }
    int getMetalConsume() const override { return 0; }
    int getOilConsume() const override { return 0; }
    int getSiliconConsume() const override { return 0; }
    int getUraniumConsume() const override { return 0; }
    int getGemConsume() const override { return 0; }
    std::vector<int> getPropConsumeArray() const override { return m_data->consumeArray; }
    int getTimeConsume() const override { return 0; }
    int getExpReward() const override { return 0; }
    std::int64_t getMaxProduce(Player* player) const;

    const std::string& getName() const { return m_data->name; }
    void setName(std::string name) { own(m_data).name = std::move(name); }
    const std::string& getIcon() const { return m_data->icon; }
    void setIcon(std::string icon) { own(m_data).icon = std::move(icon); }
    const std::string& getDes() const { return m_data->des; }
    void setDes(std::string des) { own(m_data).des = std::move(des); }
    int getNum() const { return m_num; }
    void setNum(int num) { m_num = num; }
    int getExp() const { return m_exp; }
    void setExp(int exp) { m_exp = exp; }
    void setLevelUpNum(int levelUpNum) { m_levelUpNum = levelUpNum; }
    void setMoneySell(int moneySell) { m_moneySell = moneySell; }
    void setMaxCount(int maxCount) { m_maxCount = maxCount; }
    void setNextSid(int nextSid) { m_nextSid = nextSid; }
    int getLastSid() const { return m_lastSid; }
    void setLastSid(int lastSid) { m_lastSid = lastSid; }
    bool getIsSelected() const { return m_isSelected; }
    void setIsSelected(bool isSelected) { m_isSelected = isSelected; }
    int getPrice() const { return m_price; }
    void setPrice(int price) { m_price = price; }
    int getSteps() const { return m_steps; }
    void setSteps(int steps) { m_steps = steps; }
    bool getsell() const { return m_sell; }
    void setsell(bool sell) { m_sell = sell; }
    std::vector<int>& getConsumeArray() { return m_data->consumeArray; }
    void setMoneyConsume(int moneyConsume) { m_moneyConsume = moneyConsume; }

private:
    // What the data says of its kind. A template shares it with its copies.
    struct Data {
        std::vector<int> consumeArray; // what one is made of: pairs of sid and count
        std::string name; // these are keys
        std::string icon;
        std::string des;
    };
    std::shared_ptr<Data> m_data = std::make_shared<Data>();

    int m_num = 0; // that the player has
    int m_exp = 0; // when fed to a piece
    int m_levelUpNum = 0;
    int m_moneySell = 0;
    int m_maxCount = 1;
    int m_nextSid = 0; // a tier up
    int m_lastSid = 0; // a tier down; 0: there is none
    bool m_isSelected = false; // in a list
    int m_price = 0;
    int m_steps = 1; // its tier
    bool m_sell = false;
    int m_moneyConsume = 0;
};
