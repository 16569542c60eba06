/*
 * Keeps the state of the gift pack up to date from the server's data. bytesRead() loads all of it,
 * while the pushes go through offer() and confirm(), which change the one shared instance and then
 * fire events. The reads follow the order of the data, so they can't be swapped.
 */
#include "game/shop/CheapGiftPacks_Manager.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

using client::IoBuffer;

void CheapGiftPacks_Manager::bytesRead(IoBuffer& buffer)
{
    m_isOnOffer = buffer.readBoolean();
    m_sid = buffer.readInt();
    m_level = buffer.readByte();
    int left = buffer.readInt();
    // Only a positive rest becomes an end time; 0 or less is kept as it is.
    m_endTime = left > 0 ? client::timeIn(left) : left;
}

namespace {

Delegating<CheapGiftPacks_Manager> cheapGiftPacks_Manager("CheapGiftPacks_Manager");

void offer(Player&, IoBuffer& buffer)
{
    auto& pack = CheapGiftPacks_Manager::instance();
    pack.setGiftPacksSid(buffer.readInt());
    pack.setLevel(buffer.readByte());
    pack.setActivityTime(client::timeIn(buffer.readInt()));
    pack.setNottobuy(true);
    fire(CheapGiftPacks_Manager::eventOffered);
}

void confirm(Player&, IoBuffer& buffer)
{
    // Set before either event is fired, so that listeners see the new state.
    CheapGiftPacks_Manager::instance().setNottobuy(false);
    int sid = buffer.readInt();
    fire(CheapGiftPacks_Manager::eventOver);
    Global::globalListenerList->changeI(nullptr, CheapGiftPacks_Manager::eventBought, sid);
}

} // namespace

const ForePort::Pushes giftPackPushes { { NewsPush::GiftPack, offer }, { NewsPush::SoldGiftPack, confirm } };
