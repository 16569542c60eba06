#pragma once

#include <cstdint>
#include <string>

// What the player has, and what the screen tells, before a tap
class Purse {
public:
    Purse();

    // Gems and honour coins that have gone since without a text that named their number, or have come without one. Empty
    // where all is told.
    std::string findUntold() const;

private:
    std::int64_t m_gems;
    std::int64_t m_coins;
    std::string m_texts;
};
