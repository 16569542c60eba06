/*
 * Takes a push about the alliance's wars and picks its reader by the leading type byte. The table
 * covers the types that change the player's AllianceWarResource; any other type goes on to
 * BiddingWar, with the buffer just behind the type byte. Data is read before the event is fired,
 * so listeners find the new state.
 */
#include "game/alliancewar/AllianceWarPort.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

#include <algorithm>

using client::IoBuffer;

namespace {

// Marks a row whose news is stored without an event, which works as long as no real event in the
// table has the number 0.
constexpr int silent = 0;

// The lambdas capture nothing, which lets them be stored as plain function pointers.
const struct News {
    int type;
    void (*read)(AllianceWarResource& resource, IoBuffer& buffer);
    int event;
} news[] = {
    { AllianceWarPush::Chest, [](AllianceWarResource& resource, IoBuffer& buffer) { resource.backPushAllianceResourceData(&buffer); },
        AllianceWar::eventPoints },
    { AllianceWarPush::Goods, [](AllianceWarResource& resource, IoBuffer& buffer) { resource.byteReadShop(&buffer); },
        AllianceWar::eventShop },
    { AllianceWarPush::Donor, [](AllianceWarResource& resource, IoBuffer& buffer) { resource.donateRankBackPush(&buffer); },
        AllianceWar::eventRanks },
    { AllianceWarPush::Points,
        [](AllianceWarResource& resource, IoBuffer& buffer) { resource.backPushAllianceResourcePersonalData(&buffer); },
        AllianceWar::eventPoints },
    { AllianceWarPush::Donations,
        [](AllianceWarResource& resource, IoBuffer& buffer) { resource.setDonateCount(buffer.readUnsignedByte()); }, silent },
};

} // namespace

void AllianceWarPort::transmit(client::Connect&, IoBuffer& buffer)
{
    // The data belongs to the player and his alliance. While either is missing, the push is
    // dropped unread.
    if (!Global::player || !Alliance::own())
        return;
    int type = buffer.readUnsignedByte();
    const News* found = std::ranges::find(news, type, &News::type);
    if (found == std::end(news))
        return BiddingWar::instance().transmit(type, buffer);
    found->read(AllianceWar::instance().getResource(), buffer);
    if (found->event != silent)
        fire(found->event);
}
