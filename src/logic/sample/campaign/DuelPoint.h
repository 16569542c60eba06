#pragma once

#include "parser/sample/Sample.h"
#include "sample/island/EnemyTroop.h"

#include <string>
#include <vector>

// A point outside of chapters, which is fought on its own. It has a look, the stars that the player has won there, and
// an enemy.
class DuelPoint : public Sample {
public:
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    int getStar() const { return m_star; }
    void setStar(int star) { m_star = star; }
    std::vector<engine::Ref<CheckPointTroopInfo>>& getTroopArray() { return m_troopArray; }

private:
    std::string m_description;
    std::string m_name;
    std::string m_style; // name of the point's picture
    int m_star = 0;
    std::vector<engine::Ref<CheckPointTroopInfo>> m_troopArray;
};
