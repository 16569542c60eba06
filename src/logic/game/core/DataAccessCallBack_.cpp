/*
 * Sends a screen's or manager's requests over the game connection through one of two handlers:
 * Global::handle, which turns the busy ring, or the client's shared one, which doesn't.
 */
#include "game/core/DataAccessCallBack_.h"

#include "client/Client.h"
#include "client/TcpConnectProducer.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"

void DataAccessCallBack_::clear()
{
    // Requests may be pending in either handler, depending on how they were sent, so both are
    // cleared.
    Global::handle->clearCallBack(this);
    client::dataAccessHandler()->clearCallBack(this);
}

void DataAccessCallBack_::access(int serverPort, const client::IoBuffer& payload, int action)
{
    // While isAskingQuietly() holds, plain access() takes the quiet way too.
    if (isAskingQuietly())
        askQuietly(serverPort, payload, action);
    else
        Global::handle->access(
            Global::connect.get(), serverPort, &payload, this, engine::make<QuestionNumber>(action, serverPort, payload));
}

void DataAccessCallBack_::askQuietly(int serverPort, const client::IoBuffer& payload, int action)
{
    client::dataAccessHandler()->access(
        Global::connect.get(), serverPort, &payload, this, engine::make<QuestionNumber>(action, serverPort, payload));
}
