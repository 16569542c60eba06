/*
 * Turns the server's answer to a load request into the live player, reading all parts from one
 * buffer in a fixed order. Values meant for Global are kept in locals until the buffer has proved
 * whole. LoadReply::read saves the former player and time gap beforehand, because both are
 * replaced while the reading is still going on.
 */
#include "game/login/LoadReply.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "client/TcpConnectProducer.h"
#include "extHelper/exthelper.h"
#include "game/core/Global.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/Player.h"

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int smallestEvent = 14; // in bytes

void readBlackList(Player& player, IoBuffer& reply)
{
    constexpr int smallestRecord = 9; // bytes of an empty name, a head and a frame
    std::vector<Ref<FriendInfo>> blocked;
    for (int left = reply.limitCount(reply.readUnsignedByte(), smallestRecord); left > 0; --left) {
        std::string name = reply.readUtf();
        // The head is read in a statement of its own, since C++ doesn't fix the order in which two
        // reads among the arguments of one call would run.
        int headSid = reply.readInt();
        blocked.push_back(make<FriendInfo>(0, name, headSid, reply.readInt(), false, false));
    }
    // After a broken read the player keeps the list he had, instead of half a new one.
    if (!reply.hasFailed())
        player.getBlackList() = std::move(blocked);
}

void readFriends(Player& player, IoBuffer& reply)
{
    player.readFriends(&reply);
    readBlackList(player, reply);
    for (int left = reply.limitCount(reply.readUnsignedShort(), smallestEvent); left > 0; --left) {
        auto event = make<FriendEvent>();
        event->bytesRead(&reply);
        player.getFriendEventList().push_back(event);
    }
}

struct Notices {
    explicit Notices(IoBuffer& reply)
        : bindType(reply.readUnsignedByte())
        , bindReasonText(reply.readUtf())
        , recommendType(reply.readUnsignedByte())
        , recommendText(reply.readUtf())
        , linkUtf(reply.readUtf())
    {
    }
    void tell() const
    {
        Global::bindType = bindType;
        Global::bindReasonText = bindReasonText;
        Global::recommendType = recommendType;
        Global::recommendText = recommendText;
        Global::linkUtf = linkUtf;
    }

    // These fields are filled in the order of their declaration, whatever the initializer list
    // says. They must therefore stand in the order in which the server sends them.
    int bindType;
    std::string bindReasonText;
    int recommendType;
    std::string recommendText;
    std::string linkUtf;
};

// Returns false if the answer breaks off. Then nothing but Global::player has changed, which the caller puts back.
bool readAll(IoBuffer& reply)
{
    Ref<Role> role = Role::bytesReadRole(&reply);
    auto* player = as<Player>(role);
    if (!player || reply.hasFailed())
        return false;
    readFriends(*player, reply);
    player->setIsLandIndex(reply.readInt());
    int systemTime = reply.readInt();
    Notices notices(reply);
    player->byteReadGMSetting(&reply);
    player->setIsUnlockAccount(reply.readBoolean());
    int number = reply.readUnsignedShort();
    // This check covers the reads above, so it must stay behind the last read and before the first
    // change to Global.
    if (reply.hasFailed())
        return false;
    Global::setSystemTime(systemTime);
    notices.tell();
    if (Global::connect)
        exthelper::saveCertifyInfo(Global::OS_UDID, Global::connect->getUrl().address(), number);
    exthelper::QikuLogin(player->getName());
    return true;
}

} // namespace

bool LoadReply::read(IoBuffer& reply)
{
    Ref<Player> before = Global::player;
    int gapBefore = Global::getTimeGap();
    // If the reply begins with the moment 1000 while the device's clock shows 940, the gap is 60.
    // It is set first, so it already holds while the player is read.
    Global::setTimeGap(client::readMoment(reply) - client::currentTimeSeconds());
    if (readAll(reply))
        return true;
    Global::player = before;
    Global::setTimeGap(gapBefore);
    return false;
}
