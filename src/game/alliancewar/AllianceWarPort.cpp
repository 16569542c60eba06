/*
 * Takes the server's pushes about the alliance's war material. The first byte, counted from
 * `Chest`, picks an entry of the table, whose reader puts the rest of the buffer into the player's
 * `AllianceWarResource`. The entry's event is fired only after that, so listeners find the new
 * values.
 */
#include "game/alliancewar/AllianceWarPort.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

using client::IoBuffer;

namespace {

// Marks a push that changes the resource without telling anybody, here the donation count.
constexpr int silent = 0;

// How each push is read, in the order of AllianceWarPush, from `Chest` on
const struct News {
    void (*read)(AllianceWarResource& resource, IoBuffer& buffer);
    int event;
} news[] = {
    { [](AllianceWarResource& resource, IoBuffer& buffer) { resource.backPushAllianceResourceData(&buffer); }, AllianceWar::eventPoints },
    { [](AllianceWarResource& resource, IoBuffer& buffer) { resource.byteReadShop(&buffer); }, AllianceWar::eventShop },
    { [](AllianceWarResource& resource, IoBuffer& buffer) { resource.donateRankBackPush(&buffer); }, AllianceWar::eventRanks },
    { [](AllianceWarResource& resource, IoBuffer& buffer) { resource.backPushAllianceResourcePersonalData(&buffer); },
        AllianceWar::eventPoints },
    { [](AllianceWarResource& resource, IoBuffer& buffer) { resource.setDonateCount(buffer.readUnsignedByte()); }, silent },
};

} // namespace

void AllianceWarPort::transmit(client::Connect&, IoBuffer& buffer)
{
    // Dropped unread, as there is no alliance whose material it could change.
    if (!Global::player || !Alliance::own())
        return;
    int number = buffer.readUnsignedByte();
    int type = number - AllianceWarPush::Chest;
    // The table has five entries: `Chest` + 2 gives type 2, the ranks, while `Chest` + 5 or
    // `Chest` - 1 goes to BiddingWar, with the number already read.
    if (type < 0 || type >= static_cast<int>(std::size(news)))
        return BiddingWar::instance().transmit(number, buffer);
    news[type].read(AllianceWar::instance().getResource(), buffer);
    if (news[type].event != silent)
        fire(news[type].event);
}
