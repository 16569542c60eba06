/*
 * Sends requests over the game's one connection through either of two handlers: the game's own,
 * whose events turn the busy ring, or the client library's shared one.
 */
#include "game/core/DataAccessCallBack_.h"

#include "client/Client.h"
#include "client/TcpConnectProducer.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"

void DataAccessCallBack_::clear()
{
    // Requests may be pending at both handlers, so each has to drop this object.
    Global::handle->clearCallBack(this);
    client::dataAccessHandler()->clearCallBack(this);
}

void DataAccessCallBack_::access(int serverPort, client::IoBuffer* payload, int action)
{
    Global::handle->access(Global::connect.get(), serverPort, payload, this, action);
}

void DataAccessCallBack_::askQuietly(int serverPort, client::IoBuffer payload, int action)
{
    client::dataAccessHandler()->access(Global::connect.get(), serverPort, &payload, this, action);
}
