#pragma once

#include <cstdint>
#include <string>

// Notes what the screen says before a tap, and what the player has paid until then. The server tells how much he has
// paid; his gems don't, since he may get others as a reward at the same time.
class Purse {
public:
    explicit Purse(std::int64_t gemsPaid);

    // Compares what was paid since the constructor with the texts: "takes 28 gems that nothing has told", or an empty text if the
    // price was on the screen.
    std::string findUntold(std::int64_t gemsPaid) const;

private:
    std::int64_t m_gemsPaid;
    std::int64_t m_coins;
    std::string m_texts;
};
