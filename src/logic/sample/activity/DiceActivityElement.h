/*
 * Holds the two strings that describe a square, both empty until the parser of diceElement sets
 * them; the setters take their text by value and move it in.
 */
#pragma once

#include "parser/sample/Sample.h"

#include <string>

// A square of the dice board.
class DiceActivityElement : public engine::Copying<DiceActivityElement, Sample> {
public:
    const std::string& getSpriteName() const { return m_spriteName; }
    void setSpriteName(std::string spriteName) { m_spriteName = std::move(spriteName); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }

private:
    std::string m_spriteName;
    std::string m_des;
};
