/*
 * Picks the amount from which a bid on an island starts, then moves the addition to it in steps,
 * between zero and what the money allows.
 */
#include "game/alliancewar/IslandBid.h"

#include "game/alliancewar/AllianceWarIslandInfo.h"
#include "game/alliancewar/AllianceWarRules.h"

namespace {

std::int64_t baseFor(const AllianceWarIslandInfo& island)
{
    if (island.getHasBet())
        return island.getOwnBet();
    return island.getCompetitors().size() == 2 ? island.getCurrentInitialBet() : island.getInitialBet();
}

} // namespace

IslandBid::IslandBid(const AllianceWarIslandInfo& island, std::int64_t money)
    : IslandBid(baseFor(island), AllianceWarRules::moneyToIncreaseEachBetStep, money, island.getHasBet())
{
}

// Adds a step to the bid, as far as the alliance's money allows.
void IslandBid::raise()
{
    // A first bid must also pay the base: with money 1000 and base 300 the addition stops at 700,
    // for a later bid at 1000. A base above the money gives 0, not a negative limit.
    std::int64_t most = std::max<std::int64_t>(m_money - (m_hasBid ? 0 : m_base), 0);
    m_more = std::min(m_more + m_step, most);
}

void IslandBid::lower() { m_more = std::max<std::int64_t>(m_more - m_step, 0); }

bool IslandBid::canBid() const { return m_hasBid ? m_more > 0 : m_base + m_more > 0 && m_base < m_money; }
