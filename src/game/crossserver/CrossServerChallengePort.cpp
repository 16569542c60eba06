/*
 * Reads the type of a push, lets the matching reader of the ladder's state take the rest, and then
 * fires the event that belongs to it, so listeners find the new values.
 */
#include "game/crossserver/CrossServerChallengePort.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallenge.h"

void CrossServerChallengePort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    using Ladder = CrossServerChallenge;
    // How each push is read, in the order of LadderPush, which counts from 1
    constexpr struct {
        void (Ladder::*read)(client::IoBuffer&);
        int event;
    } pushes[] = { { &Ladder::byteReadInfo, Ladder::eventInfo }, { &Ladder::byteReadIntegrateProp, Ladder::eventShop },
        { &Ladder::byteReadChallengerAIArray, Ladder::eventOpponents }, { &Ladder::byteRead, Ladder::eventReplaced } };
    auto type = static_cast<std::size_t>(buffer.readUnsignedByte());
    // Type 3 picks index 2, the opponents. 0 is turned away because the index would wrap around.
    if (!Global::player || type == 0 || type > std::size(pushes))
        return;
    (Ladder::instance().*pushes[type - 1].read)(buffer);
    fire(pushes[type - 1].event);
}
