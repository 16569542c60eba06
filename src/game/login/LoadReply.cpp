/*
 * Turns the answer to a login into the live player and the global state around him. The reply is
 * one stream without field names, so each read must stay in its place: time, role, friends,
 * island, notices, settings, and last a number. Two checks for failure divide the work, one after
 * the role and one after the final read. Only past the second is anything stored on the device.
 */
#include "game/login/LoadReply.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "extHelper/exthelper.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

using namespace engine;
using client::IoBuffer;

namespace {

// The smallest records: an id or nothing, an empty name, head, frame, and two marks for a friend
constexpr int smallestFriend = 15;
// An empty name counts as one byte: 1 + 4 + 4 = 9 here, and 4 + 1 + 4 + 4 + 2 = 15 for a friend.
constexpr int smallestStranger = 9;
constexpr int smallestEvent = 14;

// Appends to the player's lists without clearing them, so a second call on the same player would
// double the entries.
void readFriends(Player& player, IoBuffer& reply)
{
    player.setIntimacy(reply.readInt());
    player.setInterActionCount(reply.readUnsignedByte());
    player.setInterActionLimitCount(reply.readUnsignedByte());
    player.setRecieveCount(reply.readUnsignedByte());
    player.setRecieveLimitCount(reply.readUnsignedByte());
    for (int left = reply.limitCount(reply.readUnsignedByte(), smallestFriend); left > 0; --left) {
        int id = reply.readInt();
        std::string name = reply.readUtf();
        int headSid = reply.readInt();
        int frameSid = reply.readInt();
        bool interacted = reply.readBoolean();
        // C++ leaves the order of arguments open, so only one read may stand inside the call.
        player.getFriendList().push_back(make<FriendInfo>(id, name, headSid, frameSid, interacted, reply.readBoolean()));
    }
    for (int left = reply.limitCount(reply.readUnsignedByte(), smallestStranger); left > 0; --left) {
        std::string name = reply.readUtf();
        int headSid = reply.readInt();
        player.getBlackList().push_back(make<FriendInfo>(0, name, headSid, reply.readInt(), false, false));
    }
    for (int left = reply.limitCount(reply.readUnsignedShort(), smallestEvent); left > 0; --left) {
        auto event = make<FriendEvent>();
        event->bytesRead(&reply);
        player.getFriendEventList().push_back(event);
    }
}

void readNotices(IoBuffer& reply)
{
    Global::bindType = reply.readUnsignedByte();
    Global::bindReasonText = reply.readUtf();
    Global::recommendType = reply.readUnsignedByte();
    Global::recommendText = reply.readUtf();
    Global::linkUtf = reply.readUtf();
}

} // namespace

bool LoadReply::read(IoBuffer& reply)
{
    Ref<Player> before = Global::player;
    // If the server sends 1000 while the device's clock says 940, the gap is 60.
    Global::setTimeGap(reply.readInt() - client::currentTimeSeconds());
    Ref<Role> role = Role::bytesReadRole(&reply);
    auto* player = as<Player>(role);
    if (!player || reply.hasFailed())
        return false;
    readFriends(*player, reply);
    player->setIsLandIndex(reply.readInt());
    Global::setSystemTime(reply.readInt());
    readNotices(reply);
    player->byteReadGMSetting(&reply);
    player->setIsUnlockAccount(reply.readBoolean());
    int number = reply.readUnsignedShort();
    if (reply.hasFailed()) {
        Global::player = before;
        return false;
    }
    // The number is filed under the server's address, which only a connection can give.
    if (Global::connect)
        exthelper::saveCertifyInfo(Global::OS_UDID, Global::connect->getUrl().address(), number);
    exthelper::QikuLogin(player->getName());
    return true;
}
