#include "game/social/TittleHandler.h"

#include "client/Client.h"
#include "client/DataAccessHandler.h"
#include "client/TcpConnectProducer.h"
#include "game/core/Global.h"
#include "game/core/ServerPort.h"
#include "game/core/Tell.h"
#include "game/social/TittleSystemManager.h"

namespace {

enum Action { Use = 78, TimeOut = 80 };

} // namespace

void TittleHandler::useOneTittle(int sid)
{
    client::IoBuffer payload;
    payload.writeByte(Use);
    payload.writeShort(sid);
    order(ServerPort::player, payload, Use);
}

void TittleHandler::someTittleTimeOut()
{
    client::IoBuffer payload;
    payload.writeByte(TimeOut);
    client::dataAccessHandler()->access(Global::connect.get(), ServerPort::player, &payload, nullptr, TimeOut);
}

void TittleHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    TittleSystemManager::instance().setUsingSid(event.reply()->readUnsignedShort());
    toast("tittle_scene_ues_success");
}
