/*
 * Reads a push about the ladder: its first byte selects a row of a table, whose reader changes the
 * CrossServerChallenge before the row's event is fired. A new type of push needs only a new row.
 */
#include "game/crossserver/CrossServerChallengePort.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallenge.h"

#include <algorithm>

void CrossServerChallengePort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    using Ladder = CrossServerChallenge;
    static constexpr struct Push {
        int type;
        void (Ladder::*read)(client::IoBuffer&);
        int event;
    } pushes[] = { { LadderPush::Info, &Ladder::byteReadInfo, Ladder::eventInfo },
        { LadderPush::Goods, &Ladder::byteReadIntegrateProp, Ladder::eventShop },
        { LadderPush::Opponents, &Ladder::byteReadChallengerAIArray, Ladder::eventOpponents },
        { LadderPush::Everything, &Ladder::byteRead, Ladder::eventReplaced } };
    const Push* push = std::ranges::find(pushes, buffer.readUnsignedByte(), &Push::type);
    // The ladder's state belongs to the player, so this check must come before instance(). Pushes
    // of an unknown type are ignored.
    if (!Global::player || push == std::end(pushes))
        return;
    (Ladder::instance().*push->read)(buffer);
    fire(push->event);
}
