/*
 * Reads a horn's message from the server, puts its text on one line and keeps it as the latest;
 * one that can't be read in full leaves the previous message in place.
 */
#include "game/chat/HornData.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "kit/OneLine.h"

const ForePort::Pushes hornPushes {
    { NewsPush::Horn,
        [](Player&, client::IoBuffer& buffer) {
            HornData horn;
            horn.type = buffer.readByte();
            horn.senderName = buffer.readUtf();
            horn.msg = onOneLine(buffer.readUtf());
            if (!buffer.hasFailed())
                hornMsgData = horn;
        } },
};
