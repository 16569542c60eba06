/*
 * Replaces the player's block list with the one received, whole or not at all.
 */
#include "game/social/BlackList.h"

#include "client/IoBuffer.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/Player.h"

void readBlackList(Player& player, client::IoBuffer& buffer)
{
    constexpr int smallestRecord = 9; // an empty name, head and frame
    std::vector<engine::Ref<FriendInfo>> blocked;
    for (int left = buffer.limitCount(buffer.readUnsignedByte(), smallestRecord); left > 0; --left) {
        std::string name = buffer.readUtf();
        // Read ahead of the call below, because C++ doesn't fix the order in which arguments are
        // evaluated.
        int headSid = buffer.readInt();
        blocked.push_back(engine::make<FriendInfo>(0, name, headSid, buffer.readInt(), false, false));
    }
    // After a failed read the player keeps his old list.
    if (!buffer.hasFailed())
        player.getBlackList() = std::move(blocked);
}
