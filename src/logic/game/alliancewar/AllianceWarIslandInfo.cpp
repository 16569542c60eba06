/*
 * Reads an island of the bidding war with its bids and the alliances that fight there. Reading
 * again into the same object rebuilds the bids from nothing, but merges the alliances by id: known
 * ones are updated, new ones added, and those that the data doesn't name stay until
 * clearTheAllianceInBattleData.
 */
#include "game/alliancewar/AllianceWarIslandInfo.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "game/alliance/Alliance.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"
#include "sample/island/AllianceIsland.h"

#include <algorithm>

using namespace engine;

void AllianceWarIslandInfo::bytesRead(client::IoBuffer* buffer)
{
    m_sid = buffer->readInt();
    // Has to be set before readCompetitors, which takes the opening price from it. Without a
    // template that price is 0.
    m_sample = IslandFactory::instance()->getSample<AllianceIsland>(m_sid);
    check(m_sample, "an island of the bidding war that the data doesn't have");
    m_id = buffer->readInt();
    m_production = buffer->readInt();
    m_occupierName = buffer->readUtf();
    readCompetitors(*buffer);
    for (int i = buffer->limitCount(buffer->readByte(), 7); i > 0; --i) {
        auto news = make<AllianceInBattleInfo>();
        // Looks ahead at the id to find the alliance, then goes back, since the alliance's own
        // bytesRead starts at the beginning of the record.
        int begin = buffer->offset();
        int id = buffer->readInt();
        buffer->setOffset(begin);
        AllianceInBattleInfo* known = getAllianceInBattle(id);
        (known ? known : news.get())->bytesRead(buffer);
        if (!known)
            m_alliances.push_back(news);
    }
}

// The bid to beat is that of the last competitor, or the own one if it is higher.
void AllianceWarIslandInfo::readCompetitors(client::IoBuffer& buffer)
{
    m_competitors.clear();
    m_hasBet = false;
    m_ownBet = 0;
    m_currentInitialBet = getInitialBet();
    int count = buffer.limitCount(buffer.readByte(), 9);
    for (int i = 1; i <= count; ++i) {
        Competitor& competitor = m_competitors.emplace_back();
        competitor.id = buffer.readInt();
        competitor.name = buffer.readUtf();
        competitor.bet = buffer.readInt();
        // With an opening price of 100, an own bid of 120 and then a last bid of 180, the value
        // goes from 100 to 120 to 180. An own bid of 200 would stay, as max(200, 180) is 200.
        if (Alliance::own() && competitor.id == Alliance::own()->getId()) {
            m_hasBet = true;
            m_currentInitialBet = m_ownBet = competitor.bet;
        } else if (i == count) {
            m_currentInitialBet = std::max(m_currentInitialBet, competitor.bet);
        }
    }
}

int AllianceWarIslandInfo::getInitialBet() const { return m_sample ? m_sample->getBeginAuction() : 0; }

AllianceInBattleInfo* AllianceWarIslandInfo::getAllianceInBattle(int id) const
{
    return findIn(m_alliances, id, &AllianceInBattleInfo::getId);
}
