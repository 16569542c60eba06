#pragma once

#include <algorithm>
#include <cstdint>

class AllianceWarIslandInfo;

// A bid of the player's alliance for an island of the bidding war: its first one, or more than it has bid before
class IslandBid {
public:
    IslandBid() = default;
    IslandBid(const AllianceWarIslandInfo& island, std::int64_t money);
    IslandBid(std::int64_t base, std::int64_t step, std::int64_t money, bool hasBid)
        : m_base(base)
        , m_more(hasBid ? std::min(step, money) : 0)
        , m_step(step)
        , m_money(money)
        , m_hasBid(hasBid)
    {
    }

    void raise();
    void lower();
    bool canRaise() const { return (m_hasBid ? 0 : m_base) + m_more < m_money; }
    bool canLower() const { return m_more > 0; }
    bool canBid() const;
    // The server wants the whole amount of a first bid, and only the difference for a higher one.
    std::int64_t getAmount() const { return m_hasBid ? m_more : m_base + m_more; }
    std::int64_t getBase() const { return m_base; }
    std::int64_t getMore() const { return m_more; }
    bool hasBid() const { return m_hasBid; }

private:
    std::int64_t m_base = 0;
    std::int64_t m_more = 0;
    std::int64_t m_step = 0;
    std::int64_t m_money = 0; // what the alliance can spend
    bool m_hasBid = false;
};
