/*
 * Keeps the state of the treasure island as the server's messages bring it. The record itself
 * gives only the end time; bytesInitRead fills the board, and after that throws, hand games and
 * rankings each update their part. Throws and hand games share the waiting wishes, which the next
 * find with awards uses up. Throws also replace the market's offers, on which noteBought then
 * marks what was bought.
 */
#include "game/activity/TreasurIslandManager.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/social/TimedRank.h"
#include "kit/ClampToInt.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

ActivityRecord::Kind<TreasurIslandManager> treasurIslandManager;

} // namespace

void MarketItem::bytesRead(IoBuffer* buffer)
{
    m_sid = buffer->readInt();
    m_num = buffer->readInt();
    m_price = buffer->readInt();
}

void TreasurIslandManager::bytesRead(IoBuffer* buffer)
{
    m_endTime = client::readMomentFromNow(*buffer);
    buffer->readBoolean(); // whether the player has dice; the board reads their number
}

void TreasurIslandManager::tellTimes(EfficientPromotion& row) const { row.setTime(m_endTime); }

void TreasurIslandManager::tellEnd() const { fire(eventOver); }

void TreasurIslandManager::bytesInitRead(IoBuffer* buffer)
{
    m_payStep = buffer->readShort();
    m_costStep = buffer->readShort();
    bytesDiceRead(buffer);
    // The server's number is one less than the round shown: 0 gives round 1. The sum is made in 64
    // bits, so that the largest int can't overflow before it is clamped.
    m_round = clampToInt(std::int64_t(buffer->readInt()) + 1);
    m_square = buffer->readUnsignedByte();
    m_wishes = buffer->readShort();
    m_ranking = buffer->readUnsignedByte();
    m_rankAwards.clear();
    int above = 0;
    // A step takes at least 2 bytes: its bottom rank and its count of numbers.
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 2); i > 0; --i) {
        auto step = make<AwardRank_New>();
        // Only bottom ranks are sent, and each step begins just after the one before: bottoms 1, 3
        // and 10 give the ranks 1, 2 to 3, and 4 to 10.
        step->rankTop = above + 1;
        step->rankBottom = above = buffer->readUnsignedByte();
        // Counts single numbers, two for each award, so 4 means two awards.
        for (int numbers = buffer->limitCount(buffer->readUnsignedByte(), 4); numbers > 1; numbers -= 2) {
            // Read in its own statement because C++ doesn't fix the order in which arguments are
            // evaluated, and the sid comes before the amount.
            const int sid = buffer->readInt();
            step->awards.emplace_back(AwardObj::Item, buffer->readInt(), sid);
        }
        m_rankAwards.push_back(step);
    }
}

void TreasurIslandManager::bytesDiceRead(IoBuffer* buffer)
{
    // The order of this list is the order in the message.
    for (int* number : { &m_payNum, &m_costNum, &m_goldDice, &m_dice })
        *number = buffer->readInt();
}

// Takes away the thrown die only now, with the server's reply, because the player keeps his die if the server refuses.
void TreasurIslandManager::bytesMoveRead(IoBuffer* buffer, bool isGoldDie)
{
    // At least 1, so that an empty map can't cause a division by zero below.
    const int squares = std::max(static_cast<int>(m_mapArray.size()), 1);
    --(isGoldDie ? m_goldDice : m_dice);
    m_move = {};
    m_move.points = buffer->readUnsignedByte();
    m_round = clampToInt(std::int64_t(buffer->readInt()) + 1);
    m_move.reached = m_move.end = buffer->readUnsignedByte();
    // Counts back from the square reached. On 30 squares, a throw of 5 that reaches 2 gives -3,
    // which the added 30 turns into 27. The last remainder brings results of 30 or more back into
    // range.
    m_move.from = ((m_move.reached - m_move.points) % squares + squares) % squares;
    m_ranking = buffer->readUnsignedByte();
    m_move.adventure = buffer->readUnsignedByte();
    switch (m_move.adventure) {
    case Beach:
    case Money:
    case Chest:
        m_move.find = readFind(*buffer);
        break;
    case GoldDie:
        // This is the new total, not a gain, so it replaces the number reduced above.
        m_goldDice = buffer->readShort();
        break;
    case Wish:
        m_wishes += buffer->readShort();
        m_move.wishes = m_wishes;
        break;
    case Tunnel:
        m_move.end = buffer->readUnsignedByte();
        break;
    case Market:
        readMarket(*buffer);
        break;
    }
    // Set only after the switch, because a tunnel changes the end.
    m_square = m_move.end;
}

void TreasurIslandManager::bytesHandsRead(IoBuffer* buffer)
{
    m_hands = {};
    m_hands.opponents = buffer->readUnsignedByte();
    m_hands.isWon = buffer->readBoolean();
    if (m_hands.isWon)
        m_hands.find = readFind(*buffer);
}

// The server has multiplied the find for the player's wishes, which are all used up by it.
TreasurIslandManager::Find TreasurIslandManager::readFind(IoBuffer& buffer)
{
    constexpr int islandGems = 3; // the island's own number for gems; elsewhere, 3 is a resource
    Find find { AwardObj::bytesReadAwards(&buffer) };
    for (AwardObj& award : find.awards)
        if (award.getType() == islandGems)
            award.setType(AwardObj::Gems);
    // A find without awards leaves the wishes waiting for the next one.
    if (!find.awards.empty())
        find.wishes = std::exchange(m_wishes, 0);
    return find;
}

void TreasurIslandManager::readMarket(IoBuffer& buffer)
{
    constexpr int numbersAnOffer = 3, bytesAnOffer = 12;
    // New offers start as not bought, so isHaveCost is false again at the next visit.
    m_market.clear();
    const int numbers = buffer.readUnsignedByte();
    // The count is of numbers, three for each offer, and is rounded up: 6 give 2 offers, 7 give 3.
    for (int i = buffer.limitCount((numbers + numbersAnOffer - 1) / numbersAnOffer, bytesAnOffer); i > 0; --i) {
        m_market.push_back(make<MarketItem>());
        m_market.back()->bytesRead(&buffer);
    }
}

bool TreasurIslandManager::isHaveCost() const
{
    return std::ranges::any_of(m_market, [](const Ref<MarketItem>& item) { return item->getBuyState(); });
}

MarketItem* TreasurIslandManager::noteBought(int sid)
{
    auto item = std::ranges::find_if(m_market, [sid](const Ref<MarketItem>& offer) { return offer->getItemSid() == sid; });
    if (item == m_market.end())
        return nullptr;
    (*item)->setBuyState(true);
    return item->get();
}

void TreasurIslandManager::bytesRankRead(IoBuffer* buffer)
{
    m_ownRank = readTimedRank(*buffer);
    m_ownRank->isSelf = true;
    m_ranking = m_ownRank->rank;
    m_ranks.clear();
    constexpr int smallestRow = 10;
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), smallestRow); i > 0; --i)
        m_ranks.push_back(readTimedRank(*buffer));
}
