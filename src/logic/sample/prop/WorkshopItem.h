#pragma once

#include "parser/sample/Sample.h"

#include <memory>
#include <string>

// A thing with which the workshop deals: a piece of equipment, or a material to advance it.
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
    // Keys of texts, and a picture. A template shares them with its copies.
    struct Look {
        std::string name;
        std::string icon;
        std::string des;
    };
    std::shared_ptr<Look> m_look = std::make_shared<Look>();

    int m_num = 0; // how many the player has; or how many a price or a reward shows
    int m_exp = 0; // the experience that a piece has, or that a material gives
    bool m_isSelected = false;
    int m_price = 0; // the money that the player gets when he sells it
    bool m_sell = false;
};
