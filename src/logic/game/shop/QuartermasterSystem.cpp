/*
 * Reads the goods of both shops from the server's data and remembers on the device which goods the
 * player has seen. The same reader serves bytesRead(), the answers to QuartermasterHandler and,
 * for the quartermaster, a push, so these must share one layout. For a closed shop only the flag
 * is read, and its old goods and time stay as they were.
 */
#include "game/shop/QuartermasterSystem.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "common/Pushes.h"
#include "game/core/Global.h"
#include "game/core/RoleStore.h"
#include "game/core/Tell.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

Delegating<QuartermasterSystem> quartermasterSystem("QuartermasterSystem");

const RoleStore seenGoods("seen_quartermaster"); // an entry's sid is the time when the goods that the player has seen end

// Replaces the shop's goods; size is the number of bytes that read() takes from the buffer for one
// offer.
template <class Read> void readGoods(QuartermasterSystem::Shop& shop, IoBuffer& buffer, int size, Read read)
{
    shop.goods.clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), size); i > 0; --i) {
        auto good = make<ShopGood>();
        read(*good);
        shop.goods.push_back(good);
    }
}

} // namespace

void QuartermasterSystem::bytesRead(IoBuffer& buffer)
{
    bytesReadQuartermasterData(&buffer);
    bytesReadHonourData(&buffer);
}

void QuartermasterSystem::bytesReadQuartermasterData(IoBuffer* buffer)
{
    m_quartermaster.isOpen = buffer->readBoolean();
    if (!m_quartermaster.isOpen)
        return;
    m_quartermaster.flushTime = client::readMomentFromNow(*buffer);
    // An offer takes 20 bytes: 1 for the id, 2 for the sid, 4 for each of the four numbers and 1
    // for the flag.
    readGoods(m_quartermaster, *buffer, 20, [buffer](ShopGood& good) {
        good.propId = buffer->readUnsignedByte();
        good.propSid = buffer->readUnsignedShort();
        for (int* number : { &good.propNum, &good.surplusNum, &good.allNum, &good.propPrice })
            *number = buffer->readInt();
        good.buyState = buffer->readBoolean();
    });
}

void QuartermasterSystem::bytesReadHonourData(IoBuffer* buffer)
{
    m_honour.isOpen = buffer->readBoolean();
    if (!m_honour.isOpen)
        return;
    m_honour.flushTime = client::readMomentFromNow(*buffer);
    m_honourPurchasesLeft = buffer->readUnsignedByte();
    // The sid is a full integer here, so an offer takes 3 * 4 + 1 = 13 bytes.
    readGoods(m_honour, *buffer, 13, [buffer](ShopGood& good) {
        for (int* number : { &good.propSid, &good.propNum, &good.propPrice })
            *number = buffer->readInt();
        good.buyState = buffer->readBoolean();
    });
}

void QuartermasterSystem::noteHonourPurchase(const ShopGood& bought)
{
    --m_honourPurchasesLeft;
    // With |= an offer that was bought earlier stays marked when another one is bought.
    for (const Ref<ShopGood>& good : m_honour.goods)
        good->buyState |= good->isSame(bought);
}

// The server tells how long the goods stay, so the end that the game works out can differ by some seconds.
bool QuartermasterSystem::hasSeenGoods() const
{
    // If the goods end at 10000, a stored end of 9941 or later counts as seen, but 9940 doesn't.
    constexpr int tolerance = 60;
    return std::ranges::any_of(seenGoods.read(), [this](const RoleStore::Entry& seen) { return seen.sid > goodsEndAt() - tolerance; });
}

void QuartermasterSystem::noteSeenGoods() const { seenGoods.write({ { goodsEndAt(), 1 } }); }

const ForePort::Pushes quartermasterPushes {
    { NewsPush::GoodsForGems,
        [](Player&, IoBuffer& buffer) {
            QuartermasterSystem::instance().bytesReadQuartermasterData(&buffer);
            fire(QuartermasterSystem::eventQuartermaster);
        } },
    { NewsPush::HonourShop,
        [](Player&, IoBuffer& buffer) {
            // This push carries only the flag; the goods, their end and the purchases left stay
            // unchanged.
            QuartermasterSystem::instance().setHonourOpenState(buffer.readBoolean());
            fire(QuartermasterSystem::eventHonourOpen);
        } },
};
