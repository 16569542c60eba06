/*
 * Keeps the state of two shops, filled from the login data, from replies to its own requests and
 * from pushes. Both shops are read in the same way: an open flag, then the time of the next change
 * and the goods. Requests send their number as the first byte and also hand it to order(), and
 * action() switches on these numbers. State is changed first and the event fired afterwards, so
 * listeners can read the shops at once.
 */
#include "game/shop/QuartermasterSystem.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "scene/PromptDialogLayer.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int shopPort = 1007;
constexpr int goodsPort = 1020;

enum Action { BuyForGems = 10, BuyForHonour = 11, ListForGems = 46, ListForHonour = 49 };

void fire(int code) { Global::globalListenerList->change(nullptr, code); }

IoBuffer command(int number)
{
    IoBuffer payload;
    payload.writeByte(number);
    return payload;
}

// The server sends seconds from now, which become a fixed time: 3600 read at 1000000 gives
// 1003600.
int readFlushTime(IoBuffer& buffer) { return buffer.readInt() + client::currentRectifiedTimeSeconds(); }

// Replaces the goods with the records that read() takes from the buffer. size is the length of one
// record in bytes, by which limitCount() judges the count.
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

QuartermasterSystem& QuartermasterSystem::instance()
{
    static Ref<QuartermasterSystem> system = make<QuartermasterSystem>();
    return *system;
}

// The order is that of the bytes. A closed shop takes up a single byte, so the next shop follows
// right behind its flag.
void QuartermasterSystem::bytesRead(IoBuffer* buffer)
{
    bytesReadQuartermasterData(buffer);
    bytesReadHonourData(buffer);
    fire(eventLoaded);
}

void QuartermasterSystem::bytesReadQuartermasterData(IoBuffer* buffer)
{
    m_quartermaster.isOpen = buffer->readBoolean();
    // Nothing follows the flag of a closed shop. Its old goods and flushTime stay, so callers must
    // look at isOpen first.
    if (!m_quartermaster.isOpen)
        return;
    m_quartermaster.flushTime = readFlushTime(*buffer);
    // A record has 1 + 2 + 4 * 4 + 1 = 20 bytes; the size must change along with the fields.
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
    m_honour.flushTime = readFlushTime(*buffer);
    m_honourPurchasesLeft = buffer->readUnsignedByte();
    // Here the sid is an int and there is no propId: 3 * 4 + 1 = 13 bytes.
    readGoods(m_honour, *buffer, 13, [buffer](ShopGood& good) {
        for (int* number : { &good.propSid, &good.propNum, &good.propPrice })
            *number = buffer->readInt();
        good.buyState = buffer->readBoolean();
    });
}

void QuartermasterSystem::getQuartermasterProps() { order(goodsPort, command(ListForGems), ListForGems); }

void QuartermasterSystem::getHonourShopProps() { order(goodsPort, command(ListForHonour), ListForHonour); }

void QuartermasterSystem::buyQuartermasterProp(const ShopGood& good)
{
    IoBuffer payload = command(BuyForGems);
    payload.writeShort(good.propSid);
    payload.writeByte(good.propId);
    order(shopPort, payload, BuyForGems);
}

void QuartermasterSystem::buyHonourShopProp(const ShopGood& good)
{
    IoBuffer payload = command(BuyForHonour);
    for (int number : { good.propSid, good.propNum, good.propPrice })
        payload.writeShort(number);
    // Only an order that was accepted changes the sid, which action() needs because it doesn't
    // read the reply to a purchase.
    if (order(shopPort, payload, BuyForHonour))
        m_honourSid = good.propSid;
}

void QuartermasterSystem::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    switch (event.actionId()) {
    case ListForGems:
        bytesReadQuartermasterData(reply);
        return fire(eventQuartermaster);
    case ListForHonour:
        bytesReadHonourData(reply);
        return fire(eventHonour);
    case BuyForGems: // the stock comes by push
        PromptManager::instance()->addMsgInstance(Global::translate("buy_success_tip"));
        return fire(eventQuartermaster);
    case BuyForHonour:
        --m_honourPurchasesLeft;
        // The |= keeps earlier purchases marked: with sid 7 bought before and 5 now, both end up
        // true.
        for (const Ref<ShopGood>& good : m_honour.goods)
            good->buyState |= good->propSid == m_honourSid;
        PromptManager::instance()->addMsgInstance(Global::translate("buy_success_tip"));
        return fire(eventHonour);
    }
}

const ForePort::Pushes quartermasterPushes {
    { 97,
        [](Player&, IoBuffer& buffer) {
            // The push has the layout of the list reply, so one reader serves both.
            QuartermasterSystem::instance().bytesReadQuartermasterData(&buffer);
            fire(QuartermasterSystem::eventQuartermaster);
        } },
    { 102,
        [](Player&, IoBuffer& buffer) {
            // Only the flag comes here; goods, flushTime and purchases left stay as they were last
            // read.
            QuartermasterSystem::instance().setHonourOpenState(buffer.readBoolean());
            fire(QuartermasterSystem::eventHonourOpen);
        } },
};
