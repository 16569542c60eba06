#pragma once

#include <cstdint>
#include <string>

// What the screen tells before a tap, beside what the player has paid until then. The server knows that: rewards that come at
// once would hide a part of it.
class Purse {
public:
    explicit Purse(std::int64_t gemsPaid);

    // "takes 28 gems that nothing has told"; empty where a text has named their number.
    std::string findUntold(std::int64_t gemsPaid) const;

private:
    std::int64_t m_gemsPaid;
    std::int64_t m_coins;
    std::string m_texts;
};
