#pragma once

#include "sample/Sample.h"

#include <memory>
#include <string>

// What the workshop handles: pieces of equipment, and what they are advanced with.
class WorkshopItem : public Sample {
public:
    const std::string& getName() const { return m_look->name; }
    void setName(std::string name) { own(m_look).name = std::move(name); }
    const std::string& getIcon() const { return m_look->icon; }
    void setIcon(std::string icon) { own(m_look).icon = std::move(icon); }
    const std::string& getDes() const { return m_look->des; }
    void setDes(std::string des) { own(m_look).des = std::move(des); }
    int getNum() const { return m_num; }
    void setNum(int num) { m_num = num; }
    int getExp() const { return m_exp; }
    void setExp(int exp) { m_exp = exp; }
    bool getIsSelected() const { return m_isSelected; }
    void setIsSelected(bool isSelected) { m_isSelected = isSelected; }
    int getPrice() const { return m_price; }
    void setPrice(int price) { m_price = price; }
    bool getsell() const { return m_sell; }
    void setsell(bool sell) { m_sell = sell; }

private:
    // Keys and a picture, which a template shares with its copies
    struct Look {
        std::string name;
        std::string icon;
        std::string des;
    };
    std::shared_ptr<Look> m_look = std::make_shared<Look>();

    int m_num = 0; // that the player has, or that a requirement or a reward shows
    int m_exp = 0; // that it has, or gives when fed to a piece
    bool m_isSelected = false; // in a list
    int m_price = 0; // when sold
    bool m_sell = false;
};
