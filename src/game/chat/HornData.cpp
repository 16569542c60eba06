/*
 * Takes push 96 and replaces hornMsgData only when type, sender and text could all be read from
 * it.
 */
#include "game/chat/HornData.h"

#include "client/IoBuffer.h"

const ForePort::Pushes hornPushes {
    { 96,
        [](Player&, client::IoBuffer& buffer) {
            HornData horn;
            horn.type = buffer.readByte();
            horn.senderName = buffer.readUtf();
            horn.msg = buffer.readUtf();
            if (!buffer.hasFailed())
                hornMsgData = horn;
        } },
};
