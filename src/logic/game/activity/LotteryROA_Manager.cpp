/*
 * Reads the player's own lottery from the server, prices the next draw and works out what a
 * multiplier wins. bytesRead takes the end time and the number of draws, then hands over to
 * bytesRead_flush, which can also be called alone. m_drawn has to be current before
 * bytesRead_flush runs, because the order of the multipliers follows from it.
 */
#include "game/activity/LotteryROA_Manager.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"

#include <algorithm>
#include <cmath>
#include <random>

using client::IoBuffer;

namespace {
Delegating<LotteryROA_Manager> lotteryROA_Manager("LotteryROA_Manager");
}

void LotteryROA_Manager::bytesRead(IoBuffer& buffer)
{
    m_endTime = buffer.readInt();
    // Nothing more is read without a running lottery. Older prices stay in m_costs, but isOn is
    // false because of the end time.
    if (m_endTime <= 0)
        return;
    m_endTime = client::timeIn(m_endTime);
    m_drawn = buffer.readShort();
    bytesRead_flush(buffer);
}

void LotteryROA_Manager::bytesRead_flush(IoBuffer& buffer)
{
    constexpr int cells = 14;
    m_allowed = buffer.readShort();
    m_usesGems = buffer.readBoolean();
    m_isRecruit = buffer.readBoolean();
    m_costs.clear();
    for (int i = buffer.limitCount(m_allowed, 4); i > 0; --i)
        m_costs.push_back(buffer.readInt());
    m_multipliers.clear();
    for (int i = 0; i < cells; ++i)
        m_multipliers.push_back(buffer.readFloat());
    // This has to come last, as it needs m_allowed and the full list of multipliers.
    shuffle();
}

bool LotteryROA_Manager::isOn() const { return m_endTime > client::currentTimeSeconds() && !m_costs.empty(); }

int LotteryROA_Manager::getCost() const
{
    // With 5 prices, 0 draws give index 0, and 5 draws are clamped to index 4. The check for an
    // empty list comes first because clamp must not get an upper bound of -1.
    return m_costs.empty() ? 0 : m_costs[static_cast<std::size_t>(std::clamp(m_drawn, 0, static_cast<int>(m_costs.size()) - 1))];
}

void LotteryROA_Manager::shuffle()
{
    // With 5 draws allowed, 4 and 5 draws made both give 4, hence the same order.
    const int shuffles = std::min(m_drawn, m_allowed - 1); // after the last draw, the multipliers keep their order
    if (shuffles < 1)
        return;
    std::mt19937 order(static_cast<unsigned>(shuffles));
    // Sorting first makes the result independent of the present order, so a repeated call with the
    // same number of draws changes nothing.
    std::ranges::sort(m_multipliers);
    std::ranges::shuffle(m_multipliers, order);
}

// Rounds the prize up if its fraction is a tenth or more.
AwardObj LotteryROA_Manager::prizeOf(float multiplier) const
{
    constexpr int honourCoins = 9906;
    // A price of 25 at 1.5 gives 37.5 and wins 38, while 21 at 1.05 gives about 22.05 and wins 22.
    const float exact = static_cast<float>(getCost()) * multiplier;
    const float whole = std::floor(exact);
    const int amount = static_cast<int>(exact - whole >= 0.1f ? whole + 1 : whole);
    return m_usesGems ? AwardObj(AwardObj::Gems, amount) : AwardObj(AwardObj::Item, amount, honourCoins);
}
