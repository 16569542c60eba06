/*
 * Reads one role of the login's list, field by field in the order of the message, and looks up the
 * picture of its template.
 */
#include "game/core/TempPlayer.h"

#include "client/IoBuffer.h"
#include "sample/role/Player.h"
#include "sample/role/RoleFactory.h"

using namespace engine;

Ref<TempPlayer> TempPlayer::bytesread(client::IoBuffer* buffer)
{
    int id = buffer->readInt();
    // An empty slot consists of the id alone, so nothing more may be read here.
    if (id == 0)
        return nullptr;
    auto role = make<TempPlayer>();
    role->playerId = id;
    role->headIcon = pictureOf(buffer->readUnsignedShort());
    role->level = buffer->readUnsignedShort();
    role->name = buffer->readUtf();
    role->headSid = buffer->readUnsignedShort();
    role->frameSid = buffer->readUnsignedShort();
    return role;
}

std::string TempPlayer::pictureOf(int sid)
{
    auto* role = RoleFactory::instance()->getSample<Player>(sid);
    return role ? role->getStyle() : std::string();
}
