/*
 * Reads one role from the login's answer, field by field in the order sent.
 */
#include "game/core/TempPlayer.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"

using namespace engine;

Ref<TempPlayer> TempPlayer::bytesread(client::IoBuffer* buffer)
{
    int id = buffer->readInt();
    // An empty slot is its id alone, so nothing more is read.
    if (id == 0)
        return nullptr;
    auto role = make<TempPlayer>();
    role->playerId = id;
    // Skipping this read would shift the level and all that follows.
    buffer->readUnsignedShort(); // the role's sid
    pending("Player::getStyle");
    role->level = buffer->readUnsignedShort();
    role->name = buffer->readUtf();
    role->headSid = buffer->readUnsignedShort();
    role->frameSid = buffer->readUnsignedShort();
    return role;
}
