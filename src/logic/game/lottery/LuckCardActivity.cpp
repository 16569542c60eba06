/*
 * Keeps the six-card activity as the server tells it: its prices, its end and the cards that lie
 * face up. bytesRead() fills everything from the activity's record; after that, replies change the
 * cards through beginDeal(), readNewPrizes() and readDrawn(). New prizes and drawn cards are also
 * passed to LuckCardRecord, so the player's history follows the same steps.
 */
#include "game/lottery/LuckCardActivity.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/lottery/LuckCardRecord.h"

#include <algorithm>

namespace {
ActivityRecord::Kind<LuckCardActivity> luckCardActivity;
}

// Members are initialized in the order of their declaration, which therefore has to match the
// order of the bytes: sid, count, position.
LuckCardAward::LuckCardAward(client::IoBuffer& buffer)
    : m_sid(buffer.readUnsignedShort())
    , m_count(buffer.readUnsignedShort())
    , m_local(buffer.readUnsignedByte())
{
}

void LuckCardActivity::bytesRead(client::IoBuffer* buffer)
{
    m_endTime = client::readMomentFromNow(*buffer);
    // Signed, unlike the prices, because a negative count means that there is no limit.
    m_flushCount = buffer->readShort();
    m_flushPrice = buffer->readUnsignedShort();
    m_drawCardPrice = buffer->readUnsignedShort();
    m_drawAllCardPrice = buffer->readUnsignedShort();
    m_isBeginDraw = buffer->readBoolean();
    m_cards = readCards(*buffer);
}

LuckCardActivity::Cards LuckCardActivity::readCards(client::IoBuffer& buffer)
{
    // Bytes of one card: 2 for the sid, 2 for the count and 1 for the position.
    constexpr int size = 5;
    Cards read;
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), size); i > 0; --i)
        read.emplace_back(buffer);
    return read;
}

// A reply has the prices in another order than the activity's record.
void LuckCardActivity::readPrices(client::IoBuffer& reply)
{
    m_flushPrice = reply.readUnsignedShort();
    m_flushCount = reply.readShort();
    m_drawAllCardPrice = reply.readUnsignedShort();
    m_drawCardPrice = reply.readUnsignedShort();
}

void LuckCardActivity::tellTimes(EfficientPromotion& row) const { row.setTime(m_endTime); }

void LuckCardActivity::tellEnd() const
{
    LuckCardRecord::instance().clearAward();
    fire(eventOver);
}

void LuckCardActivity::beginDeal()
{
    m_isBeginDraw = true;
    m_cards.clear();
}

void LuckCardActivity::readNewPrizes(client::IoBuffer& reply)
{
    m_isBeginDraw = false;
    m_cards = readCards(reply);
    readPrices(reply);
    LuckCardRecord::instance().beginDeal();
}

LuckCardActivity::Cards LuckCardActivity::readDrawn(client::IoBuffer& reply)
{
    Cards drawn = readCards(reply);
    // Cards turned over earlier stay in the list, so it grows from 0 to 6 during a deal.
    m_cards.insert(m_cards.end(), drawn.begin(), drawn.end());
    readPrices(reply);
    LuckCardRecord::instance().add(drawn);
    return drawn;
}

const LuckCardAward* LuckCardActivity::getCardProp(int position) const
{
    // The list is in the order of turning, not of position, hence the search. The pointer holds
    // until m_cards changes next.
    auto card = std::ranges::find(m_cards, position, &LuckCardAward::getLocal);
    return card == m_cards.end() ? nullptr : &*card;
}
