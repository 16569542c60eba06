/*
 * Reads a ranking with its rewards and competitors, and finds the reward for a rank or the
 * player's own entry. The lookups return borrowed pointers to objects that the list holds until
 * the next bytesRead.
 */
#include "game/activity/MilitaryMatchRankList.h"

#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "sample/RecordReader.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <ranges>

using namespace engine;

MilitaryMatchRankList::Steps MilitaryMatchRankList::readSteps(client::IoBuffer& buffer, int count)
{
    Steps steps;
    // If two records have the same reward type, the later one replaces the earlier.
    for (const Ref<MilitaryMatchRewardInfo>& step : readRecords<MilitaryMatchRewardInfo>(buffer, count))
        steps[step->getRewardType()] = step;
    return steps;
}

void MilitaryMatchRankList::bytesRead(client::IoBuffer* buffer)
{
    m_type = buffer->readByte();
    m_steps = readSteps(*buffer, buffer->readShort());
    m_competitors = readRecords<MilitaryMatchCompetitorInfo>(*buffer, buffer->readShort());
    for (std::size_t i = 0; i < m_competitors.size(); ++i) {
        // The message carries no rank. The order of the records gives it, so index 0 becomes rank
        // 1.
        m_competitors[i]->setRank(static_cast<int>(i) + 1);
        m_competitors[i]->setType(m_type);
    }
}

MilitaryMatchRewardInfo* MilitaryMatchRankList::getOneRewardInfoWithRank(int rank) const
{
    // The map is searched by ascending reward number, so if ranges overlap, the lowest number
    // wins.
    auto found = std::ranges::find_if(m_steps, [rank](const auto& step) { return step.second->holds(rank); });
    return found == m_steps.end() ? nullptr : found->second.get();
}

MilitaryMatchCompetitorInfo* MilitaryMatchRankList::getSelfCompetitorInfo() const
{
    auto isOwn = [this](const Ref<MilitaryMatchCompetitorInfo>& one) {
        return m_type == Players ? one->getName() == Global::player->getName() : m_type == Alliances && Alliance::isOwn(one->getName());
    };
    // If a name is listed twice, the entry with the worse rank is taken, as the search runs from
    // the end.
    auto latestFirst = m_competitors | std::views::reverse;
    auto found = std::ranges::find_if(latestFirst, isOwn);
    return found == latestFirst.end() ? nullptr : found->get();
}
