/*
 * Keeps the history of won prizes in memory and writes it to the role's store after each change.
 * Markers with sid 0 split the list into deals.
 */
#include "game/lottery/LuckCardRecord.h"

#include "game/lottery/LuckCardActivity.h"

#include <algorithm>
#include <ranges>

static const RoleStore stored("luck_card_record");

const std::vector<LuckCardRecord::Draw>& LuckCardRecord::getDrawPropArray()
{
    if (m_draws.empty())
        m_draws = stored.read();
    if (m_draws.empty())
        m_draws = { { 0, 1 } };
    return m_draws;
}

void LuckCardRecord::beginDeal()
{
    // The newest marker gives the next number: after { 0, 1 } comes { 0, 2 }. Without a marker,
    // the count starts at 1.
    const auto draws = getDrawPropArray() | std::views::reverse;
    const auto last = std::ranges::find(draws, 0, &Draw::sid);
    m_draws.push_back({ 0, last == draws.end() ? 1 : last->count + 1 });
    stored.write(m_draws);
}

void LuckCardRecord::add(const std::vector<LuckCardAward>& cards)
{
    // Loads the stored entries first, or the write below would replace them with the new cards
    // alone.
    getDrawPropArray();
    for (const LuckCardAward& card : cards)
        m_draws.push_back({ card.getSid(), card.getCount() });
    if (m_draws.size() > most)
        m_draws.erase(m_draws.begin(), m_draws.end() - most);
    stored.write(m_draws);
}

void LuckCardRecord::clearAward()
{
    m_draws.clear();
    if (!stored.read().empty())
        stored.write({});
}
